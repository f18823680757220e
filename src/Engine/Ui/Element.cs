using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>
/// A node with a rectangle. It lies in that of its parent, measured from the upper left in units of the view, y down.
/// Sizes are worked out when they are read, so they are right at once. On a node of the scene an element stands there like a sign.
/// </summary>
public partial class Element : Node
{
    /// <summary>The part of the parent that the element hangs on, from 0, 0 (upper left) to 1, 1. Where the two differ it stretches.</summary>
    public Vector2 AnchorMin, AnchorMax;
    /// <summary>The own point that lies at <see cref="Node.Position"/>; turning and scaling go round it.</summary>
    public Vector2 Pivot;
    /// <summary>Own size, or what is added to the stretched one.</summary>
    public Vector2 SizeDelta;

    /// <summary>Multiplied into everything below, too.</summary>
    public float Alpha = 1;
    /// <summary>What lies outside the rectangle is neither seen nor touched.</summary>
    public bool Clips;

    /// <summary>The text that the element shows itself.</summary>
    public virtual string Says => "";

    Vector2 ParentSize => Parent is Element e ? e.Size : default;

    public virtual Vector2 Size
    {
        get => AnchorMin == AnchorMax ? SizeDelta : ParentSize * (AnchorMax - AnchorMin) + SizeDelta;
        set => SizeDelta = AnchorMin == AnchorMax ? value : value - ParentSize * (AnchorMax - AnchorMin);
    }

    public float Width { get => Size.X; set => Size = new(value, Size.Y); }
    public float Height { get => Size.Y; set => Size = new(Size.X, value); }
    public SKRect Rect { get { var s = Size; return new(0, 0, s.X, s.Y); } }

    private protected override Vector2 Pivoted => Pivot * Size;
    private protected override Vector2 Anchored => ParentSize * (AnchorMin + (AnchorMax - AnchorMin) * Pivot);

    /// <summary>Changes the pivot and leaves the element where it is.</summary>
    public void PivotTo(Vector2 pivot)
    {
        var shift = (pivot - Pivot) * Size * Scale;
        if (Turn != 0) shift = Vector2.TransformNormal(shift, Matrix3x2.CreateRotation(Turn * MathF.PI / 180));
        var before = Anchored;
        Pivot = pivot;
        Position += shift + before - Anchored;
    }

    internal override Matrix3x2 Local
    {
        get
        {
            var size = Size;
            var at = ParentSize * (AnchorMin + (AnchorMax - AnchorMin) * Pivot) + Position;
            var middle = Pivot * size;
            var place = Turn == 0
                ? new Matrix3x2(Scale.X, 0, 0, Scale.Y, at.X - middle.X * Scale.X, at.Y - middle.Y * Scale.Y)
                : Matrix3x2.CreateTranslation(-middle) * Matrix3x2.CreateScale(Scale) * Matrix3x2.CreateRotation(Turn * MathF.PI / 180) * Matrix3x2.CreateTranslation(at);
            return Parent is Element ? place : place * Matrix3x2.CreateScale(1 / World.Unit, -1 / World.Unit);
        }
    }

    /// <summary>Where the element lies in the view.</summary>
    public SKRect ScreenRect
    {
        get
        {
            var place = ToScreen;
            var s = Size;
            var a = Vector2.Transform(default, place);
            var b = Vector2.Transform(s, place);
            return new(Math.Min(a.X, b.X), Math.Min(a.Y, b.Y), Math.Max(a.X, b.X), Math.Max(a.Y, b.Y));
        }
    }

    /// <summary>From own coordinates to those of the view.</summary>
    public Matrix3x2 ToScreen => Above<Canvas>() != null ? ToWorld : ToWorld * App.Current.World.Camera.ViewOf(View.Rect);

    // ---- drawing ----------------------------------------------------------------------------

    /// <summary>Draws the element itself, below its children, in its own coordinates.</summary>
    protected virtual void Draw(SKCanvas canvas, float alpha) { }
    /// <summary>Drawn over the children.</summary>
    protected virtual void DrawOver(SKCanvas canvas, float alpha) { }
    /// <summary>How far the drawing reaches over the rectangle.</summary>
    protected virtual float Spill => 0;

    /// <summary>It paints all of its rectangle, and nothing shows through.</summary>
    protected virtual bool Opaque => false;

    /// <summary>A page at the right side claims so much of the window's width. The scene makes room for it, and the other panels behind it go.</summary>
    protected virtual float Claims => 0;

    /// <summary>What it claims, or a part of it that is as large as the view.</summary>
    internal float Claimed(Vector2 all)
    {
        if (!IsActive || Size is var size && (size.X < all.X || size.Y < all.Y)) return 0;
        float claimed = Claims;
        for (int i = Children.Count - 1; claimed == 0 && i >= 0; i--)
            if (Children[i] is Element child) claimed = child.Claimed(all);
        return claimed;
    }

