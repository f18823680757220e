using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A sheet of letter paper over the house, with the words on its lines. What is added counts from its upper left.</summary>
sealed class LetterPaper : Overlay
{
    /// <summary>From line to line, as they are printed on the paper.</summary>
    const float Line = 81, FirstLine = 423, Side = 116, Wide = 740, FontSize = 34;
    /// <summary>Characters in a second.</summary>
    const float Pen = 45;

    readonly Element front = new Element { TakesTouch = true }.Sized(972, 1728).Pin(Place.Centre);
    readonly Label title = new("", 52, true) { Cuts = true, Least = Ink.Body };
    readonly Label text = new("", FontSize) { Wrap = true, Step = Line / FontSize, Align = Place.TopLeft };
    readonly Label sender = new("", Ink.Body, true) { Colour = Pal.Muted, Align = Place.Right, Cuts = true };
    readonly Scroll words = new();
    readonly ScrollBar bar;
    readonly Plain plain = new();
    float written = int.MaxValue;
    readonly FigureView pigeon = new("visitor-bird", CfgNPC.Pigeon) { Flip = true };
    readonly Envelope cover = new() { Active = false };
    readonly Round close;

    public LetterPaper()
    {
        Veil.Tapped = GoAway;
        base.Add(front);
        base.Add(cover);
        cover.Opened = Unfold;
        front.Add(new Sheet { new Picture("post/letter-sheet") { Fit = Fit.Cover }.Fill() }.Fill());
        front.Add(pigeon.Box(117, 1319, 360, 290));
        front.Add(plain);
        front.Add(title.Box(Side, 310, Wide, 70));
        front.Add(words);
        words.Add(text);
        words.Add(sender);
        front.Add(bar = new ScrollBar(words));
        front.Add(close = new Round(Sign.Close, Close, Pal.Coral) { Name = "close", Sound = "back" }.Pin(Place.TopRight, -26, 16).Around(Place.Centre));
    }

    protected override Element Front => front;
    protected override void GoAway() => close.Tap();
    public new void Add(Node part) => front.Add(part);

    /// <param name="sender">Null for a sheet without an envelope.</param>
    public void Enclose(CfgLodger? sender)
    {
        (front.Active, cover.Active) = (sender == null, sender != null);
        if (sender != null) cover.Close(sender);
    }

    void Unfold()
    {
        front.Active = true;
        written = Motion.Less ? int.MaxValue : 0;
        ComeAgain();
    }

    /// <summary>The lines of a letter that has just been opened write themselves; a touch shows all of them.</summary>
    protected override void Tick()
    {
        base.Tick();
        if (written < text.Text.Length) written = App.Current.Input.WentDown ? int.MaxValue : written + App.Current.Clock.Delta * Pen;
        text.Characters = written < text.Text.Length ? (int)written : int.MaxValue;
        sender.Active = text.Characters == int.MaxValue;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        pigeon.Player?.Play(0, "daiji");
    }

    /// <summary>Whoever does not wait for the pigeon reads the next letter in peace.</summary>
    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        App.Current.Clock.Cancel(this);
    }

    /// <summary>The pigeon salutes and flies off.</summary>
    public void Thank(Action done)
    {
        pigeon.ToFront();
        pigeon.Player?.Play(0, "jingli", loop: false);
        Call(() => pigeon.Player?.Play(0, "feizou", loop: false), 0.7f);
        Call(done, Motion.Less ? 0 : 1.7f);
    }

    /// <param name="lines">So many can be seen at once; below them the paper is plain.</param>
    public void Write(string title, string text, string sender, int lines)
    {
        (this.title.Text, this.text.Text, this.sender.Text, written) = (title, text, sender, int.MaxValue);
        float end = Math.Max(lines - 1, MathF.Round(this.text.HeightFor(Wide) / Line)) * Line;
        this.text.Box(0, 0, Wide, end);
        this.sender.Box(0, end, Wide, Line);
        words.Box(Side, FirstLine + 12, Wide, lines * Line);
        bar.Box(Side + Wide + 12, FirstLine + 12, 8, lines * Line - 12);
        words.Content.Size = new(Wide, end + Line);
        words.Offset = default;
        plain.Box(80, FirstLine + lines * Line + 8, 812, 1290 - FirstLine - lines * Line);
    }

    /// <summary>Its picture has round corners.</summary>
    sealed class Sheet : Element
    {
        protected override void Draw(SKCanvas canvas, float alpha)
        {
            using var edge = new SKRoundRect(Rect, 24);
            canvas.ClipRoundRect(edge, SKClipOperation.Intersect, true);
            // The words never lie on what is behind the letter, not even while its picture is being made.
            canvas.DrawColor(Pal.Cream.Light.WithAlpha((byte)(255 * alpha)), SKBlendMode.SrcOver);
        }
    }

    /// <summary>Paper without lines.</summary>
    sealed class Plain : Part
    {
        protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, 0, Pal.Cream.Light);
    }
}
