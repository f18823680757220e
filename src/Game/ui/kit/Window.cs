using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>
/// A sheet of paper over the house, with ribbon and close button; it comes and goes by itself. Its parts lie below each other;
/// those placed by hand count from the upper left of the frame.
/// <code>
/// new Window("背包") { (_tabs = new Tabs("道具", "家具")), (_list = new GridView&lt;UIProp&gt;(5)) }
/// </code>
/// Without a height it is as high as its parts need, or full where a list fills it.
/// </summary>
public class Window : Overlay, IExplained
{
    readonly Frame frame;
    readonly Ribbon ribbon;
    readonly Round close;

    public Window(string title, float width = 1016, float height = 0, float top = 0, float gap = 24)
    {
        bool wide = width > 1000;
        Veil.Tapped = () => { if (Closes) GoAway(); };
        base.Add(frame = new Frame(new Column(gap), width, height, top) { Above = wide ? 92 : 108, Below = 58, Side = wide ? 46 : 56, OverPage = true });
        frame.Add(ribbon = new Ribbon(title).Pin(Place.Top, 0, 6).Around(Place.Centre));
        frame.Add(close = new Round(Sign.Close, Close, Pal.Coral) { Name = "close", Sound = "back" }.Pin(Place.TopRight, wide ? -38 : -30, 28).Around(Place.Centre));
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        // Larger panels stand for themselves.
        if (this is not Dialog && Above<UIBase>() != null) return;
        bool open = true;
        AtEnd(() => open = false);
        UIBase.Asks(() => { if (open) Close(); });
    }

    public string Title { get => ribbon.Text; set => ribbon.Text = value; }
    public override bool Closes { get => close.Active; set => close.Active = value; }
    /// <summary>What the question mark in the other corner does; without it there is none.</summary>
    public Action Help { set => Take(new Round("signs/help", value) { Name = "help" }); }
    public void Take(Round mark) => frame.Add(mark.Pin(Place.TopLeft, frame.Width > 1000 ? 38 : 30, 28).Around(Place.Centre));
    protected override Element Front => frame;
    protected override void GoAway() => close.Tap();

    public new void Add(Node part) => frame.Take(part);
}

/// <summary>
/// A smaller window that ends in its buttons, side by side; the acting one comes last.
/// <code>new Dialog("买一些", new Button("再想想", Close), new Button("购买", OnBuy, Kind.Main)) { … }</code>
/// </summary>
public class Dialog : Window
{
    readonly Row actions = new(24, equal: true);

    public Dialog(string title, params Button[] buttons) : base(title, 940)
    {
        foreach (var button in buttons) actions.Add(button.Sized(0, 112));
        base.Add(actions);
    }

    public new void Add(Node part)
    {
        base.Add(part);
        actions.ToFront();
    }
}

/// <summary>Paper on a sand mat, as high as what lies on it.</summary>
public sealed class Frame : Painted
{
    /// <summary>What stays free above and below.</summary>
    const float Free = 178;
    /// <summary>Above it is room for a message.</summary>
    const float Highest = 130;
    /// <summary>What it shows has come by then.</summary>
    const float Settles = 0.5f;

    readonly Column body;
    readonly float height, top;
    float shorter, begins;
    double since;
    Page? page;
    public float Above, Below, Side;
    /// <summary>What a page asks is asked over it, also where it stands at the side.</summary>
    public bool OverPage { get; init; }

    public Frame(Column body, float width, float height = 0, float top = 0)
    {
        (this.body, this.height, this.top) = (body, height, top);
        AnchorMin = AnchorMax = new(0.5f, 0);
        Pivot = Place.Centre;
        SizeDelta = new(width, height);
        TakesTouch = true;
        Add(body);
    }

    public void Take(Node part)
    {
        if (part is Element placed && (placed.Position != default || placed.AnchorMax != default)) Add(placed);
        else body.Add(part);
    }

