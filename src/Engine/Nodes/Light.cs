using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>Lamplight over the night: a white picture with a soft edge, around its middle.</summary>
public class Light : Sprite
{
    public Light(string picture = "") : base(picture)
    {
        Pivot = new(0.5f, 0.5f);
        Layer = RenderLayer.NightLight;
        Blend = SKBlendMode.Screen;
    }
}
