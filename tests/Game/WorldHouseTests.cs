using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

/// <summary>The house as the server's events change it.</summary>
public sealed class WorldHouseTests : MessageTest
{
    readonly List<string> told = [];

    static GameMap Hall => GameManager.map.GetMap(EnumArea.Hall)!;

    public WorldHouseTests()
    {
        EventController.Register<int>(EnumEvent.OnAreaModuleChange, area => told.Add(((EnumArea)area).ToString()));
        EventController.Register<string>(EnumEvent.OnFacilityChange, told.Add);
        EventController.Register<int>(EnumEvent.OnRoomBuild, room => told.Add("room " + room));
        EventController.Register(EnumEvent.OnRoomUpgrade, () => told.Add("level"));
        EventController.Register(EnumEvent.OnWishDropClear, () => told.Add("no wish"));
        EventController.Register(EnumEvent.OnRoomDropRefresh, () => told.Add("wish"));
    }

    /// <summary>Tells everything anew but the hall, which gets only this.</summary>
    static void Furnish(string facilities) => Hear("BUILD_ALL_AREAS", $$$"""{"areas":[{"areaId":"A11","facilities":{{{facilities}}}}],"theme":"FT1"}""");

    [Fact]
    public void Facilities_take_their_cells_with_them()
    {
        var kind = ConfigManager.Instance._cfgFacilityBase.First(f => f.tag == 3 && f.buildHp > 1 && ConfigManager.Instance.GetCfgAreaFacility(f.Id)?.disableArea.Count > 2);
        Furnish("{}");
        Assert.Empty(House.GetFacilities(EnumArea.Hall));
        told.Clear();

        Hear("BUILD_SET", $$"""{"areaId":"A11","facility":{"cid":"{{kind.Id}}","hp":1,"M1":5},"pos":"60,10,1,3"}""");
        var placed = House.GetFacilityData("A11", "60,10,1,3")!;
        Assert.Equal((10, 60, kind.buildHp, 0), (placed.posX, placed.posY, placed.hp, placed.drop));
        Assert.Null(House.GetFacilityData(EnumArea.Hall, "60,10"));
        Assert.False(Hall.IsPassable((10, 60)));

        Hear("BUILD_FACILITY_HP", """{"areaId":"A11","hp":1,"pos":"60,10,1,3"}""");
        Assert.Same(placed, House.GetBrokenFacility());
        Hear("BUILD_FACILITY_BANANA", """{"drops":[{"areaId":"A11","pos":"1,1","M1":3},{"areaId":"A11","pos":"60,10,1,3","M1":7}]}""");
        Assert.Equal(7, placed.drop);

        Hear("BUILD_MOVE_TO", """{"areaId":"A11","srcPos":"60,10,1,3","destPos":"80,10,1,3"}""");
        Assert.Equal([("80,10,1,3", kind.buildHp, 0)], House.GetFacilities(EnumArea.Hall).Select(f => (f.pos, f.hp, f.drop)));
        Assert.True(Hall.IsPassable((10, 60)));
        Assert.False(Hall.IsPassable((10, 80)));

        Hear("BUILD_DEL", """{"areaId":"A11","pos":"80,10,1,3"}""");
        Assert.True(Hall.IsPassable((10, 80)));
        Assert.Equal(["Hall", "60,10,1,3", "60,10,1,3", "Hall", "Hall"], told);
    }

    [Fact]
    public void What_stays_in_a_new_layout_is_not_disturbed()
    {
        var lamp = ConfigManager.Instance._cfgFacilityBase.First(f => f.switchTag == 1).Id;
        Furnish($$$"""{"53,16":{"cid":"{{{lamp}}}","hp":9,"M1":0},"70,16":{"cid":"{{{lamp}}}","hp":9,"M1":0}}""");
        var user = House.GetAllLiveInLodgers().First();
        var lamps = House.GetFacilities(EnumArea.Hall).ToList();
        foreach (var l in lamps) Player.App.Settings.Set(ApartmentData.LightKey(l), 1);

        Furnish($$$"""{"53,16":{"cid":"{{{lamp}}}","hp":8,"M1":2}}""");
        Assert.Same(lamps[0], Assert.Single(House.GetFacilities(EnumArea.Hall)));
        Assert.Equal((8, 2), (lamps[0].hp, lamps[0].drop));
        Assert.Equal([true, false], lamps.Select(l => Player.App.Settings.Has(ApartmentData.LightKey(l))));
        Assert.Equal("Light_Hall_53,16_100001", ApartmentData.LightKey(lamps[0]));
    }

