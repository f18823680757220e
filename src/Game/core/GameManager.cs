using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>
/// The shell of a running game: it brings the game up, lets the player in, keeps the house alive and ends it again.
/// What belongs to the game on the screen is reached from here.
/// </summary>
public sealed partial class GameManager : Node
{
    public static GameManager Instance => App.Current.Single<GameManager>();

    /// <summary>The house on the screen: the player's own, or that of a friend whom he visits.</summary>
    public static GameData game => Instance._visitGame ?? selfGame;
    /// <summary>The player's own house, also during a visit.</summary>
    public static GameData selfGame => Instance._game ??= new GameData();
    /// <summary>The server's time, also where nobody plays yet. It does not jump when somebody sets the computer's clock.</summary>
    public static long Now => App.Current.Clock.UnixMs + (Instance._game?._deltaTimestamp ?? 0);
    /// <summary>What this computer remembers for the account.</summary>
    public static StorageData storage => Instance._storage;
    public static NetworkManager network => Instance._network;
    public static LoginManager login => Instance._login;
    /// <summary>All chance of the game.</summary>
    public static Random random => Instance._random;
    /// <summary>The player's own house is shown: it may be changed and its marks kept.</summary>
    public static bool SelfSave => Instance._visitGame == null;

    const float SettingsEvery = 60;
    const int MostReported = 100;

    readonly NetworkManager _network = new();
    readonly LoginManager _login;
    readonly Random _random = new(App.Current.Options.Live ? Environment.TickCount : 1);
    readonly HashSet<string> reported = [];
    GameData? _game;
    Func<string>? doors;
    StorageData _storage = new();

    /// <summary>The server is somebody else's: it may send updates, and it sees what the player does.</summary>
    public bool Elsewhere { get; private set; }
    /// <summary>Stands before all that this computer remembers of accounts elsewhere: every server counts them from the same number.</summary>
    public string Place { get; internal set; } = "";
    /// <summary>Ends the game here and begins it on another server, or with "" at home. Null where it can't.</summary>
    public Action<string>? Travel { get; private set; }
    /// <summary>Where friends can come in, as this computer is called now; empty while the door is shut.</summary>
    public string Doors => doors?.Invoke() ?? "";

    public GameManager() => _login = new(_network);

    /// <summary>Brings the game up in an empty app.</summary>
    public static GameManager Start(GameOptions options)
    {
        var manager = Instance;
        if (App.Current.Options.Live) HotReload.Live = App.Current;
        manager.Name = "game";
        if (options.Server != "") manager._network.HomeUrl = options.Server.TrimEnd('/');
        manager._network.Dial = options.Dial;
        manager.Elsewhere = options.Elsewhere;
        manager.developerBuild = options.Developer;
        manager._login.FindHouses = options.FindHouses;
        (manager.Travel, manager.doors) = (options.Travel, options.Doors);
        // Until the server has said who it is.
        manager.Place = options.Elsewhere ? KnownServer.PlaceOf(manager._network.HomeUrl) : KnownServer.HomePlace;
        App.Current.Root.Add(manager);
        if (options.Elsewhere) UIUpdate.Show(manager.Enter, CanvasLayer.Message);
        else manager.Enter();
        return manager;
    }

    protected override void OnCreated()
    {
        var app = App.Current;
        app.Logged += Report;
        app.Focused += OnAppFocus;
        app.Focused += NotificationManager.OnAppPause;
        app.Quitting += OnQuit;
        app.Back += AskToQuit;
        _network.LoginBegun += OnLoginBegin;
        _network.LoginFinished += OnLoginDone;
        _ = new NetworkNotices(_network);
        Repeat(app.Settings.Save, SettingsEvery, SettingsEvery);
        Repeat(Credentials.Save, SettingsEvery, SettingsEvery);
    }

    protected override void Tick()
    {
        _game?.Update();
        _visitGame?.Update();
        AudioManager.TurnRecord();
    }

    void OnQuit()
    {
        _smallGame?.OnQuit();
        _visitGame = null;
        Credentials.Save();
        GameSaveLoad.Flush();
    }

    /// <summary>Nothing on the screen wanted the key.</summary>
    static bool AskToQuit()
    {
        Ui.MessageBox.Ask("", "要离开公寓吗？灯会给你留着。", "离开", App.Current.Quit);
        return true;
    }

    /// <summary>Tells the server of faults, of each once: one that comes back with every frame would drown all others.</summary>
    void Report(LogEntry entry)
    {
        if (entry.Kind is not (LogKind.Error or LogKind.Exception) || !_network.Connected || reported.Count >= MostReported) return;
        var text = entry.Trace + "\n" + entry.Message;
        if (reported.Add(text)) _network.ClientLog(text, "1");
    }
}

/// <param name="Server">"ws://host:port".</param>
/// <param name="Dial">Makes the connection; null uses sockets.</param>
/// <param name="Elsewhere">The server is not this player's own.</param>
/// <param name="Developer">The tools for developers can be brought out.</param>
/// <param name="FindHouses">The houses on the player's own server, for when this computer has lost the keys to them.</param>
/// <param name="Travel">Begins the game anew at another address.</param>
/// <param name="Doors">Where friends can come in, when the player's own house is open to them.</param>
public sealed record GameOptions(string Server = "", Func<string, Connection>? Dial = null, bool Elsewhere = false, bool Developer = false, Func<List<LocalAccount>>? FindHouses = null, Action<string>? Travel = null, Func<string>? Doors = null);
