namespace Lamplight.Engine;

/// <summary>
/// Something that goes on over many frames, written as an iterator that yields what it waits for.
/// It runs to its first wait at once, and ends when its node is switched off or destroyed.
/// </summary>
public sealed class Routine
{
    /// <summary>So many parts without any wait may follow each other in one frame; more would be an endless loop.</summary>
    const int MostAtOnce = 1000;

    readonly Clock clock;
    readonly Stack<IEnumerator<Wait?>> parts = new(1);
    readonly Action<Exception>? failed;
    Action? ended;

    Wait? wait;
    /// <summary>Counts the waits, so that a late call about an earlier one is known.</summary>
    int waits;
    int frame, physics;
    bool stepping;
    /// <summary>The time at which the present step was due, and the one at which the next is.</summary>
    double at, due;

    internal Routine(Clock clock, Node? owner, IEnumerator<Wait?> steps, Action<Exception>? failed)
    {
        (this.clock, Owner, this.failed) = (clock, owner, failed);
        parts.Push(steps);
    }

    internal Node? Owner { get; }
    public bool Running { get; private set; } = true;
    /// <summary>What ended it, when something went wrong.</summary>
    public Exception? Failed { get; private set; }

    public void Stop()
    {
        if (!Running) return;
        Running = false;
        Clear();
    }

    /// <summary>Leaves the open parts through their finally blocks; a part that is just running leaves by itself.</summary>
    void Clear()
    {
        if (stepping) return;
        while (parts.TryPop(out var part)) App.Guard(part.Dispose);
    }

    internal void Update()
    {
        if (frame == clock.Frame) return;
        if (wait == null) Step(clock.Now);
        else if (wait.Condition != null) Ask(wait.Condition);
        else if (wait.Tween != null) { if (!wait.Tween.Running) Step(clock.Now); }
        else if (wait.Routine != null) { if (!wait.Routine.Running) Join(wait.Routine, clock.Now); }
        else if (wait != Wait.EndOfFrame && wait.Physics == 0 && clock.IsDue(due))
        {
            Step(clock.After(due));
            // Several short waits may be over within a long frame.
            for (int i = 0; i < MostAtOnce && Running && wait is { Time: > 0 } && due <= clock.Now; i++) Step(due);
        }
    }

    internal bool WaitsForEnd => Running && wait == Wait.EndOfFrame;
    internal bool WaitsForPhysics => Running && wait is { Physics: > 0 };
    internal bool CountPhysics() => --physics <= 0;

    void Ask(Func<bool> condition)
    {
        bool met;
        try { met = condition(); }
        catch (Exception e) { Log.Error(e); End(e); return; }
        if (met) Step(clock.Now);
    }

    void Join(Routine other, double time)
    {
        if (other.Failed != null) End(other.Failed);
        else Step(time);
    }

    /// <summary>Runs to the next wait.</summary>
    internal void Step(double time)
    {
        if (!Running || stepping) return;
        var before = clock.Moment;
        at = clock.Moment = time;
        stepping = true;
        Exception? error = null;
        bool done = false;
        try { done = !Go(); }
        catch (Exception e)
        {
            Log.Error(e);
            error = e;
        }
        stepping = false;
        if (!Running) Clear();
        else if (done || error != null) End(error);
        clock.Moment = before;
    }

    /// <summary>False when nothing is left to do.</summary>
    bool Go()
    {
        for (int i = 0; i < MostAtOnce && Running; i++)
        {
            if (!parts.Peek().MoveNext())
            {
                parts.Pop().Dispose();
                if (parts.Count == 0) return false;
            }
            else if (parts.Peek().Current is { Steps: { } steps }) parts.Push(steps);
            else
            {
                Begin(parts.Peek().Current);
                return true;
            }
        }
        Begin(null);
        return true;
    }

    void Begin(Wait? next)
    {
        wait = next;
        frame = clock.Frame;
        waits++;
        if (next == null) return;
        due = at + next.Time;
        physics = next.Physics;
        if (physics > 0) clock.CountPhysics();
        if (next.Tween is { Running: true } tween) Follow(tween, waits);
        if (next.Routine is { Running: true } other) Follow(other, waits);
    }

    // Who waits for the end of another goes on in the same moment: a frame more each time would slow the game down.
    void Follow(Tween tween, int number) => tween.Completed += () => { if (waits == number) Step(clock.Moment); };
    void Follow(Routine other, int number) => other.ended += () => { if (waits == number) Join(other, other.at); };

    void End(Exception? error)
    {
        Running = false;
        Failed = error;
        Clear();
        if (error != null && failed != null)
            try { failed(error); }
            catch (Exception e) { Log.Error(e); }
        ended?.Invoke();
    }
}

partial class Clock
{
    readonly List<Routine> routines = [], ready = [];
    bool countsPhysics;

    /// <summary>Runs steps that belong to no node; they go on until they end or are stopped.</summary>
    public Routine Run(IEnumerator<Wait?> steps, Action<Exception>? failed = null) => Run(null, steps, failed);

    internal Routine Run(Node? owner, IEnumerator<Wait?> steps, Action<Exception>? failed)
    {
        var routine = new Routine(this, owner, steps, failed);
        routines.Add(routine);
        routine.Step(Moment);
        return routine;
    }

    /// <summary>Stops those that belong to no node.</summary>
    public void StopRoutines() => StopRoutines(null);

    internal void StopRoutines(Node? owner)
    {
        for (int i = 0; i < routines.Count; i++)
            if (routines[i].Owner == owner) routines[i].Stop();
    }

    internal void RunRoutines()
    {
        int kept = 0;
        for (int i = 0; i < routines.Count; i++)
        {
            var routine = routines[i];
            if (routine.Running) routine.Update();
            if (routine.Running) routines[kept++] = routine;
        }
        routines.RemoveRange(kept, routines.Count - kept);
    }

    internal void EndFrame()
    {
        foreach (var routine in routines)
            if (routine.WaitsForEnd) ready.Add(routine);
        StepReady();
    }

    /// <summary>Physics steps are counted only while somebody waits for them.</summary>
    internal void CountPhysics()
    {
        if (countsPhysics) return;
        countsPhysics = true;
        App.Current.PhysicsStepped += PhysicsStep;
    }

    void PhysicsStep()
    {
        bool any = false;
        foreach (var routine in routines)
            if (routine.WaitsForPhysics)
            {
                any = true;
                if (routine.CountPhysics()) ready.Add(routine);
            }
        if (!any)
        {
            countsPhysics = false;
            App.Current.PhysicsStepped -= PhysicsStep;
        }
        StepReady();
    }

    void StepReady()
    {
        foreach (var routine in ready) routine.Step(Now);
        ready.Clear();
    }
}