    [Fact]
    public void Who_is_in_the_way_of_something_new_steps_aside()
    {
        Furnish("{}");
        var (stands, walks, comes) = (House.GetAllLiveInLodgers().First(), House.GetAllLiveInLodgers().Last(), House.GetAllLiveInLodgers().ElementAt(1));
        foreach (var (who, from, at, to) in new (AgentLodgerData, EnumArea, Square, Square)[] { (stands, EnumArea.Hall, (10, 61), (10, 61)), (walks, EnumArea.Hall, (10, 50), (10, 70)), (comes, EnumArea.Roof, (5, 10), (10, 61)) })
        {
            who.SetState(AgentData.State.Out);
            (who._areaCurrent, who._positionCurrent, who._areaTo, who._positionTo) = (from, at, EnumArea.Hall, to);
            who._stateMachine.RefreshPath();
        }
        Assert.Contains(walks.Way.Ahead, step => step.position == new Square(10, 61));
        var sofa = ConfigManager.Instance._cfgFacilityBase.First(f => f.tag == 3 && ConfigManager.Instance.GetCfgAreaFacility(f.Id)?.disableArea.Count > 2);
        Hear("BUILD_SET", $$"""{"areaId":"A11","facility":{"cid":"{{sofa.Id}}"},"pos":"60,10,1,3"}""");
        Assert.All(walks.Way.Ahead, step => Assert.True(Hall.IsPassable(step.position)));
        Assert.Equal((10, 70), walks.Way.End.position);
        Assert.True(comes.Way.End.area == EnumArea.Hall && Hall.CanStand(comes.Way.End.position), $"will stand at {comes.Way.End}");
        Player.Wait(2);
        Assert.True(stands.Arriving && Hall.IsPassable(stands._positionCurrent), $"stands at {stands._positionCurrent}");
    }

    [Fact]
    public void Who_sleeps_keeps_a_bed_when_his_room_changes()
    {
        var sleeper = House.GetAllLiveInLodgers().First(l => l.Room is { lv: 1 } room && room.furnitures.Values.Any(f => f.config?.action == 1));
        var room = sleeper.Room!;
        sleeper.ResetStatusState(new() { ["BF301"] = new() { id = "BF301" } });
        sleeper.ProceedFinal();
        var bed = sleeper._actionFacility!;
        Hear("ROOM_ALL", $$"""{"rooms":{"{{room.id}}":{"lv":1,"lid":"{{sleeper.template}}","furs":{"{{bed.pos}}":"{{bed.id}}"} } } }""");
        Assert.Same(bed, Assert.Single((room = sleeper.Room!).furnitures.Values));
        var (column, row) = (bed.posY == 20 ? 14 : 20, bed.posX);
        Hear("ROOM_FURNITURE_POS", $$"""{"roomId":{{room.id}},"src":"{{bed.pos}}","dst":"{{column}},{{row}},1,3","itemType":""}""");
        Assert.Equal((AgentData.State.SickBed, column), (sleeper.state, sleeper._actionFacility!.posY));
        Hear("ROOM_LEVEL", $$"""{"roomId":{{room.id}},"roomType":1,"level":2}""");
        Assert.Equal((EnumArea.Room2, EnumArea.Room2, room.id), (sleeper._areaCurrent, sleeper._areaTo, sleeper.RoomCurrent));
        Assert.Contains(sleeper._actionFacility, room.furnitures.Values);
    }

    [Fact]
    public void Who_keeps_somebody_company_is_still_there_when_the_room_has_been_raised()
    {
        var host = House.GetAllLiveInLodgers().First(l => l.Room is { lv: 1 });
        var guest = House.GetAllLiveInLodgers().First(l => l != host);
        var together = new ApartmentMultiAction(House, ConfigManager.Instance._cfgActionsMulti.First(a => a.IsChuanmen && a.extro_num == 1), host, [guest]);
        bool AreThere() => new[] { host, guest }.All(one => one.Arriving && one._areaCurrent == host.Room!.Area && one.RoomCurrent == host.Room.id);
        for (int i = 0; !AreThere(); i++)
        {
            Assert.True(i < 300 && together.Continue(1), "they do not meet");
            Player.Wait(1);
        }
        Hear("ROOM_LEVEL", $$"""{"roomId":{{host.Room!.id}},"roomType":1,"level":2}""");
        Player.Wait(5);
        Assert.True(AreThere(), $"{guest._areaCurrent} {guest._positionCurrent}");
    }

