using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

/// <summary>The seven places that open last.</summary>
public sealed class PlacesTests
{
    /// <summary>A house at its last level, in which everybody lives.</summary>
    static Player Full()
    {
        var player = new Player(developer: true);
        var tables = player.Server.Tables;
        player.Own(me =>
        {
            me.Get<Purse>().Add("M17", tables._cfgApartmentLevel[^1].expTotal);
            me.Get<Purse>().Add("M1", 9_000_000);
            me.Get<Switches>().Unlock(tables._cfgSwitches.Where(s => s.switchType is "S1" or "S2").Select(s => (s.switchType, s.unlockId)));
        });
        for (int room = 0; room < tables._cfgRooms.Max(r => r.num); room++)
            if (!GameManager.game.Apartment._rooms.Exists(r => r.id == room)) GameManager.network.RoomBuild(room);
        foreach (var lodger in tables._cfgLodgers) if (GameManager.game.Apartment.LodgerGet(lodger.id) == null) GameManager.network.TestEval(TestCommand.AddLodger, lodger.id);
        player.Again();
        player.Wait(2);
        UIManager.Hide(UIType.TriggerGoods);
        return player;
    }

    [Fact]
    public void Each_of_the_new_places_has_a_door_people_an_answer_and_a_way_back()
    {
        using var player = Full();
        var scene = GameRenderManager.Instance;
        (EnumArea From, string Door, EnumArea To, string Thing, UIType Opens)[] places =
        [
            (EnumArea.WorldMap, "cafe", EnumArea.Coffee, "counter", UIType.CookBook),
            (EnumArea.WorldMap, "diner", EnumArea.DatingHouse, "order", UIType.CookServe),
            (EnumArea.Station, "nap", EnumArea.CatTent, "luggage", UIType.Bag),
            (EnumArea.Station, "garage", EnumArea.StationCar, "car-0", UIType.ExploreCarUpgrade),
            (EnumArea.Hall, "library", EnumArea.Library, "handbook", UIType.Guide),
            (EnumArea.Hall, "gym", EnumArea.Gym, "rack", UIType.ClerkManage),
            (EnumArea.Hall, "joy", EnumArea.Joy, "pins", UIType.SmallGameList),
        ];
        foreach (var (from, door, to, thing, opens) in places)
        {
            scene.ShowArea(from);
            player.Wait(0.3f);
            scene.ResetCamera(scene.CurrentArea![door]!.Position.X);
            player.Wait(0.3f);
            player.Picture($"places/{to}-door");
            player.Tap(door);
            Assert.Equal(to, scene.CurrentAreaType);
            player.Until(() => GameManager.game._agents.Exists(a => a._areaCurrent == to && a is AgentLodgerData { Arriving: true }), 1200, "somebody in " + to);
            player.Wait(1);
            player.Picture($"places/{to}");
            player.Tap(thing);
            Assert.NotNull(UIManager.GetActiveUI(opens));
            player.Picture($"places/{to}-answer");
            player.Press(Key.Escape);
            Assert.Null(UIManager.GetActiveUI(opens));
            player.Press(Key.Escape);
            Assert.Equal(from, scene.CurrentAreaType);
        }
        player.NoErrors();
    }
}
