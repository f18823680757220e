using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>A picture that turns and widens until it is gone.</summary>
public sealed class Swirl : Sprite
{
    /// <summary>Radians and parts of the full width for every step, and the seconds of a step.</summary>
    public float _angleSpeed = 0.25f, _radiusSpeed = 0.05f, _delta = 0.05f;
    /// <summary>So much of the full width it has at first, and so wide it is when it is gone.</summary>
    const float First = 0.1f, Gone = 1.5f;

    float steps;

    public Swirl(string picture) : base(picture)
    {
        Pivot = Place.Centre;
        Layer = RenderLayer.NightVisible;
    }

    protected override void Tick()
    {
        steps += App.Current.Clock.Delta / _delta;
        float radius = First + steps * _radiusSpeed;
        Scale = new(radius);
        Turn = steps * _angleSpeed * 180 / MathF.PI;
        Colour = Colour.WithAlpha((byte)(255 * Math.Clamp((Gone - radius) / 0.6f, 0, 1)));
        if (radius >= Gone) Destroy();
    }
}