    [Fact]
    public void Nobody_sleeps_on_when_the_clock_has_been_put_to_noon()
    {
        void Clock(int minute) => GameManager.game.SetTime(minute * 60_000, 0, 0);
        Clock(52);
        foreach (var lodger in House.GetAllLiveInLodgers()) { lodger.SetState(AgentData.State.Normal); lodger.ProceedSleep(final: true); }
        Assert.Contains(House.GetAllLiveInLodgers(), l => l.IsSleep);
        Player.Wait(2);
        Assert.Contains(House.GetAllLiveInLodgers(), l => l.IsSleep);
        Clock(30);
        Player.Wait(2);
        Assert.DoesNotContain(House.GetAllLiveInLodgers(), l => l.IsSleep);
    }

    [Fact]
    public void At_night_one_stays_up_with_his_story_and_another_gets_up_when_he_falls_ill()
    {
        GameManager.game.SetTime(52 * 60_000, 0, 0);
        var tables = ConfigManager.Instance;
        var tellers = House.GetAllLiveInLodgers().Where(l => !l.StaysInSight && l.SleepCheck?.IsActive(52) == true && tables._cfgLodgerStoryProperties.Exists(s => s.lodger == l.template && IsTold(s))).Take(2).ToList();
        foreach (var lodger in tellers)
        {
            lodger.SetState(AgentData.State.Normal);
            House.AddStoryOccur(new() { sid = tables._cfgLodgerStoryProperties.First(s => s.lodger == lodger.template && IsTold(s)).storyId }, proceed: false);
        }
        Pass();
        var awake = Assert.Single(tellers, l => l.state == AgentData.State.Normal);
        awake.ResetStatusState(new() { ["BF301"] = new() { id = "BF301" } });
        Pass();
        Assert.Equal(AgentData.State.Normal, tellers.Single(l => l != awake).state);

        void Pass() { foreach (var lodger in tellers) lodger.ProceedSleep(); }
        bool IsTold(CfgLodgerStoryProperty story) => !story.IsToldByOthers && tables.GetCfgLodgerStoryDetail(story.storyId)?.type == CfgLodgerStory.Told;
    }

    [Theory]
    [InlineData(0, 101, 0)]
    [InlineData(4, 105, 0)]
    [InlineData(5, 201, 0)]
    [InlineData(10, 301, 1)]
    [InlineData(59, 1205, 5)]
    public void Rooms_are_numbered_by_row_and_storey(int index, int number, int floor)
    {
        House.BuildRoom(index, new());
        var room = House.GetRoomData(index)!;
        Assert.Equal((number, floor, EnumArea.Room1), (room.Number, room.Floor, room.Area));
    }

    [Fact]
    public void Rooms_are_built_raised_and_lived_in()
    {
        Hear("ROOM_ALL", """{"rooms":{"0":{"lv":1},"1":{"lv":3},"3":{"lv":1,"lid":"L001"}}}""");
        Assert.Equal((2, EnumArea.Room2), (House.GetLockRoomIndex(), House.GetRoomData(1)!.Area));
        Hear("ROOM_ADD", """{"roomId":2,"roomType":1,"room":{"lv":1,"furs":{"bg":"RF201301"}}}""");
        Hear("ROOM_LEVEL", """{"roomId":2,"roomType":1,"level":3}""");
        Assert.Equal((2, "RF201301"), (House.GetRoomData(2)!.lv, House.GetRoomData(2)!.ThemeBg));
        Assert.Equal((2, 3, 4), (House.GetRoomNumByLevel(2, false), House.GetEmptyRoomNum(), House.GetLockRoomIndex()));

        int number = ConfigManager.Instance.GetCfgLodger("L001")!.ID;
        Hear("ROOM_ADD_LODGER", """{"roomId":7,"lodgerId":"L001"}""");
        Assert.Equal(["room 2", "level", "room 7"], told);
        Assert.Equal((7, true), (House.GetLodgerRoom(number)!.id, House.GetRoomData(3)!.IsEmpty));
        House.LodgerSpwan("L001", true);
        House.LodgerOut(number);
        Assert.Equal((true, 0, "", false), (House.GetRoomData(7)!.IsEmpty, House.GetRoomData(7)!.Lodger, House.GetRoomData(7)!.LodgerID, House.LodgerExist("L001")));
    }

