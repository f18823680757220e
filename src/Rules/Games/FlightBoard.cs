namespace Lamplight.Rules;

/// <summary>The colours of aeroplane chess in the order of their seats.</summary>
public enum FlightColor { B, G, R, Y }

/// <summary>
/// The board of aeroplane chess and its sixteen planes. Plane 4 x colour + n is number n of its colour; a plane in the hangar stands nowhere.
/// </summary>
public sealed class FlightBoard(ConfigManager tables)
{
    public const int Colors = 4, PlanesEach = 4, Planes = Colors * PlanesEach, Bonus = 6;
    const int MostSteps = 6;

    readonly Dictionary<string, CfgSgFlight> cells = tables._cfgSgFlight.ToDictionary(c => c.id);
    /// <summary>Where the planes of each colour take off: no other cell leads there.</summary>
    readonly CfgSgFlight[] starts = [.. tables._cfgSgFlight.Where(c => tables._cfgSgFlight.All(o => o.next != c.id && o.selfNext != c.id)).OrderBy(c => c.color)];
    readonly CfgSgFlight?[] places = new CfgSgFlight?[Planes];
    readonly int[,] captures = new int[Colors, Colors];

    /// <summary>The cell where all planes want to go.</summary>
    public string Home { get; } = tables._cfgSgFlight.Find(c => c.type == FlightCell.End)!.id;

    /// <summary>B and R play against G and Y.</summary>
    public bool TeamMode { get; init; }

    public static FlightColor ColorOf(int plane) => (FlightColor)(plane / PlanesEach);
    public static IEnumerable<int> PlanesOf(int color) => Enumerable.Range(color * PlanesEach, PlanesEach);

    public string PlaceOf(int plane) => places[plane]?.id ?? "";
    public void Put(int plane, string cell) => places[plane] = cells.GetValueOrDefault(cell);

    public bool IsInHangar(int plane) => places[plane] == null;
    public bool IsHome(int plane) => places[plane]?.type == FlightCell.End;
    public int HomeOf(int color) => PlanesOf(color).Count(IsHome);
    public int CapturesOf(int color) => Enumerable.Range(0, Colors).Sum(c => captures[color, c]);
    public int Captures(int color, int of) => captures[color, of];
    public void NoteCaptures(int color, int of, int count) => captures[color, of] = count;
    public bool HasWon(int color) => HomeOf(color) == PlanesEach;

    /// <summary>The planes that may move by this number; only an even one opens the hangar.</summary>
    public List<int> Movable(int color, int dice) => [.. PlanesOf(color).Where(p => !IsHome(p) && (dice % 2 == 0 || !IsInHangar(p)))];

    /// <summary>What the computer moves: out of the hangar as long as it can. -1 when nothing can move.</summary>
    public int Choose(int color, int dice, Random random)
    {
        var can = Movable(color, dice);
        var start = can.FindAll(IsInHangar);
        return can.Count == 0 ? -1 : random.Pick(start.Count > 0 ? start : can);
    }

    /// <summary>Moves a plane and tells step by step what happens.</summary>
    public List<ActionData> Move(int plane, int dice)
    {
        var color = ColorOf(plane);
        List<ActionData> steps = [];
        if (places[plane] is not { } at)
        {
            Do(FlyAction.TakeOff, plane, starts[(int)color]);
            return steps;
        }

        for (; dice > 0 && at.type != FlightCell.End; dice--) at = Next(at, color);
        Do(FlyAction.Walk, plane, at);
        if (IsHome(plane)) Do(FlyAction.Home, plane);
        else if (at.color == (int)color && at.speedUp != "")
        {
            bool flies = at.type == FlightCell.Fly;
            Hop();
            if (flies || at.type == FlightCell.Fly) Hop();
        }

        // Who lands on a stack goes down with it.
        if (Strike(at) > 1) Do(FlyAction.Captured, plane);
        return steps;

        void Do(FlyAction what, int who, CfgSgFlight? to = null)
        {
            steps.Add(new() { action = what, index = who, slot = to?.id ?? "" });
            Apply(steps[^1], color);
        }

        void Hop()
        {
            var crossed = cells.GetValueOrDefault(at.beat);
            Do(FlyAction.Jump, plane, at = cells[at.speedUp]);
            if (crossed != null) Strike(crossed);
        }

        int Strike(CfgSgFlight cell)
        {
            var hit = Enumerable.Range(0, Planes).Where(p => cell.type != FlightCell.End && places[p] == cell && IsEnemy(color, ColorOf(p))).ToList();
            hit.ForEach(p => Do(FlyAction.Captured, p));
            return hit.Count;
        }
    }

    /// <summary>Does one step of a move that another board has worked out.</summary>
    public void Apply(ActionData step, FlightColor mover)
    {
        var color = ColorOf(step.index);
        if (step.action == FlyAction.Captured && color != mover) captures[(int)mover, (int)color]++;
        if (step.action != FlyAction.Home) Put(step.index, step.slot);
    }

    CfgSgFlight Next(CfgSgFlight cell, FlightColor color) => cells[cell.type == FlightCell.Final && cell.color == (int)color ? cell.selfNext : cell.next];

    /// <summary>The cells that a plane passes on its walk, the last one included.</summary>
    public IEnumerable<string> Way(FlightColor color, string from, string to)
    {
        var at = cells.GetValueOrDefault(from);
        for (int i = 1; i < MostSteps && at is { next: not "" } && (at = Next(at, color)).id != to; i++) yield return at.id;
        yield return to;
    }

    public bool IsEnemy(FlightColor one, FlightColor other) => TeamMode ? ((int)one + (int)other) % 2 == 1 : one != other;

    /// <summary>The seats from the first place to the last: by planes at home, then by captures.</summary>
    public List<int> Ranking() => [.. Enumerable.Range(0, Colors).OrderByDescending(HomeOf).ThenByDescending(CapturesOf)];
}
