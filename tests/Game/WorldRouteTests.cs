using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class WorldRouteTests : IDisposable
{
    readonly Player player = new();
    readonly AgentLodgerData lodger;

    static ApartmentData House => GameManager.game.Apartment;
    static Square Door(int room) => MapManager.GetFloorDoorPos(room);

    public WorldRouteTests()
    {
        foreach (var room in House._rooms.ToList()) House.MoveIn(room, "");
        foreach (int room in new[] { 0, 1, 7, 12 }) if (House.GetRoomData(room) == null) House.BuildRoom(room, new());
        lodger = Lives("L001", 0);
    }

    public void Dispose() => player.Dispose();

    static AgentLodgerData Lives(string id, int room)
    {
        var lodger = House.LodgerSpwan(id, true)!;
        House.MoveIn(House.GetRoomData(room)!, id);
        return lodger;
    }

    void Stand(EnumArea area, Square at, int room = 0, int floor = 0) =>
        (lodger._areaCurrent, lodger._positionCurrent, lodger.RoomCurrent, lodger.Floor) = (area, at, room, floor);

    /// <summary>The areas of a way, the corridors with their storey, rooms with their index.</summary>
    static string Places(List<PathPosition> route)
    {
        var places = route.Select(s => s.area == EnumArea.Floor ? $"{s.area} {s.floor}" : StaticData.IsRoom(s.area) ? $"{s.area} {s.room}" : s.area.ToString()).ToList();
        return string.Join(", ", places.Where((place, i) => i == 0 || place != places[i - 1]));
    }

    [Fact]
    public void Doors_lie_along_the_corridors() => Assert.Equal([(3, 6), (19, 30), (3, 30)], new[] { 0, 7, 12 }.Select(Door));

    [Fact]
    public void From_the_hall_to_his_room_he_comes_in_at_the_end_of_the_corridor()
    {
        Stand(EnumArea.Hall, (10, 70));
        var route = GameManager.map.GetPath(lodger, EnumArea.Room1, (10, 10));
        Assert.Equal("Hall, Floor 0, Room1 0", Places(route));
        Assert.Equal(Enumerable.Range(0, 7).Select(column => new Square(3, column)), route.Where(s => s.area == EnumArea.Floor).Select(s => s.position));
        Assert.Equal((10, 10), route[^1].position);
        player.NoErrors();
    }

    [Theory]
    [InlineData(1, "Room1 0, Floor 0, Room1 1", 0)]
    [InlineData(7, "Room1 0, Floor 0, Room1 7", 0)]
    [InlineData(12, "Room1 0, Floor 0, Floor 1, Room1 12", 1)]
    public void A_visitor_walks_from_door_to_door(int room, string places, int storey)
    {
        lodger.visitParam = Lives("L002", room).templateID;
        Stand(EnumArea.Room1, (8, 30));
        var route = GameManager.map.GetPath(lodger, EnumArea.Room1, (9, 9));
        Assert.Equal(places, Places(route));
        var last = route.Last(s => s.area == EnumArea.Floor);
        Assert.Equal((Door(room), storey), (last.position, last.floor));

        Stand(EnumArea.Floor, Door(0), 0);
        Assert.Equal(Door(room), GameManager.map.GetPath(lodger, EnumArea.Floor, Door(room))[^1].position);
        player.NoErrors();
    }

    [Fact]
    public void Who_thinks_of_something_else_on_the_lift_does_not_walk_through_the_wall()
    {
        Stand(EnumArea.Floor, (15, 12));
        var route = GameManager.map.GetPath(lodger, EnumArea.Hall, (10, 70));
        Assert.Equal([16, 17, 18, 19], route.Take(4).Select(step => step.position.Row));
        Assert.All(route.Skip(4).Where(step => step.area == EnumArea.Floor), step => Assert.Equal(19, step.position.Row));
        player.NoErrors();
    }

    [Theory]
    [InlineData(3, 3)]
    [InlineData(15, 19)]
    public void Who_gets_something_to_eat_on_the_corridor_eats_it_there(int row, int ground)
    {
        lodger.SetState(AgentData.State.Out);
        Stand(EnumArea.Floor, (row, 0));
        StateLodgerFood.Serve(lodger, "F1003");
        player.Wait(2);
        Assert.Equal((true, (ground, 0)), (lodger.Arriving, lodger._positionCurrent));
        player.NoErrors();
    }

    [Fact]
    public void Who_gets_something_to_eat_on_his_way_out_of_a_friends_room_eats_it_there()
    {
        Lives("L002", 1);
        lodger.visitParam = 0;
        Stand(EnumArea.Room1, (8, 30), room: 1);
        StateLodgerFood.Serve(lodger, "F1003");
        player.Wait(2);
        Assert.Equal((true, 1, (8, 30)), (lodger.Arriving, lodger.RoomCurrent, lodger._positionCurrent));
    }

    [Fact]
    public void Everybody_gets_everywhere_step_by_step()
    {
        EnumArea[] areas = [.. Enum.GetValues<EnumArea>().Where(a => ConfigManager.Instance.GetAreaMapData(a) != null && a is not (EnumArea.Floor or EnumArea.Living or EnumArea.Room2 or EnumArea.Room3))];
        foreach (var from in areas)
            foreach (var to in areas)
            {
                Stand(from, GameManager.map.GetPassablePosition(from, lodger));
                var goal = GameManager.map.GetPassablePosition(to, lodger);
                var before = new PathPosition(from, lodger._positionCurrent, 0, 0);
                foreach (var step in GameManager.map.GetPath(lodger, to, goal))
                {
                    Assert.True(step.area != before.area || Math.Abs(step.position.Row - before.position.Row) + Math.Abs(step.position.Column - before.position.Column) <= 1, $"{before} to {step}");
                    before = step;
                }
                Assert.Equal((to, goal), (before.area, before.position));
            }
        player.NoErrors();
    }

    [Fact]
    public void Furniture_is_climbed_over_and_walls_are_not()
    {
        Stand(EnumArea.Roof, (5, 5));
        var roof = GameManager.map.GetMap(EnumArea.Roof)!;
        var free = new List<GameMapTile>();
        foreach (var tile in roof.Tiles) if (tile is { _x: 10, passable: true }) free.Add(tile);
        foreach (var tile in free) (tile.passable, tile.placed) = (false, true);
        Square start = roof.GetNearestTile((10, 5))!.Value, goal = roof.GetNearestTile((10, 15))!.Value;
        Stand(EnumArea.Roof, start);
        Assert.Equal(goal, GameManager.map.GetPath(lodger, EnumArea.Roof, goal)[^1].position);
        player.NoErrors();

        foreach (var tile in free) tile.placed = false;
        Assert.Equal([new(EnumArea.Roof, start, 0, 0)], GameManager.map.GetPath(lodger, EnumArea.Roof, goal));
        Assert.Single(player.Errors);
    }

    [Fact]
    public void Nobody_goes_round_a_thing_behind_the_boards_of_a_closed_wing()
    {
        var hall = GameManager.map.GetMap(EnumArea.Hall)!;
        int open = GameManager.map.GetOpenColumns(EnumArea.Hall).From;
        Assert.True(open > 0);
        // It reaches from the boards far into the room.
        for (int column = open; column < open + 8; column++) (hall.Tiles[15, column].passable, hall.Tiles[15, column].placed) = (false, true);
        Stand(EnumArea.Hall, hall.GetNearestTile((17, open + 1))!.Value);
        var route = GameManager.map.GetPath(lodger, EnumArea.Hall, hall.GetNearestTile((13, open + 1))!.Value);
        Assert.All(route, step => Assert.True(step.position.Column >= open && hall.IsPassable(step.position), step.ToString()));
        // Who uses it stays before them, too.
        Assert.True(hall.CanStand((15, open - 1)));
        Assert.True(GameManager.map.GetNearestTile(EnumArea.Hall, (15, open))!.Value.Column >= open);
    }

    /// <summary>Nearest to the player a room has ground only along the front of its furniture.</summary>
    [Fact]
    public void Who_stands_before_a_piece_that_is_taken_away_can_still_leave()
    {
        Stand(EnumArea.Room1, (4, 13));
        Assert.False(GameManager.map.GetMap(House.GetRoomData(0)!).HasFloor((4, 13)));
        var route = GameManager.map.GetPath(lodger, EnumArea.Hall, (10, 70));
        Assert.Equal(5, route[0].position.Row);
        Assert.Equal("Room1 0, Floor 0, Hall", Places(route));
        player.NoErrors();
    }

    [Fact]
    public void Nobody_strolls_behind_a_closed_door()
    {
        var game = new GameData();
        (int, int) Range(EnumArea area)
        {
            var columns = Enumerable.Range(0, 3000).Select(_ => game._map.GetPassablePosition(area, null).Column).ToList();
            return (columns.Min(), columns.Max());
        }
        Assert.Equal((38, 107), Range(EnumArea.Hall));
        game.Apartment.UnlockArea(EnumArea.Hall_2);
        game.Apartment.UnlockArea(EnumArea.Hall_5);
        Assert.Equal((22, 123), Range(EnumArea.Hall));
        Assert.InRange(Range(EnumArea.Roof).Item2, 1, 18);
    }
}
