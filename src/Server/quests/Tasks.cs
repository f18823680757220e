using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>
/// Guided, daily and lifelong tasks, which alone bring experience. Other topics say what has been done, or how far something has come.
/// </summary>
[Tells(Deed.Days)]
public sealed partial class Tasks : Topic
{
    /// <summary>Numbers of <see cref="AchiveType"/>.</summary>
    const string Lifelong = "2", Guided = "4", Daily = "6", Portraits = "10";
    const int PlainTasks = 9, PlainLevel = 1, HardLevel = 3;

    public sealed class Book
    {
        /// <summary>Counters by their full names, states of tasks that are no longer open, and of groups.</summary>
        public OrderedDictionary<string, int> counts = [];
        public OrderedDictionary<string, AchiveStatus> status = [];
        public OrderedDictionary<string, AchivePackStatus> packs = [];
        /// <summary>The tasks of today, until when they stand, and whether the bonus for all of them was taken.</summary>
        public List<string> today = [];
        public long end;
        public int bonus;
        /// <summary>Until when the rounds of the season's tasks stand.</summary>
        public Dictionary<string, long> rounds = [];
    }

    Book Mine => State<Book>("tasks");
    /// <summary>Kinds that the client holds, and the counters as it knows them.</summary>
    readonly HashSet<string> asked = [];
    readonly Dictionary<string, int> told = [];
    /// <summary>Tasks that cannot be done yet; the client does not list them.</summary>
    readonly HashSet<string> hidden = [];
    long looked;

    bool GuideDone => Server.Tables._cfgQuestGroups.TrueForAll(g => Mine.packs.GetValueOrDefault(g.id) == AchivePackStatus.REWARDED);
    /// <summary>Nobody is asked for what no topic counts yet, what takes a place that is closed, or for more than there is to be found, heard or repaired.</summary>
    bool CanBeDone(CfgAchive task) => task.Counted is var (deed, only) && Topics.Deeds.Contains(deed) && task.reqUnlock.TrueForAll(Get<Switches>().IsOpen)
        && (task.achvType != Guided || deed != Deed.Lodgers || Get<FrontDesk>().CanBring(only, task.statValue))
        && task.statValue - Mine.counts.GetValueOrDefault(task.statFull) <= deed switch
        {
            Deed.Collectables => Get<Journeys>().StillToFind,
            Deed.Stories when only == "" => Get<Stories>().StillToRead,
            Deed.Repairs => Get<Building>().Damaged,
            _ => int.MaxValue,
        };
    AchiveStatus StatusOf(string task) => Mine.status.TryGetValue(task, out var status) ? status
        : Server.Tables.GetCfgAchive(task) is { } row && !CanBeDone(row) ? AchiveStatus.INACTIVE : AchiveStatus.UNREADY;

    /// <summary>All that can be worked on.</summary>
    IEnumerable<CfgAchive> Open => Server.Tables._cfgAchives.Where(t => t.achvType is Lifelong or Guided or Portraits
        || t.achvType == Daily && Mine.today.Contains(t.Id) || IsOfSeason(t) || IsOfFestival(t));

    protected internal override void Tick()
    {
        if (Now < looked) return;
        looked = Now + 2_000;
        // A round that begins today counts today.
        TurnSeason();
        TurnFestivals();
        long before = Mine.end;
        if (Get<Cycles>().HasTurned(Cycles.Day, ref Mine.end)) Begin(before);
        Look();
    }

    /// <summary>A new day with new tasks, once the guided ones are over.</summary>
    /// <param name="before">When the last one has ended.</param>
    void Begin(long before)
    {
        // What was done yesterday is paid, fetched or not.
        var due = Mine.today.Where(t => StatusOf(t) == AchiveStatus.FINISHED).Select(Server.Tables.GetCfgAchive).OfType<CfgAchive>().SelectMany(Pay).ToList();
        if (Mine.bonus == 0 && Mine.today.Count > 0 && Mine.today.TrueForAll(t => StatusOf(t) != AchiveStatus.UNREADY)) due.AddRange(Get<Gifts>().Draw(BonusAt(before - 1)));
        if (due.Count > 0) Get<Gifts>().Give(due, RewardReason.NOT_POPUP);
        foreach (var task in Mine.today) Mine.status.Remove(task);
        foreach (var counter in Mine.counts.Keys.Where(c => c.StartsWith('S' + Daily, StringComparison.Ordinal)).ToList()) Mine.counts.Remove(counter);
        Count(Deed.Days);
        (Mine.today, Mine.bonus) = ([], 0);
        Get<Wishes>().CountTalksAnew();
        if (!GuideDone) return;
        var fitting = Server.Tables._cfgAchives.Where(t => t.achvType == Daily && CanBeDone(t)).ToArray();
        Server.Random.Shuffle(fitting);
        Mine.today = [.. fitting.Where(t => t.level == PlainLevel).Take(PlainTasks).Concat(fitting.Where(t => t.level == HardLevel).Take(1)).Select(t => t.Id)];
        if (asked.Contains(Daily)) SendKind(Daily);
    }

