using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// All that the client knows of one player: his own model, or that of a friend whom he visits. The server's events fill it.
/// Each topic keeps its part of this class in its own folder, with all it needs as fields: every login begins with a new object.
/// </summary>
public sealed partial class GameData
{
    /// <summary>What the player is called; the other name is that of his house.</summary>
    public string _ownName = "";
    public string _uuid = "", _nickName = "", _avatar = "HP001", _avatarBg = "", _visitAgent = "WJXX001", _visitFairy = "XJL001", VisitStr = "";
    /// <summary>What the sign of the house says, also before the player has given himself a name.</summary>
    public string HouseName => _nickName == "" ? FirstName : _nickName;
    public const string FirstName = "暖灯公寓";
    public string PlayerName => _ownName != "" ? _ownName : _nickName;
    public int _birthDay, _birthMonth;
    /// <summary>The fairy has welcomed the player home.</summary>
    internal bool _greeted;
    /// <summary>When the account was made, in milliseconds.</summary>
    public long _createMs;
    /// <summary>Earned while the player was away, and not shown to him yet.</summary>
    public int _offlineBanana;
    /// <summary>What thieves took or brought back meanwhile.</summary>
    public List<NPC_LOAN_Data> _loans = [];

    /// <summary>The last that is made: what it opens must be there.</summary>
    public SwitchData _switchData;

    public GameData()
    {
        Apartment = new(this);
        _map = new(this);
        _switchData = new(this);
        _switchData.UnlockInitial();
    }

    /// <summary>
    /// The model for a login after a lost connection. The server tells everything again; until it has, the player keeps his name on the screen and the time goes on.
    /// </summary>
    public GameData Renewed()
    {
        var model = new GameData
        {
            _nickName = _nickName,
            _ownName = _ownName,
            _avatar = _avatar,
            _avatarBg = _avatarBg,
            _visitAgent = _visitAgent,
            _visitFairy = _visitFairy,
            _greeted = _greeted,
            _birthDay = _birthDay,
            _birthMonth = _birthMonth,
            _createMs = _createMs,
            _offlineBanana = _offlineBanana,
            _loans = _loans,
            _logNew = _logNew,
            _announced = _announced,
            _lodgerMissionOption = _lodgerMissionOption,
            _exploreData = { _globalEventCats = _exploreData._globalEventCats, _areaUnlock = _exploreData._areaUnlock },
            // Only the player knows that they are on their way to it.
            _curWedding = _curWedding is { } wedding ? new() { Proposal = wedding.Proposal } : null,
            tutorialStep = tutorialStep,
            tutorialID = tutorialID,
        };
        model.Apartment.activityResult = Apartment.activityResult;
        model._social._requested.UnionWith(_social._requested);
        model.TakeTime(this);
        if (GameManager.Instance.IsPlaying) model.before = this;
        return model;
    }

    /// <summary>
    /// Makes this the house of a friend whom the player visits: he takes along what is his, it is as late there, and who has finished his lessons has none to do.
    /// </summary>
    internal void Receive(GameData visitor)
    {
        (_bag, _purse, _shop, _achive, _social) = (visitor._bag, visitor._purse, visitor._shop, visitor._achive, visitor._social);
        TakeTime(visitor);
        _tutorialsDone.Clear();
        _tutorialsDone.AddRange(visitor._tutorialsDone);
    }

    /// <summary>The server has told everything. What follows from it, in the order in which one needs the other.</summary>
    public void LoginDone()
    {
        foreach (var clerk in _agents.OfType<AgentClerkData>().ToList()) clerk.ProceedFinal();
        // A lesson calls its people itself.
        var was = UIManager.InTutorial ? null : before;
        before = null;
        if (was == null) Apartment.Enliven(); else Apartment.Settle();
        if (Apartment.IsWeddingTime && was?.Apartment.IsWeddingTime != true) Apartment.StartWedding(final: true);
        if (was != null) GoOn(was);
        if (GameManager.network._reconnect) EventController.Invoke(EnumEvent.ReloadAgents);
        _switchData.ResetRecipe();
        EventController.Invoke(EnumEvent.ProceedQuestToDo);
        _switchData.CheckRecipe([Opens.Lamp]);
        bool nameless = IsTutorialDone(EnumTutorial.Begin) && _nickName == "";
        if (nameless) UISetUserName.Show(true, CanvasLayer.Network);
        // Friends know people by their names, and a house that was lived in before has asked for none.
        else if (_nickName != "" && _ownName == "") GameManager.network.InfoSetName("", own: ConfigManager.Instance.GetRandomPlayerName());
        if (IsTutorialDone(EnumTutorial.Rest)) _switchData.CheckRecipe([Opens.Dish]);
        _switchData.CheckRecipe([Opens.Keepsake]);
        if (!UIManager.InTutorial && IsBaseTutorialDone)
        {
            _greets = true;
            // The name lets the others wait.
            if (!nameless) ProceedPopup();
            _switchData.OfferLater(CfgTriggerGoods.Quiet);
        }
        ReturnToGame();
        if (!_greets && Apartment.activityResult != null) UIActivityResult.Show();
    }

    /// <summary>After a login there may be more to see.</summary>
    bool _greets;

    /// <summary>The next thing that the player should see after a login. Each panel asks for the next one when it closes, and so does a lesson that he goes on with.</summary>
    public void ProceedPopup()
    {
        if (!_greets || UIManager.InTutorial || HasLeftLesson) return;
        // Who has gone on from the news, or was busy when the line broke, is told when he looks round again.
        if (!GameManager.SelfSave || GameManager.Instance.smallGaming || UIManager.GetAllActiveUI().Exists(p => p is { GetCanvas: CanvasLayer.Top, Leaves: false }))
        {
            GameManager.Instance.Call(() => { if (GameManager.selfGame == this) ProceedPopup(); }, 1);
            return;
        }
        var settings = App.Current.Settings;
        var news = ConfigManager.Instance._cfgUpdateText.LastOrDefault();
        if (news != null && settings.Get("update_text_id") != news.id) { UIUpdateText.Show(true); return; }
        var key = GameSaveLoad.Own("popup_minute");
        int minute = (int)(_serverTimestamp / 60_000);
        // A clock may have been ahead when they were shown.
        if (settings.Get(key, 0) > minute) settings.Set(key, minute);
        if (UILoginPopup.HasNews && _switchData.IsTargetSwitchUnlocked("M0023") && minute - settings.Get(key, 0) >= ConfigManager.Instance._cfgConstant.loginBannerInterval)
        {
            settings.Set(key, minute);
            UILoginPopup.Show();
            return;
        }
        // After the news what has happened at home.
        if (_offlineBanana > 0) { UIOfflineReward.Show(); return; }
        if (_loans.Count > 0) { UIOfflineReport.Show(_loans[0]); return; }
        if (Apartment.activityResult != null) { UIActivityResult.Show(); return; }
        if (GameManager.storage._heard is not "" and var story) { UIStoryUnlock.Show(story); return; }
        _greets = false;
    }
}