    /// <summary>Nothing of what lies behind it can be seen. While it moves or fades that isn't so.</summary>
    internal bool Hides(Vector2 all)
    {
        if (!IsActive || Alpha < 1 || Size is var size && (size.X < all.X || size.Y < all.Y) || !Local.IsIdentity) return false;
        if (Opaque) return true;
        for (int i = 0; i < Children.Count; i++)
            if (Children[i] is Element child && child.Hides(all)) return true;
        return false;
    }

    internal void Render(SKCanvas canvas, float alpha)
    {
        alpha *= Alpha;
        if (alpha < 0.004f || Scale.X == 0 || Scale.Y == 0) return;
        var local = Local;
        int whole = canvas.Save();
        canvas.Concat(local.ToSkia());
        RenderHere(canvas, alpha);
        // What failed in the middle may have left the canvas moved, which on a graphics card stays for all frames.
        canvas.RestoreToCount(whole);
    }

    internal void RenderHere(SKCanvas canvas, float alpha)
    {
        var rect = Rect;
        var reach = rect;
        reach.Inflate(Spill, Spill);
        bool seen = reach.IsEmpty || !canvas.QuickReject(reach);
        if (Clips)
        {
            if (!seen) return;
            canvas.ClipRect(rect);
        }
        try
        {
            if (seen) Draw(canvas, alpha);
            var below = Children;
            for (int i = 0; i < below.Count; i++)
                if (below[i] is Element { Active: true } child) child.Render(canvas, alpha);
            if (seen) DrawOver(canvas, alpha);
        }
        catch (Exception e) { Log.Error(e); }
    }
}

/// <summary>Layers of panels; the later ones lie over the earlier ones.</summary>
public enum CanvasLayer { Normal, Top, Message, Network }

/// <summary>As large as the window, in a panel that fills the view: what hangs on its corners hangs on those of the window.</summary>
public class FullWindow : Element
{
    public override Vector2 Size { get => new(View.Seen.Width, View.Seen.Height); set { } }

    internal override Matrix3x2 Local => base.Local * Matrix3x2.CreateTranslation(View.Seen.Left, View.Seen.Top);
}

/// <summary>The root of one layer of panels, as large as the view.</summary>
public sealed class Canvas : Element
{
    public CanvasLayer Order { get; }

    internal Canvas(CanvasLayer layer)
    {
        Order = layer;
        Name = "Canvas" + layer;
        SizeDelta = new(View.Width, View.Height);
    }

    internal override Matrix3x2 Local => Matrix3x2.Identity;

    /// <summary>Nothing of the layer is seen below this line.</summary>
    public float Foot = View.Height;

    /// <summary>The foremost panel that hides all behind it; -1 without one.</summary>
    internal int Cover
    {
        get
        {
            int i = Active && Alpha == 1 ? Children.Count - 1 : -1;
            while (i >= 0 && !(Children[i] is Element panel && panel.Hides(SizeDelta))) i--;
            return i;
        }
    }

    /// <summary>The foremost panel after another one with a page at the side that has claimed so much; -1 without one.</summary>
    internal (int Panel, float Claimed) AtSide(int after, float least)
    {
        for (int i = Active ? Children.Count - 1 : -1; i > after; i--)
            if (Children[i] is Element panel && panel.Claimed(SizeDelta) is var claimed && claimed >= least) return (i, claimed);
        return (-1, 0);
    }

    /// <summary>Draws the panels.</summary>
    /// <param name="cover">The first one that can be seen; -1 for all.</param>
    /// <param name="behind">So many of them lie behind a page at the side, and go as it comes; only what covers the scene stays.</param>
    /// <param name="left">What is still seen of those.</param>
    /// <param name="to">Here it ends.</param>
    internal void Draw(SKCanvas canvas, int cover = -1, int behind = 0, float left = 1, int to = int.MaxValue)
    {
        canvas.Save();
        if (Foot < View.Height) canvas.ClipRect(new(View.Seen.Left, View.Seen.Top, View.Seen.Right, Foot));
        for (int i = Math.Max(0, cover); i < Math.Min(to, Children.Count); i++)
        {
            if (Children[i] is not Element { IsActive: true } panel) continue;
            if (i == cover && i < behind)
            {
                // A place makes room as the scene does.
                canvas.Save();
                canvas.Translate((left - 1) * View.Width / 2, 0);
                panel.Render(canvas, Alpha);
                canvas.Restore();
            }
            else panel.Render(canvas, i >= behind || left > 0 && panel.Claimed(SizeDelta) > 0 ? Alpha : Alpha * left);
        }
        canvas.Restore();
    }
}

/// <summary>Elements that stand in the scene: bubbles, bars and buttons over a head. Give it the size that its children need.</summary>
public sealed class Board : Visual
{
    /// <summary>What the elements cover around the node, in units of the view, y down.</summary>
    public SKRect Area = new(-300, -300, 300, 300);

    public override SKRect Bounds => Area;

    protected override void Draw(SKCanvas canvas)
    {
        foreach (var child in Children)
            if (child is Element { Active: true } element)
            {
                canvas.Save();
                // The canvas already counts in pixels here; the element would shrink itself a second time.
                canvas.Scale(World.Unit, -World.Unit);
                element.Render(canvas, Colour.Alpha / 255f);
                canvas.Restore();
            }
    }
}
