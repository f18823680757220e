using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The shell of a running game: brings it up, logs in, and lets the house live, second by second.</summary>
public sealed class GameManager
{
    public static GameManager Instance => App.Current.Single<GameManager>();
    /// <summary>The house on the screen.</summary>
    public static GameData game => Instance.own;
    /// <summary>The player's own house.</summary>
    public static GameData selfGame => Instance.own;
    public static NetworkManager network => Instance._network;

    readonly GameData own = new();
    readonly NetworkManager _network = new();

    public bool LoginDone => _network.LoginDone;
}
