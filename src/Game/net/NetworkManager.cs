using System.Globalization;
using System.Text.Json.Nodes;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// The game's one line to the server: numbers requests, holds them back until the player is logged in, and hands events to their handlers.
/// The requests themselves stand with their topics, as further parts of this class.
/// </summary>
public sealed partial class NetworkManager
{
    const string EventStart = "{\"event\":\"", DataStart = "\",\"data\":";
    const int Shortest = 11;

    readonly Dictionary<string, NetworkHandler> handlers;
    readonly Dictionary<int, Asked> asked = [];
    readonly List<string> waiting = [];
    /// <summary>What has been sent and not been acknowledged: a line that breaks takes it along.</summary>
    readonly OrderedDictionary<int, string> unanswered = [];
    /// <summary>The last request that the player waits for and that was sent; 0 without one.</summary>
    internal int Owed => unanswered.Keys.LastOrDefault(number => asked.TryGetValue(number, out var request) && request.Wanted);
    /// <summary>Gifts that have been shown, though the answer which told of them was not whole yet. Where the line breaks in its midst the server tells of them once more.</summary>
    readonly List<string> shown = [], seen = [];
    /// <summary>What the model was told because the game had asked. A broken line takes it along.</summary>
    readonly OrderedDictionary<string, Action<Action?>> questions = [];
    int sequence;

    /// <summary>The server has not said yet that it is through with such a request.</summary>
    internal bool IsOnItsWay(string op) => unanswered.Values.Concat(waiting).Any(msg => msg.StartsWith($"{EventStart}{ConfigManager.Instance.GetOpCodeServer(op)}\"", StringComparison.Ordinal));

    /// <param name="Wanted">The player waits for it.</param>
    readonly record struct Asked(Action? Done, Action? Ended, bool Wanted, string? Refusal);

    public NetworkManager()
    {
        handlers = NetworkHandler.For(this);
        App.Current.Quitting += Close;
    }

    /// <summary>A code patch names events here that a spare handler shall take. Empty again after every new connection.</summary>
    public Dictionary<string, string> Aliases { get; private set; } = [];

    /// <summary>A request is on its way and the player should wait for this number; -1 for the connection itself.</summary>
    public event Action<int>? Waiting;
    /// <summary>The server is through with the request of this number.</summary>
    public event Action<int>? Acknowledged;
    /// <summary>The server has not done something that the player wanted. Some requests have words for it.</summary>
    public event Action<string?>? Denied;
    /// <summary>Nothing has come of the request that is answered next.</summary>
    internal bool Refused;
    /// <summary>The player has read why.</summary>
    internal bool Explained;

    public T Handler<T>() where T : NetworkHandler => (T)handlers[typeof(T).Name[..^"_Handler".Length]];

    /// <summary>Sends a request. Its callbacks run after all events that came of it.</summary>
    /// <param name="op">Name in the table of requests.</param>
    /// <param name="done">The server has done it.</param>
    /// <param name="ended">The server is through with it, also when it has refused, or nothing can be sent: for what must not wait for ever.</param>
    /// <param name="lasts">It only asks for something that the model keeps; after a broken line it is asked again.</param>
    /// <param name="refusal">What the player reads when the server has refused; without it, that nothing came of it.</param>
    public void Request(string op, object? data = null, Action? done = null, Action? ended = null, bool showWaiting = true, bool lasts = false, string? refusal = null)
    {
        var name = ConfigManager.Instance.GetOpCodeServer(op);
        if (name == null) Log.Error($"{op} is not in content/Json/client/NetworkServer.json");
        var members = data == null ? "" : Json.Write(data)[1..^1];
        if (lasts) questions[op + members] = told => Request(op, data, ended: told, showWaiting: false);
        if (name == null || !TryToSend(out int number, done, ended, showWaiting, refusal))
        {
            // Whoever waits for the end must not wait for ever.
            if (ended != null) App.Current.Post(ended);
            return;
        }
        Send($"{{\"___event\":\"{name}\",\"data\":{{\"_s\":{number}{(members == "" ? "" : ",")}{members}}}}}");
    }

    /// <summary>Lets a new model know what the one before it knew.</summary>
    void AskAgain()
    {
        Action<Action?>[] all = [.. questions.Values];
        var here = line;
        if (all.Length == 0) App.Current.Post(Told);
        // The server answers in order.
        foreach (var ask in all) ask(ask == all[^1] ? Told : null);

        void Told()
        {
            // The line has broken once more, and the next model has to ask for itself.
            if (here != line) return;
            Retells = false;
            EventController.Invoke(EnumEvent.OnNetworkReconnectDone);
        }
    }

