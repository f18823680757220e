using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Lamplight.Engine.Synth;

namespace Lamplight.Engine;

/// <summary>Renders sounds from their scores when they are wanted, on threads that give way to the game, and keeps them in files.</summary>
sealed class SoundShelf : IDisposable
{
    public sealed class Entry(string name, string file, bool music)
    {
        volatile SoundClip[]? clips;
        int turn;

        public string Name => name;
        public string File => file;
        public bool IsMusic => music;
        public bool Ready => clips != null;
        /// <summary>Why it can't be played.</summary>
        public volatile string? Error;
        /// <summary>A worker is at it.</summary>
        public bool InWork;
        /// <summary>Sources that wait for it.</summary>
        public volatile int Waiting;

        /// <summary>The next turn of the sound; null while it is being made.</summary>
        public SoundClip? Take() => clips is { } all ? all[turn++ % all.Length] : null;

        public void Keep(SoundClip[]? made) => clips = made;
    }

    /// <summary>Effects are small: all games of this process share them.</summary>
    static readonly ConcurrentDictionary<string, SoundClip[]> effects = new();

    readonly Dictionary<string, Entry> entries = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, string> paths = new(StringComparer.OrdinalIgnoreCase);
    readonly List<Entry> waiting = [], pieces = [];
    readonly SoundCache cache;
    readonly Lazy<Studio> studio;
    readonly bool live;
    bool closed;

    public SoundShelf(string folder, string cache, bool live)
    {
        (this.cache, this.live) = (new SoundCache(cache), live);
        studio = new(() => new Studio(Path.Combine(folder, "instruments.json")));
        AddFolder(folder);
        if (!live) return;
        foreach (bool music in new[] { true, false })
            new Thread(() => Work(music)) { IsBackground = true, Name = "sounds", Priority = ThreadPriority.Lowest }.Start();
    }

    /// <summary>Its sounds take the place of those that bear the same name.</summary>
    public void AddFolder(string folder)
    {
        foreach (var kind in new[] { "effects", "music" })
            foreach (var file in Directory.Exists(Path.Combine(folder, kind)) ? Directory.GetFiles(Path.Combine(folder, kind), "*.json") : [])
            {
                var name = Path.GetFileNameWithoutExtension(file);
                entries[name] = new Entry(name, file, kind == "music");
            }
        var names = Path.Combine(folder, "names.json");
        if (!File.Exists(names)) return;
        foreach (var (path, name) in JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(names))!) paths[path] = name;
    }

    public IEnumerable<string> Names => entries.Keys;

    /// <summary>By its name, or by the path under which tables know it.</summary>
    public Entry? Find(string name) =>
        entries.GetValueOrDefault(name) ?? entries.GetValueOrDefault(paths.GetValueOrDefault(name, "")) ?? entries.GetValueOrDefault(name[(name.LastIndexOf('/') + 1)..]);

    /// <param name="now">It is to be heard at once, and goes before all that was asked for earlier.</param>
    public void Order(Entry entry, bool now)
    {
        if (entry.IsMusic) Remember(entry);
        if (entry.Ready || entry.Error != null) return;
        if (!live) { Make(entry); return; }
        lock (waiting)
        {
            if (entry.InWork) return;
            waiting.Remove(entry);
            if (now) waiting.Add(entry); else waiting.Insert(0, entry);
            Monitor.PulseAll(waiting);
        }
    }

    /// <summary>A piece takes 15 MB: only the newest is kept for whoever wants it again. What plays holds its own.</summary>
    void Remember(Entry piece)
    {
        lock (waiting)
        {
            pieces.Remove(piece);
            pieces.Add(piece);
            foreach (var old in pieces.SkipLast(1).Where(p => p.Waiting == 0).ToArray())
            {
                pieces.Remove(old);
                waiting.Remove(old);
                old.Keep(null);
            }
        }
    }

    /// <summary>One worker does the music, and helps with the effects; the other is always there for them.</summary>
    void Work(bool music)
    {
        while (Next(music) is { } entry)
        {
            Make(entry);
            lock (waiting)
            {
                entry.InWork = false;
                // Other music may have been chosen meanwhile.
                if (entry.IsMusic && !pieces.Contains(entry)) entry.Keep(null);
            }
        }
    }

    Entry? Next(bool music)
    {
        lock (waiting)
        {
            while (!closed)
            {
                var next = music ? waiting.FindLast(e => e.IsMusic) : null;
                next ??= waiting.FindLast(e => !e.IsMusic);
                if (next != null)
                {
                    next.InWork = waiting.Remove(next);
                    return next;
                }
                Monitor.Wait(waiting);
            }
            return null;
        }
    }

    void Make(Entry entry)
    {
        try
        {
            var text = Studio.Read(entry.File);
            if (entry.IsMusic && !live)
            {
                // Music takes its time to render, and a game that is stepped by hand is seldom listened to.
                entry.Keep([SoundClip.Later(studio.Value.Frames(text), () => studio.Value.Render(text).Select(SoundClip.Of).Single())]);
                return;
            }
            var key = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text.ToJsonString() + studio.Value.Key)));
            if (effects.TryGetValue(key, out var same)) { entry.Keep(same); return; }
            var known = live ? cache.Read(key) : null;
            var clips = known ?? [.. studio.Value.Render(text).Select(SoundClip.Of)];
            entry.Keep(clips);
            if (!entry.IsMusic) effects[key] = clips;
            if (!live) return;
            if (known == null) cache.Write(key, clips);
            // The piece before the last goes now: a game that allocates next to nothing would never clear it away. Nothing waits for that.
            if (entry.IsMusic) GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        }
        catch (Exception e) { entry.Error = e.Message; }
    }

    public void Dispose()
    {
        // Whoever is in the middle of a piece ends by himself; nobody has to wait for him.
        lock (waiting) { closed = true; Monitor.PulseAll(waiting); }
    }
}
