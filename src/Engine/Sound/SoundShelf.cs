using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using Lamplight.Engine.Synth;

namespace Lamplight.Engine;

/// <summary>Renders sounds from their scores when they are wanted, on threads that give way to the game, and keeps them in files.</summary>
sealed class SoundShelf : IDisposable
{
    /// <summary>To be raised when the synthesiser sounds different.</summary>
    const string Version = "1";

    public sealed class Entry(string name, string file, bool music)
    {
        volatile SoundClip[]? clips;
        int turn;

        public string Name => name;
        public string File => file;
        public bool IsMusic => music;
        public volatile bool Ordered, Failed;
        public bool Ready => clips != null;

        /// <summary>The next turn of the sound; false while it is being made.</summary>
        public bool Take(out SoundClip? clip)
        {
            var all = clips;
            clip = all?[turn++ % all.Length];
            return all != null;
        }

        public void Give(SoundClip[] made) => clips = made;
        public void Drop() { clips = null; Ordered = false; }
    }

    /// <summary>Effects are small: every game of this process takes them from here.</summary>
    static readonly ConcurrentDictionary<string, SoundClip[]> effects = new();

    readonly Dictionary<string, Entry> entries = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, string> paths = new(StringComparer.OrdinalIgnoreCase);
    readonly List<Entry> waiting = [];
    readonly string folder, cache;
    readonly Lazy<(Studio Studio, string Text)> studio;
    readonly bool live;
    bool closed;

    public SoundShelf(string folder, string cache, bool live)
    {
        (this.folder, this.cache, this.live) = (folder, cache, live);
        foreach (var kind in new[] { "effects", "music" })
            foreach (var file in Directory.Exists(Path.Combine(folder, kind)) ? Directory.GetFiles(Path.Combine(folder, kind), "*.json") : [])
            {
                var name = Path.GetFileNameWithoutExtension(file);
                entries[name] = new Entry(name, file, kind == "music");
            }
        var names = Path.Combine(folder, "names.json");
        if (File.Exists(names))
            foreach (var (path, name) in System.Text.Json.JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(names))!) paths[path] = name;
        studio = new(() =>
        {
            var instruments = Path.Combine(folder, "instruments.json");
            return (new Studio(instruments), File.ReadAllText(instruments));
        });
        if (!live) return;
        for (int i = 0; i < 2; i++) new Thread(Work) { IsBackground = true, Name = "sounds", Priority = ThreadPriority.Lowest }.Start();
    }

    /// <summary>By its name, or by the path under which tables know it.</summary>
    public Entry? Find(string name) =>
        entries.GetValueOrDefault(name) ?? (paths.TryGetValue(name, out var known) ? entries.GetValueOrDefault(known) : null) ?? entries.GetValueOrDefault(name[(name.LastIndexOf('/') + 1)..]);

    public IEnumerable<string> Names => entries.Keys;

    /// <summary>Has a sound made soon, before all that was asked for earlier.</summary>
    public void Order(Entry entry)
    {
        if (entry.Ready || entry.Failed) return;
        // A game that is stepped by hand hears nothing: only the length of an effect matters to it.
        if (!live) { if (!entry.IsMusic) Make(entry); return; }
        lock (waiting)
        {
            waiting.Remove(entry);
            waiting.Add(entry);
            Monitor.Pulse(waiting);
        }
    }

    void Work()
    {
        while (true)
        {
            Entry entry;
            lock (waiting)
            {
                while (!closed && !waiting.Exists(e => !e.Ordered)) Monitor.Wait(waiting);
                if (closed) return;
                entry = waiting.FindLast(e => !e.Ordered)!;
                entry.Ordered = true;
                waiting.Remove(entry);
            }
            Make(entry);
        }
    }

    void Make(Entry entry)
    {
        try
        {
            var text = File.ReadAllText(entry.File) + studio.Value.Text + Version;
            var kept = Path.Combine(cache, Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text))) + ".snd");
            if (effects.GetValueOrDefault(kept[^36..]) is { } same) { entry.Give(same); return; }
            var known = SoundClip.Read(kept);
            var clips = known ?? [.. studio.Value.Studio.Render(entry.File).Select(SoundClip.Of)];
            entry.Give(clips);
            if (!entry.IsMusic) effects[kept[^36..]] = clips;
            if (known == null && live) SoundClip.Write(kept, clips);
        }
        catch (Exception e)
        {
            entry.Failed = true;
            Console.Error.WriteLine($"{entry.Name} cannot be played: {e.Message}");
        }
    }

    public void Dispose()
    {
        lock (waiting) { closed = true; Monitor.PulseAll(waiting); }
    }
}
