using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>What people stand on between two storeys.</summary>
sealed class LiftBoard : Visual
{
    public LiftBoard() => Depth = 0.1f;

    public override SKRect Bounds => new(-52, -10, 52, 18);

    protected override void Draw(SKCanvas canvas)
    {
        var board = new SKRect(-46, -5, 46, 12);
        Ink.Fill(canvas, board, 6, Pal.Honey.Dark);
        Ink.Rim(canvas, board, 6, Pal.Ink);
    }
}
