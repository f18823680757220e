using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// What may not be done without end: adverts, gift codes, some things that lodgers do.
partial class GameData
{
    /// <summary>Null until somebody has asked for it.</summary>
    public AdvertAllData? _adAll;
    public List<RedeemData> _redeemAll = [];
    public List<LodgerActionRecord> _lodgerActionRecord = [];

    AdvertData? Watched(string adType) => _adAll?.all.Find(a => a.adtid == adType);

    public int GetAdNum(string adType) => Watched(adType)?.num ?? 0;
    public long GetAdNextTime(string adType) => Watched(adType)?.ms ?? 0;

    public int GetAdLeftNum(string adType)
    {
        if (ConfigManager.Instance.GetCfgAd(adType) is { } row) return row.advertNum - GetAdNum(adType);
        Log.Error("missing ad config :" + adType);
        return 0;
    }

    public bool IsAdNumAvailable(string adType) => _adAll == null || ConfigManager.Instance.GetCfgAd(adType) is { advertNum: > 0 } row && GetAdNum(adType) < row.advertNum;
    public bool IsAdAvailable(string adType) => _adAll != null && IsAdNumAvailable(adType) && _serverTimestamp >= GetAdNextTime(adType);

    public bool IsRedeemed(string id) => _redeemAll.Exists(r => r.i == id);

    public bool IsLodgerActionAvaliable(string actionId) => _lodgerActionRecord.Find(a => a.id == actionId) is not { } done || done.num < done.max;
}

public sealed class ADVERT_ALL_Handler : NetworkHandler<AdvertAllData>
{
    protected override void Handle(AdvertAllData d)
    {
        GameManager.selfGame._adAll = d;
        EventController.Invoke(EnumEvent.OnAdAll);
    }
}

/// <summary>How often one advert was watched.</summary>
public abstract class WatchedHandler : NetworkHandler<AdvertData>
{
    protected sealed override void Handle(AdvertData d)
    {
        var all = (GameManager.selfGame._adAll ??= new()).all;
        all.RemoveAll(a => a.adtid == d.adtid);
        all.Add(d);
        EventController.Invoke(EnumEvent.OnAdRewarded);
    }
}

public sealed class ADVERT_REWARD_Handler : WatchedHandler;
public sealed class ADV_ADVERT_Handler : WatchedHandler;

public sealed class REDEEM_ALL_Handler : NetworkHandler<REDEEM_ALL_Data>
{
    protected override void Handle(REDEEM_ALL_Data d) => GameManager.selfGame._redeemAll = d.all;
}

public sealed class REDEEM_NUM_Handler : NetworkHandler<RedeemData>
{
    protected override void Handle(RedeemData d)
    {
        var all = GameManager.selfGame._redeemAll;
        all.RemoveAll(r => r.i == d.i);
        all.Add(d);
    }
}

public sealed class LODGER_SINGLE_ACTION_LIST_Handler : NetworkHandler<LODGER_SINGLE_ACTION_LIST_Data>
{
    protected override void Handle(LODGER_SINGLE_ACTION_LIST_Data d) => GameManager.selfGame._lodgerActionRecord = d.all;
}

public sealed class LODGER_SINGLE_ACTION_Handler : NetworkHandler<LodgerActionRecord>
{
    protected override void Handle(LodgerActionRecord d)
    {
        var all = GameManager.selfGame._lodgerActionRecord;
        all.RemoveAll(a => a.id == d.id);
        all.Add(d);
    }
}

partial class NetworkManager
{
    public void RedeemGet(string word, Action? done = null) => Request("REDEEM_GET", new REDEEM_GET_Data { id = word }, done);
    public void RedeemFound(string redeem) => Request("REDEEM_GET", new REDEEM_GET_Data { id = redeem }, showWaiting: false);
}
