namespace Lamplight.Engine;

/// <summary>A call that comes later, once or again and again. Unlike a routine it also comes while its target is switched off.</summary>
sealed class LaterCall(object target, Action action, bool repeats, double due, float interval)
{
    public readonly object Target = target;
    public readonly Action Action = action;
    public readonly bool Repeats = repeats;
    public double Due = due;
    public readonly float Interval = interval;
    public bool Cancelled;

    public bool Gone => Cancelled || Target is Node { Exists: false };
}

partial class Clock
{
    readonly List<LaterCall> calls = [];

    /// <summary>Calls an action after some seconds of frame time, unless the target is a node that no longer exists then.</summary>
    public void Call(object target, Action action, float seconds) => calls.Add(new(target, action, false, Moment + seconds, seconds));

    /// <summary>Takes back the first such call that is still to come.</summary>
    public void Cancel(object target, Action action) => calls.Find(c => !c.Repeats && !c.Cancelled && c.Target == target && c.Action == action)?.Cancelled = true;

    public void Cancel(object target)
    {
        foreach (var call in calls)
            if (!call.Repeats && call.Target == target) call.Cancelled = true;
    }

    /// <summary>Takes back all single calls; repeated ones end with their nodes.</summary>
    public void CancelAll()
    {
        foreach (var call in calls)
            if (!call.Repeats) call.Cancelled = true;
    }

    internal void Repeat(Node target, Action action, float first, float interval)
    {
        StopRepeating(target, action);
        calls.Add(new(target, action, true, Moment + first, interval));
    }

    internal void StopRepeating(Node target, Action? action)
    {
        foreach (var call in calls)
            if (call.Repeats && call.Target == target && (action == null || call.Action == action)) call.Cancelled = true;
    }

    internal bool IsRepeating(Node target, Action? action) =>
        calls.Exists(c => c.Repeats && !c.Cancelled && c.Target == target && (action == null || c.Action == action));

    internal void RunCalls()
    {
        int kept = 0, present = calls.Count;
        for (int i = 0; i < calls.Count; i++)
        {
            var call = calls[i];
            // What a call adds, or what comes again, may be due within the same long frame. After 0 s it waits for the next, or it would never end.
            for (bool first = i < present; !call.Gone && (first ? IsDue(call.Due) : call.Interval > 0 && call.Due <= Now); first = false)
            {
                Moment = After(call.Due);
                if (call.Repeats) call.Due = Moment + call.Interval;
                else call.Cancelled = true;
                App.Guard(call.Action);
            }
            if (!call.Gone) calls[kept++] = call;
        }
        calls.RemoveRange(kept, calls.Count - kept);
        Moment = Now;
    }
}
