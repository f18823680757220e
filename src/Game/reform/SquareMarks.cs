using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Squares of a grid drawn into the scene: pale outlines where something may stand, or, over a piece, green and coral ones.</summary>
sealed class SquareMarks : Visual
{
    public enum Kind { Ground, Wall, Piece }

    /// <summary>Columns that are drawn together: a long hall is seen in parts.</summary>
    const int Part = 8;

    readonly Kind kind;
    readonly SKPaint line = new() { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 2 };
    readonly List<(SKPath Path, Tone Tone)> parts = [];
    SKRect reach;

    public SquareMarks(Kind kind)
    {
        this.kind = kind;
        if (kind == Kind.Piece) Order = 2;
        // Walls are pale themselves.
        line.Color = kind == Kind.Wall ? Pal.Muted.WithAlpha(90) : Pal.Cream.Light.WithAlpha(150);
    }

    public override SKRect Bounds => reach;

    public void Show(GameMap map, IEnumerable<Square> good, IEnumerable<Square> bad)
    {
        Clear();
        foreach (var part in good.GroupBy(square => square.Column / Part)) Put(map, part, Pal.Leaf);
        Put(map, bad, Pal.Coral);
        reach.Inflate(4, 4);
    }

    void Clear()
    {
        foreach (var (path, _) in parts) path.Dispose();
        parts.Clear();
        reach = SKRect.Empty;
    }

    void Put(GameMap map, IEnumerable<Square> squares, Tone tone)
    {
        float side = map.Data.factor * World.Unit, gap = kind == Kind.Piece ? 3 : 2;
        using var path = new SKPathBuilder();
        foreach (var square in squares)
        {
            var at = map.GetPositionByMapTile(square) * World.Unit;
            path.AddRoundRect(Ink.Around(at.X, -at.Y, side, side).Grown(-gap), 9, 9);
            if (tone != Pal.Coral) continue;
            // Not everybody can tell the two colours apart.
            var cross = Ink.Around(at.X, -at.Y, side * 0.4f, side * 0.4f);
            path.MoveTo(cross.Left, cross.Top);
            path.LineTo(cross.Right, cross.Bottom);
            path.MoveTo(cross.Right, cross.Top);
            path.LineTo(cross.Left, cross.Bottom);
        }
        var made = path.Detach();
        parts.Add((made, tone));
        if (reach.IsEmpty) reach = made.Bounds;
        else if (!made.IsEmpty) reach.Union(made.Bounds);
    }

    protected override void Draw(SKCanvas canvas)
    {
        foreach (var (path, tone) in parts)
        {
            if (path.IsEmpty || canvas.QuickReject(path.Bounds)) continue;
            if (kind == Kind.Piece) Fill(canvas, path, tone);
            else canvas.DrawPath(path, line);
        }
    }

    static void Fill(SKCanvas canvas, SKPath path, Tone tone)
    {
        using var paint = new SKPaint { Color = tone.Base.WithAlpha(90), IsAntialias = true };
        canvas.DrawPath(path, paint);
        (paint.Color, paint.Style, paint.StrokeWidth) = (tone.Light, SKPaintStyle.Stroke, 4);
        canvas.DrawPath(path, paint);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Clear();
        line.Dispose();
    }
}
