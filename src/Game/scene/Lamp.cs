using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>A light of the scene that comes and goes with the night.</summary>
public sealed class Lamp : Light
{
    readonly float full;

    /// <param name="full">How bright it is in the depth of the night.</param>
    public Lamp(string picture, float full = 1) : base(picture)
    {
        this.full = full;
        Active = false;
    }

    /// <param name="strength">From 0 (out) to 1.</param>
    public void Shine(float strength)
    {
        Active = strength > 0;
        Colour = Colour.WithAlpha((byte)(255 * full * strength));
    }
}
