using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;
using InView = Lamplight.Game.Ui.InView;

namespace Lamplight.Tests.Play;

/// <summary>The seven places that open last.</summary>
public sealed class PlacesTests
{
    /// <summary>A house at its last level, in which everybody lives.</summary>
    internal static Player Full()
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
            // Offers are not what this is about.
            if (UITriggerGoods.Shown != null) player.Press(Key.Escape);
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

    [Fact]
    public void The_name_of_a_place_in_the_town_answers_as_the_place_does()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.WorldMap);
        player.Wait(1);
        player.Tap("两人餐馆");
        player.See("12/22");
        player.Press(Key.Escape);
        player.Tap("探险营地");
        Assert.Equal(EnumArea.Station, GameRenderManager.Instance.CurrentAreaType);
        player.NoErrors();
    }

    [Fact]
    public void Closed_places_of_the_town_are_being_built_and_say_what_they_take()
    {
        using var player = new Player(empty: true);
        GameManager.game.ResetTutorial("");
        GameRenderManager.Instance.ShowArea(EnumArea.WorldMap);
        player.Wait(1);
        player.Picture("places/town-closed");
        foreach (var (place, takes) in new[] { ("探险营地", "1/2"), ("猫船码头", "1/7"), ("神像山", "1/15"), ("大市场", "请先解锁探险营地") })
        {
            player.Tap(place);
            player.See($"{place}施工中");
            player.Picture($"places/town-{takes[0]}");
            player.Until(() => player.Texts().Contains(takes), 4, takes);
            player.CloseAll();
            player.Wait(4);
        }
        player.NoErrors();
    }

    [Fact]
    public void Furniture_that_lives_answers_a_touch_and_moves_on()
    {
        using var player = new Player();
        string[] pieces = ["RF202008", "RF202005", "RF201808", "RF201608", "RF201208"];
        player.Own(me => { foreach (var piece in pieces) me.Get<Bag>().Add(piece, 1); });
        GameRenderManager.Instance.ShowRoom(GameManager.game.Apartment._rooms.First(r => r.IsEmpty));
        player.Wait(0.5f);
        player.Tap("布置房间");
        foreach (var piece in pieces.Select(ConfigManager.Instance.GetCfgPropRoomFURN))
            foreach (var button in new[] { piece!.catName, piece.Name, "放好" }) player.Tap(button);
        player.Tap("完成");
        player.Wait(1);
        player.Picture("furniture-rests");
        foreach (var piece in GameRenderManager.Instance.CurrentArea!.Facilities.Where(f => pieces.Contains(f.Id)).ToList())
        {
            var figure = piece.All<Figure>().Single();
            player.Touch(piece);
            Assert.Equal("dianji", figure.Player!.Current(0)!.Name);
        }
        player.Wait(0.35f);
        player.Picture("furniture-moves");
        player.Wait(2);
        Assert.All(GameRenderManager.Instance.CurrentArea!.Facilities.SelectMany(f => f.All<Figure>()), f => Assert.Equal("daiji", f.Player!.Current(0)!.Name));

        string Hums() => string.Join(' ', player.App.Sounds.Playing.Where(s => s is { Loop: true, IsMusic: false, Paused: false }).Select(s => s.Name).Order());
        Assert.Equal("aquarium stove stove ticktock ticktock", Hums());
        player.Tap("布置房间");
        player.Touch(GameRenderManager.Instance.CurrentArea!.Facilities.Single(f => f.Id == "RF202008"));
        player.Wait(0.5f);
        player.Tap("收回");
        player.Tap("完成");
        player.Wait(1);
        Assert.Equal("aquarium stove stove ticktock", Hums());
        player.Tap("任务");
        player.Wait(0.5f);
        Assert.Equal("", Hums());
        player.Press(Key.Escape);
        Assert.Equal("aquarium stove stove ticktock", Hums());
        GameRenderManager.Instance.ShowArea(EnumArea.Hall);
        player.Wait(1);
        Assert.Equal("", Hums());
        player.NoErrors();
    }

    [Fact]
    public void The_postman_has_a_word_for_everybody()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Express);
        player.Wait(0.5f);
        var before = player.Texts();
        player.Tap("postman");
        player.Picture("express-postman");
        Assert.NotEmpty(player.Texts().Except(before));
        player.NoErrors();
    }

    [Fact]
    public void In_the_open_the_music_belongs_to_the_season_and_in_the_market_to_the_market()
    {
        using var player = new Player();
        string Heard(EnumArea area)
        {
            GameRenderManager.Instance.ShowArea(area);
            player.Wait(3);
            return string.Join(' ', player.App.Sounds.Playing.Select(s => s.Name).Where(n => n.StartsWith("bgm-")));
        }
        // It snows in the days of the festival, whatever the season.
        Assert.Equal(GameManager.game.SnowLies ? "bgm-winter" : "bgm-spring", Heard(EnumArea.Garden));
        Assert.Equal("bgm-market", Heard(EnumArea.Supermarket));
        Assert.StartsWith("bgm-day", Heard(EnumArea.Hall));
        player.NoErrors();
    }

    [Fact]
    public void Who_is_to_put_up_a_piece_finds_it_in_the_open_drawer()
    {
        using var player = new Player();
        player.Own(me => { me.Get<Bag>().Add("RF200105", 1); me.Get<Bag>().Add("RF201302", 1); });
        foreach (var way in new[] { "背包", "布置" }) player.Tap(way);
        player.TapAt(InView.MiddleOf(UIBag.Shown!.All<UIProp>().First(thing => thing.Id == "RF200105")));
        player.Wait(0.5f);
        player.Tap("去摆放");
        player.Picture("furnish-wardrobe");
        player.See("布衣柜");
        player.NoErrors();
    }

    [Theory, InlineData(EnumArea.Library, EnumArea.Library), InlineData(EnumArea.Photo, EnumArea.WorldMap)]
    public void What_is_opened_in_the_list_lies_before_the_player(EnumArea place, EnumArea seen)
    {
        using var player = new Player();
        player.Own(me =>
        {
            me.Get<Purse>().Add("M17", player.Server.Tables.GetCfgApartmentLevel(18)!.expTotal);
            me.Get<Purse>().Add("M1", 900_000);
        });
        player.Wait(1);
        player.CloseAll();
        player.Tap("地图");
        player.Tap("开放新地方");
        player.Tap(ConfigManager.Instance.GetCfgArea(ConfigManager.Instance.GetCfgAreaID(place))!.Name);
        player.Tap("开放");
        player.Wait(1);
        player.Picture("places/list-opened");
        Assert.Null(UIFuncUnlock.Shown);
        Assert.Equal(seen, GameRenderManager.Instance.CurrentAreaType);
        player.NoErrors();
    }

    [Fact]
    public void The_list_tells_all_that_a_place_takes_before_the_house_is_large_enough()
    {
        using var player = new Player();
        player.Tap("地图");
        player.Tap("开放新地方");
        player.Tap("打盹神像");
        player.See("12/15");
        player.See("火种");
        player.Tap("开放");
        player.See("需要公寓等级15");
        player.NoErrors();
    }

    [Fact]
    public void Who_has_opened_all_places_sees_what_is_left()
    {
        using var player = new Player();
        player.Own(me => me.Get<Lamplight.Server.Switches>().Unlock([.. ConfigManager.Instance._cfgSwitches.Where(s => s.switchType is "S1" or "S2").Select(s => (s.switchType, s.unlockId))]));
        player.Tap("地图");
        player.Tap("开放新地方");
        player.Picture("places/list-done");
        player.Tap("岗位还能再升一级");
        Assert.NotNull(UIWork.Shown);

        // The front desk and the kitchen always stay as they are.
        player.Own(me =>
        {
            me.Get<Purse>().Add("M17", 9_999);
            me.Get<Purse>().Add("M1", 9_999_999);
        });
        foreach (var post in new[] { WorkType.collect, WorkType.plant, WorkType.scheme, WorkType.patrol, WorkType.clean, WorkType.build, WorkType.butler })
            for (int level = GameManager.selfGame._work.GetWorkLevel(post) + 1; ConfigManager.Instance.GetCfgWork(post, level) != null; level++) GameManager.network.WorkUpgrade(post);
        player.Wait(1);
        player.CloseAll();
        player.Tap("地图");
        player.Tap("开放新地方");
        player.SeeNot("岗位还能再升一级");
        player.NoErrors();
    }
}
