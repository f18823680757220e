using Lamplight.Rules;

namespace Lamplight.Server;

// What time does to the lodgers, also while the player is away: hunger, illness, wanderlust, pages of their diaries.
partial class Lodgers
{
    // Ten dishes last for two days, so that nobody starves between two visits of the player.
    const long Minute = 60_000, Hungrier = 20 * Minute;
    /// <summary>After so many steps without care everybody is as hungry as can be.</summary>
    const int MostSteps = 500;
    /// <summary>So long whoever has moved in lives on what he has brought along: a new neighbour does not starve before the player comes again.</summary>
    const long Provisions = 48 * 60 * Minute;
    /// <summary>Until then, and before there is a kitchen to feed them from, nobody is hungrier than this.</summary>
    const int Peckish = 40;
    const int GoesToTheFridge = COOK_TAKING_FOOD_Data.Hungry, MostDaysOfSorrow = 3, LowestSorrow = 20, LongestLog = 30, CareLevel = 4, TripLevel = 5;
    const double IllChance = 0.06, TripChance = 0.08, DiaryChance = 0.35, LitterChance = 0.3, LetterChance = 0.03, QuarrelChance = 0.04;
    /// <summary>Of somebody who could not be happier here.</summary>
    const double SeedChance = 0.4;
    const string WishSeed = "RD93001";
    /// <summary>The kind of diary pages that tell of another lodger.</summary>
    const int OfFriends = 2;
    /// <summary>The last kind of photos that go with any page: neither sunflowers nor a wedding.</summary>
    const int Everyday = 2;
    const int ByHunger = 1, ByMood = 2, ByIllness = 3;

    public sealed class Course
    {
        /// <summary>Steps of hunger and days that have been lived, -1 before the first time.</summary>
        public long steps = -1, days = -1;
        public List<LodgerLogData> log = [];
        /// <summary>Pairs that the player has seen together today.</summary>
        public List<string> met = [];
    }

    Course Lived => State<Course>("course");
    long looked = -1, today = -1;
    /// <summary>The player has seen how all stands.</summary>
    bool arrived;

    protected internal override void Tick()
    {
        var clock = Get<GameClock>();
        // The client counts what he has eaten from the first second of the day.
        if (looked == Now / Minute && today == clock.Day) return;
        (looked, today) = (Now / Minute, clock.Day);
        long steps = clock.GameMs / Hungrier, days = clock.Day;
        var lived = Lived;
        if (lived.steps < 0) (lived.steps, lived.days) = (steps, days);
        if (lived.steps != steps)
        {
            foreach (var lodger in All) GetHungry(lodger, (int)Math.Min(MostSteps, steps - lived.steps));
            lived.steps = steps;
        }
        if (lived.days != days)
        {
            foreach (var lodger in All)
            {
                LiveDays(lodger, (int)Math.Min(MostDaysOfSorrow, days - lived.days));
                if (HadBirthday(lodger, lived.days, days)) WriteDiary(lodger, "birth");
            }
            lived.met.Clear();
            TellOfTips(days);
            lived.days = days;
        }
        foreach (var lodger in All)
        {
            Recover(lodger);
            // Who is kept from his table by a story that he has to tell does not wait for the next step.
            if (lodger.sts.ContainsKey(CfgStateBuff.Starving)) EatAtHome(lodger);
        }
        foreach (var (id, _) in Trips.Where(t => t.Value <= clock.GameMs).ToList())
        {
            Trips.Remove(id);
            if (Find(id) is { ts: Travels } back) SetTrip(back, IsBack);
        }
        arrived = true;
    }

    void GetHungry(LodgerData lodger, int steps)
    {
        if (lodger.ts == Travels) return;
        int told = lodger.sat;
        long starves = Get<Switches>().IsOpen(Opens.Place, Opens.Kitchen) ? lodger.bms + Provisions : long.MaxValue;
        for (; steps > 0; steps--)
        {
            int least = Get<GameClock>().GameMs - steps * Hungrier >= starves ? 0 : Peckish;
            lodger.sat = Math.Max(least, lodger.sat - 1);
            if (EatAtHome(lodger)) told = lodger.sat;
        }
        if (lodger.sat != told) SendSatiety(lodger);
    }

