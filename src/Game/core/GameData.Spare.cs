using Lamplight.Rules;

namespace Lamplight.Game;

// Nothing in the game asks for these now. Code patches may, so they go on working.
partial class GameData
{
    public bool RedeemAvailable(string id) =>
        _redeemAll.Find(r => r.i == id) is not { } used || ConfigManager.Instance.GetCfgRedeem(id) is not { maxNum: > 0 } row || used.n < row.maxNum;
    public long GetCycleStamp(string cycleId) => _cycleData.GetValueOrDefault(cycleId);
    /// <summary>Whole seconds until a moment of the game's time, 0 when it has passed.</summary>
    public float GetStampDeltaTime(long targetStamp) => Math.Max(0, (targetStamp - _serverGameTimestamp) / 1000);
    public bool IsTargetTutorialQuestDone(int questIndex) => GetTutorialQuestStatus(questIndex) == AchivePackStatus.REWARDED;
    public int Clover => GetCurrency("M3");
    public int Boom => GetCurrency("M4");
    public int SgTicket => GetCurrency("M5");
    public int Coin => GetCurrency("M6");
    public int ExploreTicket => GetCurrency("M8");
    public int CanOpener => GetCurrency("M9");
    public int BlFireB => GetCurrency("M11");
    public int FlowerSun => GetCurrency("M12");
    public int FlowerMoon => GetCurrency("M13");
    public int CoinGold => GetCurrency("M14");
    public int PowerPositive => GetCurrency("M15");
    public int NewCanOpener => GetCurrency("M19");
    public int NewCanOpenerExchange => GetCurrency("M20");
    public int CumulativeRechargeValue => GetCurrency("M1001");
}
