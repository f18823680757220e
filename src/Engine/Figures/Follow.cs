using System.Numerics;

namespace Lamplight.Engine;

/// <summary>
/// Keeps the node on which it hangs on a mark or bone of a figure, in the scene as in panels:
/// <c>figure.Add(new Sprite("signs/heart") { new Follow("qipao") })</c>.
/// </summary>
/// <param name="figure">A <see cref="Figure"/> or <see cref="FigureView"/>; the nearest one above when it is not named.</param>
public sealed class Follow(string mark, Node? figure = null) : Node
{
    /// <summary>Turns with the bone: for what is held in a hand.</summary>
    public bool Turns;
    /// <summary>Added to the place, in the measure of the figure's node.</summary>
    public Vector2 Offset;

    protected override void OnActivated() => Place();
    protected override void LateTick() => Place();

    void Place()
    {
        if (Parent == null) return;
        var of = figure ?? (Node?)Above<Figure>() ?? Above<FigureView>();
        if (of is not { Exists: true } || (of is Figure one ? one.Mark(mark) : (of as FigureView)?.Mark(mark)) is not var (at, turn)) return;
        var place = Vector2.Transform(at + Offset, of.ToWorld);
        // Panels may point at somebody in the scene.
        Parent.WorldPosition = of is Figure && Parent.Above<Canvas>() != null ? App.Current.World.Camera.ToScreen(place) : place;
        if (Turns) Parent.Turn = turn;
    }
}
