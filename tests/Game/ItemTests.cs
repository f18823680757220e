using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public class ItemTests
{
    static string NameOf(string thing) => ConfigManager.Instance.GetCfgProp(thing)!.Name;

    /// <summary>He has one of it, and looks at it in his bag.</summary>
    static void LookAt(Player player, string thing, params string[] pages)
    {
        player.Own(me => me.Get<Lamplight.Server.Bag>().Add(thing, 1));
        foreach (var button in (string[])["背包", .. pages, NameOf(thing)]) player.Tap(button);
    }

    /// <summary>Touches what the skewers in the open cook book are made of.</summary>
    static void LookAtMushroom(Player player)
    {
        player.TapAt(InView.MiddleOf(UICookBook.Shown!.All<UICookBookItem>().First(dish => dish.Says == NameOf("F1001")).First<UICookBookMat>()!));
        player.Wait(0.5f);
    }

    [Fact]
    public void The_bag_shows_what_the_player_owns()
    {
        using var player = new Player();
        player.Tap("背包");
        player.Picture("bag");
        player.Tap("布置");
        player.Picture("bag-furniture");
        player.Tap("衣服");
        player.Picture("bag-clothes");
        player.Tap("宝箱");
        player.Wait(0.3f);
        player.Picture("bag-chests");
        player.Tap("道具");
        player.Tap("草莓");
        player.Picture("bag-item");
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void The_open_bag_follows_what_is_bought_over_it()
    {
        using var player = new Player();
        player.Tap("背包");
        player.Tap("布置");
        player.Tap("道具");
        string Shown() => UIBag.Shown!.All<UIProp>().First(cell => cell.Id == "F1003" || cell.Id.StartsWith("MT", StringComparison.Ordinal)).Id;
        var thing = Shown();
        int before = UIProp.Owned(thing);
        player.Own(me => me.Get<Lamplight.Server.Bag>().Add(thing, 3));
        Assert.Equal($"{before + 3}", UIBag.Shown!.All<UIProp>().First(cell => cell.Id == thing).Amount);
    }

    [Fact]
    public void A_shop_that_grows_is_named_as_it_is_called_now()
    {
        using var player = new Player();
        LookAt(player, "LG1001", "心意");
        player.See("从这里来：礼物摊");
        player.Press(Key.Escape);
        GameManager.game._switchData.UnlockSwitch("S20", "S022");
        player.Tap(NameOf("LG1001"));
        player.See("从这里来：礼物小店");
    }

    [Fact]
    public void What_no_road_leads_to_yet_can_be_bought_in_a_shop_that_has_been_found()
    {
        using var player = new Player();
        LookAt(player, "MT105");
        player.See("路还没通到那里");
        player.Press(Key.Escape);
        GameManager.game._switchData.UnlockSwitch(Opens.Shop, "S301");
        player.Tap(NameOf("MT105"));
        player.SeeNot("路还没通到那里");
        player.Tap("去打嗝谷杂货");
        player.Wait(0.5f);
        Assert.NotNull(UIExploreStore.Shown);
    }

    /// <summary>All cars may be away for hours.</summary>
    [Fact]
    public void What_a_dish_lacks_is_bought_from_the_pedlar_in_the_hall()
    {
        using var player = new Player();
        KitchenTests.GoTo(player, EnumArea.Hall, "food");
        LookAtMushroom(player);
        player.Tap("去挑夫的担子");
        player.Wait(0.5f);
        Assert.Contains(UINPCStore.Shown!.All<StoreItem>(), goods => goods.Says == "野蘑菇");
        player.Press(Key.Escape);
        Assert.NotNull(UICookBook.Shown);
        // Before the first meal he is not there.
        GameManager.selfGame.ResetTutorial(new string('1', (int)EnumTutorial.Food - 1));
        LookAtMushroom(player);
        player.See("去竹哨坡");
    }

    [Fact]
    public void Nobody_is_sent_to_a_pedlar_who_has_sold_all_of_it()
    {
        using var player = new Player();
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M1", 1000));
        KitchenTests.GoTo(player, EnumArea.Hall, "pedlar");
        player.Tap(NameOf("MT301"));
        var more = player.Middle("more");
        player.Fingers.Down(more);
        player.Wait(4);
        player.Fingers.Up(more);
        player.Tap("购买");
        player.CloseAll();
        KitchenTests.GoTo(player, EnumArea.Hall, "food");
        LookAtMushroom(player);
        player.See("去竹哨坡");
    }

    /// <summary>Also to what lies far down on its shelves.</summary>
    [Theory, InlineData("XL001", "心意", "毛球"), InlineData("ER3014", "道具", "探险")]
    public void What_the_camp_sells_needs_no_road(string thing, params string[] pages)
    {
        using var player = new Player();
        LookAt(player, thing, pages);
        player.SeeNot("路还没通到那里");
        player.Tap("去营地小店");
        player.Wait(0.5f);
        var hand = Assert.Single(UIExploreStore.Shown!.All<Hand>(), h => h.Alpha == 1);
        Assert.Equal(NameOf(thing), hand.Target!.Says);
        player.Picture("camp-sells-" + thing);
    }

    [Fact]
    public void A_chest_is_spent_on_fragments()
    {
        using var player = new Player();
        player.Tap("背包");
        player.Tap("宝箱");
        player.Tap(NameOf("XC001"));
        player.Picture("chest");
        int before = GameManager.game._bag.GetPropAmount("CF101");
        player.Tap(NameOf("CF101"));
        player.Tap("打开");
        player.Picture("chest-reward");
        Assert.Equal((1, before + 5), (GameManager.game._bag.GetPropAmount("XC001"), GameManager.game._bag.GetPropAmount("CF101")));
        Assert.Empty(player.Errors);
    }

    /// <summary>It lies among the gifts of the first week.</summary>
    [Fact]
    public void A_chest_that_is_still_to_come_can_be_looked_at()
    {
        using var player = new Player(empty: true);
        foreach (var button in new[] { "活动", "前七天，慢慢来", "50", NameOf("XC001") }) player.Tap(button);
        player.See(ConfigManager.Instance.GetCfgProp("XC001")!.Desc[..6]);
        player.NoErrors();
    }

    [Fact]
    public void A_style_from_the_shop_is_shown_as_a_whole()
    {
        using var player = new Player();
        void Tell(string name, string data) => GameManager.network.CustomMessageHandle($"{{\"event\":\"{name}\",\"data\":{data}}}");

        Tell("SHOP_GOODS_BOUGHT_NUM", """{"goodsId":"G924001","shopId":"S924","num":1}""");
        Tell("REWARD_INFO", """{"reward":{"T2":{"RF201301":1}},"src":4}""");
        player.Wait(1);
        player.See("新的风格");
        player.Picture("reward-style");
        player.NoErrors();
    }

    [Fact]
    public void Counts_follow_the_server()
    {
        using var player = new Player();
        var bag = GameManager.game._bag;
        var told = new List<string>();
        EventController.Register<string>(EnumEvent.OnPropSpecificChange, told.Add);
        bag.SetAllBagItems([new("XB", 2), new("XA", 1)]);
        Assert.Empty(told);
        foreach (var (id, num) in new[] { ("XA", -1), ("XC", -1), ("XB", 0), ("XA", 5), ("XB", 7) }) bag.UpdateBagItemNumByTemplate(id, num);
        Assert.Equal(["XA", "XC", "XB", "XA", "XB"], told);
        Assert.Equal((5, 7, 0), (bag.GetPropAmount("XA"), bag.GetPropAmount("XB"), bag.GetPropAmount("XC")));
        Assert.True(bag.CheckBag([new("XA", 5), new("XB", 7)]));
        Assert.False(bag.CheckBag([new("XA", 5), new("XC", 1)]));
    }
}
