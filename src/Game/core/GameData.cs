using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>
/// All that the client knows of one player: his own model, or that of a friend whom he visits. The server's events fill it;
/// each topic keeps its part of this class in its own folder.
/// </summary>
public sealed partial class GameData
{
    public string _uuid = "", _nickName = "", _avatar = "HP001", _avatarBg = "", _visitAgent = "WJXX001", _visitFairy = "XJL001", VisitStr = "";
    public int _birthDay, _birthMonth;
    /// <summary>When the account was made, in milliseconds.</summary>
    public long _createMs;

    public TimeData _time = new();
    public SwitchData _switchData = new();

    /// <summary>Empties the model for a new login. What no event of the burst repeats keeps its value.</summary>
    public void Init()
    {
        ResetCurrencies();
        _time = new();
        _tutorialsDone.Clear();
        _switchData = new();
        _switchData.UnlockInitial();
    }

    /// <summary>Every frame.</summary>
    public void Update()
    {
        _localTime = App.Current.Clock.UnixMs;
        int day = ServerTimeDays;
        if (day == _localDate) return;
        bool first = _localDate < 1;
        _localDate = day;
        if (!first) EventController.Invoke(EnumEvent.OnRealDateChange);
    }

    /// <summary>Moves the house on by some seconds of the game, normally one.</summary>
    public void Continue(int seconds)
    {
        var changed = _time.TimeChanged(seconds);
        // The first lessons take place in one long morning.
        if (IsTutorialDone(EnumTutorial.Rest))
        {
            bool night = _time.IsNight;
            _time.AddSecond(seconds);
            if (_time.IsNight != night)
            {
                EventController.Invoke(EnumEvent.OnDayNightChange);
                EventController.Invoke(EnumEvent.OnDayNightChangeFinish);
            }
        }
        if (changed.Day > 0) EventController.Invoke(EnumEvent.OnDateChange);
    }
}