    /// <summary>Finds out what is done by now.</summary>
    void Look()
    {
        if (asked.Contains(Lifelong)) TellValue(Counters.Sowings, ValueOf(Counters.Sowings));
        foreach (var task in Open.ToList())
        {
            var status = StatusOf(task.Id);
            if (hidden.Contains(task.Id) != (status == AchiveStatus.INACTIVE)) Say(task, status);
            if (status != AchiveStatus.UNREADY) continue;
            int value = ValueOf(task.statFull);
            if (asked.Contains(task.achvType)) TellValue(task.statFull, value);
            if (value >= task.statValue) Set(task, AchiveStatus.FINISHED);
        }
        foreach (var group in Server.Tables._cfgQuestGroups)
            if (Mine.packs.GetValueOrDefault(group.id) == AchivePackStatus.UNREADY && IsCurrent(group) && group.tasks.TrueForAll(t => StatusOf(t) != AchiveStatus.UNREADY))
                Set(group, AchivePackStatus.FINISHED);
    }

    void TellValue(string counter, int value)
    {
        if (told.GetValueOrDefault(counter) != value) Send("ACHV_SET_STAT_VAL", new ACHV_SET_STAT_VAL_Data { statId = counter, statVal = told[counter] = value });
    }

    /// <summary>A guided task of these days is that this lodger moves in.</summary>
    internal bool AsksFor(string lodger) =>
        Server.Tables._cfgQuestGroups.Where(g => Mine.packs.GetValueOrDefault(g.id) == AchivePackStatus.UNREADY && IsCurrent(g)).SelectMany(g => g.tasks).Select(Server.Tables.GetCfgAchive)
            .Any(t => t != null && t.Counted is (Deed.Lodgers, var only) && only == lodger);

    bool IsCurrent(CfgQuestGroup group) => group.parent.TrueForAll(p => Mine.packs.GetValueOrDefault(p) == AchivePackStatus.REWARDED);

    void Set(CfgAchive task, AchiveStatus status)
    {
        Mine.status[task.Id] = status;
        Say(task, status);
    }

    void Say(CfgAchive task, AchiveStatus status)
    {
        if (status == AchiveStatus.INACTIVE) hidden.Add(task.Id);
        else hidden.Remove(task.Id);
        if (asked.Contains(task.achvType)) Send("ACHV_STATUS", new ACHV_STATUS_Data { achvId = task.Id, status = status });
    }

    void Set(CfgQuestGroup group, AchivePackStatus status)
    {
        Mine.packs[group.id] = status;
        Send("ACHV_PACK_STATUS", new ACHV_PACK_STATUS_Data { pack = group.id, status = status });
    }

    // ---- rewards ----------------------------------------------------------------------------------

    [Request("ACHV_GET_REWARD")]
    void Claim(ACHV_GET_REWARD_Data d)
    {
        var tasks = d.achvIds.Distinct().Select(Server.Tables.GetCfgAchive).OfType<CfgAchive>().ToList();
        Demand(tasks.Count > 0 && tasks.TrueForAll(t => CanClaim(t, tasks)), "not done, or paid already");
        // A step of the guided tasks pays at once, without a word.
        Get<Gifts>().Give(tasks.SelectMany(Pay).ToList(), tasks.TrueForAll(t => t.achvType == Guided) ? RewardReason.NOT_POPUP : RewardReason.ACHV);
        Look();
    }

    /// <param name="together">The steps of a series may be paid together.</param>
    bool CanClaim(CfgAchive task, List<CfgAchive> together) =>
        StatusOf(task.Id) == AchiveStatus.FINISHED && HasBegun(task) && task.parent.TrueForAll(p => StatusOf(p) == AchiveStatus.REWARDED || together.Exists(t => t.Id == p))
        && (task.achvType != Guided || Server.Tables._cfgQuestGroups.Find(g => g.tasks.Contains(task.Id)) is { } group && IsCurrent(group));

