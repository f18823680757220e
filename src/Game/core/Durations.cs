namespace Lamplight.Game;

/// <summary>Spans of time as the player reads them. Below zero counts as nothing.</summary>
public static class Durations
{
    readonly record struct Parts(int Days, int Hours, int Minutes, int Seconds)
    {
        public static Parts Of(float seconds)
        {
            int t = Math.Max(0, (int)seconds);
            return new(t / 86400, t / 3600 % 24, t / 60 % 60, t % 60);
        }
    }

    /// <summary>As a clock: 05:59, 1:00:00:00 from a day on.</summary>
    /// <param name="retainHour">Shows the hours even when there are none.</param>
    public static string SecondsToString(float seconds, bool retainHour = false) => Parts.Of(seconds) switch
    {
        { Days: > 0 } t => $"{t.Days}:{t.Hours:00}:{t.Minutes:00}:{t.Seconds:00}",
        { Hours: 0 } t when !retainHour => $"{t.Minutes:00}:{t.Seconds:00}",
        var t => $"{t.Hours:00}:{t.Minutes:00}:{t.Seconds:00}",
    };

    public static string SecondsToDayAndHour(float seconds)
    {
        var t = Parts.Of(seconds);
        return $"{t.Days}天{t.Hours}小时";
    }

    /// <summary>Whole days, or a clock on the last of them.</summary>
    public static string FormatTimeBySec(float seconds) => Parts.Of(seconds) is { Days: > 0 } t ? $"{t.Days}天" : SecondsToString(seconds, true);

    /// <summary>In words, down to the unit that is still wanted.</summary>
    public static string SecondsToStringFormat(float seconds, bool hideSecond = false, bool hideMinute = false)
    {
        var t = Parts.Of(seconds);
        var text = t.Days > 0 ? $"{t.Days}天" : "";
        if (t.Days > 0 || t.Hours > 0)
        {
            text += $"{t.Hours}小时";
            if (hideMinute) return text;
        }
        text += $"{t.Minutes}分钟";
        return hideSecond ? text : text + $"{t.Seconds}秒";
    }
}
