using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The clock of the house: it stands until the lessons have set it going, in the morning after the night that they show, then runs as real time does.</summary>
public sealed class GameClock : Topic
{
    public sealed class Stand
    {
        public long gameMs;
        /// <summary>When the clock showed that, 0 while it stands still.</summary>
        public long at;
        public int runsAfterChapter;
        public string weather = "";
        public List<string> fate = [];
        /// <summary>The day that has this weather.</summary>
        public long day;
    }

    /// <summary>How often each weather comes, by season from spring on.</summary>
    static readonly (string Weather, int Weight)[][] sky =
    [
        [("1", 6), ("2", 3), ("3", 1)],
        [("1", 7), ("2", 1), ("3", 2)],
        [("1", 5), ("2", 4), ("3", 1)],
        [("1", 4), ("4", 4), ("5", 2)],
    ];

    /// <summary>From one tick to the next less passes, unless the computer has slept or its clock was set.</summary>
    const long Leap = 10_000;
    /// <summary>So far the game's clock may be off.</summary>
    const long Off = 3_000;
    long ticked;

    Stand Clock => State<Stand>("clock");

    /// <summary>Never before the first morning, even if somebody has set back the clock of the computer.</summary>
    public long GameMs => Clock is { at: > 0 } c ? c.gameMs + Math.Max(0, Now - c.at) : Clock.gameMs;

    /// <summary>What the player sees: the lessons begin on the day before the one on which the clock is set going.</summary>
    public long ToldMs => Clock.at == 0 ? GameMs % DayMs : GameMs;

    public long Day => GameMs / DayMs;
    /// <summary>From 0, the spring.</summary>
    public int Season => (int)(Day / StaticData.DAY_PER_MONTH % StaticData.MONTH_PER_YEAR);
    public bool IsNight => IsNightAt(GameMs);
    static bool IsNightAt(long ms) => ms % DayMs >= StaticData.DAY_TIME * 60_000;

    /// <summary>Whether it may be night, or day, where the player is: his clock is not this one, and what he does takes a moment to get here.</summary>
    internal bool MayBe(bool night) => IsNightAt(GameMs - Off) == night || IsNightAt(GameMs + Off) == night;

    static long DayMs => StaticData.ONE_DAY_SECONDS * 1000L;

    /// <summary>Each morning has its weather, a thing to do and one to leave.</summary>
    protected internal override void Tick()
    {
        if (ticked > 0 && Now - ticked >= Leap) SendTime();
        ticked = Now;
        if (Clock.day == Day) return;
        Clock.day = Day;
        Clock.weather = Server.Random.ByWeight(sky[Season], s => s.Weight).Weather;
        Clock.fate = [.. Server.Tables._cfgFates.GroupBy(f => f.fateType).Select(kind => Server.Random.Pick([.. kind]).id)];
        SendSky();
    }

    internal void PutForward(int ms)
    {
        Clock.gameMs += ms;
        SendTime();
    }

    internal void ChapterDone(int chapter)
    {
        if (Clock.at == 0 && chapter >= Clock.runsAfterChapter) Clock.at = Now;
    }

    [Login(LoginStage.Clock, Daily = true), Request("GET_GAME_TIME")]
    void SendTime()
    {
        // A house that begins without lessons runs from its first login on.
        ChapterDone(0);
        Send("TIME_GAME_MS", new GameTimeData { gameMs = ToldMs, nowTime = Now, offset = -(long)Server.Time.Offset.TotalMilliseconds, cycMap = Get<Cycles>().Ends });
    }

    [Login(LoginStage.Clock)]
    void SendSky()
    {
        Send("WEATHER_UPDATE", new WeatherData { weather = Clock.weather });
        Send("FATE_INFO", new FATE_INFO_Data { fateIds = Clock.fate });
    }
}
