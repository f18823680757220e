using Lamplight.Rules;

namespace Lamplight.Game;

// While the player visits a friend, everybody who asks for the house on the screen gets that of the friend.
// The server's events go on changing the player's own.
partial class GameManager
{
    /// <summary>The friend's house, from the moment in which the server has told of it until the player leaves.</summary>
    public GameData? _visitGame
    {
        get;
        set
        {
            field = value;
            value?.Receive(selfGame);
            // What was to be remembered meanwhile has waited.
            if (value == null) _storage.Save();
        }
    }

    public bool _visitMode => _visitGame != null;

    public void LoadVisit()
    {
        if (_visitGame == null) return;
        _visitGame.Apartment.RandAllLdgAct();
        StartGameRun(0);
        GameRenderManager.Instance.ShowArea(EnumArea.Hall, reset: true);
        Greet(_visitGame);
    }

    /// <summary>The good spirit of the house says what its owner has thought of for guests. A stranger can ask to be a friend.</summary>
    void Greet(GameData host)
    {
        bool known = selfGame._social.GetFriend(host._uuid) != null;
        var words = host.VisitStr == "" ? "欢迎来到我的公寓~" : host.VisitStr;
        UIDialog.Show([new(AgentType.Fairy, host._visitFairy, words, known ? [] : ["你好呀!", "加个好友吧~"])], answer =>
        {
            if (answer == 1) _network.InfoInviteFriend(host._uuid, () => UIManager.ShowHint("请求已发送", 3));
        });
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
