using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>
/// A page as large as the view; it comes from the right, and in a wide window it stays there: the house makes room and goes on beside it.
/// Its own ground, the way back, its name, and on the right what is added to <see cref="Head"/>.
/// Parts below the head lie below each other, 24 from the edges.
/// <code>new Page("街角小店") { (_tabs = new Tabs("日用", "家具")), (_list = …) }</code>
/// </summary>
public class Page : Element, IEntrance, IExplained
{
    const float HeadHeight = 136;
    /// <summary>Buttons in this part of the page belong to its lower edge.</summary>
    const float Feet = 300;
    readonly Column body;
    readonly Row head = new Row(16).Pin(Place.TopRight, -24, 44);
    readonly Label name;
    readonly Round back;
    readonly Plaque? plaque;
    readonly Desk desk;
    readonly SidePaper paper = new();
    Round? mark;
    Tween? coming;
    double since;

    /// <param name="ground">A picture that fills the page; the name then stands on paper.</param>
    /// <param name="awning">The colour of a shop, whose awning hangs over the goods.</param>
    /// <param name="goesOn">There is no desk: the ground is repeated on all sides, or what is added shows what lies round the page.</param>
    /// <param name="topic">What lies on the desk; see <see cref="Desk.Topic"/>.</param>
    public Page(string title, Picture? ground = null, Tone? awning = null, bool goesOn = false, string topic = "")
    {
        this.Fill();
        base.Add(desk = new Desk(ground, goesOn) { Topic = topic });
        if (ground != null)
        {
            ground.Fit = Fit.Cover;
            base.Add(ground.Fill());
        }
        if (awning != null) base.Add(new Awning(awning).Sized(View.Width, 232));
        base.Add(body = new Column(24) { Below = 24 }.Fill(24, awning != null ? 256 : HeadHeight + 16, 24, 24));
        if (ground != null && title != "") base.Add(plaque = new Plaque(title).At(140, 34));
        name = new Label(ground == null ? title : "", Ink.Title, true);
        base.Add(awning == null ? name.Pin(Place.Top, 0, 76).Around(Place.Centre) : name.Around(Place.Left).At(142, 74));
        // Rose is too pale for it.
        if (awning != null && awning != Pal.Rose) name.Colour = Pal.Cream.Light;
        base.Add(back = Round.ToLeave(Close));
        base.Add(head);
    }

    public Page(string title, string ground, bool goesOn = false) : this(title, new Picture(ground), goesOn: goesOn) { }

    public string Title { get => name.Text; set => name.Text = value; }
    public bool LiesOnDesk => !desk.IsPlace;
    /// <summary>Purses, a page number, round buttons.</summary>
    public Row Head => head;
    public Action? OnClose;
    /// <summary>Hears first of a touch beside the page; true when the page stays.</summary>
    public Func<Vector2, bool>? Beside { get; init; }
    /// <summary>The question mark hangs below the head: before it somebody is to be seen.</summary>
    public bool HelpBelow { get; init; }

    public void Take(Round mark)
    {
        if (HelpBelow) { base.Add(this.mark = mark.Pin(Place.TopRight, -24, 128).Sized(72, 72)); return; }
        head.Add(mark.Sized(72, 72));
        mark.ToBack();
        head.ToFront();
    }

    public new void Add(Node part)
    {
        if (part is Element placed && (placed.Position != default || placed.AnchorMax != default)) base.Add(placed);
        else body.Add(part);
    }

    public void Close()
    {
        if (OnClose != null) OnClose();
        else if (Above<UIBase>() is { } panel) panel.Close();
        else Leave(Destroy);
    }

    protected override bool Opaque => !IsAside;
    protected override float Claims => IsAside ? Math.Clamp(View.Seen.Right - Position.X, 0, View.Width) : 0;
    protected override float Spill => IsAside ? View.Seen.Width : 0;
    // Nothing lies under the desk.
    protected override int Rooted => 1;

    /// <summary>From square windows on there is room for something beside a page.</summary>
    internal static bool HasRoom => View.Seen.Width >= View.Height;
    /// <summary>A page that shows a place has its own surroundings.</summary>
    bool IsAside => LiesOnDesk && HasRoom;
    internal float Home => IsAside ? View.Seen.Right - View.Width : 0;
    static float Away => Math.Max(View.Seen.Width, View.Seen.Right);

