using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The level of the house: it follows from experience, and each one opens places and brings a gift.</summary>
public sealed class Level : Topic
{

    public int Reached => Row.lv;
    public CfgApartmentLevel Row => Server.Tables.GetCfgApartmentLevelByExp(Get<Purse>()[Purse.Experience]);

    [Counts(Deed.HouseLevel)]
    int Height(string only) => Reached;

    /// <summary>Levels whose gift has been taken.</summary>
    OrderedDictionary<string, int> Taken => State<OrderedDictionary<string, int>>("levels");

    /// <summary>Opens what the levels up to now bring by themselves. All that has a price is bought.</summary>
    internal void Rise() => Get<Switches>().Unlock(
        from level in Server.Tables._cfgApartmentLevel
        where level.lv <= Reached
        from id in level.unlock
        let row = Server.Tables.GetCfgSwitchByUnlockId(id)
        where row is { switchType: Opens.Feature or Opens.Place } && !Server.Tables._cfgShopGoods.Exists(g => g.shopId == CfgShopGoods.Unlocks && g.rewardId == row.id)
        select (row.switchType, row.unlockId));

    [Request("APARTMENT_REWARD")]
    void TakeGifts(APARTMENT_REWARD_Data d)
    {
        var due = d.lvs.Distinct().Where(lv => lv <= Reached && !Taken.ContainsKey(lv.ToString())).Select(Server.Tables.GetCfgApartmentLevel).OfType<CfgApartmentLevel>().ToList();
        foreach (var level in due) Taken[level.lv.ToString()] = 1;
        if (due.Count > 0) Get<Gifts>().Give(due.SelectMany(l => Get<Gifts>().Draw(l.reward)), RewardReason.APARTMENT_LEVEL);
        SendTaken();
    }

    [Login(LoginStage.Building)]
    void SendTaken() => Send("APARTMENT_ALL", new APARTMENT_ALL_Data { reach = Taken });
}
