using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Engine;
using Lamplight.Tests.Server;

namespace Lamplight.Tests.Game;

public sealed class CoreSwitchTests : EngineTest
{
    readonly List<string> sent = [];
    LocalConnection line = null!;

    public CoreSwitchTests()
    {
        ConfigManager.Init(Folders.Content);
        GameManager.network.Dial = _ => new LocalConnection(l => { line = l; l.Sent += sent.Add; });
        GameManager.network.SocketConnect();
        App.Step(0.1f);
        Hear("""{"event":"LOGIN_DONE","data":{"uid":"1","key":"k"}}""");
        sent.Clear();
    }

    static SwitchData Switches => GameManager.game._switchData;

    void Hear(string frame)
    {
        line.Give(frame);
        App.Step(0.1f);
    }

    [Fact]
    public void Some_kinds_are_fetched_when_somebody_needs_them_and_only_once()
    {
        int told = 0;
        Assert.True(Switches.CheckRecipe("S2", () => told++));
        Assert.False(Switches.CheckRecipe("S8", () => told += Switches.IsTargetSwitchUnlocked("S8", "F1001") ? 10 : 100));
        Assert.Contains("\"switchTypes\":[\"S8\"]", Assert.Single(sent));
        Hear("""{"event":"SWITCH_INFO","data":{"S8":["F1001"]}}""");
        Hear(sent[0].Split("\"_s\":")[1].Split(',')[0]);
        Assert.Equal(10, told);
        Assert.True(Switches.CheckRecipe("S8"));
        Switches.CheckRecipe(["S2", "S8"], () => told++);
        Switches.CheckRecipe(["S2", "S8"], () => told++, forceCall: true);
        Assert.Equal((11, 1), (told, sent.Count));
    }

    [Fact]
    public void What_opens_is_announced_and_opens_more()
    {
        var news = new List<string>();
        EventController.Register<string>(EnumEvent.OnSwitchUnlock, news.Add);
        Hear("""{"event":"SWITCH_UPDATE_INFO","data":{"S3":["cook"],"S18":["PR31001"],"S14":["L001,PC001"]}}""");
        Assert.Equal(["cook", "PR31001", "L001,PC001"], news);
        Assert.Contains(WorkType.cook, GameManager.game._avaliableWorks);
        Assert.Contains("PR31001", GameManager.game._playerFormula);
        Assert.True(GameManager.storage.IsLodgerCollectionOccored("L001"));
    }

    [Fact]
    public void A_whole_list_also_closes()
    {
        Hear("""{"event":"SWITCH_INFO","data":{"S21":["ZL01"],"S25":["FM0101"]}}""");
        Assert.True(Switches.IsTargetSwitchUnlocked("S21", "ZL01"));
        Hear("""{"event":"SWITCH_INFO","data":{"S21":[]}}""");
        Assert.Equal((false, false, true), (Switches.IsTargetSwitchUnlocked("S21", "ZL01"), Switches.IsTargetSwitchUnlocked("ZL01"), Switches.IsTargetSwitchUnlocked("FM0101")));
    }

    [Fact]
    public void An_offer_comes_when_it_is_due_and_once_more_before_it_ends()
    {
        var offer = ConfigManager.Instance._cfgTriggerGoods[0];
        Assert.Null(Switches.PorceedTriggerGoods(0));
        Switches.UnlockSwitch("S31", offer.goods);
        long now = GameManager.game._serverTimestamp;
        Tell(offer.goods, now + 3_600_000);
        Assert.Null(Switches.PorceedTriggerGoods(offer.trigger + 1));
        Assert.Equal(offer, Switches.PorceedTriggerGoods(offer.trigger));
        Assert.Null(Switches.PorceedTriggerGoods(0));
        Tell(offer.goods, now + 60_000);
        Assert.Equal(offer, Switches.PorceedTriggerGoods(0));

        void Tell(string goods, long end) => Hear($$"""{"event":"SHOP_OCCUR_GOODS_INFO","data":{"goodsId":"{{goods}}","ems":"{{end}}"} }""");
    }
}
