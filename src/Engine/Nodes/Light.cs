using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>Lamplight: a soft picture around its middle, which lies over the night, and the light that it throws on all that stands near.</summary>
public class Light : Sprite
{
    /// <summary>So far it lights things up, in pixels.</summary>
    public float Radius = 520;
    /// <summary>So far below it is the floor, where the light lies as an ellipse; 0 for a lamp on the wall.</summary>
    public float Floor;

    public Light(string picture = "") : base(picture)
    {
        Pivot = new(0.5f, 0.5f);
        Layer = RenderLayer.NightLight;
        Blend = SKBlendMode.Screen;
    }
}
