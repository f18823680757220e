using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// While the player visits a friend, everybody who asks for the house on the screen gets that of the friend.
// The server's events go on changing the player's own.
partial class GameManager
{
    /// <summary>The friend's house, from the moment in which the player steps in until he leaves.</summary>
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

    /// <summary>The house to which the player is on his way.</summary>
    public GameData? _visitNext { get; internal set; }

    public bool _visitMode => _visitGame != null;

    public void LoadVisit()
    {
        if (_visitNext != null) _visitGame = _visitNext;
        _visitNext = null;
        if (_visitGame == null) return;
        _visitGame.Apartment.RandAllLdgAct();
        Shopkeepers.ComeAlong(_visitGame);
        StartGameRun(0);
        GameRenderManager.Instance.SwitchControlMode(GameRenderManager.ControlMode.Character);
        EventController.Invoke(EnumEvent.OnVisitEnter);
        if (!UIManager.InTutorial) Greet(_visitGame);
    }

    /// <summary>The good spirit of the house says what its owner has thought of for guests. A stranger can ask to be a friend.</summary>
    void Greet(GameData host)
    {
        bool known = host._uuid == "" || selfGame._social.GetFriend(host._uuid) != null;
        // Another player has written that: it has no marks and no places for names.
        var words = GameTexts.Plain(host.VisitStr, "欢迎来到我的公寓~");
        UIDialog.Show([new(AgentType.Fairy, host._visitFairy, words, known ? [] : ["你好呀!", "加个好友吧~"])], answer =>
        {
            if (answer == 1) UIFriendItem.Ask(host._uuid, () => { }, "请求已发送");
        });
    }

    public void EndVisit(EnumArea area)
    {
        _visitGame = null;
        // Who has no station yet has come on foot.
        if (!selfGame.Apartment.IsAreaUnlocked(area)) area = EnumArea.Hall;
        // What was to be said, chosen or tried there. Nobody asks whether he wants to go when his line has broken.
        UIDialog.Shown?.ResetWorld();
        UIVisitGuest.Dismiss();
        UIVisitGuestGift.Dismiss();
        UIVisitGuestExit.Dismiss();
        UIOpenChestGame.Dismiss();
        _network.InfoSyncAllData();
        // The clock at home has stood still.
        _network.GetGameTime();
        StartGameRun(0);
        var scene = GameRenderManager.Instance;
        scene.SwitchControlMode(GameRenderManager.ControlMode.Global);
        scene.ShowArea(area, reset: true);
        UIApartment.Show(CanvasLayer.Normal);
        if (selfGame.Apartment.activityResult != null) UIActivityResult.Show();
    }
}