    /// <summary>The page over which something has opened, also that of its own panel.</summary>
    internal static Page? Under(Element over)
    {
        if (over.Above<Canvas>() is not { } canvas) return null;
        Node panel = over;
        while (panel.Parent != canvas) panel = panel.Parent!;
        for (var layer = canvas.Order; layer >= CanvasLayer.Normal; layer--)
        {
            var panels = App.Current.Canvas(layer).Children;
            for (int i = layer == canvas.Order ? panel.Index : panels.Count - 1; i >= 0; i--)
                if (panels[i].Active && panels[i].First<Page>() is { Touchable: true } page) return page;
        }
        return null;
    }

    protected override void OnActivated()
    {
        OnBack(back.Tap);
        this.KillTweens();
        (Touchable, Alpha, Position.X) = (true, 1, Home);
        since = App.Current.Clock.Unscaled;
        desk.IsBare = IsAside;
        Spread();
        if (Motion.Less) { coming = Motion.FadeIn(this, 0); return; }
        Position.X = Away;
        coming = this.MoveToX(Home, 0.26f, Ease.OutCubic);
    }

    protected override void Arrive() => coming?.Finish();

    /// <summary>Of a place the window shows more: the way back and what hangs in the head lie in its corners.</summary>
    void Spread()
    {
        if (LiesOnDesk) return;
        var seen = View.Seen;
        back.Position.X = seen.Left + 28;
        plaque?.Position.X = seen.Left + 140;
        head.Position.X = seen.Right - View.Width - 24;
        mark?.Position.X = seen.Right - View.Width - 24;
    }

    protected override void LateTick()
    {
        desk.IsBare = IsAside;
        Spread();
        // The window may have been pulled.
        if (Touchable && coming is not { Running: true }) Position.X = Home;
    }

    /// <summary>There the house can be seen, and looked round in.</summary>
    internal bool LeavesFree(Vector2 at) => IsAside && at.X < Position.X;

    /// <summary>A touch of the house leads back to it.</summary>
    protected override void OnTouchClick(Touch touch)
    {
        if (LeavesFree(touch.Position) && !touch.EndsWriting && App.Current.Clock.Unscaled - since > Veil.Settles && Beside?.Invoke(touch.Position) != true) back.Tap();
    }

    protected override void Draw(SKCanvas canvas, float alpha) { if (IsAside) paper.Draw(canvas, alpha); }

    /// <summary>The edge of the paper lies over what a part of the page draws beside it.</summary>
    protected override void DrawOver(SKCanvas canvas, float alpha) { if (IsAside) paper.DrawEdge(canvas, alpha); }

    public float Middle => View.Width / 2 + Home;

    /// <summary>At the foot of the picture where a sheet lies below it, otherwise over the buttons and the sign at the lower edge.</summary>
    public float MessageAt(float high)
    {
        // Without a picture there are chips.
        if (First<Sheet>() is { Active: true } sheet && sheet.ScreenRect.Top - high - 16 is var above && above > HeadHeight + 100) return above;
        float foot = Height - 24;
        foreach (var part in All<Element>())
            if (part is Control or Plaque && part.ScreenRect is var at && at.Top > Height - Feet && part.Above<Scroll>() == null) foot = Math.Min(foot, at.Top);
        return foot - high - 16;
    }

    public void Leave(Action done)
    {
        Touchable = false;
        coming?.Kill();
        var going = Motion.Less ? Motion.FadeOut(this, 0) : this.MoveToX(Away, 0.2f, Ease.InQuad);
        going.Then(done);
    }
}

/// <summary>What stands at the right of a wide window: its edge, and the shadow that it throws on the house.</summary>
sealed class SidePaper
{
    const float Edge = 18, Shade = 90;

    readonly SKPaint paint = new(), shade = new()
    {
        Shader = SKShader.CreateLinearGradient(new(-Edge - Shade, 0), new(-Edge, 0), [Pal.Ink.WithAlpha(0), Pal.Ink.WithAlpha(24), Pal.Ink.WithAlpha(90)], [0, 0.6f, 1], SKShaderTileMode.Clamp)
    };

