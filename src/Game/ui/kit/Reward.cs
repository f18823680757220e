using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>Something that somebody gets.</summary>
public sealed partial record Gift(string Picture, Quality Quality = Quality.N, long Count = 1, string Name = "", bool New = false);

/// <summary>
/// A band of light across the view with what was won; a touch anywhere takes it: <c>Reward.Show("收获", gifts, Refresh)</c>.
/// </summary>
public sealed class Reward : Overlay
{
    const int Line = 4;
    const float Most = 2.4f;
    const float Side = 196, Step = 228;

    readonly Element band;
    readonly Shine shine;
    readonly Cell[] cells;

    public Reward(string title, IReadOnlyList<Gift> gifts, string hint = "点一下收进背包")
    {
        int lines = Math.Max(1, (gifts.Count + Line - 1) / Line);
        bool named = gifts.Any(g => g.Name != "");
        // A third line is cut, which shows that there is more.
        float step = Side + (named ? 74 : 28), room = Math.Min(lines, Most) * step, high = room + 156;
        Add(band = new Element { AnchorMin = new(0, 0.5f), AnchorMax = new(1, 0.5f), Pivot = Place.Centre, SizeDelta = new(0, high) });
        band.Add(shine = new Shine().Fill());
        var place = new Scroll().Pin(Place.Top, 0, 80).Sized(View.Width, room + 12);
        place.Content.Size = new(View.Width, lines * step + 12);
        band.Add(place);
        cells = [.. gifts.Select(g => new Cell(g.Picture, g.Quality) { Amount = Numbers.Of(g.Count), New = g.New, Name = g.Name })];
        for (int i = 0; i < cells.Length; i++)
        {
            int line = i / Line, inLine = Math.Min(Line, cells.Length - line * Line);
            var at = new Vector2((i % Line - (inLine - 1) / 2f) * Step, 12 + line * step);
            place.Add(cells[i].Sized(Side, Side).Pin(Place.Top, at.X, at.Y));
            if (named) place.Add(new Label(gifts[i].Name, Ink.Note, true).Pin(Place.Top, at.X, at.Y + Side + 12));
        }
        band.Add(new Label(hint, Ink.Note) { Colour = Pal.Muted }.Pin(Place.Bottom, 0, -20));
        band.Add(new Ribbon(title).Pin(Place.Top, 0, 4).Around(Place.Centre));
        Veil.Tapped = Close;
    }

    /// <summary>Told when the player has taken everything.</summary>
    public Action? Taken;
    protected override Element Front => band;

    public static Reward Show(string title, IReadOnlyList<Gift> gifts, Action? taken = null)
    {
        var reward = new Reward(title, gifts) { Taken = taken };
        reward.OnClose = () => reward.Leave(() => { reward.Destroy(); taken?.Invoke(); });
        App.Current.Canvas(CanvasLayer.Message).Add(reward);
        return reward;
    }

    protected override void OnTouchClick(Touch touch) => Close();

    protected override Tween Come()
    {
        var fade = Motion.FadeIn(band, 0.12f);
        if (Motion.Less) return fade;
        shine.Open = 0;
        var opening = Tween.Number(shine, 0, 1, 0.24f, v => shine.Open = v, Ease.OutCubic);
        for (int i = 0; i < cells.Length; i++)
        {
            var cell = cells[i];
            cell.Alpha = 0;
            cell.FadeTo(1, 0.12f, Ease.Linear).After(0.12f + i * 0.06f);
        }
        return opening;
    }

    protected override Tween Go() => Motion.FadeOut(band, 0.16f);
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
        float reach = MathF.Sqrt(Width * Width + Height * Height);
        canvas.Save();
        canvas.Translate(Width / 2, Height / 2);
        canvas.RotateDegrees(turn - 4);
        canvas.Scale(reach);
        canvas.DrawPath(shape, paint);
        canvas.Restore();
    }
}
