using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Machines full of prizes. After enough draws without a best one the next has it.</summary>
[Tells(Deed.Cans, Deed.HouseCans)]
public sealed class Draws : Topic
{
    const int Best = 5, Plain = 1, Ten = 10;
    static readonly Dictionary<string, Deed> deeds = new() { [CfgDrawPool.Cans] = Deed.Cans, [CfgDrawPool.HouseCans] = Deed.HouseCans };

    /// <summary>The clerk who speaks in the lesson about cans.</summary>
    string Newcomer => Server.Tables._cfgTutorials.Find(row => row is { tutorial: (int)EnumTutorial.Can, roleType: 1 })?.roleID ?? "";

    OrderedDictionary<string, DRAW_POOL_INFO_Data> All => State<OrderedDictionary<string, DRAW_POOL_INFO_Data>>("draws");
    /// <summary>By pools, how many draws cost nothing today.</summary>
    OrderedDictionary<string, int> Free => Today<OrderedDictionary<string, int>>("free draws");
    List<CfgDrawBonus> StepsOf(string pool) => Server.Tables._cfgDrawBonus.FindAll(b => b.id == pool);

    [Login(LoginStage.Rest, Daily = true)]
    void SendAll()
    {
        foreach (var pool in Server.Tables._cfgDrawPool.Where(p => p.costMap.Count > 0)) Of(pool);
        Send("DRAW_POOL_LIST", new DRAW_POOL_LIST_Data { all = [.. All.Values] });
    }

    [Request("DRAW_ONE")]
    void DrawOne(DRAW_Data d)
    {
        if (d.pool == Wheel.Pool) Get<Wheel>().TurnFree();
        else Draw(d.pool, 1);
    }

    [Request("DRAW_TEN")]
    void DrawTen(DRAW_Data d) => Draw(d.pool, Ten);

    void Draw(string id, int times)
    {
        var pool = Server.Tables.GetCfgDrawPool(id);
        Demand(pool is { costMap.Count: > 0 } && Get<Cycles>().IsTimeFor(pool.costMap.Keys), $"nothing is drawn from {id} now");
        var state = Of(pool);
        if (times == 1 && state.freeNum > 0) state.freeNum = pool.freeNum - (Free[id] = Free.GetValueOrDefault(id) + 1);
        else Get<Purse>().Pay(times == 1 ? pool.costMap : pool.tenCostMap, 1);
        var told = new DRAW_RET_Data { pool = id };
        for (int i = 0; i < times; i++)
        {
            int level = Level(pool, ++state.drawNum);
            var prizes = Server.Tables._cfgDraw.FindAll(p => p.pool == id && p.lv == level);
            // Who sits in the very first can introduces himself in the lesson about it.
            if (state.total == 0 && i == 0 && Server.Tables._cfgDraw.FindAll(p => p.pool == id && p.clerk != "" && p.clerk == Newcomer) is { Count: > 0 } newcomer) prizes = newcomer;
            var prize = prizes[Server.Random.Next(prizes.Count)];
            if (prize.lv == Best) state.drawNum = 0;
            told.ret.Add(new() { id = prize.id, re = Hand(prize) });
        }
        state.total += times;
        if (deeds.TryGetValue(id, out var deed)) Get<Tasks>().Count(deed, times);
        state.lv = StepsOf(id).Count(step => state.total >= step.drawTimes);
        Send("DRAW_POOL_INFO", state);
        Send("DRAW_RET", told);
        Get<Bargains>().Begin(CfgTriggerGoods.Cans);
    }

    int Level(CfgDrawPool pool, int since)
    {
        if (pool.baseNum > 0 && since >= pool.baseNum) return Best;
        double chance = Server.Random.NextDouble();
        int level = Best;
        foreach (double part in new[] { pool.prob1, pool.prob2, pool.prob3, pool.prob4 })
        {
            if (chance < part) return level;
            chance -= part;
            level--;
        }
        return Plain;
    }

    /// <summary>A clerk whom the player knows and who can't stay leaves fragments instead.</summary>
    /// <param name="times">So often the things count.</param>
    internal PendingRewardData Hand(CfgDraw prize, int times = 1)
    {
        var reward = new PendingRewardData();
        foreach (var (id, amount) in prize.curMap) Get<Purse>().Add(id, reward.T1[id] = amount * times);
        foreach (var (id, count) in prize.itemMap) Get<Bag>().Add(id, reward.T2[id] = count * times);
        if (Server.Tables.GetCfgClerk(prize.clerk) is not { } clerk) return reward;
        // Ten at once would need ten beds.
        if (times == 1)
        {
            reward.T9[clerk.id] = 1;
            if (Get<Clerks>().Join(clerk)) return reward;
        }
        Get<Bag>().Add(clerk.needItem, reward.T2[clerk.needItem] = clerk.needNum * times);
        return reward;
    }

    [Request("DRAW_GET_LEVEL_REWARD")]
    void TakeSteps(DRAW_GET_LEVEL_REWARD_Data d)
    {
        Demand(All.TryGetValue(d.pool, out var state), "nothing was drawn there");
        var gifts = new List<CfgReward>();
        foreach (int step in d.lvs.Distinct())
        {
            var bonus = StepsOf(d.pool).Find(b => b.lv == step);
            Demand(bonus != null && step <= state.lv && state.lvMap.TryAdd($"{step}", 1), $"no gift waits for step {step}");
            gifts.AddRange(Get<Gifts>().Draw(bonus.reward));
        }
        Demand(gifts.Count > 0, "no gift waits");
        Get<Gifts>().Give(gifts, RewardReason.ACHV_PACK);
        Send("DRAW_POOL_INFO", state);
    }

    DRAW_POOL_INFO_Data Of(CfgDrawPool pool)
    {
        if (!All.TryGetValue(pool.id, out var state)) All[pool.id] = state = new() { pool = pool.id };
        state.freeNum = pool.freeNum - Free.GetValueOrDefault(pool.id);
        return state;
    }
}
