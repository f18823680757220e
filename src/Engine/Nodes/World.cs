using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>Everything of the scene hangs here. x 0, y 0 is the middle of the first screen, y goes up.</summary>
public sealed partial class World : Node
{
    /// <summary>Pixels of a picture, and units of a canvas, in one unit of the world.</summary>
    public const float Unit = 105.47f;

    public Camera Camera { get; } = new();

    /// <summary>Backdrops lie here and deeper.</summary>
    public const float Backdrop = 200;

    /// <summary>The light of the night on the normal layer, by its alpha; what is <see cref="RenderLayer.NightVisible"/> and the lamps stay above it.</summary>
    public SKColor Night = SKColors.Transparent;

    /// <summary>Left and right of these no lamp shines; null where there are no walls.</summary>
    public (float Left, float Right)? Walls;

    readonly List<Seen> seen = [];
    readonly LightMap light = new();
    SKRect lit;
    int order;

    readonly record struct Seen(Visual What, Matrix3x2 Place, float Depth, int Order);

    public World() => Name = "world";

    protected override void OnDestroyed() => light.Dispose();

    /// <summary>Draws what the camera sees, filling a rectangle of the canvas.</summary>
    /// <param name="around">The rectangle with what is seen beside it, in the same scale.</param>
    public void Draw(SKCanvas canvas, Camera camera, SKRect target, SKRect? around = null) => Draw(canvas, camera, target, around, null);

    /// <param name="screen">The canvas is its own, and only the scene is on it.</param>
    /// <returns>The empty canvas for all that comes after, if the screen was darkened.</returns>
    internal SKCanvas? Draw(SKCanvas canvas, Camera camera, SKRect target, SKRect? around, PlainScreen? screen)
    {
        SKCanvas? rest = null;
        seen.Clear();
        order = 0;
        var view = camera.ViewOf(target);
        target = around ?? target;
        // On whole pixels things that stand still keep their distance while the camera moves.
        var pixels = canvas.TotalMatrix;
        view.M31 = MathF.Round(view.M31 * pixels.ScaleX) / pixels.ScaleX;
        // Halves go down: in a window of an odd height what lies below the floor would come in at its lower edge.
        view.M32 = MathF.Floor(view.M32 * pixels.ScaleY + 0.52f) / pixels.ScaleY;
        Collect(this, view, 0, target, camera);
        seen.Sort(static (a, b) =>
        {
            int by = a.What.Order.CompareTo(b.What.Order);
            if (by == 0) by = b.Depth.CompareTo(a.Depth);
            return by != 0 ? by : a.Order.CompareTo(b.Order);
        });
        using var glass = camera.Effect?._Material is { } material ? new SKPaint { ImageFilter = material } : null;
        if (glass != null) canvas.SaveLayer(target, glass);
        var basis = canvas.TotalMatrix;
        lit = Walls is (var left, var right) ? new(left * view.M11 + view.M31, target.Top, right * view.M11 + view.M31, target.Bottom) : target;
        Pass(canvas, basis, night: false);
        if (Night.Alpha > 0)
        {
            canvas.SetMatrix(basis);
            light.Clear();
            foreach (var one in seen)
                if (one.What is Light lamp) light.Add(lamp, one.Place);
            byte Left(byte part) => (byte)(255 - (255 - part) * Night.Alpha / 255);
            rest = light.Draw(canvas, target, lit, new(Left(Night.Red), Left(Night.Green), Left(Night.Blue)), glass == null ? screen : null);
            if (rest != null)
            {
                canvas = rest;
                canvas.Save();
                canvas.SetMatrix(basis);
                canvas.ClipRect(target);
            }
        }
        Pass(canvas, basis, night: true);
        canvas.SetMatrix(basis);
        if (glass != null || rest != null) canvas.Restore();
        return rest;
    }

    void Collect(Node node, in Matrix3x2 place, float depth, SKRect target, Camera camera)
    {
        foreach (var child in node.Children)
        {
            if (!child.IsActive || child.Hidden) continue;
            var at = child.Local * place;
            float z = depth + child.Depth;
            order++;
            if (child is Visual visual && camera.Shows(visual.Layer))
            {
                if (visual.Reach(at).IntersectsWith(target)) seen.Add(new(visual, at, z, order));
            }
            if (child.Children.Count > 0) Collect(child, at, z, target, camera);
        }
    }

    void Pass(SKCanvas canvas, in SKMatrix basis, bool night)
    {
        foreach (var one in seen)
        {
            if (one.What.Layer == RenderLayer.Normal == night) continue;
            var p = one.Place;
            bool shines = Walls != null && one.What is Light;
            if (shines)
            {
                canvas.SetMatrix(basis);
                canvas.Save();
                canvas.ClipRect(lit);
            }
            canvas.SetMatrix(basis.PreConcat(new SKMatrix(p.M11 / Unit, -p.M21 / Unit, p.M31, p.M12 / Unit, -p.M22 / Unit, p.M32, 0, 0, 1)));
            one.What.Paint(canvas);
            if (shines) canvas.Restore();
        }
    }
}

/// <summary>A view of the world: which part, which layers. It never turns.</summary>
public sealed class Camera
{
    public Vector2 Position;
    /// <summary>Half the height that is seen, in units of the world.</summary>
    public float HalfHeight = View.Height / 2 / World.Unit;
    /// <summary>Null shows all layers.</summary>
    public HashSet<RenderLayer>? Layers;
    public PostEffectBase? Effect;

    public bool Shows(RenderLayer layer) => Layers == null || Layers.Contains(layer);

    internal Matrix3x2 ViewOf(SKRect target)
    {
        float scale = target.Height / 2 / HalfHeight;
        return new(scale, 0, 0, -scale, target.MidX - Position.X * scale, target.MidY + Position.Y * scale);
    }

    /// <summary>From a point of the world to one of the view: x right, y down, 1080 x 1920.</summary>
    public Vector2 ToScreen(Vector2 world) => Vector2.Transform(world, ViewOf(View.Rect));

    public Vector2 ToWorld(Vector2 screen) => Matrix3x2.Invert(ViewOf(View.Rect), out var back) ? Vector2.Transform(screen, back) : default;
}

/// <summary>The middle of the window. Panels count from its upper left, and it is always this large, whatever the window is.</summary>
public static class View
{
    public const float Width = 1080, Height = 1920;
    public static readonly SKRect Rect = new(0, 0, Width, Height);

    /// <summary>All that the window shows: the middle, and what lies beside it or above and below.</summary>
    public static SKRect Seen => App.Current.Seen;
    /// <summary>Half of what is seen, in units of the world.</summary>
    public static Vector2 Reach => new Vector2(Seen.Width, Seen.Height) / 2 / World.Unit;
}