    /// <summary>False when he is away or not hungry, or has nothing there.</summary>
    /// <param name="key">The place in his fridge; anything will do without.</param>
    internal bool EatAtHome(LodgerData lodger, string? key = null)
    {
        if (lodger.ts == Travels || lodger.sat >= GoesToTheFridge || Get<Rooms>().EatFrom(lodger.lid, key) is not { } food || Server.Tables.GetCfgFoodDetail(food) is not { } dish) return false;
        Eat(lodger, dish);
        Get<Kitchen>().GetPaid(dish);
        return true;
    }

    void Fill(LodgerData lodger, int food)
    {
        lodger.sat = Math.Min(Server.Tables._cfgConstant.maxSatiety, lodger.sat + food);
        SendSatiety(lodger);
    }

    internal void Hunger(LodgerData lodger, int by) => Fill(lodger, -Math.Min(by, lodger.sat));

    void SendSatiety(LodgerData lodger)
    {
        Send("LODGER_SATIETY", new LODGER_SATIETY_Data { lodgerId = lodger.lid, satiety = lodger.sat });
        var state = Server.Tables._cfgStateBuff.Find(s => s.type == ByHunger && s.satiety is [var from, var to] && from <= lodger.sat && lodger.sat <= to);
        if (state == null) return;
        bool known = lodger.sts.ContainsKey(state.id);
        foreach (var old in StatesOf(lodger, ByHunger)) lodger.sts.Remove(old);
        lodger.sts[state.id] = new() { id = state.id, val = lodger.sat, maxVal = Server.Tables._cfgConstant.maxSatiety };
        SendStates(lodger);
        if (known) return;
        // What lies between is no news.
        if (state.satiety[0] == 0 || state.satiety[1] == 100) Note(new() { lid = lodger.lid, lt = LodgerLogEnum.SATIETY_STATE, st = [state.id] }, calls: state.satiety[0] == 0);
    }

    List<string> StatesOf(LodgerData lodger, int type) => [.. lodger.sts.Keys.Where(s => Server.Tables.GetCfgStateBuff(s)?.type == type)];

    /// <summary>The client looks at the first state, so what is worst goes before.</summary>
    void SendStates(LodgerData lodger)
    {
        lodger.sts = new(lodger.sts.OrderByDescending(s => Server.Tables.GetCfgStateBuff(s.Key)?.type));
        Send("LODGER_STATE_ALL", new LODGER_STATE_ALL_Data { lodgerId = lodger.lid, states = lodger.sts });
    }

    void LiveDays(LodgerData lodger, int days)
    {
        if (lodger.gfc > 0) SendCount("LODGER_GIVE_FOOD_COUNT", lodger, lodger.gfc = 0);
        if (lodger.sat >= GoesToTheFridge) Feel(lodger, 1);
        else if (lodger.sat == 0 && lodger.fam > LowestSorrow) Feel(lodger, Math.Max(-days, LowestSorrow - lodger.fam));
        var desk = Get<FrontDesk>();
        if (arrived && lodger is { sat: 0, fam: <= LowestSorrow, ts: AtHome }) desk.GiveNotice(lodger.lid);
        if (desk.IsLeaving(lodger.lid)) return;
        int level = Get<Level>().Reached;
        // Who has been seen in company has met somebody.
        for (int day = HasMet(lodger) ? 1 : 0; day < days; day++) MeetSomebody(lodger);
        if (Server.Random.Happens(DiaryChance)) WriteDiary(lodger);
        if (Server.Random.Happens(LitterChance)) Get<Rooms>().Litter(lodger.lid);
        if (Get<Switches>().IsOpen(Opens.Feature, Opens.WishTree) && Server.Random.Happens(SeedChance * lodger.fam / Server.Tables._cfgConstant.maxFamiliar)) FindSeed(lodger);
        bool well = StatesOf(lodger, ByIllness).Count + StatesOf(lodger, ByMood).Count == 0;
        if (level >= CareLevel && well && lodger.ts == AtHome && Server.Random.Happens(IllChance)) FallIll(lodger);
        // Nobody has seen him off for a whole day.
        else if (lodger.ts == WantsAway) SetTrip(lodger, AtHome);
        else if (level >= TripLevel && well && lodger.ts == AtHome && All.TrueForAll(l => l.ts == AtHome) && Server.Random.Happens(TripChance)) SetTrip(lodger, WantsAway);
        if (Server.Random.Happens(LetterChance)) Get<Rooms>().Post(lodger.lid);
    }

