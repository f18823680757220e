namespace Lamplight.Engine;

/// <summary>What a routine waits for; null waits for the next frame. It keeps no state of its own, so one object may serve any number of steps.</summary>
public sealed class Wait
{
    internal float Time { get; private init; }
    internal int Physics { get; private init; }
    internal Func<bool>? Condition { get; private init; }
    internal Tween? Tween { get; private init; }
    internal Routine? Routine { get; private init; }
    internal IEnumerator<Wait?>? Steps { get; private init; }

    Wait() { }

    /// <summary>Of frame time. Many in a row do not drift: each counts from when the one before was due.</summary>
    public static Wait Seconds(float seconds) => new() { Time = seconds };
    public static Wait Until(Func<bool> condition) => new() { Condition = condition };
    /// <summary>After everything else of this frame.</summary>
    public static readonly Wait EndOfFrame = new();
    public static Wait PhysicsSteps(int steps) => new() { Physics = Math.Max(1, steps) };

    /// <summary>Until the other one has ended, in whatever way. If it failed, the one that waits fails, too.</summary>
    public static Wait For(Routine routine) => new() { Routine = routine };
    public static Wait For(Tween tween) => new() { Tween = tween };
    public static Wait For(Task task) => new() { Condition = () => task.IsCompleted };
    /// <summary>Runs the steps as a part of this routine.</summary>
    public static Wait For(IEnumerator<Wait?> steps) => new() { Steps = steps };
}
