using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What lodgers want of the player: a wish comes up in a talk or while they do what they love, and stands for a while.</summary>
[Tells(Deed.Favours, Deed.Talks)]
public sealed partial class Wishes : Topic
{
    /// <summary>Nobody stands about for longer.</summary>
    const long Stands = 4 * 60_000;
    /// <summary>Its game waits as long for a player who is called away in the midst of it.</summary>
    const long Patience = 30 * 60_000;
    const int MostADay = 3, Thanks = 100, Pleased = 3;
    const double WishChance = 0.5, RecipeChance = 0.08;

    public sealed class Heart
    {
        public List<MissionOccuredData> open = [];
        public List<MissionData> accepted = [];
        public List<string> lately = [];
        /// <summary>Favours that somebody has asked for only because of his mood, by their keys, with that mood.</summary>
        public Dictionary<string, string> moods = [];
        /// <summary>How often each habit has been seen on a day, who has told of a wish, and with whom the player has talked.</summary>
        public long day = -1;
        public OrderedDictionary<string, int> habits = [];
        public HashSet<string> asked = [], spoken = [];
        public int made;
        /// <summary>When the player has begun the game of a wish, by its key.</summary>
        public Dictionary<string, long> begun = [];
        /// <summary>The run of the player's client in which it goes on.</summary>
        public string run = "";
    }

    public Heart Mine => State<Heart>("wishes");
    long Day => Get<GameClock>().Day;

    /// <summary>The wish that belongs to a lodger's favourite pastime.</summary>
    string WishOf(string lodger) => Server.Tables._cfgActions.Find(a => a.mission != "" && a.id.StartsWith("A" + lodger, StringComparison.Ordinal))?.mission ?? "";

    protected internal override void Tick()
    {
        if (Mine.day != Day)
        {
            (Mine.day, Mine.habits, Mine.asked, Mine.spoken) = (Day, [], [], []);
            SendHabits();
        }
        long now = Get<GameClock>().GameMs;
        foreach (var wish in Mine.open.Where(w => w.gems <= now || HasLeft(w.id1)).ToList()) Close(wish);
        Expire();
    }

    /// <summary>He has moved out, and takes along what he wished for.</summary>
    bool HasLeft(string lodger) => Get<Lodgers>().Find(lodger) == null;

    // ---- how it comes up --------------------------------------------------------------------------

    /// <summary>Somebody has begun what he loves to do.</summary>
    [Request("LODGER_SINGLE_ACTION")]
    internal void Begin(LODGER_SINGLE_ACTION_Data d)
    {
        Demand(Get<Lodgers>().Find(d.lodgerId) != null && Server.Tables.GetCfgAction(d.aid)?.lodger == d.lodgerId, "nobody does that here");
        int done = Mine.habits.GetValueOrDefault(d.aid) + 1;
        if (done > MostADay) return;
        Mine.habits[d.aid] = done;
        Send("LODGER_SINGLE_ACTION", new LodgerActionRecord { id = d.aid, num = done, max = MostADay });
        if (Server.Tables.GetCfgAction(d.aid)!.mission is not "" and var wish && Server.Random.Happens(WishChance)) Open(d.lodgerId, wish);
    }

    [Request("MISSION_GET_OPTIONS")]
    void Talk(LodgerRequestData d)
    {
        var topics = Options(d.lodgerId).Select(o => new LodgerOption.Topic { group = o.optGroupId, option = o.id }).ToList();
        Send("MISSION_LODGER_OPTIONS", new LodgerOption { lodgerId = d.lodgerId, opts = topics });
        // Who wants nothing chats.
        if (topics.Count == 0) Spoke(d.lodgerId);
    }

    /// <summary>The player has talked with him, whatever about; it counts once a day.</summary>
    internal void Spoke(string lodger)
    {
        if (Get<Lodgers>().Find(lodger) != null && Mine.spoken.Add(lodger)) Get<Tasks>().Count(Deed.Talks, 1, lodger);
    }

    /// <summary>For a new task a talk with anybody counts, whoever has been talked with before it.</summary>
    internal void CountTalksAnew() => Mine.spoken.Clear();

    /// <summary>Once a day each lodger has something on his mind.</summary>
    IEnumerable<CfgMissionOption> Options(string lodger) =>
        Get<Lodgers>().Find(lodger) == null || Mine.asked.Contains(lodger) || Mine.open.Exists(w => w.id1 == lodger) ? [] : Server.Tables._cfgMissionOption.Where(o => o.occurId == WishOf(lodger));

    [Request("MISSION_CHOOSE_OPTION")]
    void Choose(MISSION_CHOOSE_OPTION_Data d)
    {
        var option = Options(d.lodgerId).FirstOrDefault(o => o.optGroupId == d.group);
        Demand(option != null, "that was no question");
        Mine.asked.Add(d.lodgerId);
        Spoke(d.lodgerId);
        Open(d.lodgerId, option.occurId);
    }

