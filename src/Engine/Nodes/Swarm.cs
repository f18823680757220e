using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>The particles of one emitter; they move in its pixels and are drawn in one call.</summary>
sealed class Swarm(Spray spray)
{
    struct Grain
    {
        public Vector2 At, Way;
        public float Age, Life, Size, Turn, Spin, Phase;
        public SKColor Colour;
    }

    readonly Random random = new(spray.Picture.Length * 31 + (int)spray.Rate);
    Grain[] grains = new Grain[16];
    SKRect[] parts = [];
    SKRotationScaleMatrix[] places = [];
    SKColor[] colours = [];
    float owed, emitted;

    public int Count { get; private set; }
    bool emitting;
    /// <summary>What the particles cover.</summary>
    public SKRect Bounds { get; private set; }

    public void Play()
    {
        emitting = true;
        (owed, emitted) = (0, 0);
        if (Count > 0) return;
        const float step = 1 / 15f;
        for (float past = 0; past < spray.Ahead; past += step) Step(step);
        emitted = 0;
    }

    public void Clear()
    {
        Count = 0;
        Bounds = SKRect.Empty;
    }

    void Emit(int number)
    {
        for (; number > 0 && Count < spray.Most; number--)
        {
            if (Count == grains.Length) Array.Resize(ref grains, Count * 2);
            grains[Count++] = Born();
        }
    }

    Grain Born()
    {
        float way = spray.Direction.Pick(random) * MathF.PI / 180;
        var at = new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * spray.Box;
        return new Grain
        {
            At = at,
            Way = new Vector2(MathF.Cos(way), MathF.Sin(way)) * spray.Speed.Pick(random),
            Life = Math.Max(0.01f, spray.Life.Pick(random)),
            Size = spray.Size.Pick(random),
            Turn = spray.Turn.Pick(random),
            Spin = spray.Spin.Pick(random),
            Phase = random.NextSingle() * MathF.Tau,
            Colour = spray.Colours[random.Next(spray.Colours.Length)],
        };
    }

    public void Step(float seconds)
    {
        for (int i = 0; i < Count; i++)
        {
            ref var grain = ref grains[i];
            grain.Age += seconds;
            if (grain.Age >= grain.Life) { grain = grains[--Count]; i--; continue; }
            grain.At += grain.Way * seconds;
            grain.Turn += grain.Spin * seconds;
        }
        if (emitting)
        {
            emitted += seconds;
            owed += spray.Rate * seconds;
            int due = (int)owed;
            owed -= due;
            Emit(due);
            if (spray.Duration > 0 && emitted >= spray.Duration) emitting = false;
        }
        Measure();
    }

    void Measure()
    {
        if (Count == 0) { Bounds = SKRect.Empty; return; }
        Vector2 low = new(float.MaxValue), high = new(float.MinValue);
        for (int i = 0; i < Count; i++) { low = Vector2.Min(low, grains[i].At); high = Vector2.Max(high, grains[i].At); }
        var size = App.Current.Pictures.SizeOf(spray.Picture);
        float reach = (size.Width + size.Height) / 2 * spray.Size.High + spray.Sway;
        Bounds = new(low.X - reach, low.Y - reach, high.X + reach, high.Y + reach);
    }

    public void Draw(SKCanvas canvas, SKColor colour, float alpha)
    {
        if (Count == 0) return;
        var pictures = App.Current.Pictures;
        var size = pictures.SizeOf(spray.Picture);
        if (pictures.Get(spray.Picture, Math.Max(spray.Size.Low, spray.Size.High)) is not { } image) return;
        if (places.Length < Count)
        {
            Array.Resize(ref places, grains.Length);
            Array.Resize(ref colours, grains.Length);
            parts = new SKRect[grains.Length];
        }
        if (parts[0].Width != image.Width || parts[0].Height != image.Height) Array.Fill(parts, new SKRect(0, 0, image.Width, image.Height));
        float pixel = size.Width / image.Width, middleX = image.Width / 2f, middleY = image.Height / 2f;
        for (int i = 0; i < Count; i++)
        {
            ref readonly var grain = ref grains[i];
            float part = grain.Age / grain.Life;
            var (sin, cos) = MathF.SinCos(grain.Turn * MathF.PI / 180);
            float scale = grain.Size * pixel;
            (sin, cos) = (sin * scale, cos * scale);
            float x = grain.At.X + (spray.Sway == 0 ? 0 : spray.Sway * MathF.Sin(grain.Phase + grain.Age * 2));
            places[i] = new(cos, sin, x - cos * middleX + sin * middleY, grain.At.Y - sin * middleX - cos * middleY);
            float shown = alpha;
            if (part < spray.FadeIn) shown *= part / spray.FadeIn;
            if (1 - part < spray.FadeOut) shown *= (1 - part) / spray.FadeOut;
            var own = Pictures.Multiply(grain.Colour, colour);
            colours[i] = own.WithAlpha((byte)(own.Alpha * Math.Clamp(shown, 0, 1)));
        }
        // The call takes whole arrays; what is left over has no size.
        Array.Clear(places, Count, places.Length - Count);
        canvas.DrawAtlas(image, parts, places, colours, SKBlendMode.Modulate, Pictures.Smooth);
    }
}