    public void Draw(SKCanvas canvas, float alpha)
    {
        shade.Color = SKColors.White.WithAlpha((byte)(255 * alpha));
        canvas.DrawRect(-Edge - Shade, 0, Shade, View.Height, shade);
        Lie(canvas, 0, View.Width, Pal.Cream.Base, alpha);
    }

    public void DrawEdge(SKCanvas canvas, float alpha)
    {
        Lie(canvas, -Edge, Edge, Pal.Sand.Dark, alpha);
        Lie(canvas, 4 - Edge, Edge - 4, Pal.Sand.Base, alpha);
    }

    void Lie(SKCanvas canvas, float x, float width, SKColor colour, float alpha)
    {
        paint.Color = colour.WithAlpha((byte)(255 * alpha));
        canvas.DrawRect(x, 0, width, View.Height, paint);
    }
}

/// <summary>The head of a shop.</summary>
sealed class Awning(Tone tone) : Part
{
    protected override float Spill => 4;

    protected override void Paint(SKCanvas c)
    {
        Ink.Fill(c, new(-4, -4, Width + 4, 150), 0, tone.Base);
        for (int i = 0; i < 12; i++)
        {
            float x = i * 90;
            var (face, edge) = i % 2 == 0 ? (tone.Light, tone.Base) : (Pal.Cream.Base, Pal.Sand.Dark);
            Ink.Shape(c, $"M{x} 140H{x + 90}V196A45 36 0 0 1 {x} 196Z", face);
            Ink.Shape(c, $"M{x} 196A45 36 0 0 0 {x + 90} 196V188A45 36 0 0 1 {x} 188Z", edge);
        }
    }
}

/// <summary>The name of a place on a pill of paper, for pages that are pictures.</summary>
public sealed class Plaque(string text) : Part
{
    public string Text { get; set => Show(ref field, value); } = text;

    public override string Says => Text;
    protected override Vector2 Natural => new(Ink.Width(Text, Ink.Title - 2, true) + 76, 84);
    protected override float Spill => Ink.Reach(6);

    protected override void Paint(SKCanvas c)
    {
        Ink.Shadow(c, Rect, 42, 6);
        Ink.Fill(c, Rect, 42, Pal.Cream.Base);
        Ink.Text(c, Text, Width / 2, Height / 2, Ink.Title - 2, Pal.Ink, true, SKTextAlign.Center);
    }
}

/// <summary>Paper that rises from below over a scene: the scene shows, the paper acts. <c>new Sheet(1240) { … }</c></summary>
public sealed class Sheet : Element
{
    readonly Column body;
    readonly SKPaint ground = new();

    /// <param name="top">Where it begins, from the upper edge of the view.</param>
    public Sheet(float top, float gap = 24)
    {
        this.Fill(0, top);
        TakesTouch = true;
        base.Add(new Paper().Fill());
        base.Add(body = new Column(gap) { Below = 46 }.Fill(46, 40, 46, 46));
    }

    public new void Add(Node part)
    {
        if (part is Element placed && (placed.Position != default || placed.AnchorMax != default)) base.Add(placed);
        else body.Add(part);
    }

    /// <summary>Before a scene the paper goes on to the lower edge of a tall window; a page ends where the desk begins.</summary>
    float Below => Above<Page>() is { LiesOnDesk: true } ? 0 : View.Seen.Bottom - View.Height;

    protected override bool Covers(Vector2 point) => point.X >= 0 && point.X < Width && point.Y >= 0 && point.Y < Height + Below;

    protected override void DrawOver(SKCanvas canvas, float alpha)
    {
        if (Below <= 0) return;
        ground.Color = Pal.Cream.Base.WithAlpha((byte)(255 * alpha));
        canvas.DrawRect(0, Height + 8, Width, Below, ground);
    }

    sealed class Paper : Part
    {
        protected override float Spill => 24;

        protected override void Paint(SKCanvas c)
        {
            var r = Rect;
            r.Bottom += 60;
            Ink.Shadow(c, r, 48, 6);
            Ink.Fill(c, r, 48, Pal.Sand.Base);
            r.Top += 10;
            Ink.Fill(c, r, 42, Pal.Cream.Base);
        }
    }
}
