using System.Reflection;
using Lamplight.Engine;

namespace Lamplight.Game;

// One small game at a time, over everything else.
partial class GameManager
{
    static readonly Dictionary<string, Type> smallGames = typeof(SGGame).Assembly.GetTypes()
        .Where(t => t.GetCustomAttribute<PlaysAttribute>() != null).ToDictionary(t => t.GetCustomAttribute<PlaysAttribute>()!.Res);

    public SGGame? _smallGame { get; private set; }
    public bool smallGaming => _smallGame != null;
    /// <summary>The player is in the midst of a game, or sees two marry: what has happened in the house is told afterwards.</summary>
    public bool NewsWait => smallGaming || AreaWedding.IsWatched;
    /// <summary>The present game is played in a room of friends.</summary>
    public bool smallGameRoom { get; private set; }

    public static IEnumerable<string> SmallGames => smallGames.Keys;
    /// <summary>Somebody has built the game. Nobody leads to it before.</summary>
    public static bool HasSmallGame(string res) => smallGames.ContainsKey(res);

    /// <summary>Starts a game alone, for a lodger, or against others whom the server has found. Null when there is none or another one runs.</summary>
    public static SGGame? PlaySmallGame(string res, SGWish? wish = null, bool online = false) => Instance.Begin(res, wish, online, room: false);

    /// <summary>Opens a game in which friends gather first.</summary>
    public static SGGame? EnterSmallGameRoom(string res) => Instance.Begin(res, null, online: true, room: true);

    SGGame? Begin(string res, SGWish? wish, bool online, bool room)
    {
        if (!SelfSave || smallGaming) return null;
        if (!smallGames.TryGetValue(res, out var kind)) { Log.Error("Fail to load game : " + res); return null; }
        var game = (SGGame)Activator.CreateInstance(kind)!;
        (_smallGame, smallGameRoom) = (game, room);
        game.Prepare(res, wish, online);
        App.Current.Canvas(CanvasLayer.Message).Add(game);
        if (!room) game.Open();
        return game;
    }

    /// <summary>Ends a game, or the present one.</summary>
    public static void EndSmallGame(SGGame? game = null)
    {
        if (game == null) { Instance._smallGame?.EndGame(); return; }
        if (Instance._smallGame == game)
        {
            (Instance._smallGame, Instance.smallGameRoom) = (null, false);
            selfGame._social._onlineSgPlayers.Clear();
        }
        game.DestroyNow();
        EventController.Invoke(EnumEvent.OnSmallGameEnd);
    }
}
