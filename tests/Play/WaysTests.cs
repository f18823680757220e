using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class WaysTests
{
    [Fact]
    public void Every_way_of_the_main_panel_leads_somewhere_and_back()
    {
        using var player = new Player();
        var entries = UIApartment.Shown!.All<Entry>().Select(e => e.Text).ToList();
        Assert.True(entries.Count > 15, string.Join(" ", entries));
        foreach (var entry in entries)
        {
            player.Tap(entry);
            bool gifts = UIApartment.Shown?.All<GiftTray>().Any() == true;
            Assert.True(gifts || UIManager.GetActiveUINum(CanvasLayer.Top) > 0, $"{entry} leads nowhere");
            if (gifts) player.Press(Key.Escape);
            for (int i = 0; i < 4 && UIManager.GetActiveUINum(CanvasLayer.Top, CanvasLayer.Message) > 0; i++)
            {
                player.Press(Key.Escape);
            }
            Assert.True(UIManager.GetActiveUINum(CanvasLayer.Top, CanvasLayer.Message) == 0, $"there is no way back from {entry}");
            Assert.NotNull(UIApartment.Shown);
        }
        player.NoErrors();
    }

    [Fact]
    public void The_hall_goes_as_far_with_a_finger_that_moves_often_as_with_one_that_moves_once()
    {
        using var player = new Player();
        var camera = player.App.World.Camera;
        float Drag(int moves)
        {
            GameRenderManager.Instance.ResetCamera();
            float from = camera.Position.X;
            player.Fingers.Down(new(800, 900), id: 1);
            player.Step();
            for (int i = 1; i <= moves; i++) player.Fingers.Move(new(800 - 400f * i / moves, 900), id: 1);
            player.Step();
            float way = camera.Position.X - from;
            player.Fingers.Up(new(400, 900), id: 1);
            player.Step();
            return way;
        }
        float once = Drag(1);
        Assert.True(once > 1, $"{once}");
        Assert.Equal(once, Drag(8), 0.01f);
    }

    [Fact]
    public void A_second_finger_does_not_take_the_house_from_the_first()
    {
        using var player = new Player();
        var camera = player.App.World.Camera;
        GameRenderManager.Instance.ResetCamera();
        player.Fingers.Down(new(800, 900), id: 1);
        for (int i = 1; i <= 4; i++) Pull(800 - 40 * i);
        player.Fingers.Down(player.Middle("背包"), id: 2);
        player.Step();
        float before = camera.Position.X;
        for (int i = 0; i < 10; i++) player.Step();
        Assert.Equal(before, camera.Position.X, 0.1f);
        Pull(440);
        Assert.True(camera.Position.X > before + 1, $"{before} {camera.Position.X}");

        void Pull(float x) { player.Fingers.Move(new(x, 900), id: 1); player.Step(); }
    }

    [Fact]
    public void A_folded_rail_keeps_what_waits_in_sight()
    {
        using var player = new Player();
        var rail = UIApartment.Shown!.All<Entry>().First(e => e.Text == "签到").Parent!;
        string Seen() => string.Join(" ", rail.Children.OfType<Entry>().Where(e => e is { Active: true, Touchable: true }).Select(e => e.Text));
        Assert.Contains("罐头", Seen());
        player.Tap("fold");
        player.Picture("rail-folded");
        Assert.Equal("商城 活动 签到 悬赏", Seen());
        player.Tap("fold");
        Assert.Contains("罐头", Seen());
        player.Tap("fold");
        player.Tap("签到");
        player.Tap("第1天");
        player.CloseAll();
        player.Wait(1.5f);
        Assert.Equal("商城 活动 悬赏", Seen());
        // Of what nobody has explained the next one comes when the player has seen the one before.
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M10", 5000));
        player.Wait(1.5f);
        Assert.Equal("商城 活动 悬赏", Seen());
        player.Press(Lamplight.Engine.Key.Escape);
        player.Wait(1);
        player.Tap("活动");
        player.Press(Lamplight.Engine.Key.Escape);
        player.Wait(1.5f);
        Assert.Equal("商城 活动 神灯 悬赏", Seen());
    }

    [Fact]
    public void From_a_room_the_player_comes_to_what_its_lodger_owns()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowRoom(GameManager.game.Apartment.GetLodgerRoom(4)!);
        foreach (var (way, panel) in new[] { ("衣柜", UIType.Wardrobe), ("珍藏", UIType.LodgerCollection) })
        {
            player.Wait(0.6f);
            player.Tap(way);
            Assert.NotNull(UIManager.GetActiveUI(panel));
            player.Press(Key.Escape);
            Assert.Null(UIManager.GetActiveUI(panel));
        }
        player.NoErrors();
    }

    /// <summary>From the camp to a clerk on the road, from there to all of them, and back to the camp.</summary>
    [Fact]
    public void A_way_to_a_panel_that_is_still_open_below_ends_there()
    {
        using var player = new Player();
        UIExploreMapList.Show();
        UIClerkDetail.Show(null);
        player.Tap("全部");
        player.Tap("去营地");
        player.Wait(1);
        Assert.Equal([UIType.ExploreMapList], UIManager.GetAllActiveUI().Where(p => p.GetCanvas == CanvasLayer.Top).Select(p => p._type));
        player.NoErrors();
    }

    [Fact]
    public void The_menu_makes_room_for_a_hand_and_comes_back_unless_the_player_has_rolled_it_up()
    {
        using var player = new Player();
        void Point() { EventController.Invoke(EnumEvent.OnTutorialQuestHint, "hall_tips"); player.Wait(0.5f); }
        player.See("装修");
        Point();
        player.SeeNot("装修");
        player.Tap("地图");
        player.Press(Key.Escape);
        player.Wait(0.5f);
        player.See("装修");
        player.Tap("菜单");
        player.Wait(0.5f);
        Point();
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.Wait(0.5f);
        player.SeeNot("装修");
        player.NoErrors();
    }

    [Fact]
    public void What_waits_elsewhere_calls_and_leads_there()
    {
        using var player = new Player();
        GameManager.selfGame._visitEgg = "";
        player.Wait(1);
        player.Picture("call");
        player.Tap("call");
        Assert.NotNull(UIMap.Shown);
        player.Picture("call-map");
        player.TapAt(InView.MiddleOf(UIMap.Shown!.All<MapPlace>().Single(p => p.Area == EnumArea.Garden).All<Wish>().Last()));
        player.Wait(0.5f);
        Assert.Equal(EnumArea.Garden, GameRenderManager.Instance.CurrentAreaType);
        Assert.Null(UIMap.Shown);
        Assert.Null(UIApartment.Shown!.First<HouseRail>()!.First<Wish>());
        player.NoErrors();
    }

    [Fact]
    public void What_is_opened_on_the_map_is_shown_at_once()
    {
        using var player = new Player(empty: true);
        player.Own(me =>
        {
            me.Get<Lamplight.Server.Purse>().Add("M17", player.Server.Tables.GetCfgApartmentLevel(9)!.expTotal);
            me.Get<Lamplight.Server.Purse>().Add("M1", 9000);
        });
        player.Tap("地图");
        player.Tap("天台");
        player.Tap("开放");
        player.Wait(1);
        Assert.Null(UIMap.Shown);
        Assert.Equal(EnumArea.Roof, GameRenderManager.Instance.CurrentAreaType);
        player.Picture("map-opened");
        player.NoErrors();
    }

    [Fact]
    public void On_the_roof_a_sign_leads_to_the_wishing_tree()
    {
        using var player = new Player();
        player.Own(me => me.Get<Switches>().Unlock(("S2", "A115"), ("S1", "M0007")));
        GameRenderManager.Instance.ShowArea(EnumArea.Roof);
        player.Wait(0.5f);
        player.Picture("roof-sign");
        player.Tap("to-tree");
        Assert.True(player.App.World.Camera.Position.X > 15);
        Assert.Null(UIApartment.Shown!.Find("to-tree", inactive: false));
    }
}
