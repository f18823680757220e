namespace Lamplight.Game;

/// <summary>A way through the house, from the square where it begins, and how far somebody has come on it.</summary>
public sealed class Route(PathPosition start, List<PathPosition> steps)
{
    /// <summary>Steps taken; so many squares of the way lie behind him.</summary>
    public int Done { get; private set; }
    public int Length => steps.Count;
    public bool IsOver => Done >= steps.Count;
    public IEnumerable<PathPosition> Ahead => steps.Skip(Done);
    public PathPosition End => steps.Count > 0 ? steps[^1] : start;

    /// <summary>The square of a step, the start before the first one. Beyond the end he stays there.</summary>
    public PathPosition this[int step] => step < 0 || steps.Count == 0 ? start : steps[Math.Min(step, steps.Count - 1)];

    public PathPosition Take() => steps[Done++];
}
