using System.Numerics;

namespace Lamplight.Engine;

/// <summary>What a tween changes; serves to stop some and let others go on.</summary>
[Flags]
public enum Tweened
{
    Position = 1, Scale = 2, Turn = 4, Alpha = 8, Colour = 16, Number = 32,
    Moves = Position | Scale | Turn,
    All = 63,
}

/// <summary><see cref="Onwards"/>: each pass goes on from where the last one ended.</summary>
public enum LoopKind { Restart, BackAndForth, Onwards }

/// <summary>
/// A change that takes time. It runs by itself from the moment it is made, also while its target is switched off, and ends silently
/// when its target is destroyed. Where it starts from is read when it really begins, after its delay.
/// </summary>
public abstract class Tween
{
    const double Tolerance = 1e-4;

    readonly int made;
    double elapsed;
    bool begun, over, killed;
    int loops = 1;

    internal float Delay;
    internal bool Paused, Unscaled;
    bool idles;
    /// <summary>A step of a sequence is moved by that one.</summary>
    internal bool IsStep;

    private protected Tween(object? target, Tweened kind)
    {
        (Target, Kind) = (target, kind);
        var clock = App.Current.Clock;
        made = clock.Frame;
        elapsed = clock.Now - clock.Moment;
        clock.Add(this);
    }

    public object? Target { get; }
    public Tweened Kind { get; }

    /// <summary>Runs at the end, never when the tween was stopped or its target destroyed.</summary>
    public Action? Completed;

    /// <summary>True until the end, also during the delay and while it is held.</summary>
    public bool Running => !over && !killed;

    internal LoopKind LoopKind { get; private set; }

    internal void SetLoops(int times, LoopKind kind) => (loops, LoopKind) = (times < 0 ? int.MaxValue : Math.Max(1, times), kind);

    internal void Idle(LoopKind kind, float begun)
    {
        idles = true;
        SetLoops(-1, kind);
        elapsed = begun * Length;
    }

    /// <summary>Seconds of one pass.</summary>
    private protected abstract double Length { get; }
    internal double Total => loops == int.MaxValue ? double.PositiveInfinity : Delay + Math.Max(0, Length) * loops;

    private protected abstract void Begin();
    /// <summary>Shows the state at a time between 0 and <see cref="Length"/>; in a pass that runs back the time does, too.</summary>
    private protected abstract void Show(double at, int pass);
    private protected virtual void Stopped() { }

    /// <summary>Stops where it is.</summary>
    public void Kill()
    {
        if (Running) Stop();
    }

    void Stop()
    {
        killed = true;
        if (begun) App.Guard(Stopped);
    }

    /// <summary>Jumps to the end and completes. An endless one ends with its present pass.</summary>
    public void Finish()
    {
        if (!Running || IsStep) return;
        if (loops == int.MaxValue) loops = Length > Tolerance ? (int)(Math.Max(0, elapsed - Delay) / Length) + 1 : 1;
        elapsed = Total;
        if (double.IsInfinity(elapsed)) Kill();
        else if (Try(elapsed)) Complete();
    }

    public void Pause() => Paused = true;
    public void Resume() => Paused = false;

    /// <summary>Stops this tween, or those of its steps that are meant. A step that is over may still come <paramref name="again"/>.</summary>
    internal virtual void Kill(object target, Tweened kinds, bool again = false)
    {
        if (Target == target && (Kind & ~kinds) == 0 && (Running || again && !killed)) Stop();
    }

    private protected bool Loops => loops > 1;
    bool Orphaned => Target is Node { Exists: false };

    internal void Advance(Clock clock)
    {
        if (Orphaned) Stop();
        if (Paused || killed) return;
        // One that was made in this frame shows its first state now and ends in a later frame at the earliest.
        bool fresh = made == clock.Frame;
        if (!fresh && !(idles && App.Current.Calm)) elapsed += Unscaled ? clock.UnscaledDelta : clock.Delta;
        bool last = !fresh && elapsed >= Total - Tolerance;
        if (!Try(last ? Total : Math.Max(0, elapsed)) || !last) return;
        clock.Moment = clock.After(clock.Now - (elapsed - Total));
        Complete();
        clock.Moment = clock.Now;
    }

