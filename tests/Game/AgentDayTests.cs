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
        var still = lodgers.ToDictionary(l => l, l => (At: l.Here, For: 0));
        int nights = 0, nightsAtHome = 0;
        for (int t = 0; t < StaticData.ONE_DAY_SECONDS; t += seconds)
        {
            player.WaitHours(seconds / 3600f);
            foreach (var l in lodgers)
            {
                if (l.state == AgentData.State.Normal && l.lodgerAction != null) done[l].Add(l.lodgerAction.id);
                places[l].Add(l._areaCurrent);
                still[l] = still[l].At == l.Here && !l.IsSleep && !l.IsSickBed ? (l.Here, still[l].For + seconds) : (l.Here, 0);
                Assert.True(still[l].For < longest, $"{l.Name} stands at {l.Here} since {longest} s: {l.state} {l.lodgerAction?.id}, on the way to {l._areaTo} {l._positionTo}");
                if (Minute is < 50 or > 55 || l.SleepCheck?.IsActive(Minute) != true) continue;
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
        int together = 0, all = 0;
        for (int i = 0; i < 60; i++)
        {
            player.WaitHours(10 / 3600f);
            var here = GameManager.game._agents.Where(a => a is AgentLodgerData && a._areaCurrent == EnumArea.Hall && a.Arriving).ToList();
            all += here.Count;
            together += here.Count(a => here.Exists(b => b != a && b._positionCurrent == a._positionCurrent));
        }
        Assert.True(all > 100 && together < all * 0.02, $"{together} of {all}");
    }

    [Fact]
    public void Somebody_is_in_the_hall_when_the_player_comes()
    {
        var seen = People.All.Where(f => Math.Abs(f.Position.X - player.App.World.Camera.Position.X) < 5).ToList();
        Assert.Contains(seen, f => f._data is AgentLodgerData);
        Assert.Contains(seen, f => f._data is AgentWorkData { Post: WorkType.lease });
    }
}
