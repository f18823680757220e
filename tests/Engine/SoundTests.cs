using System.Collections.Concurrent;
using System.Diagnostics;
using Lamplight.Engine;
using Lamplight.Engine.Synth;
using SDL;

namespace Lamplight.Tests.Engine;

public sealed class SoundTests : EngineTest
{
    const float Hair = 0.0001f;
    static string Folder => Path.Combine(Folders.Content, "sound");
    /// <summary>SDL knows one sound system at a time.</summary>
    static readonly Lock card = new();

    /// <summary>Also where the system names another one, as on machines without a sound card.</summary>
    static void Choose(ReadOnlySpan<byte> system) => SDL3.SDL_SetHintWithPriority(SDL3.SDL_HINT_AUDIO_DRIVER, system, SDL_HintPriority.SDL_HINT_OVERRIDE);

    /// <summary>Contents with nothing but a deep hum, as effect and as music.</summary>
    static string Humming()
    {
        var folder = Folders.Fresh();
        void Write(string file, string text)
        {
            file = Path.Combine(folder, "sound", file);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, text);
        }
        Write("instruments.json", """{ "hum": { "kind": "tone", "attack": 0.01, "release": 0.01, "sustain": 1 } }""");
        Write("effects/hum.json", """{ "loop": 1, "room": 0, "level": -14, "layers": [{ "like": "hum", "play": "110@0", "length": 1 }] }""");
        Write("music/song.json", """{ "form": "A", "parts": { "tune": { "like": "hum" } }, "sections": { "A": { "chords": "1 | 4", "tune": "1 - 3 5 | 6 - 4 -" } } }""");
        return folder;
    }

    /// <summary>Loudness, peaks, clicks, seams, sharpness and rumble of every effect and of some music, and the notes of all of it.</summary>
    [Fact]
    public void Scores_and_what_is_rendered_from_them_keep_to_the_rules()
    {
        var studio = new Studio(Path.Combine(Folder, "instruments.json"));
        var wrong = new ConcurrentBag<string>();
        string[] music = Directory.GetFiles(Path.Combine(Folder, "music")), effects = Directory.GetFiles(Path.Combine(Folder, "effects"));
        foreach (var file in music)
            foreach (var clash in studio.Clashes(Studio.Read(file))) wrong.Add($"{Path.GetFileName(file)}: {clash}");
        var rendered = music.Where(f => Path.GetFileName(f) is "bgm-spring.json" or "bgm-walk.json").Concat(effects).ToArray();
        Parallel.ForEach(Partitioner.Create(rendered, EnumerablePartitionerOptions.NoBuffering), file =>
        {
            foreach (var clip in studio.Render(Studio.Read(file)))
                if (Faults(clip) is { Count: > 0 } faults) wrong.Add($"{Path.GetFileName(file)}: {string.Join(", ", faults)}");
        });
        Assert.Empty(wrong);
    }

    static List<string> Faults(Clip c)
    {
        var faults = new List<string>();
        void Check(string what, double value, double most) { if (!(value <= most)) faults.Add($"{what} {value:0.000}"); }
        Check("loudness is off by", Math.Abs(Meter.Loudness(c) - c.Level), 1);
        Check("peak", Meter.Peak(c), 0.89);
        Check("start", Math.Max(Math.Abs(c.Left[0]), Math.Abs(c.Right[0])), 0.004);
        Check(c.Loops ? "seam" : "end", Math.Max(Math.Abs(c.Left[^1] - (c.Loops ? c.Left[0] : 0)), Math.Abs(c.Right[^1] - (c.Loops ? c.Right[0] : 0))), c.Loops ? 0.015 : 0.001);
        Check("2 to 5 kHz", Meter.Share(c, 2000, 5000), c.Loops && c.Level > -25 ? -12 : -7);
        Check("below 60 Hz", Meter.Share(c, 0, 60), -12);
        return faults;
    }

    [Fact]
    public void Sounds_play_in_game_time()
    {
        var music = App.Sounds.Music("bgm-evening")!;
        var door = App.Sounds.Source("sound/door")!.PlayAfter(0.5f);
        Run(0.75f);
        Assert.Equal(0.75f, music.Played, Hair);
        Assert.Equal(0.25f, door.Played, Hair);
        door.Pause();
        Run(2);
        Assert.Equal((0.25f, true), (MathF.Round(door.Played, 4), door.IsPlaying));
        door.Resume();
        App.Step(door.Length - 0.26f);
        Assert.True(door.IsPlaying);
        App.Step(0.02f);
        Assert.False(door.IsPlaying);

        float played = music.Played;
        App.Step(music.Length);
        Assert.Equal(played, music.Played, Hair);
        App.Sounds.Music("bgm-night", fade: 1);
        Run(0.9f);
        Assert.Equal(["bgm-evening", "bgm-night"], App.Sounds.Playing.Select(s => s.Name));
        Run(0.2f);
        Assert.Equal(["bgm-night"], App.Sounds.Playing.Select(s => s.Name));
    }

    [Fact]
    public void What_is_missing_is_told_once()
    {
        var told = new List<string>();
        App.Logged += entry => told.Add(entry.Message);
        Assert.Null(App.Sounds.Play("no such sound"));
        Assert.Null(App.Sounds.Music("no such sound"));
        Assert.Single(told);
        Assert.Equal("click", App.Sounds.Source("Audio/NewAudio4/click")!.Name);
    }

    /// <summary>Whatever happens to a sound, the mix goes on where it was.</summary>
    [Fact]
    public void A_mix_has_no_jumps()
    {
        var folder = Humming();
        using var sounds = new Sounds(Path.Combine(folder, "sound"), folder, card: false);
        var hum = sounds.Source("hum")!;
        hum.Loop = true;
        hum.Play();
        Action[] changes =
        [
            () => { }, hum.Pause, hum.Resume, () => hum.Volume = 0.2f, () => hum.FadeTo(1, 0.3f), () => hum.Pan = -1, () => hum.Pan = 0, () => hum.Pitch = 1.5f, () => hum.Play(),
            () => sounds.Muted = true, () => sounds.Muted = false, () => sounds.EffectVolume = 0.5f, () => { for (int i = 0; i < 12; i++) sounds.Play("hum"); }, () => hum.Stop(0.1f), () => { },
        ];
        float last = 0, jump = 0, peak = 0;
        foreach (var change in changes)
        {
            change();
            var mix = new float[2 * 48 * 293];
            sounds.Mix(mix);
            for (int i = 0; i < mix.Length; i += 2)
            {
                jump = Math.Max(jump, Math.Abs(mix[i] - last));
                peak = Math.Max(peak, Math.Abs(last = mix[i]));
            }
        }
        Assert.InRange(jump, 0.001f, 0.03f);
        Assert.InRange(peak, 0.5f, 0.95f);
        Assert.False(hum.IsPlaying);
    }

    /// <summary>A piece that nobody has heard yet takes seconds to render.</summary>
    [Fact]
    public void Music_goes_on_until_the_next_piece_is_there()
    {
        using var alone = card.EnterScope();
        Choose("dummy"u8);
        using var app = new App(new AppOptions(Folders.Content, Folders.Fresh(), Live: true, Sound: true));
        string Heard() => string.Join(" ", app.Sounds.Playing.Where(s => s.Played > 0.2f).Select(s => s.Name));
        void Until(string heard)
        {
            for (int i = 0; i < 3000 && Heard() != heard; i++) { app.Step(0.01f); Thread.Sleep(10); }
            Assert.Equal(heard, Heard());
        }
        var spring = app.Sounds.Music("bgm-spring");
        Until("bgm-spring");
        app.Sounds.Music("bgm-winter");
        app.Sounds.Music("bgm-walk");
        app.Step(0.01f);
        Assert.Equal("bgm-spring", Heard());
        Assert.Same(spring, app.Sounds.Music("bgm-spring"));
        app.Sounds.Music("bgm-walk", fade: 0);
        Until("bgm-walk");
    }

    /// <summary>The whole way, with threads and a card that takes the sound but is silent.</summary>
    [Fact]
    public void Rendered_sounds_are_kept_and_broken_files_made_anew()
    {
        using var alone = card.EnterScope();
        Choose("dummy"u8);
        string content = Humming(), data = Folders.Fresh();
        Assert.True(Plays());
        var kept = Assert.Single(Directory.GetFiles(Path.Combine(data, "sound")));
        var whole = File.ReadAllBytes(kept);
        var broken = whole.ToArray();
        broken[whole.Length / 2] ^= 64;
        foreach (var bytes in new[] { broken, whole[..^3], [] })
        {
            File.WriteAllBytes(kept, bytes);
            Assert.Null(SoundClip.Read(kept));
            Assert.True(Plays());
            Assert.Equal(whole, File.ReadAllBytes(kept));
        }

        bool Plays()
        {
            using var app = new App(new AppOptions(content, data, Live: true, Sound: true));
            var music = app.Sounds.Music("song")!;
            bool Done() => music.Played > 0.1f && Directory.GetFiles(data, "*.snd", SearchOption.AllDirectories) is [var file] && SoundClip.Read(file) != null;
            for (int i = 0; i < 1000 && !Done(); i++)
            {
                app.Step(0.01f);
                Thread.Sleep(10);
            }
            return Done();
        }
    }

    /// <summary>SDL's way to write sound into a file is a sound system that hangs while nobody reads, and ends when the reader goes.</summary>
    [Fact]
    public void Sound_comes_back_when_the_sound_system_hung_or_was_gone()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "elsewhere it is no program of its own");
        using var alone = card.EnterScope();
        var pipe = Path.Combine(Folders.Fresh(), "pipe");
        Process.Start("mkfifo", pipe).WaitForExit();
        Choose("disk"u8);
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DISK_OUTPUT_FILE, pipe);
        using var app = new App(new AppOptions(Humming(), Folders.Fresh(), Live: true, Sound: true));
        var hum = app.Sounds.Source("hum")!;
        hum.Loop = true;
        hum.Play();
        void Until(Func<bool> done)
        {
            for (int i = 0; i < 3000 && !done(); i++) { app.Step(0.01f); Thread.Sleep(10); }
            Assert.True(done());
        }
        // A second of it: some waits in the pipe however still the card is.
        void Plays(Stream ear)
        {
            int heard = 0;
            _ = Task.Run(() =>
            {
                for (var some = new byte[4096]; heard < 400_000; Thread.Sleep(1)) heard += some.Take(ear.Read(some)).Count(x => x != 0);
            });
            Until(() => heard >= 400_000);
        }
        // For the game time goes on.
        void Passes() { float before = hum.Heard; Until(() => hum.Heard > before + 1); }

        Stream Listen()
        {
            FileStream? ear = null;
            _ = Task.Run(() => ear = File.OpenRead(pipe));
            Until(() => ear != null);
            return ear!;
        }

        Passes();
        using (var ear = Listen())
        {
            Plays(ear);
            Passes();
            Plays(ear);
        }
        Passes();
        using (var ear = Listen()) Plays(ear);
    }
}
