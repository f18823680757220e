using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Beside a lodger's room a wide window shows a part of the next one, as it is furnished.</summary>
sealed class NextDoor : Node
{
    readonly List<Fixture> backdrop;
    readonly ApartmentRoomData room;
    (Sky, string) dressed;

    public NextDoor(ApartmentRoomData room)
    {
        this.room = room;
        var file = AreaScene.Read(room.Area)!;
        backdrop = [.. file.layers.Where(thing => thing.window || thing.picture != "").Select(thing => new Fixture(thing))];
        foreach (var thing in backdrop) Add(thing);
        foreach (var thing in ThingsOf(room)) Add(thing);
    }

    /// <summary>All that stands and hangs in a room, only to be looked at.</summary>
    public static IEnumerable<Node> ThingsOf(ApartmentRoomData room) =>
    [
        .. AreaScene.Read(room.Area)!.fixtures.Where(thing => thing.name != AreaRoom.Beside && !(thing.name == "fridge" && room.HasOwnFridge)).Select(thing => FixtureOf(thing, room)),
        .. room.Standing.Select(piece => new FacilityView(room.Area, piece) { Tries = true }),
    ];

    static Fixture FixtureOf(SceneThing thing, ApartmentRoomData room)
    {
        var fixture = new Fixture(thing);
        RoomThings.Follow(fixture, room);
        return fixture;
    }

    /// <summary>Asked in every frame.</summary>
    public void Dress(Sky sky)
    {
        if (dressed == (sky, room.Wallpaper)) return;
        dressed = (sky, room.Wallpaper);
        foreach (var part in backdrop)
            if (part.Thing.wall) ((Sprite)part.Look!).Picture = sky.Indoors.Over(ConfigManager.Instance.GetCfgPropRoomFURN(room.Wallpaper)?.iconRes ?? "");
            else part.Sky = part.Thing.window ? sky : sky.Indoors;
    }
}
