using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class AgentDayTests : IDisposable
{
    readonly Player player = new();

    static ApartmentData House => GameManager.game.Apartment;
    static int Minute => GameManager.game._time.Minute;

    public void Dispose()
    {
        player.NoErrors();
        player.Dispose();
    }

    [Fact]
    public void A_whole_day_passes_and_nobody_is_stuck_or_bored()
    {
        const int seconds = 2, longest = 300;
        var lodgers = House.GetAllLiveInLodgers().ToList();
        var done = lodgers.ToDictionary(l => l, _ => new HashSet<string>());
        var places = lodgers.ToDictionary(l => l, _ => new HashSet<EnumArea>());
        var still = lodgers.ToDictionary(l => l, l => (At: l.Here, Doing: l._stateMachine.Current, For: 0));
        int nights = 0, nightsAtHome = 0;
        for (int t = 0; t < StaticData.ONE_DAY_SECONDS; t += seconds)
        {
            player.WaitHours(seconds / 3600f);
            foreach (var l in lodgers)
            {
                if (l.state == AgentData.State.Normal && l.lodgerAction != null) done[l].Add(l.lodgerAction.id);
                places[l].Add(l._areaCurrent);
                var now = (l.Here, l._stateMachine.Current);
                still[l] = (now.Here, now.Current, (still[l].At, still[l].Doing) == now && !l.IsSleep && !l.IsSickBed ? still[l].For + seconds : 0);
                Assert.True(still[l].For < longest, $"{l.Name} stands at {l.Here} since {longest} s: {l.state} {l.lodgerAction?.id}, on the way to {l._areaTo} {l._positionTo}");
                // Who has something to tell the player stays up for him.
                if (Minute is < 50 or > 55 || l.SleepCheck?.IsActive(Minute) != true || l._lodgerStory != "") continue;
                nights++;
                if (l.IsSleep && l.RoomCurrent == l.Room!.id && l.Furniture?.action == 1) nightsAtHome++;
            }
        }
        Assert.All(done, d => Assert.True(d.Value.Count >= 8, $"{d.Key.Name} only did {string.Join(", ", d.Value)}"));
        Assert.All(places, p => Assert.Contains(EnumArea.Hall, p.Value));
        Assert.True(nightsAtHome > nights * 0.9, $"asleep in their own beds: {nightsAtHome} of {nights}");
    }

    [Fact]
    public void Nobody_stands_where_another_one_does()
    {
        int all = 0;
        for (int i = 0; i < 60; i++)
        {
            player.WaitHours(10 / 3600f);
            var here = House.GetAllLiveInLodgers().Where(l => l is { _areaCurrent: EnumArea.Hall, Arriving: true }).ToList();
            all += here.Count;
            Assert.Empty(from one in here from other in here where other != one && Covers(one, other) select $"{one.Name} {one.Here} {one.lodgerAction?.id}, {other.Name} {other.Here} {other.lodgerAction?.id}");
        }
        Assert.True(all > 100, $"{all}");

        // Whoever sits at something is seen beside his square.
        static bool Covers(AgentData one, AgentData other) =>
            Math.Abs(one._positionCurrent.Row - other._positionCurrent.Row) < 2
            && MathF.Abs(one._positionCurrent.Column - other._positionCurrent.Column + 2 * (one.OffsetX - other.OffsetX)) < 2;
    }

    [Fact]
    public void Somebody_is_in_the_hall_when_the_player_comes()
    {
        var seen = People.All.Where(f => Math.Abs(f.Position.X - player.App.World.Camera.Position.X) < 5).ToList();
        Assert.Contains(seen, f => f._data is AgentLodgerData);
        Assert.Contains(seen, f => f._data is AgentWorkData { Post: WorkType.lease });
    }
}