    [Fact]
    public void Furniture_and_food_come_and_go()
    {
        var room = House.GetRoomData(0)!;
        Hear("ROOM_FURNITURE_ALL", """{"roomId":0,"furs":{"bg":"RF201301","8,14,1,3":"RF201302"}}""");
        var bed = room.furnitures["8,14,1,3"];
        Assert.False(GameManager.map.GetMap(room).IsPassable((14, 8)));
        Hear("ROOM_FURNITURE_POS", """{"roomId":0,"src":"","dst":"23,13,1,3","itemType":"RF201304"}""");
        Assert.Same(bed, room.furnitures["8,14,1,3"]);
        Hear("ROOM_FURNITURE_POS", """{"roomId":0,"src":"8,14,1,3","dst":"28,13,1,3","itemType":""}""");
        Hear("ROOM_FURNITURE_POS", """{"roomId":0,"src":"23,13,1,3","dst":""}""");
        Hear("ROOM_FURNITURE_POS", """{"roomId":0,"src":"1,1","dst":"2,2"}""");
        Hear("ROOM_LEVEL", """{"roomId":0,"roomType":1,"level":2}""");
        Assert.Equal(["bg", "28,13,1,3"], room.furnitures.Keys);
        Assert.Equal(room.furnitures.Values.Select(f => f.id), room.furs.Values);
        Assert.True(GameManager.map.GetMap(room).IsPassable((14, 8)));

        room.food.Clear();
        foreach (var food in new[] { "F1003", "", "F1002" }) Hear("ROOM_ADD_FOOD", $$"""{"roomId":0,"key":"{{(food == "" ? 1 : 0)}}","food":"{{food}}"}""");
        Assert.Equal(("F1003", 1), (room.food["0"], room.foodCount));
        Hear("ROOM_EAT_FOOD", """{"roomId":0,"key":"0"}""");
        Assert.Equal(0, room.foodCount);

        told.Clear();
        room.drop = new();
        foreach (var wish in new[] { "", "W1", "", "" }) Hear("ROOM_DROP_WISH", $$"""{"roomId":0,"wish":"{{wish}}"}""");
        Assert.Equal(["wish", "no wish"], told);
    }

    [Fact]
    public void The_rent_knows_room_furniture_and_lodger()
    {
        var tables = ConfigManager.Instance;
        var piece = tables._cfgPropRoomFURNs.First(f => f.rentAdd > 0);
        var room = new ApartmentRoomData { furs = new() { ["bg"] = piece.Id, ["5,5"] = "nothing" } };
        House.BuildRoom(50, room);
        int bare = tables.GetCfgRoomLevel(1)!.baseRent + piece.rentAdd;
        Assert.Equal(bare, House.GetUnitRent(room));
        var lodger = House.GetAllLiveInLodgers().First();
        House.MoveIn(room, lodger.template);
        lodger.Satisfaction = tables._cfgLodgerFamiliar.Last().range[0];
        Assert.Equal(bare + tables._cfgLodgerFamiliar.Last().rent, House.GetUnitRent(room));
    }

    [Fact]
    public void Only_who_has_nothing_to_do_gets_something_to_do()
    {
        var lodger = House.GetAllLiveInLodgers().First();
        lodger.SetState(AgentData.State.Normal);
        Assert.True(House.RandLodgerAct(lodger));
        House.GetLodgerRoom(lodger.templateID)!.food.Clear();
        Assert.False(House.RandLodgerAct(lodger, forceEat: true));
        lodger.SetState(AgentData.State.Leave);
        Assert.False(House.RandLodgerAct(lodger));
        Assert.NotEmpty(House.ActionPoints);
        Assert.All(House.ActionPoints, p => Assert.True(new GameMap(ConfigManager.Instance.GetAreaMapData(p.data.area)!).IsPassable((p.row, p.column))));
    }
}
