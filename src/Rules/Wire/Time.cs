namespace Lamplight.Rules;

public sealed class GameTimeData
{
    /// <summary>The clock of the game and the real one, in milliseconds.</summary>
    public long gameMs, nowTime;
    /// <summary>Of the server's time zone, negative to the east.</summary>
    public long offset;
    public Dictionary<string, long> cycMap = [];
    public Dictionary<string, string> patchWsUrls = [];
}

/// <summary>Something that advances in steps, on the clock of the game or the real one.</summary>
public class ScheduleData
{
    public enum Status { None, Continue, Pause, Finish }

    public long callMs, lastCallMs, freqMs, passMs;
    public int progress, speed;
    public Status status;
    /// <summary>Tells by its size which clock is meant: real time is 10^12 and more.</summary>
    public long svrTime;
    public int target;
}

public sealed class TUTO_DATA_Data { public string data = "", cver = ""; }

public sealed class SWITCH_GET_INFO_Data { public List<string> switchTypes = []; }
public sealed class SWITCH_UNLOCK_BY_CLIENT_Data { public List<string> cfgIds = []; }
