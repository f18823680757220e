namespace Lamplight.Engine;

/// <summary>
/// Tweens, pauses and calls in their order: <c>new Sequence().Then(a).With(b).Wait(0.2f).Call(Shine)</c>.
/// It goes on when one of its steps is stopped or loses its target, and ends silently when none is left.
/// </summary>
/// <param name="target">Ends the sequence when it is destroyed or its tweens are stopped.</param>
public sealed class Sequence(object? target = null) : Tween(target, Tweened.All)
{
    readonly record struct Step(double At, Tween? Tween, Action? Call)
    {
        public double End => At + (Tween?.Total ?? 0);
    }

    readonly List<Step> steps = [];
    double length, latest;
    /// <summary>How far the present pass has come; below 0 before its first moment.</summary>
    double reached = -1;
    int present;

    /// <summary>Starts when all before has ended.</summary>
    public Sequence Then(Tween tween) => Put(length, tween, null);
    /// <summary>Starts together with the step before.</summary>
    public Sequence With(Tween tween) => Put(latest, tween, null);
    public Sequence Call(Action call) => Put(length, null, call);

    public Sequence Wait(float seconds)
    {
        latest = length;
        length += seconds;
        return this;
    }

    Sequence Put(double at, Tween? tween, Action? call)
    {
        tween?.IsStep = true;
        var step = new Step(latest = at, tween, call);
        int place = steps.Count;
        while (place > 0 && steps[place - 1].At > at) place--;
        steps.Insert(place, step);
        length = Math.Max(length, step.End);
        return this;
    }

    private protected override double Length => length;

    private protected override void Begin() => Restart(anew: true, pass: 0);
    private protected override void Rewind() => Restart(anew: false, pass: 0);

    private protected override void Show(double at, int pass)
    {
        while (present < pass && !Lost)
        {
            bool back = LoopKind == LoopKind.BackAndForth;
            Run(back && present % 2 == 1 ? 0 : length);
            if (back) present++;
            else Restart(LoopKind == LoopKind.Onwards, present + 1);
        }
        // Played back as a part of another one.
        present = pass;
        Run(at);
        if (steps.Exists(static s => s.Tween != null) && !steps.Exists(static s => s.Tween is { Lost: false })) Kill();
    }

    void Run(double to)
    {
        double from = reached;
        reached = to;
        if (to >= from)
            for (int i = 0; i < steps.Count && steps[i].At <= to && !Lost; i++)
            {
                var step = steps[i];
                if (step.Call != null) { if (step.At > from) App.Guard(step.Call); }
                else if (step.End >= from) step.Tween!.Seek(to - step.At);
            }
        else
            for (int i = steps.Count - 1; i >= 0 && !Lost; i--)
            {
                var step = steps[i];
                if (step.At >= from) continue;
                if (step.Call != null) { if (step.At >= to) App.Guard(step.Call); }
                else if (step.End >= to) step.Tween!.Seek(Math.Max(0, to - step.At));
            }
    }

    /// <summary>Back to the first moment; what the steps have changed goes back, too, unless they shall start anew from there.</summary>
    void Restart(bool anew, int pass)
    {
        present = pass;
        reached = -1;
        for (int i = steps.Count - 1; i >= 0; i--) steps[i].Tween?.Rewind(anew);
    }

    internal override void Kill(object target, Tweened kinds, bool again = false)
    {
        base.Kill(target, kinds, again);
        foreach (var step in steps) step.Tween?.Kill(target, kinds, again || Loops);
    }

    private protected override void Stopped()
    {
        foreach (var step in steps) step.Tween?.Kill();
    }
}