    /// <summary>Makes room for the parts; without a height of its own it follows them.</summary>
    public void Arrange()
    {
        float room = Parent is Element e ? e.Height : View.Height, tallest = room - Free;
        body.Position = new(Side, Above);
        body.Below = Below - 32;
        body.SizeDelta = new(Width - 2 * Side, 0);
        if (height == 0)
        {
            body.Arrange();
            Height = body.Fills ? tallest : Math.Min(tallest, Above + body.Height + Below);
        }
        else Height = height;
        ArrangeBody();
        shorter = Shorter(Height);
        if (shorter > 0)
        {
            Height -= shorter;
            ArrangeBody();
        }
        // A little above the middle looks like the middle. While a list changes the tabs stay where they are, as long as there is room below.
        if (!body.Fills || App.Current.Clock.Unscaled - since < Settles) begins = Math.Max(Highest, (room - Height) * 0.45f);
        else begins = Math.Min(begins, room - Height - Free + Highest);
        Position.Y = (top > 0 ? top : begins) + Height / 2;
    }

    void ArrangeBody()
    {
        body.SizeDelta = new(Width - 2 * Side, Height - Above - Below);
        body.Arrange();
    }

    /// <summary>A few rows need less paper.</summary>
    float Shorter(float full) => Math.Max(0, body.Blank + full - Height - Foot.Kept);

    float Middle => page is { IsActive: true, Touchable: true } ? page.Home : 0;

    protected override void OnActivated()
    {
        since = App.Current.Clock.Unscaled;
        page = OverPage ? Page.Under(this) : null;
        Position.X = Middle;
        Arrange();
    }

    protected override void LateTick()
    {
        if (Position.X != Middle && Parent is Element { Touchable: true }) Position.X = Motion.Nearer(Position.X, Middle);
        if (body.Moved() || Math.Abs(Shorter(Height + shorter) - shorter) > 1) Arrange();
    }

    protected override float Spill => Ink.Reach(18);

    protected override void Paint(SKCanvas c)
    {
        var r = Rect;
        Ink.Shadow(c, r, 44, 18);
        Ink.Fill(c, r, 44, Pal.Sand.Dark);
        Ink.Fill(c, new(r.Left, r.Top, r.Right, r.Bottom - 10), 44, Pal.Sand.Base);
        Ink.Fill(c, new(r.Left + 14, r.Top + 14, r.Right - 14, r.Bottom - 24), 32, Pal.Cream.Base);
    }
}

/// <summary>A sewn cloth ribbon with the title of a window.</summary>
public sealed class Ribbon(string text, Tone? tone = null) : Part
{
    /// <summary>Somebody's own words may be longer; between the round buttons of a window there is no more room.</summary>
    const float Longest = 600;

    public string Text { get; set => Show(ref field, value); } = text;

    public override string Says => Text;
    protected override System.Numerics.Vector2 Natural => new(Math.Clamp(Ink.Width(Text, Ink.Title, true), 188, Longest) + 112, 84);
    protected override float Spill => 48;

    protected override void Paint(SKCanvas c)
    {
        tone ??= Pal.Brick;
        float w = Width, h = Height;
        foreach (var (x, side) in new[] { (0f, -1f), (w, 1f) })
        {
            Ink.Shape(c, $"M{x - side * 30} 16H{x + side * 46}L{x + side * 26} {h / 2 + 16}L{x + side * 46} {h + 16}H{x - side * 30}Z", tone.Base);
            Ink.Shape(c, $"M{x} {h}H{x - side * 30}V{h + 16}Z", tone.Dark);
        }
        Ink.Fill(c, Rect, 10, tone.Dark);
        Ink.Fill(c, new(0, 0, w, h - 5), 10, tone.Base);
        Ink.Stroke(c, $"M16 10H{w - 16}M16 {h - 14}H{w - 16}", tone.Light, 2.5f, 10, 9);
        Ink.Fitted(c, Text, w / 2, h / 2 - 2, Ink.Title, Longest, Pal.Cream.Light, true, SKTextAlign.Center);
    }
}
