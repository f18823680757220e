using Lamplight.Rules;

namespace Lamplight.Game;

// While the player visits a friend, everybody who asks for the house on the screen gets that of the friend.
partial class GameManager
{
    GameData? _visitGame;

    public bool _visitMode => _visitGame != null;

    /// <summary>Goes into the house that the server has told of.</summary>
    public void LoadVisit(GameData friend)
    {
        _visitGame = friend;
        friend.Apartment.RandAllLdgAct();
        StartGameRun(0);
        GameRenderManager.Instance.ShowArea(EnumArea.Hall);
    }

    public void EndVisit(EnumArea area)
    {
        _visitGame = null;
        StartGameRun(0);
        GameRenderManager.Instance.ShowArea(area);
    }
}
