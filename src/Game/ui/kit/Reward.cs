using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>A band of light across the view with what was won; a touch anywhere takes it. Panels ask for one with <see cref="UIManager.ShowReward(string, int, Action?)"/>.</summary>
public sealed class Reward : Overlay
{
    const int Line = 4;
    /// <summary>So many lines, and a part of the next one, which shows that there are more. A crown needs room, too.</summary>
    const float Most = 4.4f, MostCrowned = 2.4f;
    const float Side = 196, Step = 228, Pitch = 270;

    readonly Element band;
    readonly Shine shine;
    readonly List<Cell> cells;
    readonly List<Label> names = [];
    readonly Element? crown;
    readonly Prelude? prelude;
    readonly Button take;

    /// <param name="extra">One thing more, found on the way, and what is said of it.</param>
    /// <param name="crown">Above it all, where there is more to celebrate than the things.</param>
    /// <param name="prelude">Comes first; the things lie at its feet.</param>
    public Reward(string title, IReadOnlyList<Cell> things, (Cell Thing, string Words)? extra = null, Element? crown = null, Prelude? prelude = null)
    {
        if (prelude != null) Add(this.prelude = prelude);
        int lines = (things.Count + Line - 1) / Line;
        float room = Math.Min(lines, crown == null ? Most : MostCrowned) * Pitch, y = 104 + room;
        float high = y + (extra == null ? 0 : 220) + 178;
        Add(band = new Element { AnchorMin = new(0, 0.5f), AnchorMax = new(1, 0.5f), Pivot = Place.Centre, SizeDelta = new(0, high) });
        band.Add(shine = new Shine().Fill());
        var place = new Scroll().Pin(Place.Top, 0, 88).Sized(View.Width, room + 16);
        place.Content.Size = new(View.Width, lines * Pitch + 16);
        band.Add(place);
        cells = [.. things];
        for (int i = 0; i < cells.Count; i++)
        {
            int line = i / Line, inLine = Math.Min(Line, cells.Count - line * Line);
            float x = (i % Line - (inLine - 1) / 2f) * Step, top = 28 + line * Pitch;
            place.Add(cells[i].Sized(Side, Side).Pin(Place.Top, x, top));
            names.Add(new Label(cells[i].Tip?.Title ?? "", Ink.Note, true) { Align = Place.Centre, Cuts = true }.Sized(Step - 12, 44).Pin(Place.Top, x, top + Side + 10));
            place.Add(names[i]);
        }
        if (extra is var (thing, words))
        {
            cells.Add(thing);
            band.Add(new Found(thing, words).Sized(580, 176).Pin(Place.Top, 0, y + 20));
        }
        take = new Button("收下", Close, Kind.Main).Sized(420, 112).Pin(Place.Bottom, 0, -38);
        band.Add(take);
        band.Add(new Ribbon(title).Pin(Place.Top, 0, 6).Around(Place.Centre));
        // At the edge of the window a star would be cut.
        float low = prelude == null ? -10 : -48;
        foreach (var (x, bottom, size, turn) in new[] { (-420, false, 90, -14), (426, false, 110, 12), (470, true, 70, -8), (-470, true, 60, 16) })
            band.Add(new Picture("signs/star-full") { Turn = turn }.Sized(size, size).Pin(bottom ? Place.Bottom : Place.Top, x, bottom ? low : 4).Around(Place.Centre));
        if (crown != null) band.Add(this.crown = crown.Sized(230, 230).Pin(Place.Top, 0, -180).Around(Place.Centre));
        if (prelude != null) (band.AnchorMin, band.AnchorMax, band.Pivot, band.Active) = (new(0, 1), new(1, 1), Place.Bottom, false);
        Veil.Tapped = () => { if (band.Active) take.Tap(); else prelude!.End(); };
    }

    protected override Element Front => band;
    protected override void GoAway() => take.Tap();

    protected override void OnTouchClick(Touch touch) => Veil.Tap();
    protected override bool TakesSecond(bool both) => false;

    /// <summary>Whoever is in a hurry sees the things sooner, but he sees them.</summary>
    protected override bool GoBack()
    {
        if (band.Active) return base.GoBack();
        prelude!.End();
        return true;
    }

    protected override void Tick()
    {
        base.Tick();
        if (band.Active || prelude is not { Over: true }) return;
        band.Active = true;
        ComeAgain();
    }

    /// <summary>Over the roofs the sky is free.</summary>
    public override float MessageAt(float high) => prelude != null ? 148 : base.MessageAt(high);

