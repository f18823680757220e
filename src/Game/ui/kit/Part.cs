using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game.Ui;

/// <summary>A painted part of a panel. A side that was given no length takes the one that the contents need.</summary>
public abstract class Part : Painted
{
    Vector2 natural, measuredFor;
    bool measured;

    /// <summary>What the contents need; 0 where the part has no length of its own and takes the room that is left.</summary>
    protected virtual Vector2 Natural => default;

    /// <summary>The sides that were set, 0 for the others.</summary>
    protected Vector2 Given => base.Size;

    public override Vector2 Size
    {
        get
        {
            var given = base.Size;
            if (given is { X: > 0, Y: > 0 }) return given;
            if (!measured || measuredFor != given) (natural, measuredFor, measured) = (Natural, given, true);
            return new(given.X > 0 ? given.X : natural.X, given.Y > 0 ? given.Y : natural.Y);
        }
        set => base.Size = value;
    }

    /// <summary>What the face shows has changed, perhaps also how much room it needs.</summary>
    protected void Changed()
    {
        measured = false;
        Repaint();
    }

    /// <summary>For properties: <c>set => Show(ref field, value);</c></summary>
    protected void Show<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Changed();
    }
}
