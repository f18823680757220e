using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>The type of the game. It looks for the files itself, since the drawing library asks no system for its fonts.</summary>
public static class Fonts
{
    sealed record Family(SKTypeface Regular, SKTypeface Bold, SKTypeface Traditional, SKTypeface TraditionalBold);

    /// <summary>File names, best first: regular and bold, then both for traditional characters. The number behind "#" is the face of a collection.</summary>
    static readonly string[][] wanted =
    [
        ["NotoSansCJK-Regular.ttc#2", "NotoSansCJK-Bold.ttc#2", "NotoSansCJK-Regular.ttc#3", "NotoSansCJK-Bold.ttc#3"],
        ["NotoSansCJKsc-Regular.otf", "NotoSansCJKsc-Bold.otf", "NotoSansCJKtc-Regular.otf", "NotoSansCJKtc-Bold.otf"],
        ["NotoSansSC-Regular.otf", "NotoSansSC-Bold.otf", "NotoSansTC-Regular.otf", "NotoSansTC-Bold.otf"],
        ["SourceHanSansSC-Regular.otf", "SourceHanSansSC-Bold.otf", "SourceHanSansTC-Regular.otf", "SourceHanSansTC-Bold.otf"],
        ["msyh.ttc", "msyhbd.ttc", "msjh.ttc", "msjhbd.ttc"],
        ["PingFang.ttc"], ["Hiragino Sans GB.ttc"], ["STHeiti Light.ttc#1", "STHeiti Medium.ttc#1", "STHeiti Light.ttc", "STHeiti Medium.ttc"],
        ["wqy-microhei.ttc"], ["wqy-zenhei.ttc"], ["DroidSansFallbackFull.ttf"],
    ];

    /// <summary>For what players write themselves: little faces first, then the letters of other languages.</summary>
    static readonly string[] beside = ["NotoColorEmoji.ttf", "seguiemj.ttf", "Apple Color Emoji.ttc", "seguisym.ttf", "segoeui.ttf", "malgun.ttf", "Arial Unicode.ttf", "DejaVuSans.ttf"];

    static readonly Lazy<Family> family = new(Find);
    static readonly Lazy<SKTypeface[]> others = new(() =>
    {
        var files = Files(OwnFolders().Concat(SystemFolders()));
        return [.. beside.Select(name => files.TryGetValue(name, out var file) ? Open(file) : null).OfType<SKTypeface>()];
    });
    [ThreadStatic] static Dictionary<(float, bool, bool), Letters>? fonts;
    [ThreadStatic] static bool traditional;
    [ThreadStatic] static Func<string, string>? spelling;
    [ThreadStatic] static int age;

    /// <summary>Texts show the forms of traditional Chinese.</summary>
    public static bool Traditional { get => traditional; set { traditional = value; age++; } }

    /// <summary>Writes a text in the player's script, character for character, before it is set. What the player writes himself stays as it is.</summary>
    public static Func<string, string>? Spelling { get => spelling; set { spelling = value; age++; } }

    /// <summary>Rises when all texts must be set anew.</summary>
    internal static int Age => age;

    public static string Spell(string text) => spelling?.Invoke(text) ?? text;

    public static Letters Of(float size, bool bold = false)
    {
        fonts ??= [];
        if (fonts.TryGetValue((size, bold, traditional), out var font)) return font;
        var (plain, heavy) = traditional ? (family.Value.Traditional, family.Value.TraditionalBold) : (family.Value.Regular, family.Value.Bold);
        // Without hinting and with subpixel places the text stays calm while a panel grows.
        return fonts[(size, bold, traditional)] = new(new(bold ? heavy : plain, size)
        {
            Subpixel = true,
            Edging = SKFontEdging.Antialias,
            Hinting = SKFontHinting.None,
            Embolden = bold && heavy.FontWeight < 600,
        }, others);
    }

    /// <summary>How far above the baseline the middle of a character stands, for a size of 1.</summary>
    public static float Middle => middle.Value;

    static readonly Lazy<float> middle = new(() =>
    {
        using var font = new SKFont(family.Value.Regular, 100);
        font.MeasureText("国", out var box);
        return box.IsEmpty ? 0.36f : -box.MidY / 100;
    });

    static Family Find()
    {
        var own = Files(OwnFolders());
        if ((Known(own) ?? Any(own)) is { } chosen) return chosen;
        var system = Files(SystemFolders());
        if ((Known(system) ?? Any(system)) is { } found) return found;
        Log.Warning("no Chinese font was found; texts will be boxes");
        var last = system.Values.Select(file => Open(file)).FirstOrDefault(face => face != null) ?? SKTypeface.Default;
        return new(last, last, last, last);
    }

    static Family? Known(Dictionary<string, string> files)
    {
        foreach (var names in wanted)
        {
            var faces = new SKTypeface?[4];
            for (int i = 0; i < names.Length; i++)
                if (names[i].Split('#') is var part && files.TryGetValue(part[0], out var file)) faces[i] = Open(file, part.Length > 1 ? int.Parse(part[1]) : 0);
            if (faces[0] is { } plain) return new(plain, faces[1] ?? plain, faces[2] ?? plain, faces[3] ?? faces[1] ?? plain);
        }
        return null;
    }

    /// <summary>Whatever has Chinese characters.</summary>
    static Family? Any(Dictionary<string, string> files)
    {
        SKTypeface? plain = null, bold = null;
        foreach (var (name, file) in files.OrderBy(f => f.Key, StringComparer.Ordinal))
        {
            bool heavy = name.Contains("bold", StringComparison.OrdinalIgnoreCase);
            if ((heavy ? bold : plain) != null || Open(file) is not { } face || face.GetGlyphs("国")[0] == 0) continue;
            if (heavy) bold = face; else plain = face;
        }
        plain ??= bold;
        return plain == null ? null : new(plain, bold ?? plain, plain, bold ?? plain);
    }

    static SKTypeface? Open(string file, int face = 0) => SKTypeface.FromFile(file, face) is { GlyphCount: > 0 } found ? found : null;

    static Dictionary<string, string> Files(IEnumerable<string> folders)
    {
        var files = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var folder in folders.Where(Directory.Exists))
            foreach (var file in Directory.EnumerateFiles(folder, "*", new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true }))
                if (Path.GetExtension(file).ToLowerInvariant() is ".ttc" or ".otf" or ".ttf") files.TryAdd(Path.GetFileName(file), file);
        return files;
    }

    /// <summary>Fonts that somebody has put there for this game are taken before all others.</summary>
    static IEnumerable<string> OwnFolders()
    {
        if (Environment.GetEnvironmentVariable("LAMPLIGHT_FONTS") is { Length: > 0 } own) yield return own;
        if (App.Running is not { } app) yield break;
        yield return Path.Combine(app.Options.Data, "fonts");
        yield return Path.Combine(app.Options.Content, "fonts");
    }

    static IEnumerable<string> SystemFolders()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        yield return Environment.GetFolderPath(Environment.SpecialFolder.Fonts);
        yield return Path.Combine(home, ".local/share/fonts");
        yield return Path.Combine(home, ".fonts");
        yield return "/usr/share/fonts";
        yield return "/usr/local/share/fonts";
        yield return "/System/Library/Fonts";
        yield return "/Library/Fonts";
        yield return Path.Combine(home, "Library/Fonts");
    }
}
