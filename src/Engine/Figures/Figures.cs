using System.Collections.Concurrent;

namespace Lamplight.Engine;

/// <summary>All figures of the game: pieces, bones, skins and animations, read once in the background.</summary>
public sealed class Figures : IDisposable
{
    /// <summary>Images may take so many bytes before those out of sight go.</summary>
    const long Limit = 48 << 20;
    /// <summary>Frames after which nobody is expected back.</summary>
    const int Long = 60 * 60, Short = 60 * 2;

    readonly bool live;
    readonly Dictionary<string, Lazy<FigureData?>> known = [];
    readonly List<FigureSheet> sheets = [];
    readonly BlockingCollection<FigureSheet> orders = [];

    internal FigureBrush Brush { get; } = new();
    /// <summary>Null where a graphics card draws.</summary>
    public FigurePress? Press;

    public Figures(string folder, bool live)
    {
        this.live = live;
        AddFolder(folder);
        if (!live) return;
        Lazy<FigureData?>[] first = [.. known.Values];
        new Thread(() => { foreach (var figure in first) _ = figure.Value; }) { IsBackground = true, Name = "figures" }.Start();
        for (int i = 0; i < 2; i++)
            new Thread(() => { foreach (var sheet in orders.GetConsumingEnumerable()) Make(sheet); }) { IsBackground = true, Name = "figure images", Priority = ThreadPriority.BelowNormal }.Start();
    }

    /// <summary>Its figures take the place of those that bear the same name.</summary>
    public void AddFolder(string folder)
    {
        foreach (var file in Directory.Exists(folder) ? Directory.GetFiles(folder, "*.json") : [])
        {
            var path = Path.ChangeExtension(file, null);
            known[Path.GetFileName(path)] = new(() => Read(path));
        }
    }

    static FigureData? Read(string path)
    {
        try { return new(path); }
        catch (Exception e) { Log.Error($"{path} is no figure: {e.Message}"); return null; }
    }

    /// <summary>Null when there is no figure of that name.</summary>
    public FigureData? Get(string name)
    {
        if (known.TryGetValue(name, out var figure)) return figure.Value;
        Log.Warning($"there is no figure {name}");
        known[name] = new((FigureData?)null);
        return null;
    }

    public IEnumerable<string> Names => known.Keys;
    /// <summary>Images that are still being painted.</summary>
    public int Pending => sheets.Count(static s => !s.Ready);
    /// <summary>What all images take.</summary>
    public long Bytes { get; private set; }

    internal void Order(FigureSheet sheet)
    {
        sheet.Seen = App.Current.Clock.Frame;
        sheets.Add(sheet);
        if (live) orders.Add(sheet); else Make(sheet);
    }

    static void Make(FigureSheet sheet)
    {
        try { sheet.Make(); }
        catch (Exception e) { Log.Error(e); }
    }

    /// <summary>Throws away what has not been seen for long; painting it anew takes some milliseconds.</summary>
    internal void Update()
    {
        int now = App.Current.Clock.Frame;
        if (now % 60 != 0) return;
        long bytes = 0;
        foreach (var sheet in sheets) bytes += sheet.Bytes;
        // The list is in the order of painting, so that the oldest ones go first.
        for (int i = 0; i < sheets.Count; i++)
        {
            var sheet = sheets[i];
            if (!sheet.Ready || now - sheet.Seen < (bytes > Limit ? Short : Long)) continue;
            bytes -= sheet.Bytes;
            sheet.Ink.Forget(sheet);
            sheet.Dispose();
            sheets.RemoveAt(i--);
        }
        Bytes = bytes;
    }

    public void Dispose()
    {
        orders.CompleteAdding();
        foreach (var sheet in sheets)
            if (sheet.Ready) sheet.Dispose();
        Brush.Dispose();
    }
}
