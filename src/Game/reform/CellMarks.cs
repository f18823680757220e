using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Cells of a grid drawn into the scene: pale outlines for a whole floor, or, over a piece, green and coral ones.</summary>
sealed class CellMarks : Visual
{
    public enum Kind { Ground, Wall, Piece }

    readonly Kind kind;
    readonly SKPaint line = new() { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 2 };

    SKPath good = new(), bad = new();
    SKRect reach;

    public CellMarks(Kind kind)
    {
        this.kind = kind;
        if (kind == Kind.Piece) Order = 2;
        // Walls are pale themselves.
        line.Color = kind == Kind.Wall ? Pal.Muted.WithAlpha(90) : Pal.Cream.Light.WithAlpha(150);
    }

    public override SKRect Bounds => reach;

    public void Show(GameMap map, IEnumerable<Cell> good, IEnumerable<Cell> bad)
    {
        this.good.Dispose();
        this.bad.Dispose();
        (this.good, this.bad) = (Path(map, good), Path(map, bad));
        reach = this.good.IsEmpty ? this.bad.Bounds : this.good.Bounds;
        if (!this.bad.IsEmpty) reach.Union(this.bad.Bounds);
        reach.Inflate(4, 4);
    }

    SKPath Path(GameMap map, IEnumerable<Cell> cells)
    {
        float side = map.Data.factor * World.Unit, gap = kind == Kind.Piece ? 3 : 2;
        using var path = new SKPathBuilder();
        foreach (var cell in cells)
        {
            var at = map.GetPositionByMapTile(cell) * World.Unit;
            path.AddRoundRect(Ink.Around(at.X, -at.Y, side, side).Grown(-gap), 9, 9);
        }
        return path.Detach();
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (kind != Kind.Piece) { canvas.DrawPath(good, line); return; }
        Fill(canvas, good, Pal.Leaf);
        Fill(canvas, bad, Pal.Coral);
    }

    static void Fill(SKCanvas canvas, SKPath path, Tone tone)
    {
        using var paint = new SKPaint { Color = tone.Base.WithAlpha(150), IsAntialias = true };
        canvas.DrawPath(path, paint);
        (paint.Color, paint.Style, paint.StrokeWidth) = (tone.Light, SKPaintStyle.Stroke, 4);
        canvas.DrawPath(path, paint);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        good.Dispose();
        bad.Dispose();
        line.Dispose();
    }
}
