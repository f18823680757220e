using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What the town wants today, and pays well for. A bounty that does not suit the player can be changed for another.</summary>
[Tells(Deed.Bounties)]
public sealed class Bounties : Topic
{
    const string Clovers = Coins.Clovers;
    const int Most = 5, Fish = 1, Dish = 2, Generous = 2;
    const long Pause = 30 * 60_000, Tolerance = 3_000;

    sealed class Board
    {
        public List<DayTaskData> all = [];
        public long end;
    }

    Board Mine => State<Board>("bounties");

    protected internal override void Tick()
    {
        if (!Get<Cycles>().HasTurned(Cycles.Day, ref Mine.end)) return;
        Mine.all = [];
        SendAll();
    }

    [Login(LoginStage.Rest)]
    [Request("DAYTASK_GET_ALL_INFO")]
    void SendAll()
    {
        // Who has learnt to grow or to cook something since the morning finds work.
        while (Mine.all.Count(t => !IsFish(t)) < Most && Next(fish: false) is { } task) Mine.all.Add(task);
        if (!Mine.all.Exists(IsFish) && Next(fish: true) is { } catch_) Mine.all.Add(catch_);
        Send("DAYTASK_ALL", new DAYTASK_ALL_Data { all = Mine.all, last = Next(fish: false) == null });
    }

    bool IsFish(DayTaskData task) => Server.Tables.GetCfgDayTask(task.dtid)!.type == Fish;

    /// <summary>Something else than what hangs there already; null when nothing is left. One fish is asked for on a board of its own.</summary>
    DayTaskData? Next(bool fish)
    {
        var left = Server.Tables._cfgDayTask.FindAll(t => t.type == Fish == fish && CanBring(t) && !Mine.all.Exists(a => a.dtid == t.id));
        if (left.Count == 0) return null;
        // Drawn apart: who looks at the board changes nobody else's luck.
        var random = new Random((int)(Now / 1000) + Mine.all.Count);
        var row = left[random.Next(left.Count)];
        int num = random.Next(row.needNum[0], row.needNum[1] + 1);
        int worth = Math.Max(1, Server.Tables.GetCfgProp(row.needItem)?.value ?? 0);
        return new() { dtid = row.id, num = num, reward = new() { T1 = new() { [Purse.Bananas] = Generous * worth * num, [Clovers] = row.type == Fish ? 3 : 2 } } };
    }

    /// <summary>Nobody is asked for a dish he cannot cook, a crop he neither has nor can sow now, or a fish that lives in none of his ponds.</summary>
    bool CanBring(CfgDayTask task) => task.type switch
    {
        Fish => Get<Ponds>().Lives(task.needItem),
        Dish => Get<Kitchen>().Cooks(task.needItem) || IsThere(task),
        _ => Get<Garden>().Grows(task.needItem) || IsThere(task),
    };

    bool IsThere(CfgDayTask task) => Get<Bag>()[task.needItem] >= task.needNum[1];

    DayTaskData Find(string id, BountyStatus status)
    {
        var task = Mine.all.Find(t => t.dtid == id && t.status == status);
        Demand(task != null, $"{id} does not hang there");
        return task;
    }

    [Request("DAYTASK_REWARD")]
    void Deliver(DAYTASK_Data d)
    {
        var task = Find(d.dtid, BountyStatus.Open);
        Get<Bag>().Take(Server.Tables.GetCfgDayTask(task.dtid)!.needItem, task.num);
        task.status = BountyStatus.Done;
        Get<Gifts>().Give(Gifts.Money(task.reward.T1), RewardReason.DAYTASK_REWARD);
        Get<Tasks>().Count(Deed.Bounties);
        Send("DAYTASK_REWARD", d);
    }

    [Request("DAYTASK_REFRESH")]
    void Change(DAYTASK_Data d)
    {
        var task = Find(d.dtid, BountyStatus.Open);
        Demand(!IsFish(task), "another fish takes an advert");
        Demand(Next(fish: false) != null, "nothing else is wanted");
        (task.status, task.rms) = (BountyStatus.Changing, Now + Pause);
        Send("DAYTASK_REFRESH", new DAYTASK_REFRESH_Data { dtid = task.dtid, rms = task.rms });
    }

    /// <summary>The other one is there, or is paid for to come at once.</summary>
    [Request("DAYTASK_REFRESH_DONE")]
    void EndChange(DAYTASK_Data d)
    {
        var task = Find(d.dtid, BountyStatus.Changing);
        var next = Next(fish: false);
        // The clocks of both ends differ a little; nobody pays for that.
        if (Now < task.rms - Tolerance)
        {
            Demand(next != null, "nothing else is wanted");
            Get<Purse>().Pay(Server.Tables._cfgConstant.dayTaskRefreshCost);
        }
        Replace(task, next ?? new() { dtid = task.dtid, num = task.num, reward = task.reward });
    }

    void Replace(DayTaskData task, DayTaskData next)
    {
        Mine.all[Mine.all.IndexOf(task)] = next;
        Send("DAYTASK_REFRESH_DONE", new DAYTASK_REFRESH_DONE_Data { dtid = task.dtid, task = next });
    }

    [Advert(CfgAd.Bounties)]
    void ChangeFish(ADVERT_REWARD_Data d, CfgAd ad)
    {
        var task = Find(d.taskId, BountyStatus.Open);
        var next = Next(fish: true);
        Demand(IsFish(task) && next != null, "no other fish is wanted");
        Replace(task, next);
    }
}