    protected override Tween Come()
    {
        if (!band.Active) return Motion.FadeIn(prelude!, 0.2f);
        var fade = Motion.FadeIn(band, 0.12f);
        if (Motion.Less) return fade;
        shine.Open = 0;
        var opening = Tween.Number(shine, 0, 1, 0.24f, v => shine.Open = v, Ease.OutCubic);
        foreach (var parts in new IReadOnlyList<Element>[] { cells, names })
            foreach (var (i, part) in parts.Index())
            {
                part.Alpha = 0;
                part.FadeTo(1, 0.12f, Ease.Linear).After(0.12f + Motion.InTurn(i, parts.Count, 0.06f));
            }
        if (crown != null)
        {
            crown.Scale = Vector2.Zero;
            crown.ScaleTo(1, 0.5f, Ease.OutBack).After(0.1f);
        }
        return opening;
    }

    protected override Tween Go() => Motion.FadeOut(band, 0.16f);

    /// <summary>The things that are in sight, for whoever lets them fly away.</summary>
    public IEnumerable<Cell> Seen => cells.Where(c => band.ScreenRect.Contains(c.ScreenRect.MidX, c.ScreenRect.MidY));

    /// <summary>The one thing more, on honey.</summary>
    sealed class Found : Part
    {
        public Found(Cell thing, string words)
        {
            Add(thing.Box(18, 16, 144, 144));
            Add(new Note(words).At(194, 44));
            Add(new Label(thing.Tip?.Title ?? "", Ink.Strong, true) { Cuts = true }.Box(194, 86, 366, 56));
        }

        protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, 30, Pal.Honey.Light);
    }
}

/// <summary>A band of paper with rays that turn slowly.</summary>
sealed class Shine : Element
{
    readonly Rays rays = new(Pal.Honey.Light.WithAlpha(120));
    readonly SKPaint paint = new();

    /// <summary>0 is a line, 1 all of the height.</summary>
    public float Open = 1;

    public Shine()
    {
        Add(rays.Fill());
        Clips = true;
    }

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        float half = Height / 2 * Open;
        var r = new SKRect(0, Height / 2 - half, Width, Height / 2 + half);
        canvas.ClipRect(r);
        paint.Color = Pal.Cream.Base.WithAlpha((byte)(255 * alpha));
        canvas.DrawRect(r, paint);
    }

    protected override void DrawOver(SKCanvas canvas, float alpha)
    {
        float half = Height / 2 * Open;
        paint.Color = Pal.Honey.Base.WithAlpha((byte)(255 * alpha));
        canvas.DrawRect(SKRect.Create(0, Height / 2 - half, Width, 10), paint);
        canvas.DrawRect(SKRect.Create(0, Height / 2 + half - 10, Width, 10), paint);
    }
}

/// <summary>Rays of light from the middle of the element; they turn slowly.</summary>
public sealed class Rays(SKColor colour, int number = 16) : Element
{
    readonly SKPaint paint = new() { IsAntialias = true };
    SKPath? shape;
    float turn;

    /// <summary>Degrees in a second.</summary>
    public float Speed = 4;
    /// <summary>So far from the middle they fade away; 0 where they fill the view.</summary>
    public float Reach;

    protected override void Animate(float seconds) { if (!Motion.Less) turn += seconds * Speed; }

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        if (shape == null)
        {
            using var path = new SKPathBuilder();
            for (int i = 0; i < number; i++)
            {
                float from = MathF.Tau * i / number, to = from + MathF.PI / number * 0.72f;
                path.MoveTo(0, 0);
                path.LineTo(MathF.Sin(from), -MathF.Cos(from));
                path.LineTo(MathF.Sin(to), -MathF.Cos(to));
                path.Close();
            }
            shape = path.Detach();
        }
        paint.Color = colour.WithAlpha((byte)(colour.Alpha * alpha));
        float reach = Reach > 0 ? Reach : MathF.Sqrt(Width * Width + Height * Height);
        if (Reach > 0) paint.Shader ??= SKShader.CreateRadialGradient(default, 1, [colour.WithAlpha(255), colour.WithAlpha(0)], SKShaderTileMode.Clamp);
        canvas.Save();
        canvas.Translate(Width / 2, Height / 2);
        canvas.RotateDegrees(turn - 4);
        canvas.Scale(reach);
        canvas.DrawPath(shape, paint);
        canvas.Restore();
    }
}
