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

/// <summary>
/// Something that advances in steps. <see cref="OnGameClock"/> says which of the two clocks its times are read from,
/// and that clock's present time is what the methods want.
/// </summary>
public sealed class ScheduleData
{
    public enum Status { None, Continue, Pause, Finish }

    const long FirstRealTime = 1_000_000_000_000;

    /// <summary>When the next step is due, when the present one began, how long one takes.</summary>
    public long callMs, lastCallMs, freqMs, passMs;
    public int progress, speed;
    public Status status;
    public long svrTime;
    public int target;

    public bool OnGameClock => svrTime < FirstRealTime;
    public bool IsValid => target > 0 && speed > 0 && freqMs > 0;

    /// <summary>Takes the next step if it is due, and no more than one.</summary>
    public bool Continue(long now)
    {
        if (!IsValid || status != Status.Continue || now < callMs) return false;
        callMs += freqMs;
        progress = Math.Min(progress + speed, target);
        return true;
    }

    int Steps(int way) => (way + speed - 1) / speed;

    /// <summary>From 0 to 1, growing also between two steps.</summary>
    public float ProgressPercent(long now)
    {
        if (status == Status.Finish && target > 0) return 1;
        if (!IsValid) return 0;
        float steps = Steps(target);
        return (steps - Steps(target - progress) + (now - lastCallMs) % freqMs / (float)freqMs) / steps;
    }

    /// <summary>Whole seconds until the last step.</summary>
    public float RemainTime(long now) =>
        !IsValid || status == Status.Finish ? 0 : (callMs + freqMs * (Steps(target - progress) - 1L) - now) / 1000;
}

public sealed class TUTO_DATA_Data { public string data = "", cver = ""; }
public sealed class TUTO_TASK_ID_Data { public string taskId = ""; }

public sealed class SWITCH_GET_INFO_Data { public List<string> switchTypes = []; }
public sealed class SWITCH_UNLOCK_BY_CLIENT_Data { public List<string> cfgIds = []; }
