using System.Diagnostics;

namespace Lamplight.Engine;

/// <summary>
/// The time of one game. Frame time is what <see cref="Scale"/> lets through: waits, delayed calls, tweens and physics follow it.
/// </summary>
public sealed partial class Clock(bool live)
{
    /// <summary>A frame that took longer counts as this long, so that nothing jumps after a hitch.</summary>
    const float LongestFrame = 0.1f;
    /// <summary>Where one long frame follows another that is the pace of the computer, and they count whole, up to this.</summary>
    const float Slowest = 0.5f;
    const float Settles = 0.3f;

    readonly DateTime start = DateTime.UtcNow;
    readonly long started = Stopwatch.GetTimestamp();

    /// <summary>Seconds of frame time since the start.</summary>
    public double Now { get; private set; }
    public float Delta { get; private set; }
    /// <summary>Seconds in which there was something to see, also while the game stands still.</summary>
    public double Unscaled { get; private set; }
    public float UnscaledDelta { get; private set; }
    /// <summary>Seconds since the start, with all of each hitch. What the player shall see or do meanwhile counts by <see cref="Unscaled"/>.</summary>
    public double Real { get; private set; }
    public float RealDelta { get; private set; }
    /// <summary>When that was due which is just done. Whatever begins with it counts from there: one thing after the other takes as long where frames are long.</summary>
    internal double Moment { get; set; }
    /// <summary>0 stops frame time.</summary>
    public float Scale { get; set; } = 1;
    public int Frame { get; private set; }

    /// <summary>The time of day; in a game that is stepped by hand it moves with the steps.</summary>
    public DateTime UtcNow => live ? DateTime.UtcNow : start.AddSeconds(Real);
    /// <summary>Goes on evenly when somebody sets the computer's clock, and stands while the computer sleeps.</summary>
    public long UnixMs => new DateTimeOffset(live ? start + Stopwatch.GetElapsedTime(started) : UtcNow).ToUnixTimeMilliseconds();

    /// <summary>How long frames have lately been.</summary>
    float pace;

    internal void Begin(float seconds)
    {
        Frame++;
        RealDelta = seconds;
        Real += seconds;
        UnscaledDelta = Math.Min(seconds, Math.Clamp(2 * pace, LongestFrame, Slowest));
        pace += (Math.Min(seconds, Slowest) - pace) * Settles;
        Unscaled += UnscaledDelta;
        Delta = UnscaledDelta * Scale;
        Moment = Now += Delta;
    }

    /// <summary>True in one frame of each so many seconds.</summary>
    public bool Each(double seconds) => Math.Floor(Unscaled / seconds) != Math.Floor((Unscaled - UnscaledDelta) / seconds);

    /// <summary>Due now, or nearer to this frame than to the next.</summary>
    internal bool IsDue(double time) => time <= Now + Delta / 2;

    /// <summary>From when the next wait counts: from the due time, so that nothing drifts, but after a hitch from now, so that nothing hurries.</summary>
    internal double After(double due) => Now - due > Delta ? Now : due;
}
