using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class LevelTests
{
    /// <summary>What has been done pays experience, experience raises the house, and the new level opens something.</summary>
    [Fact]
    public void Tasks_lead_to_the_next_level_and_to_what_it_opens()
    {
        using var player = new Player();
        player.Wait(1);
        player.Picture("level-main");
        player.Tap("任务");
        player.Wait(1);
        player.See("再攒 100 点，升到 13 级");
        player.Picture("level");
        player.Tap("成就");
        player.Picture("level-achievements");
        int level = GameManager.game.AptLv;
        foreach (var page in new[] { "公寓", "住客", "毛球", "探险", "厨园", "收集" })
        {
            if (GameManager.game.AptLv > level) break;
            player.Tap(page);
            if (!player.Texts().Contains("领取")) continue;
            player.Tap("全部领取");
            player.Tap("收下");
            // The next steps of a series that were done as well are among them.
            Assert.True(GameManager.game.AptLv > level || !player.Texts().Contains("领取"), page);
        }
        player.Wait(3);
        player.See($"升到 {GameManager.game.AptLv + 1} 级");
        player.Picture("level-up");

        player.Tap("收下");
        player.Wait(1);
        player.See("公寓升到 13 级了");
        Assert.Null(UITriggerGoods.Shown);
        player.Picture("level-unlock");
        Assert.False(GameManager.game._switchData.IsTargetSwitchUnlocked("M0012"));
        // Who cannot pay goes nowhere.
        var (purse, money) = (GameManager.game._purse, GameManager.game.Money);
        purse["M1"] = 0;
        player.Tap("现在开放");
        player.Until(() => player.Texts().Exists(t => t.Contains("香蕉不足")), 5, "the reason");
        Assert.Equal(EnumArea.Hall, GameRenderManager.Instance.CurrentAreaType);
        purse["M1"] = money;
        player.Tap("现在开放");
        player.Wait(1);
        Assert.True(GameManager.game._switchData.IsTargetSwitchUnlocked("M0012"));
        Assert.Equal(EnumArea.WorldMap, GameRenderManager.Instance.CurrentAreaType);
        player.Picture("level-unlocked");
        player.NoErrors();
    }

    [Theory, InlineData(0.3f, 20, false), InlineData(0.6f, 3, false), InlineData(0.3f, 20, true)]
    public void Whoever_presses_Enter_on_and_on_opens_no_place_that_he_has_not_seen_the_price_of(float pace, int times, bool touchesFirst)
    {
        using var player = new Player();
        player.Own(me => me.Get<Purse>().Add("M17", player.Server.Tables.GetCfgApartmentLevel(13)!.expTotal - me.Get<Purse>()["M17"]));
        player.Tap("任务");
        player.Until(() => player.Texts().Contains("收下"), 5, "the gifts");
        if (touchesFirst) player.TapAt(player.Middle("收下"));
        for (int i = 0; i < times; i++)
        {
            player.App.Input.KeyDown(Key.Enter);
            player.Wait(pace);
        }
        player.See("现在开放");
        player.Wait(1);
        player.Press(Key.Enter);
        player.Wait(1);
        Assert.True(GameManager.game._switchData.IsTargetSwitchUnlocked("M0012"));
        player.NoErrors();
    }

    /// <summary>They come when all have waved.</summary>
    static void TakeGifts(Player player)
    {
        player.Until(() => player.Texts().Contains("收下"), 5, "the gifts");
        player.Tap("收下");
    }

    /// <summary>The seed stall grows step by step, and who opens storeys is led up to them.</summary>
    [Theory, InlineData(15, "S1", "M0014"), InlineData(21, "S20", "S032"), InlineData(20, "S2", "A1114")]
    public void A_new_level_offers_what_can_be_had(int level, string kind, string opened)
    {
        using var player = new Player();
        player.Own(me =>
        {
            me.Get<Purse>().Add("M1", 900_000);
            me.Get<Purse>().Add("M17", player.Server.Tables.GetCfgApartmentLevel(level)!.expTotal - me.Get<Purse>()["M17"]);
        });
        player.Tap("任务");
        TakeGifts(player);
        player.Wait(1);
        player.Picture($"level-{level}-offer");
        player.Tap("现在开放");
        player.Wait(1);
        Assert.True(GameManager.game._switchData.IsTargetSwitchUnlocked(kind, opened));
        if (level == 20) Assert.Equal(2, GameRenderManager.Instance.CurrentFloor);
        if (level == 21) Assert.Equal(EnumArea.Supermarket, GameRenderManager.Instance.CurrentAreaType);
        player.NoErrors();
    }

    /// <summary>Neither lies over the other: what the level has opened, and what tells of it.</summary>
    [Fact]
    public void Who_opens_a_place_from_the_list_of_levels_sees_it()
    {
        using var player = new Player();
        Reach(15);
        player.Tap("head");
        Reach(16);
        // His card tells at once for how long rent is kept now.
        player.See("14小时");
        player.Press(Key.Escape);
        player.Tap("任务");
        TakeGifts(player);
        player.Wait(1);
        player.Tap("以后再说");
        player.Tap("任务");
        player.Tap("16级");
        player.Tap("咖啡馆");
        player.Tap("开放");
        player.Wait(1);
        Assert.Equal((EnumArea.WorldMap, null), (GameRenderManager.Instance.CurrentAreaType, UILevel.Shown));
        player.NoErrors();

        void Reach(int level) => player.Own(me =>
        {
            me.Get<Purse>().Add("M1", 900_000);
            me.Get<Purse>().Add("M17", player.Server.Tables.GetCfgApartmentLevel(level)!.expTotal - me.Get<Purse>()["M17"]);
        });
    }

    /// <summary>The new level lets him open something at once, and leads him there.</summary>
    [Fact]
    public void The_last_words_about_the_guided_tasks_are_spoken_at_home()
    {
        using var player = new Player();
        var lessons = string.Concat(Enumerable.Range(1, (int)EnumTutorial.Visit).Select(lesson => lesson == (int)EnumTutorial.BaseFinish ? '0' : '1'));
        GameManager.selfGame.ResetTutorial(lessons);
        GameManager.network.TuToSeTDaTa(lessons);
        player.Own(me => me.Get<Purse>().Add("M17", player.Server.Tables.GetCfgApartmentLevel(13)!.expTotal - me.Get<Purse>()["M17"]));
        player.Tap("任务");
        TakeGifts(player);
        player.Wait(1);
        player.Tap("现在开放");
        player.Wait(1);
        Assert.Equal((EnumArea.WorldMap, false), (GameRenderManager.Instance.CurrentAreaType, UIManager.InTutorial));
        player.Tap("回家");
        player.Until(() => UIManager.IsTutorial(EnumTutorial.BaseFinish), 3, "the last words");
        player.NoErrors();
    }

    /// <summary>One chapter after the other, each with a gift that also pays its steps.</summary>
    [Fact]
    public void A_new_player_is_led_from_task_to_task()
    {
        using var player = new Player(empty: true);
        player.Picture("level-first-hint");
        player.Until(() => player.Texts().Contains("领取"), 15, "the first pay");
        int bananas = GameManager.game.GetCurrency("M1");
        player.Tap("next");
        player.Until(() => player.Texts().Contains("把旧钢琴摆进大厅"), 15, "the next task");
        Assert.Equal(bananas + 80, GameManager.game.GetCurrency("M1"));
        // Achievements count from the first day on.
        player.Tap("head");
        player.Tap("成就");
        player.See("有人敲门了");
        player.Picture("level-early");
        for (int i = 0; i < 2; i++) player.Press(Key.Escape);
        player.Tap("next");
        player.Picture("level-on-the-way");
        player.Tap("活动");
        player.Tap("立式旧钢琴");
        player.Wait(1);
        player.Tap("放好");
        player.Tap("完成");
        player.Until(() => player.Texts().Contains("领取"), 15, "the second pay");
        player.Tap("next");
        player.Until(() => player.Texts().Contains("收一次前台的小费"), 15, "the next task");

        player.Tap("next");
        player.Touch(GameRenderManager.Instance.CurrentArea!["tips"]!);
        player.Until(() => player.Texts().Exists(t => t.Contains("都做完了")), 15, "the end of the chapter");
        player.Picture("level-chapter-done");
        player.Tap("next");
        player.Picture("level-guided");
        player.Tap("领取");
        player.Wait(2);
        player.Picture("level-chapter-gift");
        Assert.Equal(2, GameManager.game.AptLv);
        for (int i = 0; i < 2; i++) { TakeGifts(player); player.Wait(1); }
        player.See("探险营地");
        player.Picture("level-second");
        player.NoErrors();
    }
}