    /// <summary>Brings a step of a sequence to its own time.</summary>
    internal void Seek(double time)
    {
        if (killed) return;
        bool last = time >= Total - Tolerance;
        if (last && over || !Try(last ? Total : time)) return;
        if (last) Complete();
        over = last;
    }

    /// <summary>Back to the start of a step; it may be another one the next time.</summary>
    internal void Rewind(bool anew)
    {
        over = false;
        if (anew) begun = false;
        else if (begun && !killed) Rewind();
    }

    private protected virtual void Rewind() => Try(0);

    internal bool Lost => killed;

    bool Try(double time)
    {
        if (Orphaned) { Stop(); return false; }
        if (time < Delay && !begun) return true;
        try
        {
            if (!begun) { begun = true; Begin(); }
            double length = Length, at = Math.Max(0, time - Delay);
            int pass = length > Tolerance ? (int)Math.Min(at / length, loops - 1) : 0;
            at = time >= Total ? length : at - (pass == 0 ? 0 : pass * length);
            Show(LoopKind == LoopKind.BackAndForth && pass % 2 == 1 ? length - at : at, pass);
        }
        catch (Exception e)
        {
            Log.Error(e);
            Stop();
        }
        return !killed;
    }

    void Complete()
    {
        over = true;
        if (Completed != null)
            foreach (var done in Delegate.EnumerateInvocationList(Completed)) App.Guard(done);
    }

    // ---- changes of anything ----------------------------------------------------------------

    /// <summary>Leads a number from one value to another and hands it over in every frame.</summary>
    public static Tween Number(object target, float from, float to, float seconds, Action<float> set, Ease ease = default) =>
        new Change(target, new(Tweened.Number, _ => new(from), (_, v) => set(v.X)), new(to), seconds, ease);
}

partial class Clock
{
    readonly List<Tween> tweens = [];

    internal void Add(Tween tween) => tweens.Add(tween);

    internal void RunTweens()
    {
        int kept = 0;
        for (int i = 0; i < tweens.Count; i++)
        {
            var tween = tweens[i];
            if (tween.IsStep) continue;
            if (tween.Running) tween.Advance(this);
            if (tween.Running) tweens[kept++] = tween;
        }
        tweens.RemoveRange(kept, tweens.Count - kept);
    }

    /// <summary>So many movements may follow each other; more would swing to and fro for ever.</summary>
    const int LongestChain = 8;

    internal void FinishTweensWithin(Node top)
    {
        for (int begin = 0, pass = 0; pass < LongestChain && begin < tweens.Count; pass++)
        {
            int present = tweens.Count;
            for (int i = begin; i < present; i++)
                if (tweens[i] is { Running: true, IsStep: false, Target: Node moved } tween && !double.IsInfinity(tween.Total) && moved != top && moved.IsBelow(top)) tween.Finish();
            begin = present;
        }
    }

    /// <summary>How many times as wide and high a node will be when all that scales it has ended; never less than now.</summary>
    internal Vector2 GrowthOf(Node node)
    {
        var growth = Vector2.One;
        for (var at = node; at != null; at = at.Parent)
        {
            Vector2 now = Vector2.Abs(at.Scale), most = now;
            foreach (var tween in tweens)
                if (tween.Target == at && tween is Change { Running: true, Kind: Tweened.Scale, To: var to }) most = Vector2.Max(most, Vector2.Abs(new(to.X, to.Y)));
            if (most != now) growth *= most / now;
        }
        return growth;
    }

    internal void KillTweens(object target, Tweened kinds, bool finish = false)
    {
        // Whatever a completion starts is not meant.
        int present = tweens.Count;
        for (int i = 0; i < present; i++)
        {
            var tween = tweens[i];
            if (tween.IsStep) continue;
            if (!finish) tween.Kill(target, kinds);
            else if (tween.Target == target && (tween.Kind & ~kinds) == 0) tween.Finish();
        }
    }
}