    /// <summary>A seed for the wishing tree lies in his room.</summary>
    internal void FindSeed(LodgerData lodger) { if (Get<Gifts>().Draw(WishSeed) is [var seed, ..]) Get<Rooms>().Drop(lodger.lid, seed.item); }

    // ---- illness ----------------------------------------------------------------------------------

    internal bool IsAnybodyIll => All.Exists(l => StatesOf(l, ByIllness).Count > 0);

    void FallIll(LodgerData lodger) => FallIll(lodger, Server.Random.Pick(Server.Tables._cfgStateBuff.FindAll(s => s.type is ByMood or ByIllness)));

    internal void FallIll(LodgerData lodger, CfgStateBuff state)
    {
        // The butler brings tea and shuts the windows.
        int minutes = (int)(Math.Max(state.duration, 10) / Get<Posts>().Skill(WorkType.butler));
        lodger.sts[state.id] = new() { id = state.id, maxVal = minutes, e = Now + minutes * Minute };
        SendStates(lodger);
        if (state.type == ByIllness) Note(new() { lid = lodger.lid, lt = LodgerLogEnum.SICK_STATE, st = [state.id] }, calls: true);
    }

    /// <param name="mood">Counted as in the table; 0 is a good one.</param>
    internal void SetMood(LodgerData lodger, int mood)
    {
        foreach (var old in StatesOf(lodger, ByMood)) lodger.sts.Remove(old);
        if (mood > 0 && Server.Tables._cfgStateBuff.Where(s => s.type == ByMood).ElementAtOrDefault(mood - 1) is { } state) FallIll(lodger, state);
        else SendStates(lodger);
    }

    /// <summary>With time all passes, and the player sees how much of it has.</summary>
    void Recover(LodgerData lodger)
    {
        var passing = lodger.sts.Values.Where(s => s.e > 0).ToList();
        foreach (var state in passing)
            if (state.e <= Now) lodger.sts.Remove(state.id);
            else state.val = state.maxVal - (int)((state.e - Now + Minute - 1) / Minute);
        if (passing.Count > 0) SendStates(lodger);
    }

    bool Heals(LodgerData lodger, string item) => lodger.sts.Keys.Any(s => Server.Tables.GetCfgStateBuff(s)?.food.Contains(item) == true);

    void Heal(LodgerData lodger, string item)
    {
        foreach (var state in lodger.sts.Keys.Where(s => Server.Tables.GetCfgStateBuff(s)?.food.Contains(item) == true).ToList()) lodger.sts.Remove(state);
        SendStates(lodger);
    }

    // ---- pages ------------------------------------------------------------------------------------

    /// <summary>The next page that he has not written yet.</summary>
    void WriteDiary(LodgerData lodger)
    {
        var written = lodger.diary.Select(p => p.id).ToHashSet();
        // Of himself, or of what somebody has become to him.
        var company = All.Where(l => l != lodger).Select(l => (Lodger: l.lid,
            Server.Tables.GetLodgerRelation(lodger.lid, l.lid, lodger.rel.GetValueOrDefault(l.lid))?.Id)).ToLookup(l => l.Id, l => l.Lodger);
        var possible = Server.Tables._cfgLodgerDiary.FindAll(p => !written.Contains(p.id) && (p.ct == lodger.lid || p.type == OfFriends && company.Contains(p.ct)));
        if (possible.Count == 0) return;
        var next = Server.Random.Pick(possible);
        Write(lodger, next, next.type == OfFriends ? Server.Random.Pick(company[next.ct].ToList()) : "");
    }