    IEnumerable<CfgReward> Pay(CfgAchive task)
    {
        Set(task, AchiveStatus.REWARDED);
        Get<Switches>().Unlock(Server.Tables._cfgUserAvatars.Where(a => a.achvId == task.Id).Select(a => (Opens.Avatar, a.id)));
        Get<Switches>().Unlock(Server.Tables._cfgUserAvatarBgs.Where(a => a.achvId == task.Id).Select(a => (Opens.AvatarFrame, a.id)));
        return [.. Gifts.Money(task.MoneyAt(Get<Level>().Reached)), .. Get<Gifts>().Draw(task.rewardId)];
    }

    /// <summary>The gift at the end of a group. What its tasks have not paid yet comes along, also for those that cannot be done: the levels count on it.</summary>
    [Request("ACHV_PACK_GET_REWARD")]
    void ClaimGroup(ACHV_PACK_GET_REWARD_Data d)
    {
        var group = Server.Tables._cfgQuestGroups.Find(g => g.id == d.pack);
        Demand(group != null && Mine.packs.GetValueOrDefault(group.id) == AchivePackStatus.FINISHED, "the group is not done, or paid already");
        var unpaid = group.tasks.Where(t => StatusOf(t) != AchiveStatus.REWARDED).Select(Server.Tables.GetCfgAchive).OfType<CfgAchive>();
        Get<Gifts>().Give([.. unpaid.SelectMany(Pay).ToList(), .. Get<Gifts>().Draw(group.reward)], RewardReason.ACHV_PACK);
        Set(group, AchivePackStatus.REWARDED);
        if (GuideDone) Begin(Mine.end);
        Look();
    }

    [Request("APTTASK_BONUS")]
    void ClaimDay()
    {
        Demand(Mine.bonus == 0 && Mine.today.Count > 0 && Mine.today.TrueForAll(t => StatusOf(t) is AchiveStatus.REWARDED or AchiveStatus.INACTIVE), "the day is not done");
        Mine.bonus = 1;
        Get<Gifts>().Give(BonusAt(Now), RewardReason.ACHV);
        SendBonus();
    }

    string BonusAt(long time) => Server.TimeAt(time).DayOfWeek is DayOfWeek.Saturday or DayOfWeek.Sunday
        ? Server.Tables._cfgConstant.AptTaskBonusWeekend : Server.Tables._cfgConstant.AptTaskBonus;

    // ---- events -----------------------------------------------------------------------------------

    [Request("ACHV_GET_INFO", Again = true)]
    void Ask(ACHV_GET_INFO_Data d)
    {
        Demand(Enum.TryParse<AchiveType>(d.achvType, out var kind) && Enum.IsDefined(kind) && d.achvType == $"{(int)kind}", "there are no such tasks");
        // Before he is told of each change, or all would seem to have been done just now.
        Look();
        asked.Add(d.achvType);
        SendKind(d.achvType);
    }

    void SendKind(string kind)
    {
        var tasks = Open.Where(t => t.achvType == kind).ToList();
        foreach (var task in tasks)
        {
            told[task.statFull] = ValueOf(task.statFull);
            if (StatusOf(task.Id) == AchiveStatus.INACTIVE) hidden.Add(task.Id);
            else hidden.Remove(task.Id);
        }
        var counters = tasks.Select(t => t.statFull).Distinct().ToList();
        if (kind == Lifelong)
        {
            counters.Add(Counters.Sowings);
            told[Counters.Sowings] = ValueOf(Counters.Sowings);
        }
        Send("ACHV_INFO", new StatAchvData
        {
            achvType = kind,
            achvMap = new(tasks.Select(t => KeyValuePair.Create(t.Id, StatusOf(t.Id)))),
            statMap = new(counters.Select(s => KeyValuePair.Create(s, told[s]))),
        });
        if (kind == Daily) SendBonus();
    }

    void SendBonus() => Send("APTTASK_BONUS", new APTTASK_BONUS_Data { b = Mine.bonus });

    [Login(LoginStage.Rest)]
    void Greet()
    {
        asked.Clear();
        SendSeason();
        // The ways to the season and to festivals show at once whether something waits there.
        foreach (var kind in new[] { Films, Festival, Season })
        {
            asked.Add(kind);
            SendKind(kind);
        }
    }

    /// <summary>The groups and the season travel together.</summary>
    internal void SendSeason()
    {
        var told = Get<Seasons>().Describe();
        (told.packMap, told.packDone, told.openAchv) = (Mine.packs, GuideDone ? 1 : 0, [.. Open.Where(t => t.achvType == Season).Select(t => t.Id)]);
        Send("ACHV_ZHAN_LING", told);
    }
}
