using System.Buffers;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>
/// One account in memory. Its document is kept as the texts that were stored last, in UTF-8; parts that rules ask for are read from them
/// and written back when the request is done.
/// </summary>
public sealed class Player
{
    readonly Dictionary<string, byte[]> stored = [], fresh = [];
    readonly Dictionary<string, object> parts = [];
    readonly HashSet<string> used = [];
    readonly Dictionary<Type, Topic> topics = [];
    /// <summary>All that goes to the client with this request, and what of it a login would not bring.</summary>
    readonly List<string> events = [], shown = [];

    const string DoneKey = "answered", EchoKey = "echoes";
    const int MostRuns = 4;
    /// <summary>In characters.</summary>
    const int MostEchoes = 5000;

    /// <summary>Events that a login does not bring, and that do no harm when they come after it.</summary>
    static readonly HashSet<string> Shown =
    [
        "REWARD_INFO", "LODGER_COINS", "SHOP_GOODS_BOUGHT_NUM", "DRAW_RET", "REDEEM_REWARD_RES", "CLERK_ADD", "CLERK_DORM_ACT", "DORM_UPGRADE", "SWITCH_UPDATE_INFO", "PHOTO_ADD",
        "WISH_TASK_ADD", "WISH_TASK_STATUS", "WISH_TASK_DEL", "MISSION_ACCEPTED_ADD", "ADV_GLOBAL_EVENT", "ADV_OUT_NEW_EVENT", "ADVERT_PLAY", "CLERK_STAR_LV", "BM_GEN_ORDER",
    ];

    /// <summary>Numbers of the requests that changed something, by the run of the client that sent them. The run heard last is the last.</summary>
    sealed class DoneRequests : OrderedDictionary<string, NumberRanges>;

    internal Player(ServerCore server, Accounts.Account account)
    {
        Server = server;
        Uid = account.Uid;
        Made = account.Made;
        using var read = JsonDocument.Parse(account.Document);
        foreach (var part in read.RootElement.EnumerateObject()) stored[part.Name] = JsonMarshal.GetRawUtf8Value(part.Value).ToArray();
    }

    public ServerCore Server { get; }
    public string Uid { get; }
    /// <summary>When the account was made, in Unix milliseconds.</summary>
    public long Made { get; }
    public Session? Session { get; internal set; }
    public bool IsOnline => Session != null;
    /// <summary>Time has met a fault in this account.</summary>
    internal bool Faulty { get; set; }

    public T Get<T>() where T : Topic => (T)Get(typeof(T));

    internal Topic Get(Type type)
    {
        if (topics.TryGetValue(type, out var topic)) return topic;
        topic = (Topic)Activator.CreateInstance(type)!;
        topic.Player = this;
        return topics[type] = topic;
    }

    internal void Tick() { foreach (var topic in Topics.Types) Get(topic).Tick(); }

    internal T State<T>(string key) where T : class, new()
    {
        Server.Touch(this);
        used.Add(key);
        if (parts.TryGetValue(key, out var part)) return (T)part;
        var read = stored.TryGetValue(key, out var text) ? Json.Read<T>(text) : new T();
        parts[key] = read;
        return read;
    }

    /// <summary>An event for the player's client, on its way once all is stored. Nobody hears it while the player is away.</summary>
    public void Send(string name, object data)
    {
        Server.Touch(this);
        if (!IsOnline) return;
        var text = Frame.Event(name, data);
        events.Add(text);
        if (Shown.Contains(name)) shown.Add(text);
    }

    /// <summary>
    /// True when a request was done before and only the answer got lost: then the client sends it again on its next connection.
    /// </summary>
    public bool IsDone(int number) =>
        number != 0 && Session is { Run: not "" and var run } && Done.TryGetValue(run, out var done) && done.Has(number);

    DoneRequests Done => stored.TryGetValue(DoneKey, out var text) ? Json.Read<DoneRequests>(text) : [];

    /// <summary>
    /// What the player was shown for his last requests, by their numbers: where a broken line has taken it along, the client asks once more.
    /// What he has changed in another run of the client may have undone it.
    /// </summary>
    OrderedDictionary<int, List<string>> Echoes =>
        Done.Keys.LastOrDefault() == Session?.Run && stored.TryGetValue(EchoKey, out var text) ? Json.Read<OrderedDictionary<int, List<string>>>(text) : [];

    internal List<string> EchoOf(int number) => Echoes.GetValueOrDefault(number) ?? [];

    /// <summary>Remembers a request together with what it has changed.</summary>
    internal void Note(int number)
    {
        if (number == 0 || Session is not { Run: not "" and var run }) return;
        var all = Done;
        var done = all.GetValueOrDefault(run) ?? [];
        done.Note(number);
        all.Remove(run);
        all[run] = done;
        if (all.Count > MostRuns) all.RemoveAt(0);
        fresh[DoneKey] = Server.Write(all).ToArray();
        var echoes = Echoes;
        if (shown.Count > 0) echoes[number] = shown;
        while (echoes.Count > 1 && echoes.Values.Sum(e => e.Sum(t => t.Length)) > MostEchoes) echoes.RemoveAt(0);
        fresh[EchoKey] = Server.Write(echoes).ToArray();
        Server.Touch(this);
    }

    /// <summary>Writes anew what the request has used; true when something of it differs from what is stored.</summary>
    internal bool Changed()
    {
        foreach (var key in used)
        {
            var text = Server.Write(parts[key]);
            if (!stored.TryGetValue(key, out var before) || !text.SequenceEqual(before)) fresh[key] = text.ToArray();
        }
        return fresh.Count > 0;
    }

    internal ReadOnlySpan<byte> Document()
    {
        var text = Server.Page;
        text.ResetWrittenCount();
        foreach (var key in stored.Keys.Union(fresh.Keys))
        {
            text.Write(text.WrittenCount == 0 ? "{"u8 : ",\n"u8);
            text.Write(Encoding.UTF8.GetBytes($"\"{key}\":"));
            text.Write(fresh.GetValueOrDefault(key) ?? stored[key]);
        }
        text.Write("}"u8);
        return text.WrittenSpan;
    }

    /// <summary>All is stored: now the client may know.</summary>
    internal void Keep()
    {
        foreach (var (key, text) in fresh) stored[key] = text;
        foreach (var text in events) Session?.Give(text);
        Forget();
    }

    internal void TakeBack()
    {
        foreach (var key in used) parts.Remove(key);
        Forget();
    }

    void Forget()
    {
        fresh.Clear();
        used.Clear();
        events.Clear();
        shown.Clear();
    }
}
