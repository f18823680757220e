using System.Globalization;

namespace Lamplight.Rules;

/// <summary>A photo of the studio is no picture but what stood where; it is put together again whenever somebody looks at it.</summary>
public sealed class PhotoAddData
{
    /// <summary>So many find room in an album.</summary>
    public const int Most = 200;

    public int pno;
    /// <summary>When it was taken, by the calendar of the house and by the clock, in milliseconds.</summary>
    public long gms, rms;
    public List<PhotoPartDto> parts = [];
}

/// <summary>A backdrop, a thing or a lodger in a photo.</summary>
public sealed class PhotoPartDto
{
    public const string Lodger = "PPT01", Component = "PPT04";
    public const int MostLodgers = 2, MostThings = 5;
    /// <summary>How lodgers can stand for a photo.</summary>
    public static readonly string[] Poses =
        ["jichu/zhanzi", "jichu/zhaohu", "jichu/kaixin", "jichu/tiaowu", "jichu/yanzou", "jichu/kanshu", "jichu/chi", "jichu/liaotian", "jichu/nanguo", "jichu/shengqi"];

    public string pt = "", id = "", pos = "";
    /// <summary>What a lodger wore.</summary>
    public List<string> clo = [];
    /// <summary>His pose; "" is the first of them.</summary>
    public string act = "";
}

public sealed class PHOTO_ADD_Data { public List<PhotoPartDto> parts = []; }
public sealed class PHOTO_ALL_Data { public List<PhotoAddData> all = []; }
public sealed class PHOTO_BUY_Data { public string pcid = ""; }
public sealed class PHOTO_DEL_Data { public int pno; }

/// <summary>Where the middle of a part lies on a photo, from the middle of that, y up, and how it is scaled: a negative width is mirrored.</summary>
public readonly record struct PhotoPlace(float X, float Y, float Wide = 1, float High = 1)
{
    /// <summary>Size of a photo.</summary>
    public const float Width = 924, Height = 974;

    public string OfBackdrop => Write($"{X:0.00},{Y:0.00},0.00");
    public override string ToString() => Write($"{X:0.00},{Y:0.00},0.00_{Wide:0.00},{High:0.00}");

    static string Write(FormattableString text) => text.ToString(CultureInfo.InvariantCulture).Replace("-0.00", "0.00");

    /// <summary>Null for what is no place on a photo.</summary>
    public static PhotoPlace? Read(string text)
    {
        var pieces = text.Split('_');
        if (pieces.Length > 2 || Numbers(pieces[0]) is not [var x, var y, _] || !(MathF.Abs(x) <= Width && MathF.Abs(y) <= Height)) return null;
        if (pieces.Length == 1) return new(x, y);
        return Numbers(pieces[1]) is [var wide, var high] && MathF.Abs(wide) is > 0 and <= 4 && MathF.Abs(high) is > 0 and <= 4 ? new(x, y, wide, high) : null;
    }

    static float[]? Numbers(string text)
    {
        var words = text.Split(',');
        var read = new float[words.Length];
        for (int i = 0; i < read.Length; i++)
            if (!float.TryParse(words[i], NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out read[i])) return null;
        return read;
    }
}
