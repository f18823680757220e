using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class WorkshopTests
{
    static int Of(string item) => GameManager.game._bag.GetPropAmount(item);

    static Player AtWork(string bench)
    {
        var player = new Player();
        player.Tap("地图");
        player.Tap("工坊");
        Assert.Equal(EnumArea.Workshop, GameRenderManager.Instance.CurrentAreaType);
        player.Tap(bench);
        return player;
    }

    [Fact]
    public void A_bench_is_opened_for_its_price()
    {
        using var player = new Player(empty: true);
        GameRenderManager.Instance.ShowArea(EnumArea.Workshop);
        player.Tap("facilities");
        player.See("先开放工坊吧");
        player.Own(me => { me.Get<Lamplight.Server.Purse>().Add("M17", 200); me.Get<Switches>().Unlock(("S2", "A114")); });
        player.Wait(1);
        int money = GameManager.game.Money;
        // The drawer is only a drawer, unless the hand of a task points there.
        player.Tap("drawer");
        Assert.Null(UIAreaUnlock.Shown);
        StaticData.DoJump(7);
        player.Tap("drawer");
        player.Tap("开放");
        Assert.Equal(money - 200, GameManager.game.Money);
        player.Tap("facilities");
        player.See("设施台");
        player.NoErrors();
    }

    [Fact]
    public void What_is_made_at_a_bench_lies_in_the_bag()
    {
        using var player = AtWork("facilities");
        player.Picture("workshop-facilities");
        int made = Of("AF4001"), wood = Of("MT101");
        var plus = UIComposeFacility.Shown!.First<Stepper>()!.ScreenRect;
        player.TapAt(new(plus.Right - 40, plus.MidY));
        player.Tap("制作");
        Assert.Equal((made + 2, wood - 8), (Of("AF4001"), Of("MT101")));
        player.Tap("收下");
        player.Wait(2);
        // One more for a ticket, without materials.
        player.Tap("免材料");
        player.Tap("用广告券");
        Assert.Equal((made + 3, wood - 8), (Of("AF4001"), Of("MT101")));
        player.Tap("收下");
        player.Wait(2);
        player.Tap("close");
        player.Tap("drawer");
        player.Picture("workshop");
        player.NoErrors();
    }

    [Fact]
    public void The_drawer_can_be_pulled_out_again_and_again()
    {
        using var player = new Player();
        var drawer = GameRenderManager.Instance.ShowArea(EnumArea.Workshop)["drawer"]!;
        foreach (var state in new[] { "open", "closed", "open", "closed" })
        {
            player.Wait(0.5f);
            player.Touch(drawer);
            player.Wait(0.5f);
            Assert.Equal((state, 1), (drawer.State, drawer.Look!.Scale.Y));
        }
        player.NoErrors();
    }

    /// <summary>What was chosen or counted the last time hides nothing, and makes no more than one.</summary>
    [Fact]
    public void A_bench_begins_anew_and_leads_to_what_is_asked_for()
    {
        using var player = AtWork("facilities");
        var plus = UIComposeFacility.Shown!.First<Stepper>()!.ScreenRect;
        player.TapAt(new(plus.Right - 40, plus.MidY));
        player.Tap("运动");
        player.SeeNot("手摇留声机");
        player.Tap("close");
        player.Tap("facilities");
        player.See("手摇留声机");
        Assert.Equal(1, UIComposeFacility.Shown!.First<Stepper>()!.Value);
        player.Tap("阅读");
        player.Tap("close");
        int made = Of("AF4001");
        StaticData.DoJump(110, "AF4001");
        player.Wait(1);
        player.Picture("workshop-asked");
        player.Tap("制作");
        Assert.Equal(made + 1, Of("AF4001"));
        player.NoErrors();
    }

    /// <summary>The piano takes three boards, which take three slats each.</summary>
    [Fact]
    public void What_is_short_is_made_first()
    {
        using var player = AtWork("facilities");
        player.Own(me => me.Get<Bag>().Take("MT501", Of("MT501")));
        player.Tap("立式旧钢琴");
        player.Tap("解锁");
        player.Tap("解锁");
        int pianos = Of("AF4006"), slats = Of("MT101");
        player.Tap("制作");
        player.Wait(1);
        player.See("材料还不够");
        player.Tap("木板");
        player.Picture("workshop-boards");
        player.Tap("制作");
        player.Tap("收下");
        player.Wait(2);
        player.Tap("制作");
        Assert.Equal((pianos + 1, slats - 9, 0), (Of("AF4006"), Of("MT101"), Of("MT501")));
        player.NoErrors();
    }

    [Fact]
    public void Cloth_is_rolled_where_only_the_bench_for_clothes_is_open()
    {
        using var player = new Player(empty: true);
        player.Own(me =>
        {
            me.Get<Switches>().Unlock(("S2", "A114"), ("S2", "A1143"), ("S4", "PR1102211"));
            foreach (var (thing, count) in new[] { ("MT104", 20), ("MT112", 1) }) me.Get<Bag>().Add(thing, count);
        });
        GameRenderManager.Instance.ShowArea(EnumArea.Workshop);
        player.Wait(1);
        player.Tap("clothes");
        player.Tap(ConfigManager.Instance.GetCfgProp("LA102211")!.Name);
        player.Tap("布卷");
        player.Tap("制作");
        player.Tap("收下");
        player.Wait(1);
        Assert.Equal(2, Of("MT502"));
        player.NoErrors();
    }

    [Fact]
    public void A_piece_lacks_materials_only_as_long_as_they_lack()
    {
        using var player = AtWork("facilities");
        string Word() => UIComposeFacility.Shown!.All<UIProp>().First(cell => cell.Id == "AF4001").Flag;
        int wood = Of("MT101");
        player.Own(me => me.Get<Bag>().Take("MT101", wood));
        Assert.Equal("缺材料", Word());
        player.Own(me => me.Get<Bag>().Add("MT101", wood));
        Assert.Equal("", Word());
    }

    [Fact]
    public void What_is_learned_meanwhile_can_be_made_at_the_open_bench()
    {
        using var player = AtWork("facilities");
        player.Tap("立式旧钢琴");
        player.Own(me => me.Get<Switches>().Unlock((Opens.FacilityRecipe, player.Server.Tables.GetCfgRecipeByReward("AF4006")!.recipeId)));
        player.Wait(0.5f);
        int pianos = Of("AF4006");
        player.Tap("制作");
        Assert.Equal(pianos + 1, Of("AF4006"));
        player.NoErrors();
    }

    [Fact]
    public void A_suit_is_learned_piece_by_piece_for_flowers()
    {
        using var player = AtWork("clothes");
        int flowers = GameManager.game.GetCurrency("M13");
        player.Picture("workshop-clothes");
        foreach (var piece in new[] { "LA101411", "LA101421", "LA101431" })
        {
            player.Tap(ConfigManager.Instance.GetCfgProp(piece)!.Name);
            player.Tap("解锁");
            player.Tap("解锁");
        }
        Assert.Equal(flowers - 9, GameManager.game.GetCurrency("M13"));
        player.Tap("套装");
        player.See("毛绒睡衣");
        player.Picture("workshop-suits");
        int shoes = Of("LA101441");
        player.Tap("毛绒拖鞋");
        player.Tap("制作");
        Assert.Equal(shoes + 1, Of("LA101441"));
        player.NoErrors();
    }

    [Fact]
    public void What_several_clothes_take_is_seen_before_there_is_enough_for_them()
    {
        using var player = AtWork("clothes");
        player.Own(me =>
        {
            me.Get<Bag>().Take("MT104", Of("MT104") - 3);
            me.Get<Switches>().Unlock([.. new[] { "LA101411", "LA101421", "LA101431" }.Select(piece => (Opens.ClothesRecipe, player.Server.Tables.GetCfgRecipeByReward(piece)!.recipeId))]);
        });
        player.Tap("套装");
        player.Tap(ConfigManager.Instance.GetCfgProp("LA101441")!.Name);
        var plus = UIComposeClothDetail.Shown!.First<Stepper>()!.ScreenRect;
        player.TapAt(new(plus.Right - 40, plus.MidY));
        player.See("3/6");
        player.Picture("workshop-count");
        int shoes = Of("LA101441");
        player.Tap("制作");
        player.See("材料还不够");
        Assert.Equal(shoes, Of("LA101441"));
        player.NoErrors();
    }
}
