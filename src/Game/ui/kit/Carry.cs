using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game.Ui;

/// <summary>
/// Lets the player carry a thing out of its cell, over somebody or onto a field. Taps still reach the cell, and lists still scroll.
/// <code>cell.Add(new Carry { OnLift = HidePaper, OnOver = Light, OnDrop = at => Give(cell.Id, at) })</code>
/// </summary>
public sealed class Carry : Element
{
    const float Side = 150, Above = 70;

    readonly string picture;
    Picture? thing;

    /// <param name="picture">What hangs under the finger; without one it is that of the cell.</param>
    public Carry(string picture = "")
    {
        this.picture = picture;
        this.Fill();
    }

    public Action? OnLift;
    /// <summary>Told where the thing is now, in the view.</summary>
    public Action<Vector2>? OnOver;
    /// <summary>Told where it was let go. False lets it fly back into its cell.</summary>
    public Func<Vector2, bool>? OnDrop;
    /// <summary>The finger has let go, whatever came of it.</summary>
    public Action? OnEnd;

    public bool Carries => thing != null;
    /// <summary>There is one: a second finger takes nothing more.</summary>
    bool HandIsFree => Above<UIBase>()?.All<Carry>().Any(other => other.Carries) != true;
    static Vector2 PlaceOf(Touch touch) => touch.Position - new Vector2(0, Above);

    protected override void OnTouchDragBegin(Touch touch)
    {
        if (Parent!.Above<Scroll>()?.Takes(touch) == true) return;
        if (!HandIsFree) return;
        string what = picture != "" ? Ink.Icon(picture) : Parent!.Above<Cell>()?.Picture ?? "";
        if (what == "") return;
        thing = new Picture(what).Sized(Side, Side).Around(Place.Centre);
        App.Current.Canvas(CanvasLayer.Message).Add(thing);
        thing.Scale = new(0.7f);
        thing.ScaleTo(1, 0.12f, Motion.Settle);
        OnLift?.Invoke();
        OnTouchDragMove(touch);
    }

    protected override void OnTouchDragMove(Touch touch)
    {
        if (thing == null) return;
        thing.Position = PlaceOf(touch);
        OnOver?.Invoke(thing.Position);
    }

    protected override void OnTouchDragEnd(Touch touch)
    {
        if (thing is not { } carried) return;
        thing = null;
        // Whoever leaves the window with it, or changes to another one, has given it to nobody.
        bool meant = !touch.Lost && View.Seen.Contains(touch.Position.X, touch.Position.Y);
        bool taken = meant && OnDrop?.Invoke(PlaceOf(touch)) == true;
        if (taken) carried.ScaleTo(0, 0.15f).Then(carried.Destroy);
        else carried.MoveTo(InView.MiddleOf(this), 0.2f).Then(carried.Destroy);
        OnEnd?.Invoke();
    }

    /// <summary>What a finger does that carries it there, for whoever has only keys.</summary>
    public void Bring(IEnumerable<Vector2> over)
    {
        if (!HandIsFree) return;
        OnLift?.Invoke();
        Vector2 last = default;
        foreach (var at in over) OnOver?.Invoke(last = at);
        OnDrop?.Invoke(last);
        OnEnd?.Invoke();
    }

    protected override void OnDeactivated() => Vanish();

    /// <summary>It is used up before the finger lets go.</summary>
    public void Vanish()
    {
        if (thing == null) return;
        thing.Destroy();
        thing = null;
        OnEnd?.Invoke();
    }
}
