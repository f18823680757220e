using System.Buffers;
using System.Text;
using System.Text.Json;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>
/// The game server without any network: texts come in by <see cref="Session.Receive"/> and go out by <see cref="Session.Sent"/>,
/// all on the thread of the caller, and its time moves only by <see cref="Tick"/>.
/// </summary>
public sealed class ServerCore : IDisposable
{
    const int TickEvery = 1000, MostIdle = 40, MostNoted = 1000, LongestNote = 200, MostMoves = 12, LongestFault = 4000;

    static readonly Task<bool> whole = Task.FromResult(true);
    /// <summary>Nobody has played before.</summary>
    static readonly DateTime First = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    readonly Dictionary<string, Player> players = [];
    readonly List<Session> sessions = [];
    readonly List<Player> touched = [];
    readonly HashSet<string> noted = [];
    readonly byte[] start;
    readonly Utf8JsonWriter pen;
    readonly Lazy<Neighbours> neighbours;
    readonly Queue<Player> late = [];
    Task<bool> copying = whole;
    long ticked, copied;

    /// <param name="content">Folder with the tables and what a new account begins with.</param>
    /// <param name="file">Where the accounts are kept; null keeps them in memory.</param>
    /// <param name="empty">New accounts begin with the empty house of the first morning instead of one that is lived in.</param>
    /// <param name="now">The first moment in Unix milliseconds, the present one when left out.</param>
    public ServerCore(string content, string? file = null, long? now = null, bool empty = false)
    {
        pen = new(Page, new JsonWriterOptions { Encoder = Json.Options.Encoder });
        Tables = ConfigManager.Init(content);
        start = Encoding.UTF8.GetBytes(empty ? FirstHouse.Empty(content) : FirstHouse.LivedIn(content, Tables));
        Accounts = new Accounts(file);
        SetClock(now ?? DateTimeOffset.UtcNow.ToUnixTimeMilliseconds(), Directory.GetLastWriteTimeUtc(content));
        (Cards, Tally, Codes, Door, Words, Matches, Patches, Identities, LostKeys) = (new(this), new(this), new(this), new(this), new(content), new(this), new(this), new(this), new(this));
        neighbours = new(() => new Neighbours(content, Tables));
        Media = Json.Read<List<SocialMediaData>>(File.ReadAllBytes(Path.Combine(content, "server", "media.json")));
        Callers = Json.Read<Dictionary<string, Guests.Person>>(File.ReadAllBytes(Path.Combine(content, "server", "guests.json")));
        Strays = Json.Read<List<Parcels.Stray>>(File.ReadAllBytes(Path.Combine(content, "server", "strays.json")));
        Wired = Tables._opCodeServer.ToLookup(op => op.Value, op => op.Key);
        foreach (var name in Topics.Requests.Keys)
            if (!Tables._opCodeServer.ContainsKey(name))
                throw new InvalidDataException($"{name} is answered, but no client can ask for it: write \"{name}\": \"{name}\" into content/Json/client/NetworkServer.json");
    }

    /// <summary>Goes on where the accounts were left. Time that they have been ahead by hours passes half as fast until it is right, and whole days are taken back.</summary>
    /// <param name="installed">A clock that shows an earlier time is behind: it will be set right, and not the accounts.</param>
    void SetClock(long computer, DateTime installed)
    {
        var (last, lead) = Accounts.Clock;
        if (installed < First) installed = First;
        // Where the battery was empty a new house would have stood for decades as soon as the clock is set right.
        if (last == 0 && computer < new DateTimeOffset(First).ToUnixTimeMilliseconds()) last = new DateTimeOffset(installed).ToUnixTimeMilliseconds();
        Now = computer >= last ? computer : last + Math.Max(0, computer - (last - lead)) / 2;
        Lead = Now - computer;
        // Some time has passed since the clock was set right.
        long days = (long)Math.Round(Lead / (double)Tally.Day);
        if (days == 0 || DateTimeOffset.FromUnixTimeMilliseconds(computer) < installed) return;
        Now = Math.Max(computer, Now - days * Tally.Day);
        using var storing = Accounts.Begin();
        Accounts.PutBack(days * Tally.Day, Now);
        Accounts.SetClock(Now, Lead = Now - computer);
        storing.Commit();
    }

