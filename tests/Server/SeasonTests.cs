using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class SeasonTests : HouseTest
{
    const double Day = 24;

    [Fact]
    public void What_was_reached_outlives_the_season()
    {
        // The first season begins on 5 January.
        Away();
        Assert.Equal("", (string)Last("ACHV_ZHAN_LING")["zhanling"]!);
        Away(5 * Day);
        Assert.Equal("ZL01", (string)Last("ACHV_ZHAN_LING")["zhanling"]!);
        Give(("M10", 250));
        Assert.Equal("", Ask("ACHV_ZL_BASE_REWARD", "\"lvs\":[3]"));
        Assert.Equal("", Ask("ACHV_ZL_BASE_REWARD", "\"lvs\":[]"));
        Assert.Contains("ACHV_ZL_BASE_STATUS", Ask("ACHV_ZL_BASE_REWARD", "\"lvs\":[1]"));
        Assert.Equal("", Ask("ACHV_ZL_BASE_REWARD", "\"lvs\":[1]"));
        Core.Tick(Core.Now + (long)(28 * Day * 3_600_000));
        Assert.Equal([2], Last("ACHV_ZL_BASE_STATUS")["lvs"]!.AsArray().Select(l => (int)l!));
        Assert.Empty(Last("ACHV_ZHAN_LING")["blvs"]!.AsArray());
        Assert.Equal(0, Of("M10"));
    }

    [Fact]
    public void Steps_cost_diamonds_up_to_the_last_and_gifts_go_on_beyond_it()
    {
        Away(5 * Day);
        Give(("M2", 1000 - Of("M2")), ("M10", 150));
        Ask("ACHV_ZL_UPGRADE", "\"lv\":1");
        Ask("ACHV_ZL_UPGRADE", "\"lv\":31");
        Assert.Equal((1000, 150), (Of("M2"), Of("M10")));
        Ask("ACHV_ZL_UPGRADE", "\"lv\":30");
        Assert.Equal((1000 - 29 * 20, 3050), (Of("M2"), Of("M10")));
        Give(("M10", 350));
        Ask("ACHV_ZL_ALL_REWARD");
        Assert.Equal(Enumerable.Range(1, 32), Last("ACHV_ZL_BASE_STATUS")["lvs"]!.AsArray().Select(l => (int)l!));
    }

    /// <summary>A card opens the second track for this season alone; only the plain one can be exchanged.</summary>
    [Fact]
    public void A_card_brings_a_second_gift_for_every_step()
    {
        static string Buy(string card) => $"\"goodsId\":\"G50100{card}\",\"buyNum\":1";
        Away(5 * Day);
        Give(("M2", 2000), ("M10", 250));
        Assert.Equal("", Ask("ACHV_ZL_HIGH_REWARD", "\"lvs\":[1]"));
        Assert.Equal("", Ask("SHOP_BUY_GOODS", Buy("3")));
        Assert.Contains("SWITCH_UPDATE_INFO", Ask("SHOP_BUY_GOODS", Buy("1")));
        Assert.Equal("", Ask("SHOP_BUY_GOODS", Buy("2")));
        Assert.Contains("ACHV_ZL_HIGH_STATUS", Ask("ACHV_ZL_HIGH_REWARD", "\"lvs\":[1]"));
        Assert.Equal("", Ask("ACHV_ZL_HIGH_REWARD", "\"lvs\":[1]"));
        Assert.Contains("REWARD_INFO", Ask("SHOP_BUY_GOODS", Buy("3")));
        Assert.Equal(1250, Of("M10"));
        Core.Tick(Core.Now + (long)(28 * Day * 3_600_000));
        Assert.Equal((1, 0), (Of("RF202004"), Of("M10")));
        Assert.False(Player.Get<Switches>().IsOpen("S21", "ZL01"));
    }

    [Fact]
    public void Tasks_done_at_the_end_count_for_their_season()
    {
        Away(5 * Day);
        Assert.True(Core.Work("work", () => Player.Get<Tasks>().Count(Deed.Stocks, 3)));
        Wait(1);
        Core.Tick(Core.Now + (long)(28 * Day * 3_600_000));
        Assert.Equal(0, Of("M10"));
    }

    [Fact]
    public void Daily_tasks_begin_again_and_pay_what_was_not_collected()
    {
        Away(5 * Day);
        Assert.True(Core.Work("work", () => Player.Get<Tasks>().Count(Deed.Stocks, 3)));
        Wait(1);
        Assert.Equal(0, Of("M10"));
        Away(Day);
        Assert.Equal(20, Of("M10"));
        Assert.Equal(0, (int)Last("ACHV_INFO")["achvMap"]!["TK01002"]!);
    }

    /// <summary>The last step of the card brings a clerk. Who works here already sends fluff, and the window says so.</summary>
    [Fact]
    public void Of_a_clerk_who_is_here_already_fluff_comes_and_is_shown()
    {
        var kind = Core.Tables.GetCfgClerk(Core.Tables.GetReward("RD62030").clerk)!;
        void Take() => Core.Work("a gift", () => Player.Get<Gifts>().Give("RD62030", RewardReason.ZL_HIGH));
        Take();
        Assert.Equal(0, Of(kind.needItem));
        Take();
        Assert.Equal(kind.needNum, Of(kind.needItem));
        Assert.Equal(kind.needNum, (int)Last("REWARD_INFO")["reward"]!["T2"]![kind.needItem]!);
    }
}
