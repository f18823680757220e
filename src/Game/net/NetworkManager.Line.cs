using System.Net.Sockets;
using Lamplight.Engine;

namespace Lamplight.Game;

// Opening, losing and finding the connection again.
partial class NetworkManager
{
    Connection? line;
    int attempts, call;

    /// <summary>Seconds; the update service may change them.</summary>
    public float ConnectTimeOut { get; set; } = 10;
    public float RequestTimeOut { get; set; } = 20;
    public int ReconnectLimit { get; set; } = 3;

    /// <summary>Where the server is, and what the update service has put in its place.</summary>
    public string HomeUrl { get; set; } = "ws://127.0.0.1:9100";
    public string SERVER_URL { get; set; } = "";
    /// <summary>Address of the present or last connection.</summary>
    public string URL { get; private set; } = "";

    /// <summary>Makes the line to an address; a test puts one here that needs no sockets.</summary>
    public Func<string, Connection>? Dial { get; set; }

    /// <summary>False: no line is opened, whoever asks for one.</summary>
    public Func<bool> MayCall { get; set; } = () => true;

    public bool Connected { get; private set; }
    /// <summary>When the message that is being handled came, on this computer's clock.</summary>
    public long ArrivedAt { get; private set; }
    /// <summary>A connection is open or about to be.</summary>
    public bool Locked { get; set; }
    /// <summary>The connection is one that replaces a lost one: the game goes on where it was.</summary>
    public bool _reconnect { get; set; }
    public bool _failed { get; private set; }
    public bool LoginDone { get; private set; }
    /// <summary>After a broken line only a part of the house is known again.</summary>
    internal bool Retells { get; private set; }

    public event Action? Opened;
    /// <summary>The line broke and is being looked for anew.</summary>
    public event Action? Lost;
    /// <summary>All attempts were in vain. With the number of the socket's error, if it had one.</summary>
    public event Action<string>? GaveUp;
    /// <summary>The server has ended the connection: code and reason.</summary>
    public event Action<int, string>? Closed;

    /// <summary>Connects, with the player waiting for it.</summary>
    public void SocketConnect()
    {
        if (!MayCall()) return;
        Waiting?.Invoke(-1);
        Init();
    }

    public void Init()
    {
        Aliases = [];
        if (Locked) return;
        Locked = true;
        _failed = false;
        URL = SERVER_URL != "" ? SERVER_URL : HomeUrl;
        Detach();
        line = Dial?.Invoke(URL + "/") ?? new WebConnection(URL + "/", ConnectTimeOut, RequestTimeOut);
        line.Opened += OnOpened;
        line.Received += Take;
        line.Closed += OnNetworkClose;
        line.Failed += OnNetworkError;
        line.Open();
    }

    void OnOpened()
    {
        Connected = true;
        attempts = 0;
        Opened?.Invoke();
    }

    /// <summary>Ends the connection from this side. Nothing is told of it.</summary>
    public void Close()
    {
        call++;
        Detach();
        Connected = false;
    }

    /// <summary>Ends the connection and forgets whose it was.</summary>
    public void Reset()
    {
        Close();
        (Locked, _reconnect, _failed, LoginDone, Retells) = (false, false, false, false, false);
        attempts = 0;
        waiting.Clear();
        unanswered.Clear();
        shown.Clear();
        seen.Clear();
        asked.Clear();
        questions.Clear();
        news.Clear();
    }

    void Detach()
    {
        line?.Close();
        line = null;
        told.Clear();
    }

    /// <summary>What has come of a login after a broken line. It counts when all is told: so long the player sees his house as it was, and never a part of it.</summary>
    readonly List<(string Text, long At)> told = [];

    void Take(string msg)
    {
        ArrivedAt = line!.ArrivedAt;
        if (!_reconnect || told.Count == 0 && !Is("LOGIN_BEGIN")) { MessageHandle(msg); return; }
        told.Add((msg, ArrivedAt));
        if (!Is("LOGIN_DONE") && !Is("LOGIN_FAIL")) return;
        (string, long)[] all = [.. told];
        told.Clear();
        Retells = Is("LOGIN_DONE");
        foreach (var (part, at) in all)
        {
            ArrivedAt = at;
            MessageHandle(part);
        }

        bool Is(string name) => msg.StartsWith(EventStart + name + '"', StringComparison.Ordinal);
    }

    /// <summary>
    /// The last event of the login has come. First leaves again what the broken line may have swallowed, then what the model before was told for asking,
    /// then the new one's own requests and those that waited.
    /// </summary>
    internal void FinishLogin(Action tell)
    {
        LoginDone = true;
        seen.AddRange(shown);
        shown.Clear();
        foreach (var msg in unanswered.Values) line?.Send(msg);
        if (Retells) AskAgain();
        App.Guard(tell);
        ProceedLoginDone();
    }

    void Fail()
    {
        (Connected, Locked, _failed, LoginDone, Refused) = (false, false, true, false, false);
    }

    void OnNetworkClose(int code, string message)
    {
        // First, or the server would be told of it.
        Fail();
        Log.Error($"{code} Socket Closed : {message}");
        Closed?.Invoke(code, message);
    }

    internal void OnNetworkError(Exception e)
    {
        var code = SocketCode(e);
        Fail();
        Log.Error(code == "" ? e.Message : $"{code} {e.Message}");
        if (attempts < ReconnectLimit) DoReconnect(Pause);
        else if (attempts > ReconnectLimit) GaveUp?.Invoke(code);
    }

    /// <summary>Looks for the line once more, after it was lost or all attempts were in vain. Who has not knocked yet gets none.</summary>
    public void TryAgain()
    {
        if (Connected || Locked || !_failed && !_reconnect) return;
        attempts = 0;
        DoReconnect(Pause);
    }

    /// <summary>For developers: the line breaks, and is looked for again after so many seconds.</summary>
    public void CheatingReConnect(float delay)
    {
        Close();
        Fail();
        attempts = 0;
        DoReconnect(delay);
    }

    static string SocketCode(Exception? e) => e switch
    {
        null => "",
        SocketException socket => ((int)socket.SocketErrorCode).ToString(),
        _ => SocketCode(e.InnerException),
    };

    /// <summary>0, 1, 3, 7 … seconds.</summary>
    double Pause => Math.Pow(2, attempts) - 1;

    void DoReconnect(double pause)
    {
        // What the house asks for meanwhile waits, as before a login.
        (_reconnect, _failed) = (true, false);
        Lost?.Invoke();
        var app = App.Current;
        double due = app.Clock.Unscaled + pause;
        int mine = ++call;
        app.Post(Wait);

        void Wait()
        {
            if (mine != call) return;
            if (app.Clock.Unscaled < due) { app.Post(Wait); return; }
            SocketConnect();
            attempts++;
        }
    }

    /// <summary>The address for the highest patch that is not above the given one.</summary>
    public string GetUrlByPatch(IReadOnlyDictionary<string, string> ws_urls, int patch) =>
        ws_urls.Select(url => (Patch: int.TryParse(url.Key, out int n) ? n : -1, url.Value))
            .Where(url => url.Patch >= 0 && url.Patch <= Math.Abs((long)patch)).OrderBy(url => url.Patch).LastOrDefault().Value ?? HomeUrl;

    /// <summary>The version under which the update service knows this game: its first two numbers.</summary>
    public static string GetCdnVersion(string version) => version.Split('.') is [var major, var minor, _, ..] ? $"{major}.{minor}" : version;
}
