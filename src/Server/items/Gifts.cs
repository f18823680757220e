using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Whatever the player is given goes through here: he gets it, and is told why.</summary>
public sealed class Gifts : Topic
{
    public static CfgReward Money(string id, int amount) => new() { rewardType = CfgReward.Money, item = id, count = amount };
    public static CfgReward Thing(string id, int count) => new() { rewardType = CfgReward.Thing, item = id, count = count };
    public static IEnumerable<CfgReward> Money(IEnumerable<KeyValuePair<string, int>> purse) => purse.Select(c => Money(c.Key, c.Value));
    public static IEnumerable<CfgReward> Things(IEnumerable<KeyValuePair<string, int>> bag) => bag.Select(i => Thing(i.Key, i.Value));

    public void Give(string rewardId, RewardReason why, string about = "") => Give(Draw(rewardId), why, about);

    public void Give(CfgShopGoods goods, int times, RewardReason why) => Give(Of(goods, times), why);

    /// <param name="about">What it is given for, where the client needs to know.</param>
    public void Give(IEnumerable<CfgReward> parts, RewardReason why, string about = "")
    {
        var reward = new PendingRewardData();
        foreach (var part in parts.Where(IsNews).Select(Get<Clerks>().OrFluff).GroupBy(p => (p.rewardType, p.item), (key, same) => new CfgReward { rewardType = key.rewardType, item = key.item, count = same.Sum(p => Math.Max(1, p.count)) }))
        {
            if (!Topics.Takers.TryGetValue(part.rewardType, out var taker))
            {
                Server.LogOnce($"nobody takes {part.rewardType} {part.item}");
                continue;
            }
            taker.Run(Player, part);
            if (Part(reward, part.rewardType) is { } amounts) amounts[part.item] = part.count;
        }
        var told = new REWARD_INFO_Data { reward = reward, src = why, jsons = about };
        // Who pays at the cash desk has asked for it there, and not over his line.
        if (why == RewardReason.SHOP_MONEY_BUY) Get<News>().Tell("REWARD_INFO", told);
        else Send("REWARD_INFO", told);
    }

    /// <summary>Nobody is introduced twice.</summary>
    bool IsNews(CfgReward part) => part.rewardType != CfgReward.Lodger || !Get<FrontDesk>().HasMet(part.item);

    internal List<CfgReward> Draw(string rewardId) => Server.Tables.DrawReward(rewardId, Get<Level>().Reached, Server.Random);

    /// <summary>Whether all that may be in it finds somebody who takes it. Whoever is known here comes once more only with his luggage, and no car stands there twice.</summary>
    internal bool CanGive(CfgShopGoods goods) => Server.Tables.GetAllRewardParts(goods.rewardId) is var parts && parts.TrueForAll(p => Topics.Takers.ContainsKey(p.rewardType) && p.rewardType switch
    {
        CfgReward.Clerk => Get<Clerks>().CanJoin(Server.Tables.GetCfgClerk(p.item)!),
        CfgReward.Lodger => parts.Count > 1 || !Get<FrontDesk>().HasMet(p.item),
        CfgReward.Car => !Get<Garage>().Has(p.item),
        _ => true,
    });

    internal IEnumerable<CfgReward> Of(CfgShopGoods goods, int times) => Enumerable.Range(0, times).SelectMany(_ => Of(goods));

    /// <summary>Goods name a reward, or something that opens ("S20,S022", "DFloor34").</summary>
    IEnumerable<CfgReward> Of(CfgShopGoods goods) =>
    [
        .. Money(goods.curMap),
        .. Things(goods.itemMap),
        .. goods.BonusDiamonds > 0 ? [Money(Coins.Diamonds, goods.BonusDiamonds)] : Array.Empty<CfgReward>(),
        .. Server.Tables.GetCfgSwitch(goods.rewardId) != null ? [new CfgReward { rewardType = CfgReward.Opening, item = goods.rewardId, count = 1 }] : Draw(goods.rewardId),
    ];

    static OrderedDictionary<string, int>? Part(PendingRewardData reward, string type) => type switch
    {
        CfgReward.Money => reward.T1,
        CfgReward.Thing => reward.T2,
        CfgReward.Opening => reward.T7,
        CfgReward.Clerk => reward.T9,
        CfgReward.Lodger => reward.T11,
        CfgReward.Card => reward.T14,
        CfgReward.Car => reward.T16,
        _ => null,
    };
}
