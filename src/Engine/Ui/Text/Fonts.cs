using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>The type of the game. It looks for the files itself, since the drawing library asks no system for its fonts.</summary>
public static class Fonts
{
    /// <summary>File names, regular and bold, best first; behind "#" the Simplified Chinese face of a collection.</summary>
    static readonly (string Regular, string Bold)[] wanted =
    [
        ("NotoSansCJK-Regular.ttc#2", "NotoSansCJK-Bold.ttc#2"), ("NotoSansCJKsc-Regular.otf", "NotoSansCJKsc-Bold.otf"), ("NotoSansSC-Regular.otf", "NotoSansSC-Bold.otf"),
        ("SourceHanSansSC-Regular.otf", "SourceHanSansSC-Bold.otf"), ("msyh.ttc", "msyhbd.ttc"), ("PingFang.ttc", "PingFang.ttc"), ("Hiragino Sans GB.ttc", "Hiragino Sans GB.ttc"),
        ("wqy-microhei.ttc", "wqy-microhei.ttc"), ("wqy-zenhei.ttc", "wqy-zenhei.ttc"), ("DroidSansFallbackFull.ttf", "DroidSansFallbackFull.ttf"),
    ];

    static readonly Lazy<(SKTypeface Regular, SKTypeface Bold)> faces = new(Find);
    [ThreadStatic] static Dictionary<(float, bool), SKFont>? fonts;

    public static SKFont Of(float size, bool bold = false)
    {
        fonts ??= [];
        if (!fonts.TryGetValue((size, bold), out var font))
            // Without hinting and with subpixel places the text stays calm while a panel grows.
            fonts[(size, bold)] = font = new(bold ? faces.Value.Bold : faces.Value.Regular, size) { Subpixel = true, Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None };
        return font;
    }

    /// <summary>How far above the baseline the middle of a character stands, for a size of 1.</summary>
    public static float Middle => middle.Value;

    static readonly Lazy<float> middle = new(() =>
    {
        using var font = new SKFont(faces.Value.Regular, 100);
        font.MeasureText("国", out var box);
        return box.IsEmpty ? 0.36f : -box.MidY / 100;
    });

    static (SKTypeface, SKTypeface) Find()
    {
        var folders = Folders().Where(Directory.Exists).ToList();
        var files = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var folder in folders)
            foreach (var file in Directory.EnumerateFiles(folder, "*", new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true }))
                files.TryAdd(Path.GetFileName(file), file);
        foreach (var (regular, bold) in wanted)
            if (Open(regular) is { } plain) return (plain, Open(bold) ?? plain);
        Log.Warning("no Chinese font was found; texts will be boxes");
        return (SKTypeface.Default, SKTypeface.Default);

        SKTypeface? Open(string name)
        {
            var part = name.Split('#');
            return files.TryGetValue(part[0], out var file) ? SKTypeface.FromFile(file, part.Length > 1 ? int.Parse(part[1]) : 0) : null;
        }
    }

    static IEnumerable<string> Folders()
    {
        if (Environment.GetEnvironmentVariable("LAMPLIGHT_FONTS") is { Length: > 0 } own) yield return own;
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        yield return Environment.GetFolderPath(Environment.SpecialFolder.Fonts);
        yield return Path.Combine(home, ".local/share/fonts");
        yield return Path.Combine(home, ".fonts");
        yield return "/usr/share/fonts/opentype/noto";
        yield return "/usr/share/fonts";
        yield return "/usr/local/share/fonts";
        yield return "/System/Library/Fonts";
        yield return "/Library/Fonts";
    }
}