    public ConfigManager Tables { get; }
    /// <summary>The real time of this server in Unix milliseconds.</summary>
    public long Now { get; private set; }
    /// <summary>How far that is ahead of the computer's time, after a clock that was wrong.</summary>
    public long Lead { get; set; }
    /// <summary>Where the server is: at the midnight there a new day of shops and tasks begins.</summary>
    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Local;
    /// <summary>What the clocks there show.</summary>
    public DateTimeOffset Time => TimeAt(Now);
    internal DateTimeOffset TimeAt(long ms) => TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeMilliseconds(ms), Zone);
    /// <summary>All chance of the rules.</summary>
    public Random Random { get; set; } = new();
    public event Action<string>? Logged;

    internal Accounts Accounts { get; private set; }
    internal Neighbours Neighbours => neighbours.Value;
    internal List<SocialMediaData> Media { get; }
    /// <summary>What neighbours write when they come to see a house.</summary>
    internal Dictionary<string, Guests.Person> Callers { get; }
    /// <summary>Parcels whose people were never found.</summary>
    internal List<Parcels.Stray> Strays { get; }
    /// <summary>Name on the wire → names in the tables.</summary>
    internal ILookup<string, string> Wired { get; }

    internal Cards Cards { get; }
    internal Tally Tally { get; }
    internal PhoneCodes Codes { get; }
    internal Door Door { get; }
    internal Words Words { get; }
    internal Patches Patches { get; }
    internal Identities Identities { get; }
    internal LostKeys LostKeys { get; }
    public Matches Matches { get; }

    /// <summary>Started for developers: from this machine they may tell the server what to do.</summary>
    public bool Developer { get; set; }

    /// <summary>Belongs to a game: who comes from this machine is its player.</summary>
    public bool Own { get; init; }

    /// <summary>How many players the server takes at a time.</summary>
    public int Places { get; set; } = 1000;
    internal int Online => players.Count;
    internal List<Session> Playing => sessions.FindAll(s => s.Player != null);
    internal bool IsHere(string uid) => players.ContainsKey(uid);
    /// <summary>Those from an address who play or wait for a place.</summary>
    internal int Busy(string address) => sessions.Count(s => s.Address == address && !s.IsIdle);

    /// <summary>Who has asked for nothing for longest, and at least for so long.</summary>
    internal Session? Sleeper(long span) => sessions.Where(s => s.Player != null && Now - s.Heard >= span).MinBy(s => s.Heard);

    /// <param name="address">Where the client is; empty for this machine.</param>
    public Session Connect(string address = "")
    {
        // Whoever comes finds a line, however many somebody on the same address holds.
        var idle = sessions.FindAll(s => s.Address == address && s.IsIdle);
        if (idle.Count >= MostIdle) idle[0].HangUp();
        var session = new Session(this, address);
        sessions.Add(session);
        return session;
    }

    /// <inheritdoc cref="Accounts.Number"/>
    public string Number => Accounts.Number;

    /// <summary>Houses that were played here without a telephone, for a player who has lost his keys. Only he may be told who has the server to himself.</summary>
    public List<House> FindHouses() => LostKeys.Make();

    /// <summary>Folder with the updates for clients, which also says who may come in; empty when there are none.</summary>
    public string Updates { get; init; } = "";

    /// <summary>Answers a page that was asked for by HTTP; null when there is none.</summary>
    /// <param name="address">Who asks; empty for this machine.</param>
    public string? Fetch(string path, IReadOnlyDictionary<string, string> values, string address = "") => Pages.Answer(this, path, values, address);
    /// <summary>The file of an update that was asked for by HTTP. May be asked on any thread.</summary>
    public string? FileAt(string path) => Pages.FileAt(this, path);

    /// <summary>Brings everybody up to date, each about once a second.</summary>
    /// <param name="share">So many players at a time, that nobody has to wait for all of them.</param>
    /// <returns>False while others have not had their turn.</returns>
    public bool Tick(long now, int share = int.MaxValue)
    {
        Now = Math.Max(Now, now);
        Matches.Tick();
        if (late.Count == 0 && Now - ticked >= TickEvery)
        {
            ticked = Now;
            foreach (var player in players.Values) late.Enqueue(player);
            foreach (var session in sessions.ToList()) session.Tick();
            Door.Tick();
            Identities.Tick();
            if (copying.IsCompleted)
            {
                EndCopy();
                if (Now - copied >= Tally.Hour) (copied, copying) = (Now, Task.Run(Accounts.Copy));
            }
        }
        var some = new List<Player>();
        while (some.Count < share && late.TryDequeue(out var player)) if (player.IsOnline) some.Add(player);
        if (some.Count > 0) Advance(some);
        return late.Count == 0;
    }

    /// <summary>All at once, so that the disk is asked once. After a fault each goes by itself: it must not stop the time of the others.</summary>
    void Advance(List<Player> some)
    {
        if (some.TrueForAll(p => !p.Faulty) && Work("tick", () => { foreach (var player in some) player.Tick(); })) return;
        foreach (var player in some) Advance(player);
    }

    void Advance(Player player)
    {
        if (!player.Faulty && Work("tick of " + player.Uid, player.Tick)) return;
        player.Faulty = true;
        foreach (var topic in Topics.Types) Work($"tick of {topic.Name} of {player.Uid}", player.Get(topic).Tick);
    }

    /// <summary>Anybody who has an account, here or not; to be asked for anew in each request. Null for a number that nobody has.</summary>
    public Player? Find(string uid)
    {
        var player = players.GetValueOrDefault(uid) ?? touched.Find(p => p.Uid == uid);
        if (player == null && Accounts.Numbered(uid) is { } account) Touch(player = new Player(this, account));
        return player;
    }

    /// <summary>Only the first line begins as the server's own do, whatever a client has put into the text.</summary>
    public void Log(string text) => Logged?.Invoke(string.Concat(text.ReplaceLineEndings("\n    ").Select(c => char.IsControl(c) && c != '\n' ? ' ' : c)));

    /// <summary>For what a client could make the server repeat for ever: each only once, and not too many in an hour.</summary>
    internal void LogOnce(string text, int longest = LongestNote)
    {
        if (text.Length > longest) text = text[..longest];
        if (noted.Count >= MostNoted) noted.Clear();
        // Faults have an allowance of their own, so that nobody can hide one behind refusals.
        if (noted.Add(text) && Tally.Allows($"notes of {longest}", MostNoted, Tally.Hour)) Log(text);
    }

    /// <summary>For what is to be stored. The next who writes begins at the top.</summary>
    internal ArrayBufferWriter<byte> Page { get; } = new();

    /// <summary>A part of an account as it is stored. Most are only compared with what is there.</summary>
    internal ReadOnlySpan<byte> Write(object part)
    {
        Page.ResetWrittenCount();
        pen.Reset();
        JsonSerializer.Serialize(pen, part, part.GetType(), Json.Options);
        return Page.WrittenSpan;
    }

    internal void Touch(Player player)
    {
        // Mostly it is the same as before.
        if (touched.Count == 0 || touched[^1] != player && !touched.Contains(player)) touched.Add(player);
    }

    /// <summary>
    /// Runs one request: all that it changes, for whatever players, is stored together, and only then do they hear of it.
    /// If it fails, nothing has happened.
    /// </summary>
    /// <param name="asks">Whose request this is, and its number: it is remembered together with what it changes.</param>
    public bool Work(string what, Action action, (Player Player, int Number)? asks = null)
    {
        try
        {
            using var storing = Accounts.Begin();
            action();
            var changed = touched.Where(p => p.Changed()).ToHashSet();
            if (changed.Count > 0 && asks is var (player, number))
            {
                player.Note(number);
                changed.Add(player);
            }
            foreach (var one in changed) Accounts.Save(one.Uid, one.Document());
            storing.Commit();
            foreach (var one in changed) Cards.Forget(one.Uid);
        }
        catch (Exception e)
        {
            foreach (var player in touched) player.TakeBack();
            touched.Clear();
            Report(what, e);
            return false;
        }
        Player[] told = [.. touched];
        touched.Clear();
        foreach (var player in told) player.Keep();
        return true;
    }

    /// <summary>From now on even a power cut takes back nothing of what was done: answers may go out.</summary>
    public void Secure() => Guard("writing to the disk", () => Accounts.Secure(Now, Lead));

    /// <summary>What the last copy has shown to be spoilt gives way to the one before, with all who are here as they are now.</summary>
    void EndCopy() => Guard("copying the accounts", () =>
    {
        (var last, copying) = (copying, whole);
        if (last.GetAwaiter().GetResult()) return;
        // Where they can't be opened either, it is tried again.
        copying = last;
        Accounts = Accounts.Reopen();
        copying = whole;
        Log(Accounts.AreOfCopy ? "the disk had spoilt the accounts: those who are here keep all, the others are as in the last copy" : "the disk spoils what is written to it");
        if (Accounts.AreOfCopy) copied = 0;
        using var storing = Accounts.Begin();
        foreach (var player in players.Values.ToList())
        {
            // The fault was the disk's.
            player.Faulty = false;
            if (Accounts.Numbered(player.Uid) != null) Accounts.Save(player.Uid, player.Document());
            // He is newer than the copy, and nothing of his would be stored.
            else player.Session?.End(CloseCode.Maintenance, "");
        }
        storing.Commit();
    });

    /// <summary>For what happens before anybody is logged in.</summary>
    internal bool Guard(string what, Action action)
    {
        try { action(); return true; }
        catch (Exception e) { Report(what, e); return false; }
    }

    void Report(string what, Exception e)
    {
        // Nobody shall be refused until the hour is over. Where no copy helps, it is not made again and again.
        if (Accounts.IsSpoilt(e) && Tally.Allows("copies of what is spoilt", 1, Tally.Hour / 60)) copied = 0;
        if (e is Refusal or JsonException) LogOnce($"{what} refused: {e.Message}");
        else LogOnce($"{what} failed: {e}", LongestFault);
    }

    /// <summary>The player has shown who he is, and comes in as soon as there is a place for him.</summary>
    internal void Enter(Session session, Accounts.Account account, string key, bool afresh)
    {
        if (Door.LetsIn(session, account.Uid, key, afresh)) Admit(session, account, key, afresh);
    }

    /// <summary>Lets a player in: the whole state from the first event to the last. An older connection of his ends.</summary>
    internal void Admit(Session session, Accounts.Account account, string key, bool afresh)
    {
        var uid = account.Uid;
        if (afresh) account = account with { Made = Now, Seen = 0, Document = start };
        if (players.TryGetValue(uid, out var known) && known.Session != session) known.Session?.End(CloseCode.OtherDevice, "");
        if (session.Player is { } other) Leave(other);
        var player = players[uid] = new Player(this, account);
        Cards.Forget(uid);
        Door.Came(uid);
        (player.Session, session.Player, session.Heard, session.Machine) = (session, player, Now, LostKeys.MachineOf(key));
        bool all = Work("login of " + uid, () =>
        {
            Begin();
            player.Tick();
            foreach (var part in Topics.Logins) part.Run(player);
        });
        // A fault in one part must not keep the player out.
        if (!all)
        {
            if (!Work("entry of " + uid, Begin))
            {
                Leave(player);
                session.Player = null;
                session.Give(Frame.Event("LOGIN_FAIL", new LOGIN_FAIL_Data { ret = LoginFailEnum.UNKNOWN }));
                return;
            }
            Advance(player);
            foreach (var part in Topics.Logins) Work($"{part.Method.Name} of {part.Owner.Name} at the login", () => part.Run(player));
        }
        if (Accounts.PhoneOf(uid) is { } phone) Codes.Came(phone, session.Address);
        session.Give(Frame.Event("LOGIN_DONE", new LoginDoneData { uid = uid, key = key, cms = account.Made, llms = account.Seen }));
        Tell(player, "came");

        void Begin()
        {
            Accounts.Enter(account, key, Now);
            // Several may play on the machine of a server that runs by itself.
            if (Own || session.Address != "") Accounts.Place(uid, own: session.Address == "");
            if (afresh) Accounts.Save(uid, start);
            player.Send("LOGIN_BEGIN", new LOGIN_BEGIN_Data { uid = uid, key = key });
        }
    }

    /// <summary>For whoever runs the server. A line that breaks again and again does not fill the log.</summary>
    void Tell(Player player, string what)
    {
        var card = player.Get<Profile>().Mine;
        if (Tally.Allows($"{player.Uid} {what}", MostMoves, Tally.Hour)) Log($"{(card.me != "" ? card.me : card.nm != "" ? card.nm : "somebody new")} ({player.Uid}) {what}, {players.Count} here");
    }

    internal Accounts.Account Create(string name, string key) => Accounts.Create(name, key, Now, start);

    internal void Leave(Player player)
    {
        Door.Keep(player.Uid, player.Session?.Address ?? "");
        player.Session = null;
        players.Remove(player.Uid);
        Tell(player, "left");
    }

    internal void Forget(Session session)
    {
        sessions.Remove(session);
        Door.Leave(session);
        if (session.Player is { } player && player.Session == session) Leave(player);
        session.Player = null;
    }

    public void Dispose()
    {
        // By its time the copy is known to be the newer one.
        Secure();
        copying = copying.ContinueWith(_ => Accounts.Copy());
        EndCopy();
        foreach (var session in sessions.ToList()) session.End(CloseCode.Maintenance, "");
        Secure();
        Accounts.Dispose();
    }
}
