using System.Numerics;

namespace Lamplight.Engine;

/// <summary>Short ways to say where an element lies: <c>new Label("热汤").At(46, 300).Sized(400, 60)</c>.</summary>
public static class Place
{
    public static readonly Vector2
        TopLeft = new(0, 0), Top = new(0.5f, 0), TopRight = new(1, 0),
        Left = new(0, 0.5f), Centre = new(0.5f, 0.5f), Right = new(1, 0.5f),
        BottomLeft = new(0, 1), Bottom = new(0.5f, 1), BottomRight = new(1, 1);

    /// <summary>Counted from the upper left of the parent.</summary>
    public static T At<T>(this T e, float x, float y) where T : Node { e.Position = new(x, y); return e; }

    public static T Sized<T>(this T e, float width, float height) where T : Element { e.Size = new(width, height); return e; }

    public static T Box<T>(this T e, float x, float y, float width, float height) where T : Element => e.At(x, y).Sized(width, height);

    /// <summary>Hangs a corner, an edge or the middle on the same point of the parent.</summary>
    public static T Pin<T>(this T e, Vector2 point, float x = 0, float y = 0) where T : Element
    {
        // What has no size of its own goes on following its contents.
        var size = e.AnchorMin == e.AnchorMax ? e.SizeDelta : e.Size;
        e.AnchorMin = e.AnchorMax = e.Pivot = point;
        e.Position = new(x, y);
        e.SizeDelta = size;
        return e;
    }

    /// <summary>The point at which x, y lies and round which the element turns.</summary>
    public static T Around<T>(this T e, Vector2 pivot) where T : Element { e.Pivot = pivot; return e; }

    /// <summary>As large as the parent, less the margins.</summary>
    public static T Fill<T>(this T e, float left = 0, float top = 0, float right = 0, float bottom = 0) where T : Element
    {
        e.AnchorMin = default;
        e.AnchorMax = Vector2.One;
        e.SizeDelta = new(-left - right, -top - bottom);
        e.Position = new(left - (left + right) * e.Pivot.X, top - (top + bottom) * e.Pivot.Y);
        return e;
    }

    /// <summary>Adds children where an object initialiser sets other things.</summary>
    public static T With<T>(this T e, params ReadOnlySpan<Node> children) where T : Node
    {
        foreach (var child in children) e.Add(child);
        return e;
    }

    public static T Named<T>(this T e, string name) where T : Node { e.Name = name; return e; }

    public static T Hidden<T>(this T e, bool hidden = true) where T : Node { e.Active = !hidden; return e; }
}
