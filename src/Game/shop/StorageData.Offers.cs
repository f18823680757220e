using Lamplight.Rules;

namespace Lamplight.Game;

// When offers and adverts came last.
partial class StorageData
{
    /// <summary>What has just come may be later by this than the time that the game reckons with.</summary>
    const long Estimate = 60_000;
    internal static long Rest => ConfigManager.Instance._cfgConstant.triggerGoodsInterval * 60_000L;

    /// <summary>Times of the server: the flying advert came, was taken, and the lodger's gift was offered.</summary>
    public long _adFly, _adFlyWatch, _adLodgerGiftMs;
    /// <summary>Triggered offers, and the time of the server before which each stays away.</summary>
    public Dictionary<string, long> _triggerGoodsRecord = [];
    /// <summary>Goods with an advert, and the server's day on which each was last seen.</summary>
    public Dictionary<string, int> _mallAdData = [];
    public int adFillDay, adFillNum;

    /// <summary>What came while a clock was ahead must not keep the next one away until then, nor stand below what friends write now.</summary>
    public void TakeBack(long now, int today)
    {
        (_adFly, _adFlyWatch, _adLodgerGiftMs) = (Math.Min(_adFly, now), Math.Min(_adFlyWatch, now), Math.Min(_adLodgerGiftMs, now));
        _triggerGoodsRecord = _triggerGoodsRecord.ToDictionary(r => r.Key, r => Math.Min(r.Value, now + Rest));
        _mallAdData = _mallAdData.ToDictionary(r => r.Key, r => Math.Min(r.Value, today));
        foreach (var said in _chat.SelectMany(c => c.msg).Where(m => m.ms > now + Estimate)) said.ms = now;
    }

    public long GetTriggerRecordMs(string goods) => _triggerGoodsRecord.GetValueOrDefault(goods);

    public void RecordTriggerGoods(string goods, long ms)
    {
        _triggerGoodsRecord[goods] = ms;
        Save();
    }

    public bool IsMallAdGoodsRed(string goodsId, int date) => _mallAdData.GetValueOrDefault(goodsId, -1) < date;

    public void RecordMallAdData(string goods)
    {
        int today = GameManager.selfGame.ServerTimeDays;
        if (_mallAdData.GetValueOrDefault(goods, -1) == today) return;
        _mallAdData[goods] = today;
        Save();
        EventController.Invoke(EnumEvent.OnRedChange);
    }

    /// <summary>Whether a film that cannot be shown may still be replaced today. A new day gives new ones, also to whoever plays through midnight.</summary>
    public bool CheckAddFill()
    {
        int today = GameManager.selfGame.ServerTimeDays;
        if (adFillDay != today) (adFillDay, adFillNum) = (today, 0);
        return adFillNum < ConfigManager.Instance._cfgConstant.adFillNum;
    }

    public void RecordAddFill()
    {
        adFillNum++;
        Save();
    }
}
