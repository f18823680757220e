using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>Lies over a cell of a strip: a drag upwards pulls the thing out, one along the strip scrolls it. Touches still reach the cell.</summary>
sealed class PullOut : Element
{
    /// <summary>A strip scrolls only under a finger that hardly rises.</summary>
    const float Flat = 2;

    public required Action<Touch> Pulled;

    public PullOut() => this.Fill();

    protected override void OnTouchDragBegin(Touch touch)
    {
        var way = Vector2.Abs(touch.Position - touch.Start);
        if (Parent!.Above<Scroll>() is { } list && (way.X > way.Y * (list.Horizontal ? Flat : 1) ? list.Furthest.X : list.Furthest.Y) > 0) { list.Take(touch); return; }
        Pulled(touch);
    }
}
