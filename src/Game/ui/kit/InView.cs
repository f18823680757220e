using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>Where the player sees a thing, whether it belongs to a panel or to the scene.</summary>
public static class InView
{
    /// <summary>In units of the view. Of somebody it is the place over his head.</summary>
    public static SKRect Of(Node node)
    {
        if (node is Element element) return element.ScreenRect;
        var camera = App.Current.World.Camera;
        if ((node as Figure ?? node.First<Figure>()) is { } figure && figure.Mark("qipao") is { } over)
        {
            var head = camera.ToScreen(figure.WorldPosition + over);
            return new(head.X, head.Y, head.X, head.Y);
        }
        var seen = node as Visual ?? node.First<Visual>();
        var at = camera.ToScreen((seen ?? node).WorldPosition);
        var place = seen?.Bounds ?? default;
        place.Offset(at.X, at.Y);
        return place;
    }

    public static Vector2 MiddleOf(Node node) { var r = Of(node); return new(r.MidX, r.MidY); }
}
