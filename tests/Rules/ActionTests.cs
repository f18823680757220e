using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Rules;

public sealed class ActionTests
{
    readonly ConfigManager tables = ConfigManager.Init(Folders.Content);
    readonly Surroundings now = new(new Random(3)) { Minute = 20, Room = EnumArea.Room1, IsUnlocked = id => id is "A11" or "TD1" };

    static ActionPoint Point(string group, EnumArea area, bool used = false)
    {
        var point = new ActionPoint(new ActionPointData { group = group, area = area }, 4, 7);
        point.SetUsing(used);
        return point;
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("\"time\": [20, 21]", true)]
    [InlineData("\"time\": [10, 20]", false)]
    [InlineData("\"time\": [10]", true)]
    [InlineData("\"health\": [60, 100]", false)]
    [InlineData("\"season\": 2", false)]
    [InlineData("\"weather\": \"4\"", false)]
    [InlineData("\"status\": \"BF201\"", false)]
    [InlineData("\"unlockID\": [\"TD1\", \"TD2\"]", false)]
    [InlineData("\"dayLimit\": 2", false)]
    [InlineData("\"dayLimit\": 3", true)]
    public void An_action_wants_its_hour_its_mood_and_its_weather(string condition, bool possible)
    {
        now.Health = 50;
        now.DoneToday = _ => 2;
        var action = Json.Read<CfgAction>($"{{{condition}}}");
        Assert.Equal(possible, action.Check(now));
        Assert.True(action.Check(now, forceEat: true));
    }

    [Fact]
    public void Only_a_free_place_will_do_and_company_needs_two()
    {
        now.Points = [Point("Bench", EnumArea.Hall), Point("Bench", EnumArea.Hall, used: true), Point("Bed", EnumArea.Room1, used: true)];
        Assert.True(new CfgAction { group = "Bench" }.Check(now));
        Assert.False(new CfgAction { group = "Bench", isMulti = true }.Check(now));
        Assert.True(new CfgAction { group = "Bed", isMulti = true }.Check(now));
        Assert.False(new CfgAction { group = "Sofa" }.Check(now));
        Assert.False(new CfgAction { eat = 1 }.Check(now, forceEat: true));
    }

    [Fact]
    public void Luck_comes_with_its_switch()
    {
        var action = new CfgAction { chance = 0.3 };
        int Times() => Enumerable.Range(0, 1000).Count(_ => action.Check(now));
        Assert.Equal(0, Times());
        now.IsUnlocked = id => id == "M0025";
        Assert.InRange(Times(), 250, 350);
    }

    [Fact]
    public void Somebody_goes_to_a_free_facility_and_stands_where_it_is_used()
    {
        var kind = tables._cfgFacilityBase.First(f => f.action > 0 && tables.GetCfgAreaFacility(f.Id)!.playFlip.Count > 0);
        var usage = tables.GetCfgAreaFacility(kind.Id)!;
        var taken = new ApartmentDataFacilityData(kind.Id, "30,12", EnumArea.Hall, 50) { _isUsing = true };
        var free = new ApartmentDataFacilityData(kind.Id, "50,12,-1", EnumArea.Hall, 50);
        now.Facilities = [taken, free];

        var action = new CfgAction { targetPos = [2, kind.action], animation = "a" };
        var target = action.FindTarget(now)!;
        Assert.Equal((free, (12, 50), "a"), (target.Facility, target.Square, target.Animation));
        var stand = target.Stand(12, 52);
        Assert.Equal(-(float)usage.playoffset[0][0] / 100 - 1, stand.x, 0.001f);
        Assert.Equal((float)usage.playoffset[0][1] / 100, stand.y, 0.001f);
        Assert.Equal(-usage.playFlip[0], stand.flip);

        free._isUsing = true;
        Assert.Null(action.FindTarget(now));
        Assert.False(action.Check(now));
    }

