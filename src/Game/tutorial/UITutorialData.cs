using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// The doing part of a step: it lives until the step is over. What it waits for is its kind, found by name: "Wait" is <see cref="UITutorialDataWait"/>.
/// </summary>
public class UITutorialData : Element
{
    static readonly Dictionary<string, Type> kinds = typeof(UITutorialData).Assembly.GetTypes()
        .Where(t => t.IsAssignableTo(typeof(UITutorialData))).ToDictionary(t => t.Name[nameof(UITutorialData).Length..]);

    float waited;
    bool over;

    internal LessonTask Task { get; private set; } = null!;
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

    /// <summary>The thing can be pointed at.</summary>
    public virtual bool Ready => true;
    /// <summary>So many seconds it may be missing.</summary>
    public virtual float Misses => 3;

    /// <summary>The player has touched the thing.</summary>
    public virtual void Touched() => NextTutorial();
    /// <summary>His finger stays on it.</summary>
    public virtual Action? Held => null;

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
        // Torn down with the game (back to the door), it opens nothing any more.
        if (GameManager.Instance.IsPlaying) LessonDeeds.Do(Task.end);
        Destroy();
    }

    protected override void LateTick()
    {
        if (over || UINetworkWaiting.Shown != null) return;
        // What is still in the hand would fall out of it.
        if (Task.drag.Length > 0 && App.Current.Input.Touches.Any(t => t.Dragging)) return;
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

    /// <summary>What the player does himself may take longer.</summary>
    protected override float Patience => Task.at == "" && Task.drag.Length == 0 ? 60 : float.PositiveInfinity;

    protected override void OnActivated() => this.Listen(Enum.Parse<EnumEvent>(Task.@event), () => { if (++_num >= Task.times) NextTutorial(); });
    public override void Touched() { }
}

/// <summary>Until the thing has been touched so many times, ten if the table does not say.</summary>
public sealed class UITutorialDataCounter : UITutorialData
{
    int _counter;

    public override void Touched() { if (++_counter >= (Task.times > 0 ? Task.times : 10)) NextTutorial(); }
}

/// <summary>Waits for a deed that a code patch has brought, or for a touch.</summary>
public sealed class UITutorialDataPatch : UITutorialData;

/// <summary>Until one of the panels is there, or all are gone.</summary>
public sealed class UITutorialDataWaitUI : UITutorialData
{
    float since;

    IEnumerable<UIBase> Shown => Task.panel.Split(' ').Select(p => UIManager.GetActiveUI(Enum.Parse<UIType>(p))).OfType<UIBase>();

    /// <summary>Whoever taps twice does not buy or make another one behind what he gets.</summary>
    internal bool Holds => !Task.open && (since < Task.time || Shown.All(panel => panel.Leaves));

    protected override float Patience => Task.open ? 12 : float.PositiveInfinity;

    protected override void Watch()
    {
        // What is to go has first to come.
        if ((since += App.Current.Clock.Delta) >= Task.time && Shown.Any() == Task.open) NextTutorial();
    }
}

/// <summary>Until somebody has been greeted who was in a can; the hand is gone as soon as that opens.</summary>
public sealed class UITutorialDataCan : UITutorialData
{
    public override bool Ready => UIStoreCan.Shown?.First<CanStage>()?.IsClosed == true;
    public override void Touched() { }
}

/// <summary>Until the house has a name.</summary>
public sealed class UITutorialDataContract : UITutorialData
{
    protected override void OnActivated()
    {
        if (GameManager.selfGame._nickName == "") UISetUserName.Show(false, CanvasLayer.Network);
    }

    protected override void Watch()
    {
        if (GameManager.selfGame._nickName != "" || UISetUserName.Shown == null) NextTutorial();
    }
}

/// <summary>Until nobody waits with his luggage.</summary>
public sealed class UITutorialDataLodgerCheck : UITutorialData
{
    const string First = "L004";

    static ApartmentData House => GameManager.selfGame.Apartment;

    protected override float Patience => UINewLodger.Shown != null ? float.PositiveInfinity : 12;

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
