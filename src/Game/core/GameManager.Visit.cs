using Lamplight.Rules;

namespace Lamplight.Game;

// While the player visits a friend, everybody who asks for the house on the screen gets that of the friend.
// The server's events go on changing the player's own.
partial class GameManager
{
    /// <summary>The friend's house, from the moment in which the server has told of it until the player leaves.</summary>
    public GameData? _visitGame { get; set { field = value; field?.Receive(selfGame); } }

    public bool _visitMode => _visitGame != null;

    public void LoadVisit()
    {
        if (_visitGame == null) return;
        _visitGame.Apartment.RandAllLdgAct();
        StartGameRun(0);
        GameRenderManager.Instance.ShowArea(EnumArea.Hall, reset: true);
    }

    public void EndVisit(EnumArea area)
    {
        _visitGame = null;
        // The clock at home has stood still.
        _network.GetGameTime();
        StartGameRun(0);
        GameRenderManager.Instance.ShowArea(area, reset: true);
    }
}
