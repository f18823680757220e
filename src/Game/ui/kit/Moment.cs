using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>What is celebrated. Each kind has a ground of its own in <c>art/moments</c>, and a ring that moves in its own way.</summary>
/// <param name="Edge">Goes on where the picture ends.</param>
/// <param name="Round">Seconds in which the ring turns once; 0 for one that stands still.</param>
/// <param name="Guests">Somebody looks on from below.</param>
public sealed record Moment(string Picture, uint Edge, Tone Tone, float Round = 120, bool Guests = true)
{
    public static readonly Moment
        Love = new("love", 0x7E4358, Pal.Rose, 0) { Beats = true },
        Marriage = new("marriage", 0x3E6250, Pal.Leaf, 90),
        Lodger = new("lodger", 0x5D4A68, Pal.Honey, 0, false),
        Story = new("story", 0x332C55, Pal.Plum, Guests: false),
        Keepsake = new("keepsake", 0x39496A, Pal.Dusk, Guests: false),
        Place = new("place", 0x2F6378, Pal.Sky, 0, false) { Sways = true },
        Wish = new("wish", 0x2E4A5E, Pal.Honey, Guests: false),
        Dish = new("dish", 0x7A3F33, Pal.Coral, 0),
        Things = new("things", 0x5E4A7E, Pal.Honey);

    static readonly uint[] grades = [0x6E5B45, 0x37607A, 0x4E3A6E, 0x6B4560, 0x7E3B30];

    public static Moment Clerk(Quality grade) => new($"clerk-{grade}".ToLowerInvariant(), grades[(int)grade], Cell.ToneOf(grade), 60);

    public bool Beats { get; init; }
    public bool Sways { get; init; }
}

/// <summary>The ground of a great moment; it hides all that lies behind it.</summary>
public sealed class MomentGround : Element
{
    const float Broad = 1920;

    readonly Moment moment;
    readonly Element above;
    readonly Picture ring;
    readonly Picture[] guests = [];
    readonly SKPaint edge = new();
    float time;

    /// <param name="middle">Of the ring, from the upper edge.</param>
    public MomentGround(Moment moment, float middle)
    {
        this.moment = moment;
        this.Fill();
        Add(new Picture("moments/" + moment.Picture).Sized(Broad, Broad).Pin(Place.Top));
        var beside = $"moments/{moment.Picture}-beside";
        if (App.Current.Pictures.Has(beside))
            foreach (float x in new[] { -1980, 1320 }) Add(new Picture(beside).Box(x, 0, 1760, Broad));
        Add(above = new Fade(new SKColor(moment.Edge)).Box(0, -1, View.Width, 320));
        Add(ring = new Picture($"moments/{moment.Picture}-ring").Sized(1080, 1080).Pin(Place.Top, 0, middle).Around(Place.Centre));
        if (moment.Guests) guests = [.. Enumerable.Range(-2, 5).Select(i => new Picture("moments/guests") { Flip = i % 2 != 0, Fit = Fit.Stretch })];
        foreach (var row in guests) Add(row);
    }

    protected override void OnActivated() => OnWindowChange();

    protected override void OnWindowChange()
    {
        // In a tall window there is more above the picture, and no line between them.
        above.Active = View.Seen.Top < 0;
        // Whole pixels leave no line between one row and the next.
        float pixel = App.Current.PixelScale, wide = MathF.Round(View.Width * pixel) / pixel;
        for (int i = 0; i < guests.Length; i++) guests[i].Box((i - 2) * wide, View.Seen.Bottom - 340, wide, 340);
    }

    protected override bool Opaque => true;
    protected override float Spill => View.Seen.Width;

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        edge.Color = new SKColor(moment.Edge).WithAlpha((byte)(255 * alpha));
        canvas.DrawRect(View.Seen, edge);
    }

    protected override void Animate(float seconds)
    {
        if (Motion.Less) return;
        time += seconds;
        if (moment.Round > 0) ring.Turn = time * 360 / moment.Round;
        if (moment.Sways) ring.Turn = 6 * MathF.Sin(time * 0.8f);
        if (moment.Beats) ring.Scale = new(1 + 0.04f * MathF.Pow(MathF.Sin(time % 0.9f / 0.9f * MathF.PI), 4));
    }

    sealed class Fade(SKColor colour) : Part
    {
        protected override void Paint(SKCanvas c)
        {
            using var shader = SKShader.CreateLinearGradient(default, new(0, Height), [colour.WithAlpha(255), colour.WithAlpha(0)], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = shader };
            c.DrawRect(Rect, paint);
        }
    }
}