    /// <summary>Sends a message under a name that no table translates.</summary>
    public void SendCustomMessage(string type, JsonObject content, Action? done = null)
    {
        content["_e"] = type;
        if (!TryToSend(out int number, done)) return;
        content["_s"] = number;
        Send(new JsonObject { ["___event"] = type, ["data"] = content }.ToJsonString(Json.Options));
    }

    /// <summary>Takes the next number for a request; false while there is no connection that could carry it.</summary>
    public bool TryToSend(out int number, Action? done = null, Action? ended = null, bool showWaiting = true, string? refusal = null)
    {
        number = 0;
        if (_failed) return false;
        number = ++sequence;
        asked[number] = new(done, ended, showWaiting, refusal);
        if (showWaiting) Waiting?.Invoke(number);
        return true;
    }

    /// <summary>Under this name the server knows the numbers of this run's requests, and does none of them twice.</summary>
    public string Run { get; } = Guid.NewGuid().ToString("N");

    /// <summary>Gives the text of a request its final form and sends it, or keeps it until the player is logged in.</summary>
    public void Send(string msg)
    {
        var name = "";
        if (msg.Contains("\"_s\":", StringComparison.Ordinal))
        {
            name = NameIn(msg);
            msg = msg.Replace("\"_s\":", $"\"_e\":\"{name}\",\"_s\":");
        }
        msg = msg.Replace("\"___event\":", "\"event\":");
        if (name.Contains("login", StringComparison.OrdinalIgnoreCase)) line?.Send(msg);
        else if (LoginDone) Leave(msg);
        else waiting.Add(msg);
    }

    void Leave(string msg)
    {
        if (GameManager._cheatMode) Log.Info(msg);
        if (NumberIn(msg) is > 0 and var number) unanswered[number] = msg;
        line?.Send(msg);
    }

    static int NumberIn(string msg)
    {
        const string mark = "\"_s\":";
        int at = msg.IndexOf(mark, StringComparison.Ordinal);
        if (at < 0) return 0;
        int from = at + mark.Length, end = from;
        while (end < msg.Length && char.IsAsciiDigit(msg[end])) end++;
        return int.TryParse(msg.AsSpan(from, end - from), out int number) ? number : 0;
    }

    static string NameIn(string msg)
    {
        const string mark = "___event\":\"";
        int at = msg.IndexOf(mark, StringComparison.Ordinal);
        if (at < 0) return "";
        int end = msg.IndexOf(',', at);
        return end < 0 ? msg[(at + mark.Length)..^2] : msg[(at + mark.Length)..(end - 1)];
    }

    /// <summary>Sends what was asked for before the player was logged in.</summary>
    public void ProceedLoginDone()
    {
        string[] all = [.. waiting];
        waiting.Clear();
        foreach (var msg in all) Leave(msg);
    }

    /// <summary>What the server has told of its own accord. It tells that again after a login, as long as it can't know that it was heard.</summary>
    readonly HashSet<string> news = [];

    void MessageHandle(string msg)
    {
        if (msg.Contains("\"_at\":", StringComparison.Ordinal) && !news.Add(msg)) return;
        if (LoginDone && unanswered.Count > 0 && msg.StartsWith(EventStart + "REWARD_INFO\"", StringComparison.Ordinal))
        {
            shown.Add(msg);
            if (seen.Remove(msg)) return;
        }
        if (int.TryParse(msg, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number)) { Acknowledge(number); return; }
        if (msg.Length < Shortest) { Log.Error("Error: invalid message : " + msg); return; }
        int end = msg.IndexOf("\",", EventStart.Length, StringComparison.Ordinal);
        if (end < 0) { Log.Error("Error: invalid message : " + msg); return; }
        var name = msg[EventStart.Length..end];
        var known = Aliases.GetValueOrDefault(name) is { Length: > 0 } alias ? alias : name;
        if (handlers.TryGetValue(known, out var handler)) App.Guard(() => handler.Recive(DataOf(msg, end)));
        else if (name != "TEST_EVAL")
        {
            Log.Error("Error: invalid message event type : " + name);
            Log.Info(msg);
        }
    }

    void Acknowledge(int number)
    {
        if (unanswered.Remove(number))
        {
            shown.Clear();
            seen.Clear();
        }
        Acknowledged?.Invoke(number);
        asked.Remove(number, out var request);
        if (!Refused) App.Guard(request.Done);
        else if (request.Wanted && !Explained) Denied?.Invoke(request.Refusal);
        Refused = Explained = false;
        App.Guard(request.Ended);
    }

    static string DataOf(string msg, int nameEnd)
    {
        int start = nameEnd + DataStart.Length, packed = msg.IndexOf("\"_c\"", StringComparison.Ordinal);
        // The packed text stands as it is between its quotes, with a comma before the mark.
        return packed < 0 ? msg[start..^1] : LZString.Decompress(msg[(start + 1)..(packed - 2)]) ?? throw new FormatException("a frame that cannot be unpacked");
    }
}