    [Fact]
    public void Points_in_rooms_are_for_those_who_live_there()
    {
        now.Points = [Point("Desk", EnumArea.Room1, used: true), Point("Desk", EnumArea.Room2), Point("Group11", EnumArea.Room1, used: true)];
        Assert.Equal(EnumArea.Room1, new CfgAction { group = "Desk" }.FindTarget(now)!.Area);
        Assert.Null(new CfgAction { group = "Group11" }.FindTarget(now));
        now.Room = EnumArea.NONE;
        Assert.Null(new CfgAction { group = "Desk" }.FindTarget(now));
    }

    [Fact]
    public void Every_action_of_the_tables_finds_its_place_in_a_full_house()
    {
        now.IsUnlocked = _ => true;
        now.Points = [.. tables._actionPoints.Select(p => new ActionPoint(p, 1, 1))];
        now.Facilities = [.. tables._cfgFacilityBase.Select(f => new ApartmentDataFacilityData(f.Id, "1,1", EnumArea.Hall, 9))];
        now.Furniture = [.. tables._cfgPropRoomFURNs.Select(f => new ApartmentDataFacilityData(f.Id, "1,1", EnumArea.Living, 9))];
        now.HasFood = true;
        foreach (var action in new CfgActionBase[][] { [.. tables._cfgActions], [.. tables._cfgActionsSleep], [.. tables._cfgActionMultiDetail] }.SelectMany(a => a))
            Assert.True(action.FindTarget(now) != null, action.id);
        Assert.All(tables._cfgActions.Where(a => a.chance == 0), a => Assert.True(a.Check(now, forceEat: true), a.id));
    }

    [Theory]
    [InlineData(new int[0], 30)]
    [InlineData(new[] { 0 }, 30)]
    [InlineData(new[] { 5 }, 5)]
    [InlineData(new[] { 5, 0 }, 5)]
    [InlineData(new[] { 5, 8 }, 8)]
    public void An_action_lasts_as_long_as_its_row_says(int[] duration, int seconds) => Assert.Equal(seconds, new CfgAction { duration = duration }.Duration);

    [Theory]
    [InlineData(50, 10, "55 5 50 10")]
    [InlineData(20, 20, "20")]
    [InlineData(5, 50, "5 20 50 10")]
    public void A_time_of_the_day_may_go_past_midnight(int start, int end, string minutes) =>
        Assert.Equal(minutes.Split(' ').Select(int.Parse).Order(), new[] { 5, 10, 20, 50, 55 }.Where(m => m.IsWithin(start, end)));

    [Fact]
    public void A_visit_begins_at_home_and_with_friends()
    {
        Companion Lodger(string id, int room, bool home = true, bool free = true, int feeling = 0) =>
            new(tables.GetCfgLodger(id)!) { Room = room, IsHome = home, IsFree = free, Feeling = _ => feeling };
        var visit = new CfgActionMulti { type = 1, extro_num = 1, neighbour = 1 };

        // Rooms 4 and 5 lie on two floors.
        Assert.Null(visit.Gather([Lodger("L001", 4), Lodger("L002", 5)], [], new Random(1)));
        Assert.Null(visit.Gather([Lodger("L001", 3), Lodger("L002", 4, free: false)], [], new Random(1)));
        var (first, partners) = visit.Gather([Lodger("L001", 3), Lodger("L002", 4, home: false)], [], new Random(1))!.Value;
        Assert.Equal(("L001", "L002"), (first.Row.id, Assert.Single(partners).Row.id));
        Assert.Null(visit.Gather([Lodger("L001", 3), Lodger("L002", 4, home: false)], ["L001"], new Random(1)));

        var friends = tables._cfgRelation.First(r => r.gender == 0);
        visit.relation.Add(friends.Id);
        Assert.NotNull(visit.Gather([Lodger("L001", 3, feeling: friends.range[0]), Lodger("L002", 4)], [], new Random(1)));
        Assert.Null(visit.Gather([Lodger("L001", 3, feeling: 99999), Lodger("L002", 4, feeling: 99999)], [], new Random(1)));
    }
}
