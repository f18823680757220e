using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;
using static Lamplight.Game.AgentData;

namespace Lamplight.Tests.Play;

/// <summary>The line breaks for a moment. The player has done nothing, and his house goes on as if nothing had happened.</summary>
public sealed class BrokenLineTests : IDisposable
{
    readonly Player player = new();

    static ApartmentData House => GameManager.selfGame.Apartment;

    public void Dispose() => player.Dispose();

    void IsBack()
    {
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        player.Step();
    }

    /// <summary>Where everybody is, and what he does there.</summary>
    static Dictionary<string, (EnumArea Area, Cell At, State State, string? Does, object? Uses)> Everybody() => GameManager.selfGame._agents.ToDictionary(a => $"{a.agentType} {a.UniqueID}",
        a => (a._areaCurrent, a._positionCurrent, a.state, (a as AgentLodgerData)?.lodgerActionAnim, (object?)a._actionFacility?.pos ?? a._actionPoint?.data));

    [Fact]
    public void Everybody_goes_on_where_he_was()
    {
        var house = GameManager.selfGame;
        for (int i = 0; i < 4; i++)
        {
            player.WaitHours(0.03f);
            var was = Everybody();
            if (i == 1) player.Picture("line-before");
            player.CutLine();
            IsBack();
            if (i == 1) player.Picture("line-after");
            Assert.NotSame(house, house = GameManager.selfGame);
            var now = Everybody();
            foreach (var (who, before) in was)
            {
                var after = now[who];
                // He may have taken a step meanwhile.
                Assert.True(Math.Abs(before.At.Row - after.At.Row) + Math.Abs(before.At.Column - after.At.Column) <= 3 && before.Equals(after with { At = before.At }), $"{who} was {before} and is {after}");
            }
            var held = GameManager.selfGame._agents.Select(a => a._actionPoint).OfType<ActionPoint>().Where(p => !p.IsShared).ToList();
            Assert.All(held, point => Assert.True(point.IsUsing));
            Assert.Distinct(held);
        }
        player.NoErrors();
    }

    [Fact]
    public void The_menu_over_somebody_stays_open()
    {
        var lodger = House.GetAllLiveInLodgers().First(l => l is { state: State.Normal, _areaCurrent: EnumArea.Hall } && People.Find(l) != null);
        UILodgerBubble.Show(People.Find(lodger)!);
        player.Wait(0.5f);
        player.CutLine();
        IsBack();
        player.Wait(0.5f);
        player.Tap("档案");
        player.See(lodger.Name);
        player.NoErrors();
    }

    [Fact]
    public void What_the_server_has_done_meanwhile_counts()
    {
        player.WaitHours(0.03f);
        string[] some = [.. House.GetAllLiveInLodgers().Where(l => l.state == State.Normal).Select(l => l.template).Take(3)];
        var (leaves, travels, ill) = (some[0], some[1], some[2]);
        player.LoseAnswer(() =>
        {
            GameManager.network.LeaseLeaveFromRoom(leaves);
            player.Own(me =>
            {
                var state = player.Server.Tables._cfgStateBuff.First(s => s.type == 3).id;
                me.Get<Lodgers>().Find(travels)!.ts = (int)TravelStateEnum.TRAVEL;
                me.Get<Lodgers>().Find(ill)!.sts[state] = new() { id = state, maxVal = 60, e = long.MaxValue };
            });
        });
        IsBack();
        player.Wait(2);
        Assert.Null(House.LodgerGet(leaves));
        Assert.Equal((State.Travel, EnumArea.Outside), (House.LodgerGet(travels)!.state, House.LodgerGet(travels)!._areaCurrent));
        Assert.Equal((State.SickBed, true), (House.LodgerGet(ill)!.state, StaticData.IsRoom(House.LodgerGet(ill)!._areaTo)));

        // And what it has ended is over.
        player.LoseAnswer(() => player.Own(me =>
        {
            me.Get<Lodgers>().Find(travels)!.ts = 0;
            me.Get<Lodgers>().Find(ill)!.sts.Clear();
        }));
        IsBack();
        player.Wait(2);
        Assert.All([travels, ill], who => Assert.Equal(State.Normal, House.LodgerGet(who)!.state));
        player.NoErrors();
    }
}
