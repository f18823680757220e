using System.Globalization;

namespace Lamplight.Game;

/// <summary>How much there is to download.</summary>
public static class Sizes
{
    static readonly string[] units = ["B", "KB", "MB", "GB"];

    public static string Of(long bytes)
    {
        int unit = 0;
        double size = bytes;
        for (; size >= 1024 && unit < units.Length - 1; unit++) size /= 1024;
        return size.ToString(unit == 0 ? "0" : "0.00", CultureInfo.InvariantCulture) + units[unit];
    }
}
