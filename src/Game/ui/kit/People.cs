using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>Head and shoulders of a figure: <c>new Face("lodger", "L004")</c>.</summary>
public sealed class Face : Element
{
    /// <summary>Whoever is wider has a larger head, too.</summary>
    const float Common = 400;
    /// <summary>Half the width that a portrait shows, and the least of its usual size at which somebody with long ears is shown.</summary>
    const float Seen = 84, Least = 0.72f;

    FigurePlayer? player;
    Vector2 middle;
    float scale;

    public Face(string figure, params string[] skins) => Show(figure, skins);

    public void Show(string figure, params string[] skins)
    {
        player = App.Current.Figures.Get(figure) is { } data ? new FigurePlayer(data, skins) : null;
        if (player == null) return;
        // Bubbles hang over the middle of the head, so that mark tells where the head is.
        scale = player.Scale * Math.Max(1, player.Data.Width / Common);
        middle = (player.Mark("qipao") ?? default) + new Vector2(0, 92 * scale);
        var head = player.Above(middle);
        float half = Seen * scale;
        Fits = Math.Max(middle.X - head.Left, head.Right - middle.X) <= half;
        if (Fits) return;
        float more = Math.Clamp((middle.Y + half - head.Top) / 2 / half, 1, 1 / Least);
        middle.Y -= half * (more - 1);
        scale *= more;
    }

    /// <summary>Nothing about the head is wider than a portrait.</summary>
    public bool Fits { get; private set; }

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        if (player == null) return;
        float size = Height / 190 / scale;
        canvas.Save();
        canvas.Translate(Width / 2 - middle.X * size, Height / 2 - middle.Y * size);
        canvas.Scale(size);
        player.Draw(canvas, alpha);
        canvas.Restore();
    }
}

/// <summary>
/// A face in a ring; hair may rise above it if it is not wider. <c>new Avatar(new Face("lodger", "L004"))</c>, or a picture: <c>new Avatar("people/avatar-01")</c>.
/// </summary>
public sealed class Avatar : Control
{
    readonly Pane pane;
    readonly Picture frame = new Picture().Fill();

    public Avatar(Element face, Tone? tone = null)
    {
        Tone = tone ?? Pal.Mint;
        Stage.Add(pane = new Pane(this).Fill());
        Stage.Add(frame);
        Face = face;
    }

    public Avatar(string picture = "", Tone? tone = null) : this(new Picture(picture), tone) { }

    public Tone Tone { get; set => Show(ref field, value); }

    /// <summary>A player's own frame in place of the ring: "people/frame-vine".</summary>
    public string Frame { get => frame.Source; set { frame.Source = value; Changed(); } }

    public Element Face
    {
        get;
        set
        {
            if (field == value) return;
            field?.MoveTo(null);
            pane.Add(field = value);
            Follow();
        }
    }

    /// <summary>One of a line, whom the rest of the panel is about.</summary>
    public bool Selected { get; set => Show(ref field, value); }

    protected override Vector2 Natural => new(88);
    protected override float Corner => Height / 2;
    protected override float Reach => Selected ? 9 : base.Reach;

    /// <summary>Radius of the ground on which the face lies.</summary>
    float Ground => Frame == "" ? Width / 2 - 9 : Width * 0.385f;

    protected override void Paint(SKCanvas c)
    {
        float r = Width / 2;
        if (Selected) Ink.Ring(c, Rect, r);
        if (Frame == "")
        {
            Ink.Disc(c, r, r, r, Pal.Ink);
            Ink.Disc(c, r, r, r - 3, Pal.Cream.Light);
        }
        Ink.Disc(c, r, r, Ground, Tone.Light);
    }

    protected override void Follow()
    {
        // Figures reach a little over the ground, portraits fill it, things lie on it with air around.
        float half = Face switch { Picture { Source: var name } => Ground * (name.StartsWith("icons/") ? 0.76f : 1), _ => Ground * 1.2f };
        Face?.Box(Width / 2 - half, Height / 2 - half, 2 * half, 2 * half);
    }

    /// <summary>Cuts portraits round; of figures only what lies below, so that hair may rise over the ring. What would hang out beside it is cut as well.</summary>
    sealed class Pane(Avatar of) : Element
    {
        SKPath? form;
        (float, float, bool) formed;

        protected override void Draw(SKCanvas canvas, float alpha)
        {
            float r = of.Width / 2, k = of.Ground;
            bool round = of.Face is Picture or Face { Fits: false };
            if (form == null || formed != (r, k, round))
            {
                string above = round ? $"A{k} {k} 0 0 1 {r + k} {r}" : $"V{-r}H{r + k}V{r}";
                form?.Dispose();
                form = SKPath.ParseSvgPathData($"M{r - k} {r}{above}A{k} {k} 0 0 1 {r - k} {r}Z");
                formed = (r, k, round);
            }
            canvas.ClipPath(form, antialias: true);
        }
    }
}

/// <summary>One line of a list that leads to a page: face, name, note, and on the right what else is added.</summary>
public class ListRow : Control
{
    readonly Row right = new Row(12).Pin(Place.Right, -56);

    public ListRow() => Stage.Add(right);
    public ListRow(Element? face, string name, string note = "", Action? tapped = null) : this() => (Face, Text, Note, Tapped) = (face, name, note, tapped);

    /// <summary>An avatar, cell or picture at the left end.</summary>
    public Element? Face
    {
        get;
        set
        {
            if (field == value) return;
            field?.MoveTo(null);
            field = value;
            if (value != null) Stage.Add(value.Pin(Place.Left, 20).Sized(88, 88));
            Changed();
        }
    }

    public string Text { get; set => Show(ref field, value); } = "";
    public string Note { get; set => Show(ref field, value); } = "";
    /// <summary>The arrow, where a tap opens a page.</summary>
    public bool Arrow { get; set => Show(ref field, value); } = true;

    public override string Says => Text;
    protected override Vector2 Natural => new(0, 112);

    /// <summary>One value or one small button, never both.</summary>
    public new void Add(Node part) => right.Add(part);

    protected override void Paint(SKCanvas c)
    {
        var r = Lift(c, 24);
        Ink.Fill(c, r, 24, Pal.Mix(Pal.Cream.Light, Pal.Sand.Light, Sunk));
        Ink.Rim(c, r, 24, Pal.Ink);
        float x = Face == null ? 28 : 128, room = r.Width - x - 56 - right.Width - 16;
        Ink.Fitted(c, Text, x, r.MidY - (Note == "" ? 0 : 20), Ink.Body, room, Pal.Ink, true);
        Ink.Fitted(c, Note, x, r.MidY + 22, Ink.Note, room, Pal.Muted);
        if (Arrow) Ink.Sign(c, "M35 15L70 50L35 85", Ink.Around(r.Right - 30, r.MidY, 28, 28), Pal.Muted, 14);
    }
}