    /// <summary>He writes of something that has just happened, the first time that it does. False when he has done so before.</summary>
    bool WriteDiary(LodgerData lodger, string about, string friend = "")
    {
        if (Server.Tables._cfgLodgerDiary.Find(p => p.type > OfFriends && p.ct == about) is not { } page || lodger.diary.Exists(p => p.id == page.id)) return false;
        Write(lodger, page, friend);
        return true;
    }

    /// <summary>It is over.</summary>
    bool HadBirthday(LodgerData lodger, long after, long until)
    {
        if (Server.Tables.GetCfgLodger(lodger.lid)?.birth is not [var month, var day]) return false;
        long year = StaticData.DAY_PER_MONTH * StaticData.MONTH_PER_YEAR, yet = year - (month - 1) * StaticData.DAY_PER_MONTH - day;
        return (until + yet) / year > (after + yet) / year;
    }

    void Write(LodgerData lodger, CfgLodgerDiary next, string friend)
    {
        var clock = Get<GameClock>();
        // Pages of a whole day are found the morning after.
        long at = Lived.days == clock.Day ? clock.GameMs : clock.Day * StaticData.ONE_DAY_SECONDS * 1000L - Minute;
        // The time names a page.
        while (lodger.diary.Exists(p => p.gms == at)) at++;
        var page = new LodgerDiary { gms = at, id = next.id, bg = next.bg != "" ? next.bg : Server.Random.Pick(Server.Tables._cfgLodgerDiaryBg.FindAll(b => b.type <= Everyday)).id, lid = friend };
        lodger.diary.Add(page);
        Send("LODGER_DIARY", new LODGER_DIARY_Data { lodgerId = lodger.lid, diary = page });
    }

    /// <summary>Those who like it here are named in turn, with what they have left at the front desk since yesterday.</summary>
    void TellOfTips(long day)
    {
        if (All.FindAll(l => l.fam >= Happiness && l.ts != Travels) is { Count: > 0 } happy)
            Note(new() { lid = happy[(int)(day % happy.Count)].lid, lt = LodgerLogEnum.BONUS, bnn = Get<Rent>().TipsADay });
    }

    /// <summary>They have been out together. The house hears of the one who has come closest to the others.</summary>
    /// <param name="closer">By how much, for each of them.</param>
    internal void ComeHome(string outing, IReadOnlyDictionary<LodgerData, int> closer)
    {
        foreach (var lodger in closer.Keys) SendCount("LODGER_SCHEME_COUNT", lodger, ++lodger.sc);
        // One of them writes it down.
        _ = closer.Keys.Any(one => closer.Keys.FirstOrDefault(l => l != one) is { } friend && WriteDiary(one, outing, friend.lid));
        if (closer.Count == 0 || closer.MaxBy(c => c.Value) is not (var merry, > 0 and var by)) return;
        Note(new() { lid = merry.lid, lt = LodgerLogEnum.SCHEME, fav = by });
    }

    /// <param name="calls">The player should look soon.</param>
    void Note(LodgerLogData news, bool calls = false)
    {
        news.t = Get<GameClock>().GameMs;
        Lived.log.Add(news);
        if (Lived.log.Count > LongestLog) Lived.log.RemoveAt(0);
        SendLog();
        if (calls) Get<News>().Tell("LODGER_LOG_NEW", new LODGER_LOG_NEW_Data());
    }

    [Login(LoginStage.Lodgers)]
    void SendLog() => Send("LODGER_LOG_ALL", new LODGER_LOG_ALL_Data { ll = Lived.log });
}
