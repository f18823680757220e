using System.Globalization;
using System.Text;

namespace Lamplight.Engine;

public static class Texts
{
    /// <summary>
    /// Fills {0}, {1:S}, {2:00} and so on. Numbers and texts may stand for each other: "{0:S}" takes 5 and "{0:00}" takes "5".
    /// What cannot be filled stays as it is; a wrong text in a table must not stop the game.
    /// </summary>
    public static string Format(string text, params object?[]? values)
    {
        if (!text.Contains('{') && !text.Contains('}')) return text;
        var all = new StringBuilder(text.Length + 16);
        for (int i = 0; i < text.Length; i++)
        {
            char c = text[i];
            if (c is '{' or '}' && i + 1 < text.Length && text[i + 1] == c) { all.Append(c); i++; continue; }
            int end = c == '{' ? text.IndexOf('}', i) : -1;
            if (end < 0 || !Fill(all, text.AsSpan(i + 1, end - i - 1), values ?? [])) all.Append(c);
            else i = end;
        }
        return all.ToString();
    }

    static bool Fill(StringBuilder all, ReadOnlySpan<char> place, object?[] values)
    {
        int colon = place.IndexOf(':');
        var form = colon < 0 ? "" : place[(colon + 1)..].ToString();
        var index = colon < 0 ? place : place[..colon];
        int comma = index.IndexOf(','), width = 0;
        if (comma >= 0 && !int.TryParse(index[(comma + 1)..], NumberStyles.AllowLeadingSign | NumberStyles.AllowLeadingWhite, CultureInfo.InvariantCulture, out width)) return false;
        if (!int.TryParse(comma < 0 ? index : index[..comma], NumberStyles.None, CultureInfo.InvariantCulture, out int at) || at >= values.Length) return false;
        var shown = Show(values[at], form);
        all.Append(width < 0 ? shown.PadRight(-width) : shown.PadLeft(width));
        return true;
    }

    /// <summary>One value in a form such as "D", "00", "X2", "0.##" or "#,0".</summary>
    public static string Show(object? value, string form)
    {
        var plain = value is IFormattable f ? f.ToString(null, CultureInfo.InvariantCulture) : value?.ToString() ?? "";
        if (form is "" or "S" or "s") return plain;
        if (value is Enum) value = Convert.ToInt64(value);
        if (value is string or null && !decimal.TryParse(plain, NumberStyles.Float, CultureInfo.InvariantCulture, out _)) return plain;
        try
        {
            // D and X are for whole numbers only.
            if (form[0] is 'D' or 'd' or 'X' or 'x' && value is string or float or double or decimal)
                value = (long)Math.Round(Convert.ToDecimal(value, CultureInfo.InvariantCulture));
            else if (value is string) value = decimal.Parse(plain, NumberStyles.Float, CultureInfo.InvariantCulture);
            return value is IFormattable number ? number.ToString(form, CultureInfo.InvariantCulture) : plain;
        }
        catch (Exception e) when (e is FormatException or OverflowException) { return plain; }
    }
}
