using Lamplight.Engine;
using Lamplight.Engine.Synth;

namespace Lamplight.Tests.Engine;

public sealed class SoundTests : EngineTest
{
    static string Folder => Path.Combine(Folders.Content, "sound");
    static readonly Studio studio = new(Path.Combine(Folder, "instruments.json"));

    /// <summary>Loudness, peaks, clicks and seams of every effect, and of the shortest piece of music.</summary>
    [Fact]
    public void Effects_keep_to_the_rules_of_loudness()
    {
        var wrong = new System.Collections.Concurrent.ConcurrentBag<string>();
        string[] files = [.. Directory.GetFiles(Path.Combine(Folder, "effects"), "*.json"), Path.Combine(Folder, "music", "bgm-fight.json")];
        Parallel.ForEach(files, file =>
        {
            foreach (var clip in studio.Render(file))
            {
                float peak = Meter.Peak(clip), seam = clip.Loops ? Math.Abs(clip.Left[0] - clip.Left[^1]) : 0;
                if (Math.Abs(Meter.Loudness(clip) - clip.Level) > 1 || peak > 0.9 || Math.Abs(clip.Left[0]) > 0.004 || seam > 0.015 || clip.Clashes.Count > 0)
                    wrong.Add($"{Path.GetFileName(file)}: {Meter.Loudness(clip):0.0} LUFS, peak {peak:0.00}, seam {seam:0.000} {string.Join("; ", clip.Clashes)}");
            }
        });
        Assert.Empty(wrong);
    }

    [Fact]
    public void Sounds_end_in_game_time_and_unknown_ones_are_silent()
    {
        var click = App.Sounds.Play("click")!;
        Assert.True(click.IsPlaying);
        Run(0.05f);
        Assert.Equal(0.05f, click.Played, 0.002f);
        Run(2);
        Assert.False(click.IsPlaying);
        Assert.Null(App.Sounds.Play("no such sound"));
        Assert.NotNull(App.Sounds.Source("Audio/NewAudio4/click"));
    }

    [Fact]
    public void A_mix_has_no_jumps()
    {
        var rain = App.Sounds.Source("weather-bigrain")!;
        rain.Loop = true;
        rain.Play();
        var mix = new float[2 * 512];
        float last = 0, jump = 0;
        for (int i = 0; i < 200; i++)
        {
            if (i == 60) rain.Pause();
            if (i == 80) rain.Resume();
            if (i == 120) rain.Volume = 0.2f;
            if (i == 150) rain.Stop(0.1f);
            App.Sounds.Mix(mix);
            for (int k = 0; k < mix.Length; k += 2) { jump = Math.Max(jump, Math.Abs(mix[k] - last)); last = mix[k]; }
        }
        Assert.InRange(jump, 0.0001f, 0.1f);
        Assert.False(rain.IsPlaying);
    }

    [Fact]
    public void A_broken_file_of_the_cache_is_no_sound()
    {
        var file = Path.Combine(Folders.Fresh(), "a.snd");
        SoundClip.Write(file, [new([1, 2, 3, 4])]);
        Assert.Equal([1, 2, 3, 4], SoundClip.Read(file)![0].Samples);
        File.WriteAllBytes(file, File.ReadAllBytes(file)[..^3]);
        Assert.Null(SoundClip.Read(file));
    }
}
