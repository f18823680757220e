using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// The server's time, estimated from the local clock, and the calendar of the house.
partial class GameData
{
    long _localTime, _deltaGameTimestamp;
    internal long _deltaTimestamp;
    int _localDate;
    /// <summary>Milliseconds by which the server's day begins earlier: in some countries half an hour is among them.</summary>
    public long _serverTimeOffset = 8 * 3_600_000;
    public OrderedDictionary<string, long> _cycleData = [];
    public TimeData _time = new();

    public long _serverTimestamp => _localTime + _deltaTimestamp;
    public long _serverGameTimestamp => _localTime + _deltaGameTimestamp;

    /// <summary>By the server's calendar, which decides when a day is over.</summary>
    public DateTime DateOf(long ms) => DateTime.UnixEpoch.AddMilliseconds(ms + _serverTimeOffset);
    /// <summary>Days of that calendar since 1970.</summary>
    public int ServerTimeDays => (int)((_serverTimestamp + _serverTimeOffset) / 86_400_000);

    /// <summary>A day has just ended by that calendar: what the player has touched may still have been of that day. The estimate may lag by a moment.</summary>
    internal bool IsMidnight => DateOf(_serverTimestamp - 5_000).Date != DateOf(_serverTimestamp + 1_000).Date;

    /// <summary>Sets clock and calendar by the server's word.</summary>
    public void SetTime(long gameMs, long nowMs, long localMs)
    {
        _localTime = localMs;
        _deltaTimestamp = nowMs - localMs;
        _deltaGameTimestamp = gameMs - localMs;
        TimeData before = _time, told = TimeData.FromMs(gameMs);
        // Messages need time: a clock set back by a moment would let the night begin twice.
        if (Math.Abs(told.TotalSeconds - before.TotalSeconds) > 2) _time = told;
        if (_time.TotalDays != before.TotalDays) EventController.Invoke(EnumEvent.OnDateChange);
        if (!before.IsEmpty && (_time.IsNight == before.IsNight || !IsTutorialDone(EnumTutorial.Rest))) return;
        EventController.Invoke(EnumEvent.OnDayNightChange);
        EventController.Invoke(EnumEvent.OnDayNightChangeFinish);
        if (GameManager.Instance.IsPlaying) AudioManager.FollowClock();
    }

    /// <summary>The time is the same in every house that the player sees, and goes on while the server tells of another one.</summary>
    void TakeTime(GameData other)
    {
        (_localTime, _localDate, _deltaTimestamp, _deltaGameTimestamp) = (other._localTime, other._localDate, other._deltaTimestamp, other._deltaGameTimestamp);
        _serverTimeOffset = other._serverTimeOffset;
        _cycleData = new(other._cycleData);
        _time = new(other._time);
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
}
