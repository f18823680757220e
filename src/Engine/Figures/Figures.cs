using System.Collections.Concurrent;

namespace Lamplight.Engine;

/// <summary>All figures of the game: pieces, bones, skins and animations, read once in the background.</summary>
public sealed class Figures : IDisposable
{
    /// <summary>Images of figures that may be kept, in bytes; the longest unseen go first.</summary>
    const long Limit = 48 << 20;

    readonly bool live;
    readonly Dictionary<string, Lazy<FigureData?>> known = [];
    readonly List<FigureSheet> sheets = [];
    readonly BlockingCollection<FigureSheet> orders = [];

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

    internal void Order(FigureSheet sheet)
    {
        sheet.Seen = App.Current.Clock.Frame;
        sheets.Add(sheet);
        if (live) orders.Add(sheet); else Make(sheet);
    }

    internal void Drop(FigureSheet sheet)
    {
        sheets.Remove(sheet);
        sheet.Dispose();
    }

    static void Make(FigureSheet sheet)
    {
        try { sheet.Make(); }
        catch (Exception e) { Console.Error.WriteLine($"a figure cannot be painted: {e.Message}"); }
    }

    internal void Update()
    {
        int now = App.Current.Clock.Frame;
        if (now % 60 != 0) return;
        long bytes = sheets.Sum(s => s.Bytes);
        foreach (var sheet in sheets.Where(s => s.Ready && now - s.Seen > 120).OrderBy(s => s.Seen).ToList())
        {
            if (bytes < Limit) break;
            bytes -= sheet.Bytes;
            sheet.Look.Forget(sheet);
            Drop(sheet);
        }
    }

    public void Dispose() => orders.CompleteAdding();
}
