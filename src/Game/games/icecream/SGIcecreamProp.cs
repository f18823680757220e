using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>Something that lies in the snow.</summary>
public sealed class SGIcecreamProp : Picture
{
    public enum What { Cream, Ice, Fire, Bomb, Time }

    /// <summary>How far a squib reaches.</summary>
    public const float Blast = 230;
    const float Extra = 5;

    public SGIcecreamProp(string look) : base("games/icecream/" + look)
    {
        this.Around(Place.Centre);
        Kind = look.StartsWith("cream", StringComparison.Ordinal) ? What.Cream : look.StartsWith("ice", StringComparison.Ordinal) ? What.Ice : Enum.Parse<What>(look, ignoreCase: true);
        (Points, Drag) = look switch { "ice-3" => (5, 0.25f), _ when Kind == What.Ice => (2, 0.4f), _ => (Kind != What.Cream ? 0 : look.Contains("big") ? 30 : 15, 1) };
    }

    public What Kind { get; }
    public int Points { get; }
    /// <summary>How quickly the rope comes back with it.</summary>
    public float Drag { get; }
    public float Seconds => Kind == What.Time ? Extra : 0;
    public float Radius => Math.Min(Width, Height) * 0.45f;
}
