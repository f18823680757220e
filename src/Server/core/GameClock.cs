using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The clock of the house: it stands in the first morning until the lessons have set it going, then runs as real time does.</summary>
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
    }

    Stand Clock => State<Stand>("clock");

    public long GameMs => Clock is { at: > 0 } c ? c.gameMs + Now - c.at : Clock.gameMs;

    internal void ChapterDone(int chapter)
    {
        if (Clock.at == 0 && chapter >= Clock.runsAfterChapter) Clock.at = Now;
    }

    [Login(LoginStage.Clock), Request("GET_GAME_TIME")]
    void SendTime()
    {
        // A house that begins without lessons runs from its first login on.
        ChapterDone(0);
        Send("TIME_GAME_MS", new GameTimeData { gameMs = GameMs, nowTime = Now, offset = -(long)Server.Zone.TotalMilliseconds, cycMap = Get<Cycles>().Ends });
    }

    [Login(LoginStage.Clock)]
    void SendSky()
    {
        Send("WEATHER_UPDATE", new WeatherData { weather = Clock.weather });
        Send("FATE_INFO", new FATE_INFO_Data { fateIds = Clock.fate });
    }
}
