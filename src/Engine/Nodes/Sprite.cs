using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>A picture that stands in the scene, by default on the middle of its lower edge.</summary>
public class Sprite(string picture = "") : Visual
{
    static readonly SKPaint ground = new() { Color = SKColor.Parse("443327").WithAlpha(56), IsAntialias = true };

    public string Picture = picture;
    /// <summary>The point of the picture that lies on the node, from 0, 0 (top left) to 1, 1.</summary>
    public Vector2 Pivot = new(0.5f, 1);
    public bool Flip;
    /// <summary>Width and height to stretch to, in pixels; 0 is that of the picture.</summary>
    public Vector2 Size;
    /// <summary>Multiplied into the picture beside <see cref="Visual.Colour"/>: the light in which it stands.</summary>
    public SKColor Tint = SKColors.White;
    /// <summary>A flat shadow on the ground, so wide to both sides. 0 has none, less than 0 fits it to the picture.</summary>
    public float Shadow;
    public SKBlendMode Blend = SKBlendMode.SrcOver;
    /// <summary>A thing that only changes, like a door that opens: it is never gone while its next picture is being made.</summary>
    public bool Lasts;
    /// <summary>So many seconds its next picture needs to come out over the present one.</summary>
    public float Turning;

    Matrix3x2 stood;
    Arrival arrival;

    /// <summary>Width and height as shown at scale 1.</summary>
    public Vector2 FullSize
    {
        get
        {
            if (Size is { X: > 0, Y: > 0 }) return Size;
            var own = Picture == "" ? SKSize.Empty : App.Current.Pictures.SizeOf(Picture);
            return new(Size.X > 0 ? Size.X : own.Width, Size.Y > 0 ? Size.Y : own.Height);
        }
    }

    SKRect Place
    {
        get
        {
            var size = FullSize;
            return SKRect.Create(-size.X * Pivot.X, -size.Y * Pivot.Y, size.X, size.Y);
        }
    }

    float ShadowReach(SKRect place) => Shadow < 0 ? place.Width / 2 + 4 : Shadow;

    public override SKRect Bounds
    {
        get
        {
            var place = Place;
            if (Flip) (place.Left, place.Right) = (-place.Right, -place.Left);
            if (Shadow != 0 && !place.IsEmpty) place.Union(ShadowPlace(place));
            return place;
        }
    }

    SKRect ShadowPlace(SKRect place)
    {
        float reach = ShadowReach(place), high = Math.Clamp(reach * 0.2f, 6, 14);
        return new(place.MidX - reach, place.Bottom - 2 - high, place.MidX + reach, place.Bottom - 2 + high);
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (Picture == "") return;
        var pictures = App.Current.Pictures;
        var at = Place;
        if (Flip) canvas.Scale(-1, 1);
        if (Shadow != 0) canvas.DrawOval(ShadowPlace(at), ground);
        var colour = Pictures.Multiply(Colour, Tint);
        if (arrival.Find(canvas, Picture, at, this, Lasts, out var alpha) is not { } print) return;
        if (Turning > 0 && arrival.Leaving(canvas, at, this, Turning, out float turned, out bool stays) is { } old)
        {
            pictures.Draw(canvas, old, at, pictures.Brush(colour, stays ? 1 : 1 - turned, false, Blend));
            alpha *= turned;
        }
        var place = ToWorld;
        bool gliding = place != stood && stood != default;
        stood = place;
        pictures.Draw(canvas, print, at, pictures.Brush(colour, alpha, false, Blend), gliding);
    }
}