    void Open(string lodger, string about)
    {
        if (Get<Lodgers>().Find(lodger) == null || Mine.open.Exists(w => w.id1 == lodger)) return;
        var wish = new MissionOccuredData { key = $"{about}_{lodger}_{++Mine.made}", aid = about, id1 = lodger, st = 1, gems = Get<GameClock>().GameMs + Stands };
        Mine.open.Add(wish);
        Send("MISSION_OCCURRED_ADD", wish);
    }

    // ---- how it ends ------------------------------------------------------------------------------

    /// <summary>The wish is answered, or given up. The client may ask for one that has passed.</summary>
    [Request("MISSION_OCCUR_ACCEPT")]
    void Answer(MISSION_OCCUR_ACCEPT_Data d)
    {
        if (Mine.open.Find(w => w.key == d.key) is not { } wish) return;
        var game = GameOf(wish);
        bool played = game != null && Mine.begun.TryGetValue(wish.key, out long begun) && Now - begun >= game.soonest * 1000;
        if (d.del == 0 && game != null) Demand(played, $"the game of {wish.aid} was not won");
        Close(wish);
        Spoke(wish.id1);
        if (played) Get<Tasks>().Count(Deed.Games);
        if (d.del == 1) return;
        Get<Lodgers>().Please(wish.id1, Pleased);
        Get<Tasks>().Count(Deed.Favours, 1, wish.id1);
        Get<Gifts>().Give([Gifts.Money(Purse.Bananas, Thanks)], game != null ? RewardReason.MISSION_ACCEPT_GAME : RewardReason.MISSION_ACCEPT_REWARD);
        AskFavour(wish);
        // Some know how to make something, and tell it in return.
        if (Server.Random.Happens(RecipeChance) && Get<Recipes>().Unknown is { Count: > 0 } recipes && Server.Random.Pick(recipes) is var recipe)
            Get<Gifts>().Give([new CfgReward { rewardType = CfgReward.Opening, item = $"{recipe.SwitchType},{recipe.recipeId}", count = 1 }], RewardReason.MISSION_ACCEPT_REWARD);
    }

    [Request("MISSION_OCCUR_CANCEL")]
    void Forget(MISSION_OCCUR_SELECT_Data d) { if (Mine.open.Find(w => w.key == d.key) is { } wish) Close(wish); }

    /// <summary>The player begins the game that goes with it; the answer comes with its end, and so long the wish stands.</summary>
    [Request("MISSION_OCCUR_SELECT")]
    void Take(MISSION_OCCUR_SELECT_Data d)
    {
        if (Mine.open.Find(w => w.key == d.key) is not { } wish) return;
        Spoke(wish.id1);
        if (GameOf(wish) is not { } game) return;
        // Nobody plays two at once.
        Mine.begun.Clear();
        Mine.begun[wish.key] = Now;
        Mine.run = Player.Session?.Run ?? "";
        wish.gems = Math.Max(wish.gems, Get<GameClock>().GameMs + game.duration * 1000 + Patience);
    }

    /// <summary>Whoever has left the whole program in the midst of it does not come back to that game.</summary>
    void StopWaiting()
    {
        if (Mine.run == Player.Session?.Run) return;
        foreach (var wish in Mine.open.Where(w => Mine.begun.Remove(w.key))) wish.gems = Math.Min(wish.gems, Get<GameClock>().GameMs + Stands);
    }

    CfgLodgerGame? GameOf(MissionOccuredData wish) =>
        Server.Tables.GetCfgLodgerPurpose(wish.aid) is { } row ? Server.Tables.GetCfgLodgerGame(row.acceptGameId != "" ? row.acceptGameId : row.selectGameId) : null;

    void Close(MissionOccuredData wish)
    {
        Mine.open.Remove(wish);
        Mine.begun.Remove(wish.key);
        Send("MISSION_OCCURRED_DEL", new MISSION_OCCURRED_DEL_Data { key = wish.key });
    }

    void SendHabits() => Send("LODGER_SINGLE_ACTION_LIST",
        new LODGER_SINGLE_ACTION_LIST_Data { all = [.. Mine.habits.Select(h => new LodgerActionRecord { id = h.Key, num = h.Value, max = MostADay })] });

    [Login(LoginStage.Rest)]
    void SendAll()
    {
        // A newer game may not know them any more.
        Accepted.RemoveAll(w => Server.Tables.GetCfgMission(w.mid) == null);
        StopWaiting();
        SendHabits();
        Send("MISSION_OCCURRED_ALL", new MISSION_OCCURRED_ALL_Data { all = Mine.open });
        Send("MISSION_ACCEPTED_ALL", new MISSION_ACCEPTED_ALL_Data { all = Accepted });
    }
}
