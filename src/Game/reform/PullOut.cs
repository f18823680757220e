using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>Lies over a cell of a strip: a drag upwards pulls the thing out, one along the strip scrolls it. Touches still reach the cell.</summary>
sealed class PullOut : Element
{
    public required Action<Touch> Pulled;

    public PullOut() => this.Fill();

    protected override void OnTouchDragBegin(Touch touch)
    {
        if (Parent!.Above<Scroll>()?.Takes(touch) != true) Pulled(touch);
    }
}
