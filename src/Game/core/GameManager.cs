using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The shell of a running game: brings it up, logs in, and lets the house live, second by second.</summary>
public sealed class GameManager : Node
{
    public static GameManager Instance => App.Current.Single<GameManager>();
    /// <summary>The house on the screen.</summary>
    public static GameData game => Instance.own;
    /// <summary>The player's own house.</summary>
    public static GameData selfGame => Instance.own;
    public static NetworkManager network => Instance._network;

    readonly GameData own = new();
    readonly NetworkManager _network = new();
    float second;

    /// <summary>Brings the game up in an empty app.</summary>
    public static GameManager Start(GameOptions options)
    {
        var app = App.Current;
        ConfigManager.Init(app.Options.Content);
        EventController.ResetAll();
        var manager = Instance;
        app.Root.Add(manager);
        manager.own.Init();
        manager._network.HomeUrl = options.Server;
        manager._network.Dial = options.Dial;
        manager._network.Opened += manager.Login;
        manager._network.LoginBegun += _ => manager.own.Init();
        manager._network.LoginFinished += _ => manager.LoginDone();
        app.World.Add(GameRenderManager.Instance);
        manager._network.SocketConnect();
        return manager;
    }

    void Login()
    {
        var settings = App.Current.Settings;
        // The account of this computer: whoever has the key has the house.
        if (!settings.Has("account")) settings.Set("account", Convert.ToHexString(System.Security.Cryptography.RandomNumberGenerator.GetBytes(16)));
        var key = settings.Get("account");
        _network.Request("LOGIN_BY_BRINMAR", new LOGIN_BY_BRINMAR_Data { userId = key[..8], token = key });
    }

    void LoginDone()
    {
        GameRenderManager.Instance.ShowArea(EnumArea.Hall);
    }

    protected override void Tick()
    {
        own.Update();
        if (!_network.LoginDone) return;
        for (second += App.Current.Clock.Delta; second >= 1; second--) own.Continue(1);
    }
}

/// <param name="Server">"ws://host:port".</param>
/// <param name="Dial">Makes the connection; null uses sockets.</param>
public sealed record GameOptions(string Server = "", Func<string, Connection>? Dial = null);
