using Lamplight.Engine;
using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>What lodgers say to a present, and how they take it.</summary>
static class Presents
{
    const float Stays = 3;
    const string Right = "meishu/yinxiao/tongyong/ZhengQueLiWu";

    /// <summary>Why he does not take it now; null when he does.</summary>
    public static string? Refusal(AgentLodgerData lodger, string gift) =>
        lodger is not { IsOwn: true, _checked: true, IsSleep: false } || lodger.state is State.WeddingMain or State.WeddingJoin ? "……"
        : lodger.state == State.Travel ? lodger.OnTheRoad
        : lodger.IsSickBed ? "老板，我现在不想要这个"
        : lodger.LodgerConfig.Likes(gift) ? null : "这个礼物我不太喜欢…";

    public static void Give(AgentLodgerData lodger, string gift, Action? done = null)
    {
        if (!lodger.LodgerConfig.Likes(gift))
        {
            GameManager.network.LodgerGiveItem(lodger.template, gift, () => { Thank(lodger, "谢谢老板的礼物。"); done?.Invoke(); });
            return;
        }
        bool again = lodger._giftCount > 0;
        GameManager.network.LodgerExItem(lodger.template, gift, 1, () =>
        {
            var row = lodger.LodgerConfig;
            string words = row.exNormalItems.Contains(gift) ? again ? row.giftNormalWords2 : row.giftNormalWords : again ? row.giftSpecialWords2 : row.giftSpecialWords;
            Thank(lodger, words == "" ? "我很喜欢这个礼物，太谢谢你了" : ConfigManager.Instance.GetCfgContext(words));
            done?.Invoke();
        });
    }

    public static void Say(AgentLodgerData? lodger, string words)
    {
        if (words != "") UIAgentBubblePool.ShowBubble(lodger, GameTexts.GetPatternText(words, lodger?.template ?? ""), Stays);
    }

    public static void Thank(AgentLodgerData? lodger, string words)
    {
        Say(lodger, words);
        AudioManager.PlayCustomAudioEffect(Right);
    }

    /// <summary>Who sits, lies or eats has his hands full.</summary>
    public static void Hold(AgentRender? figure, string gift, bool likes)
    {
        if (figure is { IsAtRest: false, _data.state: not State.Food }) figure.Add(new HeldGift(figure, Ui.Ink.Icon(gift), likes));
    }
}
