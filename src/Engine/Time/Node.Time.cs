namespace Lamplight.Engine;

// Three lifetimes: routines end when the node is switched off; repeated and single calls go on until it is destroyed.
partial class Node
{
    /// <summary>Runs steps of this node: <c>Run(Blink())</c> with <c>IEnumerator&lt;Wait?&gt; Blink()</c>. A node that is switched off runs none.</summary>
    public Routine Run(IEnumerator<Wait?> steps, Action<Exception>? failed = null)
    {
        var clock = App.Current.Clock;
        // In OnCreated the node is about to be active.
        if (IsActive || ShouldBeActive) return clock.Run(this, steps, failed);
        Log.Warning($"{GetType().Name} {Name} is switched off and runs no routine");
        var none = new Routine(clock, this, steps, null);
        none.Stop();
        return none;
    }

    public void StopRoutines() => App.Current.Clock.StopRoutines(this);

    /// <summary>Calls a method after some seconds, also while the node is switched off, but not once it is destroyed.</summary>
    public void Call(Action action, float seconds) => App.Current.Clock.Call(this, action, seconds);

    /// <summary>Calls a method again and again, also while the node is switched off. The same method is never repeated twice: it starts anew.</summary>
    public void Repeat(Action action, float first, float interval) => App.Current.Clock.Repeat(this, action, first, interval);
    /// <summary>Calls a method each second until the node is switched off.</summary>
    public void EverySecond(Action action, float first = 1)
    {
        Repeat(action, first, 1);
        AtEnd(() => StopRepeating(action));
    }

    public void StopRepeating(Action? action = null) => App.Current.Clock.StopRepeating(this, action);
    public bool IsRepeating(Action? action = null) => App.Current.Clock.IsRepeating(this, action);
}
