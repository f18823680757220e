using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

/// <summary>
/// Somebody who plays as anybody might: he looks in several times a day, does what there is to do, spends what he has and never pays real money.
/// How he does it stands in Regular.Visit.cs.
/// </summary>
/// <param name="pace">Seconds that everything he does takes him.</param>
public sealed partial class Regular(ServerCore core, double pace = 0)
{
    /// <summary>What he does may take him so many times as long as the other things, on an average.</summary>
    const int MostShares = 3;

    /// <summary>What is only counted: it is of use when it brings the gift of a step.</summary>
    public static readonly Dictionary<string, string> Steps = new() { ["APARTMENT_REWARD"] = "M17", ["ACHV_ZL_ALL_REWARD"] = "M10", ["QIRITIAOZHAN_REWARD"] = "M1101" };

    readonly Dictionary<string, string> heard = [];
    RawClient client = new RawClient(core).Login();
    /// <summary>Minutes that he has for what he is doing, and that it has taken him.</summary>
    double share = double.PositiveInfinity, spent;
    string doing = "at first";
    int day;

    /// <summary>What came and went, by what he was doing, and on which day it did last.</summary>
    public Dictionary<(string Currency, bool Came, string Doing), (long Sum, int Last)> Book { get; } = [];
    public Dictionary<string, int> Purse { get; } = [];
    public int MostBananas { get; private set; }

    public Lamplight.Server.Player Player => client.Session.Player!;
    ConfigManager Tables => core.Tables;

    /// <summary>How far he has come, by kinds of what is new to him.</summary>
    public Dictionary<string, int> Reached
    {
        get
        {
            Come();
            var switches = Player.Get<Switches>();
            return new()
            {
                ["level"] = Level,
                ["place"] = switches.Count(Opens.Feature) + switches.Count(Opens.Place),
                ["area"] = switches.Count(Opens.Land),
                ["lodger"] = Lodgers.Count,
                ["clerk"] = Clerks.Select(c => c.cid).Distinct().Count(),
                ["post"] = new[] { WorkType.collect, WorkType.patrol, WorkType.plant, WorkType.scheme }.Sum(work => Player.Get<Posts>()[work]),
                ["shop"] = switches.Count(Opens.Shop),
                ["story"] = Know<STORY_READ_Data>("STORY_READ").stories.Count,
                ["wedding"] = Know<WED_COUPLE_ALL_Data>("WED_COUPLE_ALL").couples.Count,
            };
        }
    }

    /// <summary>What he does whenever he looks in, in this order.</summary>
    (string Name, Action Do)[] Visit =>
    [
        ("letters", ReadLetters),
        ("flowers", PickFlowers),
        ("rent", CollectRent),
        ("trips", SendTeams),
        ("garden", Harvest),
        ("kitchen", Cook),
        ("board", ServeBoard),
        ("lodgers", CareForLodgers),
        ("wishes", HearWishes),
        ("outings", BringTogether),
        ("tasks", ClaimTasks),
        ("house", Build),
        ("house", LookOn),
        ("wishes", GrantWishes),
        ("trips", CallTeams),
        ("fair", PlayGames),
    ];

    /// <summary>And what he does once a day.</summary>
    (string Name, Action Do)[] Evening =>
    [
        ("workshop", MakeThings),
        ("statue", RaiseStatue),
        ("clerks", TrainClerks),
        ("cans", OpenCans),
        ("festival", Celebrate),
        ("shops", Spend),
        ("boat", StrokeBoat),
        ("pond", Fish),
        ("tasks", ClaimTasks),
        ("friends", VisitFriends),
    ];

    /// <summary>He has been through the lessons up to the workshop, and puts up the piano.</summary>
    public void Begin()
    {
        Do("TUTO_SET_DATA", new { data = new string('1', 18), cver = "1.0" });
        PutUp("AF4006");
    }

    /// <summary>One day more, with visits at these hours.</summary>
    public void Live(DateTime date, double[] hours, double minutes = double.PositiveInfinity)
    {
        (day, MostBananas) = (day + 1, 0);
        foreach (double hour in hours)
        {
            doing = "away";
            Come((date.AddHours(hour) - DateTime.UnixEpoch.AddMilliseconds(core.Now)).TotalHours);
            double rest = minutes;
            (string Name, Action Do)[] parts = hour == hours[^1] ? [.. Visit, .. Evening] : Visit;
            foreach (var (i, part) in parts.Index())
            {
                // Who is in a hurry leaves some time for the rest.
                (doing, share, spent) = (part.Name, Math.Min(rest, rest / (parts.Length - i) * MostShares), 0);
                part.Do();
                rest -= spent;
            }
        }
    }

    /// <summary>He comes back after some hours; the login tells him how all is.</summary>
    void Come(double hours = 0)
    {
        client.Session.Close();
        core.Tick(core.Now + (long)(hours * 3_600_000));
        client = new RawClient(core).Login();
        Listen();
    }

    void Stay(double minutes)
    {
        spent += minutes;
        core.Tick(core.Now + (long)(minutes * 60_000));
        // The house lives before his eyes.
        client.Say("NPC_ACTION_BEGIN", "\"gid\":\"\"");
        core.Tick(core.Now + 1000);
        Listen();
    }

    /// <summary>False when the server refuses it, or when he has to go.</summary>
    bool Do(string name, object? data = null)
    {
        if (spent >= share) return false;
        client.Ask(name, data == null ? "" : Json.Write(data)[1..^1]);
        if (!client.Session.IsOpen) throw new InvalidOperationException($"{name} has ended the line");
        Listen();
        if (Steps.TryGetValue(name, out var counted) && client.Names.Contains("REWARD_INFO")) Note(counted, -1);
        if (client.Heard.Exists(text => text.StartsWith("{\"event\":\"ERROR\"", StringComparison.Ordinal))) return false;
        if (pace > 0) Stay(pace / 60);
        return true;
    }

    void Listen()
    {
        foreach (var text in client.Heard) if (text.StartsWith('{')) heard[text[10..text.IndexOf('"', 10)]] = text;
        CountMoney();
    }

    /// <summary>The last that he has heard of something, cut out of {"event":"NAME","data":…}.</summary>
    T Know<T>(string name) where T : new() => heard.TryGetValue(name, out var text) ? Json.Read<T>(text[(name.Length + 19)..^1]) : new();

    int Of(string id) => Tables.GetCurrencyProp(id) != "" ? Player.Get<Purse>()[id] : Player.Get<Bag>()[id];

    void Note(string currency, int change)
    {
        var entry = (currency, change > 0, doing);
        Book[entry] = (Book.GetValueOrDefault(entry).Sum + Math.Abs(change), day);
    }

    void CountMoney()
    {
        foreach (var id in Tables._cfgCurrency.Select(c => c.currency))
        {
            int now = Of(id), change = now - Purse.GetValueOrDefault(id);
            Purse[id] = now;
            if (change != 0) Note(id, change);
        }
        MostBananas = Math.Max(MostBananas, Purse["M1"]);
    }
}
