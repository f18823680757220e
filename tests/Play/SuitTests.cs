using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class SuitTests
{
    static ApartmentData House => GameManager.game.Apartment;

    /// <summary>The player sees at home what the mall sells.</summary>
    static void LookAt(Player player, string page, string goods) { foreach (var button in new[] { "商城", page, goods, "摆出来看看" }) player.Tap(button); }

    /// <summary>It would come back as a window that nothing closes, and so would who hurries past with new goods.</summary>
    [Fact]
    public void What_the_player_has_just_closed_stays_away_after_a_look_at_a_suit()
    {
        using var player = new Player();
        UIMap.Show();
        player.Wait(0.5f);
        UIMap.Dismiss();
        UIStoreRefreshAni.Show();
        UIRoomPreview.Show("ST2013");
        player.Wait(0.5f);
        player.Tap("看好了");
        Assert.Null(UIMap.Shown);
        Assert.Null(UIStoreRefreshAni.Shown);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void What_lacks_of_a_suit_of_clothes_is_made_in_one_go(bool lineBreaks)
    {
        using var player = new Player();
        var tables = ConfigManager.Instance;
        var suit = tables._cfgThemes.First(t => t.type == 1 && tables.GetCfgPropLodgerClothSuit(t.id) is { Count: > 2 } pieces && pieces.All(p => tables.GetCfgRecipeByReward(p.Id) != null));
        var pieces = tables.GetCfgPropLodgerClothSuit(suit.id);
        player.Own(me =>
        {
            var bag = me.Get<Lamplight.Server.Bag>();
            foreach (var piece in pieces)
            {
                var recipe = tables.GetCfgRecipeByReward(piece.Id)!;
                me.Get<Lamplight.Server.Switches>().Unlock((recipe.SwitchType, recipe.recipeId));
                bag.Take(piece.Id, bag[piece.Id]);
                foreach (var (material, count) in recipe.itemMap) bag.Add(material, count);
            }
            bag.Add(pieces[0].Id, 1);
        });
        GameRenderManager.Instance.ShowArea(EnumArea.Workshop);
        player.Wait(0.5f);
        player.Tap("clothes");
        player.Tap("套装");
        player.See($"还差 {pieces.Count - 1} 件");
        player.Tap(suit.Name);
        player.Picture("suit-clothes");
        if (lineBreaks) player.LoseAnswer(() => player.Tap("补齐")); else player.Tap("补齐");
        player.Until(() => player.Texts().Contains("收下"), 5, "the clothes");
        player.See("再做一套");
        Assert.All(pieces, piece => Assert.Equal(1, GameManager.game._bag.GetPropAmount(piece.Id)));
        // One window for all of them.
        player.Tap("收下");
        player.SeeNot("收下");
        // The bench behind it knows of them, too.
        player.See("齐了");
        player.Tap("送给住客");
        Assert.NotNull(UISendBox.Shown);
        player.NoErrors();
    }

    [Fact]
    public void Whoever_looks_at_one_piece_of_a_suit_sees_it_at_once()
    {
        using var player = new Player();
        LookAt(player, "公寓", "会响的地砖");
        var tiles = GameRenderManager.Instance.CurrentArea!.All<FacilityView>().Single(f => f.Id == "AF1005");
        Assert.InRange(player.App.World.Camera.ToScreen(tiles.WorldPosition).X, 200, 880);
    }

    [Fact]
    public void A_lamp_can_be_tried_in_a_suit_and_stays_as_it_was_at_home()
    {
        using var player = new Player();
        GameManager.game._time.AddMinute(StaticData.DAY_TIME + 3 - GameManager.game._time.Minute);
        LookAt(player, "公寓", "倒着下的雪全套");
        var lamp = GameRenderManager.Instance.CurrentArea!.All<FacilityView>().First(f => f is { Tries: true, HasSwitch: true });
        GameRenderManager.Instance.ResetCamera(lamp.Position.X);
        player.Wait(0.5f);
        player.Touch(lamp);
        Assert.False(lamp.IsLit);
        player.Touch(lamp);
        Assert.True(lamp.IsLit);
        player.Touch(lamp);
        player.Tap("看好了");
        Assert.All(GameRenderManager.Instance.CurrentArea!.All<FacilityView>().Where(f => f.HasSwitch), at => Assert.True(at.IsLit));
        player.NoErrors();
    }

    [Fact]
    public void Nobody_lies_in_the_air_while_a_suit_is_tried_in_place_of_his_bed()
    {
        using var player = new Player();
        var sleeper = House.GetAllLiveInLodgers().First();
        sleeper.ResetStatusState(new() { ["BF301"] = new() { id = "BF301" } });
        sleeper.ProceedFinal();
        GameRenderManager.Instance.ShowRoom(sleeper.Room!);
        foreach (var (button, seen) in new[] { ("布置房间", true), ("套装", true), ("番茄厨房", false), ("返回", true) })
        {
            player.Tap(button);
            Assert.Equal(seen, !People.Find(sleeper)!.Hidden);
        }
        // He gets up while the player looks.
        foreach (var button in new[] { "套装", "番茄厨房" }) player.Tap(button);
        sleeper.ResetStatusState([]);
        player.Wait(1.1f);
        Assert.False(People.Find(sleeper)!.Hidden);
    }

    [Fact]
    public void After_a_look_at_a_suit_the_room_is_the_one_that_the_server_knows()
    {
        using var player = new Player();
        var room = House._rooms.First(r => r.Lodger > 0);
        GameRenderManager.Instance.ShowRoom(room);
        player.Wait(0.5f);
        player.Tap("布置房间");
        player.Tap("套装");
        player.Tap("番茄厨房");
        player.Tap(player.Texts().Find(t => t.StartsWith("详情"))!);
        player.Tap("摆出来看看");
        player.CutLine();
        player.Until(() => House.GetRoomData(room.id) is { } told && told != room, 10, "the house");
        player.Tap("看好了");
        Assert.Same(House.GetRoomData(room.id), GameRenderManager.Instance.CurrentRoom);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whatever_happens_in_the_house_the_suit_that_the_player_looks_at_stays_up(bool hall)
    {
        using var player = new Player();
        if (hall) LookAt(player, "公寓", "倒着下的雪全套"); else LookAt(player, "家具", "香蕉仓库全套");
        var before = Seen();
        var house = House;
        player.CutLine();
        player.Until(() => House != house && GameManager.network.LoginDone, 10, "the house");
        player.Wait(0.5f);
        Assert.Equal(before, Seen());

        static List<string> Seen()
        {
            var place = GameRenderManager.Instance.CurrentArea!;
            return [.. place.All<FacilityView>().Select(piece => piece.Id), .. place.All<Fixture>().Where(part => part.ShowsSky || part.Thing.wall).Select(wall => ((Sprite)wall.Look!).Picture)];
        }
    }

    [Fact]
    public void A_suit_is_tried_on_completed_from_other_rooms_put_up_and_undone()
    {
        using var player = new Player();
        // All of the suit stands in another room.
        var (room, other) = (House._rooms.First(r => r.ThemeBg == "RF201801"), House._rooms.First(r => r.ThemeBg == "RF201301"));
        player.Server.Work("an empty bag", () =>
        {
            var bag = player.Server.Find(GameSaveLoad.UUID)!.Get<Lamplight.Server.Bag>();
            foreach (var piece in player.Server.Tables.GetCfgFurnitureBySuit("ST2013")) bag.Take(piece.Id, bag[piece.Id]);
        });
        // Nobody comes home meanwhile.
        foreach (var lodger in House.GetAllLiveInLodgers()) lodger.SetState(AgentData.State.Out, finalState: true);
        string before = Furniture(room), theirs = Furniture(other);
        int pieces = other.furs.Count;
        GameRenderManager.Instance.ShowRoom(room);
        player.Wait(0.3f);
        player.Tap("布置房间");
        player.Tap("套装");
        player.Picture("suits");
        while (!player.Texts().Contains("香蕉仓库")) player.Tap("right");
        player.Tap("香蕉仓库");
        player.Tap("换上");
        player.See("先一键补齐吧");
        player.Tap("一键补齐");
        player.Picture("suit-fetched-from");
        player.Tap("补齐");
        player.Wait(0.7f);
        player.Picture("suit-tried");
        // What it would bring is known before.
        var rent = UIReformFurniture.Shown!.All<Price>().Single().Amount;
        player.Tap("换上");
        player.Tap("更换");
        player.Wait(0.7f);
        player.Picture("suit-up");
        Assert.Equal(("RF201301", pieces, rent), (room.ThemeBg, room.furs.Count, House.GetUnitRent(room)));
        Assert.NotEqual(theirs, Furniture(other));
        player.Tap("撤销");
        Assert.Equal((before, theirs), (Furniture(room), Furniture(other)));

        // What belongs to a suit, and how it looks, is told from here; afterwards he furnishes on.
        player.Tap("套装");
        player.Tap("番茄厨房");
        var progress = player.Texts().Find(t => t.StartsWith("详情"))!;
        player.Tap(progress);
        player.See("收集进度:8/8");
        player.Picture("suit-detail");
        player.Tap("摆出来看看");
        player.Wait(1);
        player.Picture("suit-detail-preview");
        player.SeeNot("完成");
        player.Tap("看好了");
        player.Tap("close");
        player.Picture("suit-detail-back");
        // He has liked it, and can go on with it.
        player.See(progress);
        player.Tap("返回");
        player.Tap("完成");
        player.See("布置房间");
        Assert.Equal(room, GameRenderManager.Instance.CurrentRoom);
        player.NoErrors();

        static string Furniture(ApartmentRoomData room) => string.Join(' ', room.furs.Select(f => f.Key + f.Value).Order());
    }

    [Fact]
    public void A_piece_that_is_made_while_the_player_looks_at_its_suit_belongs_to_it_at_once()
    {
        using var player = new Player();
        player.Own(me => me.Get<Lamplight.Server.Bag>().Add("RF201208", 1));
        GameRenderManager.Instance.ShowRoom(House._rooms.First(r => r.Lodger > 0));
        player.Wait(0.5f);
        player.Tap("布置房间");
        player.Tap("套装");
        while (!player.Texts().Contains("渔港小筑")) player.Tap("right");
        player.Tap("渔港小筑");
        player.See("详情 1/8");
        player.Own(me => me.Get<Lamplight.Server.Bag>().Add("RF201201", 1));
        player.Wait(0.3f);
        player.See("详情 2/8");
        player.See("已有 2/8");
        player.NoErrors();
    }

    [Fact]
    public void The_music_of_a_suit_begins_when_it_is_put_up()
    {
        using var player = new Player();
        player.Own(me => { foreach (var piece in player.Server.Tables.GetCfgFurnitureBySuit("ST2016")) me.Get<Lamplight.Server.Bag>().Add(piece.Id, 4); });
        foreach (var lodger in House.GetAllLiveInLodgers()) lodger.SetState(AgentData.State.Out, finalState: true);
        GameRenderManager.Instance.ShowRoom(House._rooms.First(r => r.lv > 1 && r.ThemeParticle == ""));
        player.Wait(0.3f);
        player.Tap("布置房间");
        player.Tap("套装");
        var suit = ConfigManager.Instance.GetCfgTheme("ST2016")!.Name;
        while (!player.Texts().Contains(suit)) player.Tap("right");
        player.Tap(suit);
        player.Tap("换上");
        player.Tap("更换");
        player.Wait(3);
        Assert.Equal("bgm-kaixiaozao", player.App.Sounds.Playing.Single(s => s.Name.StartsWith("bgm-")).Name);
    }

    [Fact]
    public void A_suit_is_looked_at_in_a_sample_room_and_everything_is_as_before()
    {
        using var player = new Player();
        player.Tap("收藏");
        player.Tap("家具");
        player.Tap("R");
        player.Tap("香蕉仓库");
        player.Picture("handbook-suit");
        player.Tap("摆出来看看");
        player.Wait(1);
        player.Picture("suit-preview");
        Assert.True(GameRenderManager.Instance.CurrentRoom!.id < 0);
        player.Tap("看好了");
        player.See("香蕉仓库");
        Assert.Equal(EnumArea.Hall, GameRenderManager.Instance.CurrentAreaType);
        player.Tap("close");
        player.Tap("close");
        player.See("背包");

        // Whoever sells it shows it, too.
        LookAt(player, "家具", "渔港小筑全套");
        player.Press(Key.Escape);
        player.Picture("store-suit");
        player.See("去买冰火");
        player.NoErrors();
    }
}
