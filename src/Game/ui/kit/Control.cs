using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>
/// What can be pressed. Under the mouse it rises and throws a shadow, under the finger its top sinks.
/// It says why it cannot be used: <c>_buy.Why = enough ? null : "香蕉不足";</c>
/// </summary>
public abstract class Control : Pressable
{
    readonly Face face;
    Tween? sinking, rising;
    Badge? badge;
    Vector2 natural, measuredFor;
    bool measured;

    /// <param name="shrinks">Becomes a little smaller under the finger, with all that is on the stage, where others sink.</param>
    protected Control(bool shrinks = false)
    {
        Stage = this;
        if (shrinks) Add(Stage = new Element().Fill().Around(Place.Centre));
        Stage.Add(face = new Face(this).Fill());
    }

    /// <summary>Carries what moves with the finger.</summary>
    protected Element Stage { get; }

    /// <summary>Why it cannot be used now, told when it is touched; null while it can.</summary>
    public string? Why { get; set { field = value; Renew(); } }
    public override bool Usable => Enabled && Why == null;

    /// <summary>A red dot at the corner: something waits behind it.</summary>
    public bool Dot { get => Badge == ""; set => Badge = value ? "" : null; }

    /// <summary>A badge at the corner with a number or word; null shows none.</summary>
    public string? Badge
    {
        get => badge is { Active: true } ? badge.Text : null;
        set
        {
            if (badge == null && value == null) return;
            if (badge == null) Stage.Add(badge = new Badge());
            badge.Pin(Place.TopRight, BadgeAt.X, BadgeAt.Y).Around(Place.Centre);
            badge.Active = value != null;
            badge.Text = value ?? "";
        }
    }

    /// <summary>Shown when the mouse rests here for a moment: a name, and more about it.</summary>
    public (string Title, string Text)? Tip;

    // ---- size and look ----------------------------------------------------------------------

    /// <summary>What the contents need; 0 where there is no length of its own.</summary>
    protected virtual Vector2 Natural => default;
    /// <summary>The sides that were set, 0 for the others.</summary>
    protected Vector2 Given => base.Size;

    public override Vector2 Size
    {
        get
        {
            var given = base.Size;
            if (given is { X: > 0, Y: > 0 }) return given;
            if (!measured || measuredFor != given) (natural, measuredFor, measured) = (Natural, given, true);
            return new(given.X > 0 ? given.X : natural.X, given.Y > 0 ? given.Y : natural.Y);
        }
        set => base.Size = value;
    }

    protected abstract void Paint(SKCanvas c);
    /// <summary>How far the face reaches over the rectangle.</summary>
    protected virtual float Reach => Risen > 0 ? 4 + Ink.Reach(8) : 4;

    protected void Changed()
    {
        measured = false;
        face.Repaint();
        Follow();
    }

