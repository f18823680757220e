using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Hands over rewards and lets the client show them.</summary>
public sealed class Gifts : Topic
{
    const string Currency = "T1", Thing = "T2", Unlock = "T7", Clerk = "T9", Lodger = "T11", Card = "T14", Car = "T16";

    /// <summary>Draws what the tables promise under this id. Nothing stands under an empty one.</summary>
    public PendingRewardData Give(string rewardId, RewardReason reason, string about = "") => Give([rewardId], reason, about);

    /// <summary>Several rewards, shown together.</summary>
    public PendingRewardData Give(IEnumerable<string> rewardIds, RewardReason reason, string about = "")
    {
        var reward = new PendingRewardData();
        foreach (var part in rewardIds.SelectMany(Draw)) Put(reward, part);
        return Give(reward, reason, about);
    }

    /// <summary>Adds what the tables promise to something that is given later.</summary>
    public void Draw(string rewardId, PendingRewardData into)
    {
        foreach (var part in Draw(rewardId)) Put(into, part);
    }

    List<CfgReward> Draw(string id) => Server.Tables.DrawReward(id, Get<Level>().Reached, Server.Random);

    static void Put(PendingRewardData reward, CfgReward part)
    {
        var kind = part.rewardType switch
        {
            Currency => reward.T1,
            Thing => reward.T2,
            Unlock => reward.T7,
            Clerk => reward.T9,
            Lodger => reward.T11,
            Card => reward.T14,
            Car => reward.T16,
            _ => throw new InvalidDataException($"{part.rewardId} gives a {part.rewardType}"),
        };
        kind[part.item] = kind.GetValueOrDefault(part.item) + Math.Max(1, part.count);
    }

    public PendingRewardData Give(PendingRewardData reward, RewardReason reason, string about = "")
    {
        foreach (var (id, amount) in reward.T1) Get<Purse>().Add(id, amount);
        foreach (var (id, count) in reward.T2) Get<Bag>().Add(id, count);
        Get<Switches>().Unlock(reward.T7.Keys.Select(Switches.Read));
        foreach (var (kind, parts) in new[] { (Clerk, reward.T9), (Lodger, reward.T11), (Card, reward.T14), (Car, reward.T16) })
            foreach (var (id, count) in parts)
                foreach (var topic in Topics.Types) Player.Get(topic).Given(new CfgReward { rewardType = kind, item = id, count = count });
        if (!reward.IsEmpty) Send("REWARD_INFO", new REWARD_INFO_Data { reward = reward, src = reason, jsons = about });
        return reward;
    }
}
