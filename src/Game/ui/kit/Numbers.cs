using System.Globalization;

namespace Lamplight.Game.Ui;

/// <summary>How numbers and times are written everywhere on the panels.</summary>
public static class Numbers
{
    /// <summary>12,860; from a hundred thousand on 12.8万 and 1.2亿, cut and never rounded up: nobody owns what he has not got.</summary>
    public static string Of(long n)
    {
        if (n < 0) return "-" + Of(n == long.MinValue ? long.MaxValue : -n);
        return n < 100_000 ? n.ToString("#,0", CultureInfo.InvariantCulture) : Brief(n);
    }

    /// <summary>For small cells: 1.2万 from ten thousand on.</summary>
    public static string Brief(long n)
    {
        if (n < 10_000) return Of(n);
        var (unit, sign) = n < 100_000_000 ? (10_000, "万") : (100_000_000, "亿");
        long tenths = n / (unit / 10);
        return (tenths % 10 == 0 ? $"{tenths / 10}" : $"{tenths / 10}.{tenths % 10}") + sign;
    }

    /// <summary>How many lie in a cell.</summary>
    public static string InCell(long n) => n > 999 ? "999+" : $"{n}";
    public static string InBadge(long n) => n > 99 ? "99+" : $"{n}";
    /// <summary>What is reached of what is needed.</summary>
    public static string Part(long have, long need) => $"{Of(have)}/{Of(need)}";
    public static string Gain(long n) => n < 0 ? Of(n) : "+" + Of(n);

    // ---- times ------------------------------------------------------------------------------

    /// <summary>2天6小时, 03:20:15, in the last hour 45:12. A second that has begun still counts.</summary>
    public static string Left(double seconds)
    {
        long s = (long)Math.Ceiling(Math.Min(seconds, 1e12));
        return s <= 0 ? "已结束" : s >= 86400 ? $"{s / 86400}天{s % 86400 / 3600}小时" : IsLast(seconds) ? $"{s / 60:00}:{s % 60:00}" : $"{s / 3600:00}:{s / 60 % 60:00}:{s % 60:00}";
    }

    /// <summary>How long something takes: 40秒, 1分30秒, 12分钟, 1小时20分.</summary>
    public static string Span(int seconds)
    {
        if (seconds is > 60 and < 600 && seconds % 60 != 0) return $"{seconds / 60}分{seconds % 60}秒";
        int minutes = (seconds + 59) / 60;
        return seconds < 60 ? $"{seconds}秒" : minutes < 60 ? $"{minutes}分钟" : minutes % 60 == 0 ? $"{minutes / 60}小时" : $"{minutes / 60}小时{minutes % 60}分";
    }

    /// <summary>The last hour, in which a clock turns to brick.</summary>
    public static bool IsLast(double seconds) => Math.Ceiling(seconds) < 3600;

    public static string Date(DateTime day) => $"{day.Month}月{day.Day}日";
    public static string Clock(DateTime time) => $"{time:HH:mm}";
}
