namespace Lamplight.Engine;

/// <summary>A call that comes later, once or again and again. Unlike a routine it also comes while its target is switched off.</summary>
sealed class LaterCall(object target, Action action, bool repeats)
{
    public readonly object Target = target;
    public readonly Action Action = action;
    public readonly bool Repeats = repeats;
    public double Due;
    public float Interval;
    public bool Cancelled;

    public bool Gone => Cancelled || Target is Node { Exists: false };
}

partial class Clock
{
    readonly List<LaterCall> calls = [];

    /// <summary>Calls an action after some seconds of frame time, unless the target is a node that no longer exists then.</summary>
    public void Call(object target, Action action, float seconds) => calls.Add(new(target, action, false) { Due = Now + seconds });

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
        calls.Add(new(target, action, true) { Due = Now + first, Interval = interval });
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
            // What is added by a call waits for the next frame, or a call of itself after 0 s would never end.
            if (i < present && !call.Gone && IsDue(call.Due))
            {
                if (call.Repeats) call.Due = After(call.Due) + call.Interval;
                else call.Cancelled = true;
                App.Guard(call.Action);
            }
            if (!call.Gone) calls[kept++] = call;
        }
        calls.RemoveRange(kept, calls.Count - kept);
    }
}
