using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Tests.Engine;
using SkiaSharp;

namespace Lamplight.Tests.Game;

public sealed class KitTests : EngineTest
{
    /// <summary>Leaves all parts on one sheet, to be looked at.</summary>
    [Fact]
    public void All_parts_can_be_seen()
    {
        int errors = 0;
        App.Logged += e => errors += e.Kind == LogKind.Info ? 0 : 1;
        var sheet = new KitSheet();
        App.Canvas(CanvasLayer.Normal).Add(sheet);
        Artifact.Save("kit", 2160, 3720, canvas =>
        {
            for (int y = 0; y < 3720; y += 1860)
                for (int x = 0; x < 2160; x += 1080)
                {
                    sheet.At(-x, -y);
                    Touch(sheet.Hovered, sheet.Pressed);
                    Run(1);
                    using var part = App.Picture(1080, 1920);
                    canvas.DrawImage(part, x, y, Pictures.Smooth);
                }
        });
        Assert.Equal(0, errors);
    }

    void Touch(Element hovered, List<Control> pressed)
    {
        App.Input.Move(Middle(hovered));
        for (int i = 0; i < pressed.Count; i++)
        {
            App.Input.Up(default, i + 1);
            if (View.Rect.Contains(pressed[i].ScreenRect)) App.Input.Down(Middle(pressed[i]), id: i + 1);
        }
    }

    static System.Numerics.Vector2 Middle(Element e) => new(e.ScreenRect.MidX, e.ScreenRect.MidY);
}
