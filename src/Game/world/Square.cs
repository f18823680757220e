namespace Lamplight.Game;

/// <summary>A place in the grid of an area.</summary>
public readonly record struct Square(int Row, int Column)
{
    public static implicit operator Square((int row, int column) at) => new(at.row, at.column);
    public override string ToString() => $"({Row}, {Column})";
}
