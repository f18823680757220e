using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

/// <summary>The client changes its house by the server's events alone. After a wild evening it must still be the same house.</summary>
public sealed class WorldMirrorTests
{
    static ApartmentData House => GameManager.game.Apartment;
    static NetworkManager Server => GameManager.network;

    [Fact]
    public void After_all_that_a_player_can_do_the_house_is_as_the_server_tells_it_anew()
    {
        using var player = new Player();
        var random = new Random(2);
        var tables = ConfigManager.Instance;
        T? Any<T>(IEnumerable<T> from) where T : class => from.ToList() is { Count: > 0 } list ? random.Pick(list) : null;
        T? Owned<T>(IEnumerable<T> items) where T : CfgProp => Any(items.Where(item => GameManager.game._bag.GetPropAmount(item.Id) > 0));
        string Somewhere(int tag) => $"{random.Next(4, 32)},{random.Next(12, 20)},1,{tag}";
        ApartmentRoomData Room() => Any(House._rooms)!;

        (int Chance, Action Do)[] deeds =
        [
            (1, () => { if (Owned(tables._cfgFacilityBase) is { } piece) Server.BuildSetFacility(EnumArea.Hall, [new() { itemType = piece.Id, pos = $"{random.Next(38, 108)},{random.Next(4, 20)},1,{piece.tag}" }]); }),
            (1, () => { if (Any(House.AllFacilities) is { } piece) Server.BuildFacilityChangePos(piece.area, piece.pos, $"{piece.posY + random.Next(-3, 4)},{piece.posX},1,{piece.config!.tag}"); }),
            (4, () => { if (Any(House.AllFacilities) is { } piece) Server.BuildReturnFacility(piece.area, piece.pos); }),
            (1, () => { if (Owned(tables._cfgPropRoomFURNs) is { } piece) Server.RoomAddFurniture(Room().id, [new() { itemType = piece.Id, pos = piece.cat == 6 ? "bg" : Somewhere(piece.tag) }]); }),
            (1, () => { var room = Room(); if (Any(room.furs.Keys) is { } pos) Server.RoomMoveFurniture(room.id, pos, Somewhere(3)); }),
            (1, () => { var room = Room(); if (Any(room.furs.Keys) is { } pos) Server.RoomDelFurniture([new() { roomId = room.id, pos = [pos] }]); }),
            (1, () => { if (Owned(tables._cfgPropLodgerClothes) is { } piece) Server.RoomAddClothes(piece.Id, Room().id); }),
            (4, () => Server.RoomUpgrade(Room().id)),
            (4, () => Server.RoomSetFurnitureTheme(Room().id, Any(tables._cfgFurnitureSuits.Keys)!)),
            (8, () => Server.BuildSetFacilityTheme(Any(tables._cfgFacilitySuits.Keys)!)),
            (4, () => { if (Any(House.GetAllLiveInLodgers()) is { } lodger) Server.LeaseLeaveFromRoom(lodger.template); }),
            (1, () => { if (House._lodgerGeneralInfo.Count > 0) House.Invite(House._lodgerGeneralInfo[0]); }),
            (1, () => { if (House.WaitingLodger is { } guest) House.CheckIn(guest); }),
        ];
        for (int i = 0; i < 250; i++)
        {
            var (chance, deed) = random.Pick(deeds);
            if (random.Next(chance) == 0) deed();
            player.WaitHours(random.Next(1, 30) / 3600f);
        }
        // Much of it was refused.
        Assert.All(player.Errors, e => Assert.Matches("^\"[A-Z_]+: ", e));
        var before = Tell();
        player.CutLine();
        player.Until(() => Server.LoginDone, 20, "the house");
        Assert.Equal(before, Tell());
    }

    /// <summary>Everything that does not change by itself.</summary>
    static IEnumerable<string> Tell() =>
    [
        .. House.AllFacilities.Select(f => $"{f.area} {f.id} {f.pos} {f.hp}").Order(),
        .. House._rooms.OrderBy(r => r.id).Select(r => $"room {r.id} {r.lv} {r.LodgerID}: {string.Join(' ', r.furs.OrderBy(f => f.Key))}; {string.Join(' ', r.clos.Order())}"),
        .. House.GetAllLiveInLodgers().Select(l => l.template).Order(),
        .. ConfigManager.Instance._cfgProps.Keys.Select(id => $"{id} {GameManager.game._bag.GetPropAmount(id)}"),
    ];
}