    /// <summary>For properties: <c>set => Show(ref field, value);</c></summary>
    protected void Show<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Changed();
    }

    sealed class Face(Control of) : Painted
    {
        protected override float Spill => of.Reach;
        protected override void Paint(SKCanvas c)
        {
            of.Paint(c);
            of.Follow();
        }
    }

    /// <summary>The middle of the badge, from the upper right corner.</summary>
    protected virtual Vector2 BadgeAt => new(-8, 8);

    // ---- movement ---------------------------------------------------------------------------

    /// <summary>0 at rest, 1 pressed.</summary>
    protected float Sunk { get; private set; }
    /// <summary>0 at rest, 1 under the mouse.</summary>
    protected float Risen { get; private set; }
    /// <summary>How much a word or picture on the face moves with it.</summary>
    protected float Shift => Usable ? -3 + 7 * Sunk - 4 * Risen : 0;

    /// <summary>The face has moved or changed; what lies on it follows.</summary>
    protected virtual void Follow() { }

    /// <summary>The body under the mouse: a little higher, with its shadow.</summary>
    protected SKRect Lift(SKCanvas c, float radius)
    {
        var r = Rect;
        if (Risen == 0) return r;
        Ink.Shadow(c, r, radius, 8, Risen);
        r.Offset(0, -4 * Risen);
        return r;
    }

    void Move(ref Tween? tween, float from, float to, float seconds, Action<float> set)
    {
        tween?.Kill();
        // Whoever stops the button on its way does not mean how far it is pressed.
        if (from != to) tween = Tween.Number(face, from, to, seconds, v => { set(v); Pose(); }).Unscaled();
    }

    void Pose()
    {
        if (Stage == this) { face.Repaint(); Follow(); return; }
        Stage.Scale = new(1 - 0.04f * Sunk);
        Stage.Position.Y = -4 * Risen;
    }

    // ---- touch ------------------------------------------------------------------------------

    bool Acts => Tapped != null || WentDown != null || Why != null || Held != null;

    /// <summary>What only has something to tell leaves touches to what it lies on: a cell on a card.</summary>
    Control? Behind => Acts ? null : Parent?.Above<Control>();

    /// <summary>What has neither lets them through altogether: a face on a row.</summary>
    protected virtual bool Reacts => Acts || Tip != null;
    protected override bool Covers(Vector2 point) => Reacts && base.Covers(point);
    /// <summary>Small parts are easier to hit than they look.</summary>
    protected override float TouchMargin => Math.Clamp((84 - Height) / 2, 0, 8);

    protected override void OnTouchDown(Touch touch)
    {
        Behind?.OnTouchDown(touch);
        base.OnTouchDown(touch);
    }

    protected override void OnTouchUp(Touch touch)
    {
        Behind?.OnTouchUp(touch);
        base.OnTouchUp(touch);
    }

    protected override void OnTouchClick(Touch touch)
    {
        if (Behind is { } below) below.OnTouchClick(touch);
        else base.OnTouchClick(touch);
    }

    protected override void OnTouchEnter(Touch touch)
    {
        Behind?.OnTouchEnter(touch);
        base.OnTouchEnter(touch);
        if (Tip != null) Call(ShowTip, 0.4f);
    }

    protected override void OnTouchExit(Touch touch)
    {
        Behind?.OnTouchExit(touch);
        base.OnTouchExit(touch);
        HideTip();
    }

    protected override void OnState(PressState state)
    {
        bool pressed = Acts && state == PressState.Pressed;
        Move(ref sinking, Sunk, pressed ? 1 : 0, pressed ? 0.06f : 0.12f, v => Sunk = v);
        Move(ref rising, Risen, Acts && state == PressState.Hover ? 1 : 0, pressed ? 0.06f : 0.1f, v => Risen = v);
        Changed();
    }

    void ShowTip() { if (IsActive && Tip is var (title, text)) Tooltip.Show(this, title, text); }

    void HideTip()
    {
        if (Tip == null) return;
        App.Current.Clock.Cancel(this, ShowTip);
        Tooltip.Hide();
    }

    /// <summary>What has just come under the finger was not meant.</summary>
    protected override bool TakesSecond(bool both) => both && base.TakesSecond(both);

    // ---- what comes of it -------------------------------------------------------------------

    /// <summary>The effect that a tap plays; empty for none.</summary>
    public string Sound { get; set; } = "click";

    protected override void OnTap()
    {
        if (!Acts) { ShowTip(); return; }
        HideTip();
        if (Sound != "") AudioManager.PlaySmall(Sound);
        base.OnTap();
    }

    protected override void OnRefused()
    {
        if (Why is { Length: > 0 }) UIManager.Refuse(Why);
    }

    // ---- keyboard ---------------------------------------------------------------------------

    /// <summary>It answers "what now?" in its panel.</summary>
    protected virtual bool Leads => false;

    /// <summary>Enter presses the one honey button of a panel, where it could be touched.</summary>
    /// <returns>False where there is none, or several.</returns>
    internal static bool PressMain(Element panel)
    {
        if (panel.All<Control>().Where(c => c is { Leads: true, Usable: true }).ToList() is not [var only]) return false;
        only.Press();
        return true;
    }

    protected virtual float Corner => Math.Min(Height, 112) * 0.36f;
    protected override bool TakesKeys => Tapped != null;

    protected override void DrawOver(SKCanvas canvas, float alpha) { if (HasKeys) Encircle(canvas, Rect, Corner); }

    internal static void Encircle(SKCanvas canvas, SKRect at, float corner)
    {
        Ink.Rim(canvas, at.Grown(7), corner + 7, Pal.Ink, 2.5f);
        Ink.Rim(canvas, at.Grown(4), corner + 4, Pal.Honey.Base, 5);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        sinking?.Kill();
        rising?.Kill();
        (Sunk, Risen) = (0, 0);
        Pose();
        Changed();
    }
}
