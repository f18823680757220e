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
    public int Clover => GetCurrency(Coins.Clovers);
    public int Boom => GetCurrency(Coins.Firecrackers);
    public int SgTicket => GetCurrency(Coins.FairTickets);
    public int Coin => GetCurrency(Coins.FairCoins);
    public int ExploreTicket => GetCurrency(Coins.JourneyTickets);
    public int CanOpener => GetCurrency(Coins.CanOpener);
    public int BlFireB => GetCurrency(Coins.IceFire);
    public int FlowerSun => GetCurrency(Coins.SunPetals);
    public int FlowerMoon => GetCurrency(Coins.MoonPetals);
    public int CoinGold => GetCurrency(Coins.GoldCoins);
    public int PowerPositive => GetCurrency(Coins.Embers);
    public int NewCanOpener => GetCurrency(Coins.LargeCanOpener);
    public int NewCanOpenerExchange => GetCurrency(Coins.Bells);
    public int CumulativeRechargeValue => GetCurrency(Coins.Paid);
}

partial class SwitchData
{
    /// <summary>A map is open as soon as one of its areas is.</summary>
    public bool IsTargetExploreMapUnlocked(string mapId) => _data.Exists(d => d.type == Opens.Land && d.id.Contains(mapId));
}

partial class AchiveData
{
    public int GetTargetAchiveActiveNum(AchiveType type) => kinds.GetValueOrDefault(Name(type))?.Tasks.Values.Count(s => s is AchiveStatus.UNREADY or AchiveStatus.FINISHED) ?? 0;
}

partial class AgentLodgerData
{
    public List<string> GetRangeRelations(int min, int max) => [.. _relation.Where(r => r.Value > 0 && r.Value >= min && r.Value <= max).Select(r => r.Key)];
}
