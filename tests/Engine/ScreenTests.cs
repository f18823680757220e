using Lamplight.Engine;
using SkiaSharp;
using static SDL.SDL3;

namespace Lamplight.Tests.Engine;

public sealed class ScreenTests : EngineTest
{
    /// <summary>Wider than the scenery goes, so that both sides stay empty.</summary>
    [Fact]
    public void By_night_a_window_shows_what_any_canvas_does()
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        var file = Path.Combine(Folders.Fresh(), "window.png");
        App.World.Night = SKColors.SlateBlue;
        App.World.Add(new Figure("clerk"));
        App.Canvas(CanvasLayer.Normal).Add(new Veil());
        using (var window = new GameWindow(App, "", (1200, 300)))
        {
            // The light is drawn in another way as soon as no lamp moves.
            App.Clock.Call(App, () => { window.Save(file); App.Quit(); }, 0.2f);
            window.Run();
        }
        using var shown = SKBitmap.Decode(file);
        using var right = SKBitmap.FromImage(App.Picture(shown.Width, shown.Height));
        foreach (int x in new[] { 10, 300, 600, 900, 1190 })
        {
            var (a, b) = (shown.GetPixel(x, 100), right.GetPixel(x, 100));
            Assert.True(Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue) < 12, $"{a} in place of {b} at {x}");
        }
    }

    sealed class Veil : Element
    {
        protected override void Draw(SKCanvas canvas, float alpha)
        {
            using var paint = new SKPaint { Color = SKColors.Orange.WithAlpha(99) };
            canvas.DrawRect(-5000, -5000, 10000, 10000, paint);
        }
    }
}
