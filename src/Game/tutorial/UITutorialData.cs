using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// The doing part of a step: it lives until the step is over. What it waits for is its kind, found by name: "Wait" is <see cref="UITutorialDataWait"/>.
/// </summary>
public class UITutorialData : Element
{
    static readonly Dictionary<string, Type> kinds = typeof(UITutorialData).Assembly.GetTypes().Where(t => t.IsAssignableTo(typeof(UITutorialData))).ToDictionary(t => t.Name[nameof(UITutorialData).Length..]);

    float waited;
    bool over;

    protected LessonTask Task { get; private set; } = null!;
    Action? _callback;

    public static UITutorialData Of(LessonTask task, Action callback)
    {
        var step = (UITutorialData)Activator.CreateInstance(kinds[task.kind])!;
        (step.Task, step._callback) = (task, callback);
        return step;
    }

    public static bool Knows(string kind) => kinds.ContainsKey(kind);

    /// <summary>So long it waits for something that nobody can hurry; then the lesson goes on without.</summary>
    protected virtual float Patience => float.PositiveInfinity;

    /// <summary>The player has touched the thing.</summary>
    public virtual void Touched() => NextTutorial();

    /// <summary>The step is over.</summary>
    public void NextTutorial()
    {
        if (over) return;
        Leave();
        _callback?.Invoke();
    }

    /// <summary>What it has begun is brought to an end, also when the words are what ended it.</summary>
    internal void Leave()
    {
        if (over) return;
        over = true;
        LessonDeeds.Do(Task.end);
        Destroy();
    }

    protected override void LateTick()
    {
        if (over || UIManager.GetActiveUI(UIType.NetworkWaiting) != null) return;
        // What is still in the hand would fall out of it.
        if (Task.drag.Length > 0 && App.Current.Input.Touches.Count > 0) return;
        if (Task.tick.Length > 0 && LessonDeeds.Do(Task.tick) || (waited += App.Current.Clock.Delta) > Patience) NextTutorial();
        else Watch();
    }

    protected virtual void Watch() { }
}

public sealed class UITutorialDataWait : UITutorialData
{
    protected override float Patience => Task.time;
}

/// <summary>Until one of its deeds succeeds.</summary>
public sealed class UITutorialDataUpdate : UITutorialData
{
    protected override float Patience => 12;
}

/// <summary>Until something has happened so many times.</summary>
public sealed class UITutorialDataEvent : UITutorialData
{
    int _num;

    protected override void OnActivated() => this.Listen(Enum.Parse<EnumEvent>(Task.@event), () => { if (++_num >= Task.times) NextTutorial(); });
    public override void Touched() { }
}

/// <summary>Until the thing has been touched so many times.</summary>
public sealed class UITutorialDataCounter : UITutorialData
{
    int _counter;

    public override void Touched() { if (++_counter >= Task.times) NextTutorial(); }
}

/// <summary>Until one of the panels is there, or all are gone.</summary>
public sealed class UITutorialDataWaitUI : UITutorialData
{
    float since;

    protected override float Patience => Task.open ? 12 : float.PositiveInfinity;

    protected override void Watch()
    {
        // What is to go has first to come.
        if ((since += App.Current.Clock.Delta) >= Task.time && Task.panel.Split(' ').Any(p => UIManager.GetActiveUI(Enum.Parse<UIType>(p)) != null) == Task.open) NextTutorial();
    }
}

/// <summary>Until some pages of the guide book have been looked at.</summary>
public sealed class UITutorialDataGuide : UITutorialData
{
    protected override void OnActivated() { if (Task.pages.Count > 0) UIGuidePage.Show(Task.pages); }
    protected override void Watch() { if (UIManager.GetActiveUI(UIType.GuidePage) == null) NextTutorial(); }
}

/// <summary>Until the house has a name.</summary>
public sealed class UITutorialDataContract : UITutorialData
{
    protected override void OnActivated()
    {
        if (GameManager.selfGame._nickName == "") UIManager.Show(UIType.SetUserName, CanvasLayer.Network);
    }

    protected override void Watch()
    {
        if (GameManager.selfGame._nickName != "" || UIManager.GetActiveUI(UIType.SetUserName) == null) NextTutorial();
    }
}

/// <summary>Until nobody waits with his luggage.</summary>
public sealed class UITutorialDataLodgerCheck : UITutorialData
{
    const string First = "L004";

    static ApartmentData House => GameManager.selfGame.Apartment;

    protected override float Patience => UIManager.GetActiveUI(UIType.NewLodger) != null ? float.PositiveInfinity : 12;

    protected override void OnActivated()
    {
        this.Listen(EnumEvent.OnTutorialCheckIn, NextTutorial);
        if (House._lodgers.Count == 0) GameManager.network.LeaseInviteLodger(First, Receive);
        else Receive();
    }

    void Receive()
    {
        if (House._lodgers.Values.FirstOrDefault(l => !l._checked) is { } waits) waits.DoHint();
        else Call(NextTutorial, 0);
    }
}

/// <summary>Until the player has pulled the view to a place.</summary>
public sealed class UITutorialDataScrollGuide : UITutorialData
{
    const float Near = 0.3f;

    float from;

    protected override void OnActivated()
    {
        from = App.Current.World.Camera.Position.X;
        // Only the scene can be touched.
        foreach (var layer in new[] { CanvasLayer.Normal, CanvasLayer.Top }) App.Current.Canvas(layer).Touchable = false;
        AtEnd(() => { foreach (var layer in new[] { CanvasLayer.Normal, CanvasLayer.Top }) App.Current.Canvas(layer).Touchable = true; });
    }

    /// <summary>The player has not moved by himself yet.</summary>
    public bool Waits => (since += App.Current.Clock.Delta) >= Task.time;
    float since;
    /// <summary>The picture that shows which way to pull.</summary>
    public string Way => Right ? "guide/scroll-right" : "guide/scroll-left";
    /// <summary>The finger goes to the right, and the view to the left.</summary>
    public bool Right => Task.to < from;

    protected override void Watch()
    {
        float x = App.Current.World.Camera.Position.X;
        if (Task.to < from ? x <= Task.to + Near : x >= Task.to - Near) NextTutorial();
    }
}
