using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// Offers that show themselves, each no more often than it should.
partial class SwitchData
{
    /// <summary>Milliseconds before its end in which an offer may come once more.</summary>
    const long LastCall = 5 * 60_000;

    /// <summary>So many seconds nothing else may have come.</summary>
    const int Peace = 4;
    /// <summary>Seconds in which the player looks round, in his house or in a place that has just opened.</summary>
    const double LookRound = 180;

    /// <summary>When he came there.</summary>
    double arrived;
    /// <summary>He has put an offer away. Others may have waited as long, and must not come right behind it.</summary>
    internal void LeaveInPeace() => arrived = App.Current.Clock.Unscaled;

    /// <summary>Whoever brings an offer finds the player in his own hall, or comes later.</summary>
    bool IsBusy => !GameManager.SelfSave || GameRenderManager.Instance.CurrentAreaType != EnumArea.Hall
        || UIManager.IsBusy || UIManager.GetActiveUINum(CanvasLayer.Network) > 0
        || owner.Apartment.PatrolTarget != null || App.Current.Clock.Unscaled - arrived < LookRound;

    /// <summary>Shows the next offer as soon as nothing else is to be seen or learned.</summary>
    public void OfferLater(int trigger) => OfferLater(trigger, 1);

    void OfferLater(int trigger, int quiet) => GameManager.Instance.Call(() =>
    {
        if (owner != GameManager.selfGame) return;
        if (IsBusy) OfferLater(trigger, 1);
        else if (quiet < Peace) OfferLater(trigger, quiet + 1);
        else PorceedTriggerGoods(trigger);
    }, 1);

    /// <summary>Shows the next offer, if one is due.</summary>
    /// <param name="trigger">What has happened; 0 takes any offer.</param>
    public CfgTriggerGoods? PorceedTriggerGoods(int trigger)
    {
        if (UIManager.InTutorial) return null;
        long now = owner._serverTimestamp;
        var offer = ConfigManager.Instance._cfgTriggerGoods.Find(row => (trigger == 0 || row.trigger == trigger) && IsDue(row, now));
        if (offer != null) Present(offer);
        return offer;
    }

    /// <summary>Who has seen it, whether it came or he looked for it, is left in peace for a while.</summary>
    public void Present(CfgTriggerGoods offer)
    {
        UITriggerGoods.Show(offer.goods);
        GameManager.storage.RecordTriggerGoods(offer.goods, owner._serverTimestamp + StorageData.Rest);
    }

    bool IsDue(CfgTriggerGoods row, long now) =>
        GoodsOf(row) is { } goods && (now >= GameManager.storage.GetTriggerRecordMs(row.goods) || goods.ems > now && goods.ems - now <= LastCall);

    GoodsData? GoodsOf(CfgTriggerGoods row) =>
        IsTargetSwitchUnlocked(row.goods) && owner._shop.GetTriggerGoods(row.goods) is { Avaliable: true } goods && goods.ems > owner._serverTimestamp
            && OfferStage.WhyNot(goods.Cfg!) == null ? goods : null;

    /// <summary>The first running offer of a group, and when it ends.</summary>
    public CfgTriggerGoods? GetActivedTriggerGoods(int flag, out long ems)
    {
        var offer = UIManager.InTutorial ? null : ConfigManager.Instance._cfgTriggerGoods.Find(row => row.flag == flag && GoodsOf(row) != null);
        ems = offer == null ? 0 : GoodsOf(offer)!.ems;
        return offer;
    }
}
