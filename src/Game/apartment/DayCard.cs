using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Hour, season, day and weather. The dial turns once a day, with the night below.</summary>
public sealed class DayCard : Control
{
    readonly Picture weather = new();
    float hand;
    int month, day;

    public DayCard() => Stage.Add(weather.Box(312, 15, 76, 76));

    public void Set(TimeData time, string sky)
    {
        weather.Source = ConfigManager.Instance.GetCfgWeatherIcon(sky, time.IsNight ? 1 : 0);
        // Ten seconds of the game move the hand by a pixel at most.
        float now = time.TodaySeconds / 10 * 10f / StaticData.ONE_DAY_SECONDS;
        if ((hand, month, day) == (now, time.Month, time.Day)) return;
        (hand, month, day) = (now, time.Month, time.Day);
        Changed();
    }

    public override string Says => $"{"春夏秋冬"[month]}{day + 1}";
    protected override float Reach => Ink.Reach(6);

    protected override void Paint(SKCanvas c)
    {
        Ink.Card(c, Rect, 26);
        Dial(c, 60, 53);
        Ink.Text(c, $"{"春夏秋冬"[month]}", 124, 53, 40, Pal.Ink, true);
        var digits = $"{day + 1:00}";
        for (int i = 0; i < 2; i++)
        {
            var leaf = Ink.Box(176 + i * 52, 24, 44, 60);
            Ink.Fill(c, leaf, 8, Pal.Sand.Base);
            Ink.Text(c, digits[i..(i + 1)], leaf.MidX, leaf.MidY, 40, Pal.Ink, true, SKTextAlign.Center);
            Ink.Fill(c, Ink.Box(leaf.Left, leaf.MidY - 1, leaf.Width, 2), 0, Pal.Cream.Base);
        }
    }

    void Dial(SKCanvas c, float x, float y)
    {
        Ink.Disc(c, x, y, 43, Pal.Ink);
        Ink.Disc(c, x, y, 40, Pal.Honey.Light);
        // Night takes its share of the circle, in the middle of the lower half.
        float night = 360f * StaticData.NIGHT_TIME / StaticData.MINUTE_PER_HOUR;
        using (var paint = new SKPaint { Color = Pal.Dusk.Base, IsAntialias = true })
            c.DrawArc(SKRect.Create(x - 40, y - 40, 80, 80), 90 - night / 2, night, true, paint);
        for (int i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 6);
            Ink.Disc(c, x + 33 * sin, y - 33 * cos, 2, Pal.Cream.Light);
        }
        // The day begins where the night ends.
        float turn = (90 + night / 2 + 360 * hand) * MathF.PI / 180;
        using var stroke = new SKPaint { Color = Pal.Ink, IsAntialias = true, StrokeWidth = 6, StrokeCap = SKStrokeCap.Round };
        c.DrawLine(x - 8 * MathF.Cos(turn), y - 8 * MathF.Sin(turn), x + 26 * MathF.Cos(turn), y + 26 * MathF.Sin(turn), stroke);
        Ink.Disc(c, x, y, 6, Pal.Ink);
    }
}
