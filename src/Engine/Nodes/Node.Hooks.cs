using System.Collections.Concurrent;
using System.Reflection;

namespace Lamplight.Engine;

partial class Node
{
    /// <summary>Once, before it is first active.</summary>
    protected virtual void OnCreated() { }
    protected virtual void OnActivated() { }

    List<Action>? ends;

    /// <summary>Takes something back when the node is switched off, once.</summary>
    public void AtEnd(Action end) => (ends ??= []).Add(end);

    /// <summary>What Escape means until the node is switched off: to be said in its <see cref="OnActivated"/>.</summary>
    /// <param name="enter">Enter means it, too.</param>
    public void OnBack(Action go, bool enter = false)
    {
        back = go;
        App.Current.Back += Back;
        AtEnd(() => App.Current.Back -= Back);
        if (enter) OnAgree(go);
    }

    /// <summary>What Enter means until the node is switched off, where no button says it.</summary>
    public void OnAgree(Action go)
    {
        enter = go;
        App.Current.Agreed += Enters;
        AtEnd(() => App.Current.Agreed -= Enters);
    }

    /// <summary>Enter and space go on with what is being told, until the node is switched off.</summary>
    public void OnRead(Action go)
    {
        read = go;
        App.Current.Agreed += Read;
        App.Current.Listened += Read;
        AtEnd(() => { App.Current.Agreed -= Read; App.Current.Listened -= Read; });
    }

    Action? back, enter, read;

    /// <summary>A method of the node itself: by that it is known where the node lies.</summary>
    bool Back()
    {
        back!();
        return true;
    }

    bool Enters()
    {
        if (App.Current.Input.Means(this, twice: false)) enter!();
        return true;
    }

    bool Read()
    {
        if (App.Current.Input.Means(this, twice: true)) read!();
        return true;
    }

    /// <summary>Once, before its first frame.</summary>
    protected virtual void OnStarted() { }
    /// <summary>Every frame.</summary>
    protected virtual void Tick() { }
    /// <summary>Every frame, after all others have had their <see cref="Tick"/>.</summary>
    protected virtual void LateTick() { }
    /// <summary>Every <see cref="App.PhysicsStep"/> seconds.</summary>
    protected virtual void PhysicsTick() { }
    /// <summary>The player has pulled the window into another form: <see cref="View.Seen"/> is a different part of the view now.</summary>
    protected virtual void OnWindowChange() { }
    /// <summary>A finger comes down anywhere: what is still on the way to its place has to be there now, for that is where he aims.</summary>
    protected virtual void Arrive() { }
    protected virtual void OnDeactivated() { }
    protected virtual void OnDestroyed() { }
    /// <summary>Moves pictures on by one frame; between tweens and <see cref="LateTick"/>.</summary>
    protected virtual void Animate(float seconds) { }

    /// <summary>Makes the node ready although it is not shown yet.</summary>
    public void Create()
    {
        if (created || destroyed) return;
        created = true;
        Try(OnCreated);
    }

    /// <summary>The node that all others hang on.</summary>
    internal bool IsRoot;

    bool ShouldBeActive => active && !destroyed && (IsRoot || Parent is { IsActive: true });

    /// <summary>Brings <see cref="IsActive"/> in line with the own switch and the parent's state, and tells everybody concerned.</summary>
    internal void Settle()
    {
        if (ShouldBeActive == IsActive) return;
        if (IsActive) Leave(); else Enter();
    }

    void Enter()
    {
        Create();
        // What ran just now may have switched the node off, or off and on again.
        if (IsActive || !ShouldBeActive) return;
        var app = App.Current;
        (IsActive, Came) = (true, app.Clock.Unscaled);
        foreach (var hook in HooksOf(GetType())) app.Called(hook).Add(this);
        if (!started) app.StartSoon(this);
        Try(OnActivated);
        if (children.Count == 0) return;
        foreach (var child in children.ToArray())
            if (IsActive && child.Parent == this) child.Settle();
    }

    void Leave()
    {
        IsActive = false;
        var app = App.Current;
        foreach (var hook in HooksOf(GetType())) app.Called(hook).Remove(this);
        app.Clock.StopRoutines(this);
        Try(OnDeactivated);
        // One of them may switch the node on again, and that begins a new list.
        var last = ends;
        ends = null;
        if (last != null) foreach (var end in last) Try(end);
        if (children.Count == 0) return;
        foreach (var child in children.ToArray())
            if (!IsActive && child.Parent == this) child.Settle();
    }

    internal void RunStarted()
    {
        if (started || !IsActive) return;
        started = true;
        Try(OnStarted);
    }

    // A node that was switched on during this frame has its OnStarted first.
    // Written out, since a delegate for each call of each frame would be garbage.
    internal void RunTick() { RunStarted(); try { Tick(); } catch (Exception e) { Log.Error(e); } }
    internal void RunLateTick() { RunStarted(); try { LateTick(); } catch (Exception e) { Log.Error(e); } }
    internal void RunPhysicsTick() { RunStarted(); try { PhysicsTick(); } catch (Exception e) { Log.Error(e); } }
    internal void RunAnimate(float seconds) { try { Animate(seconds); } catch (Exception e) { Log.Error(e); } }

    internal void RunWindowChange() { RunStarted(); Try(OnWindowChange); }
    internal void RunArrive() => Try(Arrive);

    static void Try(Action hook)
    {
        try { hook(); }
        catch (Exception e) { Log.Error(e); }
    }

    /// <summary>Hooks that run again and again. The names are those of the methods.</summary>
    internal enum Hook { Tick, LateTick, PhysicsTick, Animate, OnWindowChange, Arrive }

    static readonly ConcurrentDictionary<Type, Hook[]> hooks = new();

    /// <summary>Which of them a class has made its own; the others are never called.</summary>
    static Hook[] HooksOf(Type type) => hooks.GetOrAdd(type, static t => [.. Enum.GetValues<Hook>().Where(hook => Overrides(t, hook.ToString(), typeof(Node)))]);

    internal static bool Overrides(Type type, string method, Type basis) =>
        type.GetMethods(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)
            .Any(m => m.Name == method && m.IsVirtual && m.GetBaseDefinition().DeclaringType == basis && m.DeclaringType != basis);
}
