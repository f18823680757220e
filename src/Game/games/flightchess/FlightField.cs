using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The board of aeroplane chess as it is seen. It shows moves step by step after the rules have made them.</summary>
public sealed class FlightField : Element
{
    const string Folder = "games/flightchess/";
    const float JumpTime = 0.5f, StartTime = 0.3f, Beside = 16;

    /// <summary>Where everything lies, from the middle of the board with y upwards.</summary>
    sealed class Places
    {
        public sealed class Cell { public int index; public float x, y; }
        public Dictionary<string, float[][]> hangars = [];
        public List<Cell> cells = [];
    }

    readonly Places places = Json.Read<Places>(File.ReadAllBytes(ContentFiles.Find($"art/{Folder}cells.json")));
    readonly Dictionary<string, Vector2> cells = [];
    readonly SGFlightChessAgent[] planes = [.. Enumerable.Range(0, FlightBoard.Planes).Select(p => new SGFlightChessAgent(p))];
    readonly Picture[] arrived = new Picture[FlightBoard.Planes];

    public FlightField()
    {
        var back = new Picture(Folder + "board");
        Add(back);
        Size = back.Size;
        var found = places.cells.ToDictionary(c => c.index, c => OnBoard(c.x, c.y));
        foreach (var row in ConfigManager.Instance._cfgSgFlight) cells[row.id] = found[row.index];
        for (int p = 0; p < FlightBoard.Planes; p++) Add(arrived[p] = new Picture(Folder + "arrived").Around(Place.Centre).Hidden());
        foreach (var plane in planes)
        {
            plane.Tapped = () => Chosen?.Invoke(plane.Number);
            Add(plane);
        }
    }

    public Action<int>? Chosen { get; set; }

    Vector2 OnBoard(float x, float y) => Size / 2 + new Vector2(x, -y);
    Vector2 Hangar(int plane) => places.hangars[$"{FlightBoard.ColorOf(plane)}"][plane % FlightBoard.PlanesEach] is var at ? OnBoard(at[0], at[1]) : default;
    Vector2 At(SGFlightChessAgent plane) => plane.Cell == "" ? Hangar(plane.Number) : cells[plane.Cell];

    /// <summary>All planes where they stand, also those that are still on their way.</summary>
    public void Show(FlightBoard board)
    {
        foreach (var plane in planes)
        {
            plane.KillTweens(Tweened.Position);
            plane.Cell = board.PlaceOf(plane.Number);
            plane.Active = !(arrived[plane.Number].Active = board.IsHome(plane.Number));
            arrived[plane.Number].Position = Hangar(plane.Number);
        }
        Arrange();
    }

    /// <summary>Those that stand on one cell make room for each other.</summary>
    void Arrange()
    {
        foreach (var together in planes.Where(p => p.Active).GroupBy(p => p.Cell == "" ? $"{p.Number}" : p.Cell))
        {
            float first = (together.Count() - 1) / -2f;
            foreach (var plane in together) plane.Position = At(plane) + Beside * new Vector2(first, first++ / 2);
        }
    }

    /// <summary>These may be chosen: they pulse.</summary>
    public void Offer(IEnumerable<int> movable)
    {
        foreach (var plane in planes) plane.Pulse(movable.Contains(plane.Number));
    }

    // ---- moves ------------------------------------------------------------------------------------

    /// <param name="pace">Seconds from one cell to the next.</param>
    public IEnumerator<Wait?> Replay(List<ActionData> steps, FlightBoard board, float pace)
    {
        Offer([]);
        foreach (var step in steps)
        {
            var plane = planes[step.index];
            if (step.action is FlyAction.Walk or FlyAction.Jump or FlyAction.TakeOff) plane.ToFront();
            switch (step.action)
            {
                case FlyAction.TakeOff:
                    yield return Go(plane, step.slot, StartTime, AudioNameEnum.Game_Fly_Move);
                    break;
                case FlyAction.Walk:
                    foreach (var cell in board.Way(FlightBoard.ColorOf(step.index), plane.Cell, step.slot)) yield return Go(plane, cell, pace, AudioNameEnum.Game_Fly_Move);
                    break;
                case FlyAction.Jump:
                    yield return Go(plane, step.slot, JumpTime, AudioNameEnum.Game_Fly_Jump);
                    break;
                case FlyAction.Captured:
                    Boom(At(plane));
                    plane.Cell = "";
                    plane.Fly(Hangar(step.index), JumpTime);
                    break;
                case FlyAction.Home:
                    Land(plane);
                    break;
            }
        }
        yield return Wait.Seconds(0.1f);
        while (planes.Any(p => p.Flies)) yield return null;
        Arrange();
    }

    Wait Go(SGFlightChessAgent plane, string cell, float seconds, AudioNameEnum sound)
    {
        var to = cells[cell];
        plane.Face(to.X >= At(plane).X);
        plane.Cell = cell;
        AudioManager.PlayAudioEffect(sound);
        return Wait.For(plane.Fly(to, seconds));
    }

    void Boom(Vector2 at)
    {
        AudioManager.PlayAudioEffect(AudioNameEnum.Game_Fly_Hit);
        var boom = new Picture(Folder + "boom").Around(Place.Centre);
        Add(boom);
        (boom.Position, boom.Scale) = (at, new(0.4f));
        boom.ScaleTo(1.1f, 0.4f, Ease.OutQuad);
        boom.FadeTo(0, 0.15f).After(0.25f).Then(boom.Destroy);
    }

    /// <summary>A star rises from the house in the middle and rests in the hangar from then on.</summary>
    void Land(SGFlightChessAgent plane)
    {
        AudioManager.PlayAudioEffect(AudioNameEnum.Game_End);
        plane.Active = false;
        var star = arrived[plane.Number];
        star.Active = true;
        star.ToFront();
        (star.Position, star.Scale) = (Size / 2, default);
        star.ScaleTo(1, 0.25f, Ease.OutBack);
        star.MoveTo(Hangar(plane.Number), 0.5f, Ease.InOutQuad).After(0.25f);
    }
}

/// <summary>One of the sixteen planes.</summary>
public sealed class SGFlightChessAgent : Pressable
{
    const float Small = 0.8f;

    readonly Picture picture;
    /// <summary>Over a plane that may be chosen.</summary>
    readonly Picture arrow = new Picture("games/flightchess/turn") { Active = false, TakesTouch = false }.Sized(44, 44).Pin(Place.Top, 0, -34);
    Tween? flight;

    public SGFlightChessAgent(int number)
    {
        Number = number;
        Name = $"plane-{number}";
        Add(picture = new Picture($"games/flightchess/plane-{FlightBoard.ColorOf(number)}".ToLowerInvariant()).Pin(Place.Centre));
        this.Sized(72, 66).Around(Place.Centre);
        Add(arrow);
        picture.Scale = new(Small);
    }

    public int Number { get; }
    /// <summary>Empty in the hangar.</summary>
    public string Cell { get; set; } = "";
    public bool Flies => flight is { Running: true };

    protected override float TouchMargin => 6;

    public Tween Fly(Vector2 to, float seconds) => flight = this.MoveTo(to, seconds, Ease.InOutQuad);

    public void Face(bool right) => picture.Scale = new(right ? -Small : Small, Small);

    /// <summary>Whoever may not be chosen takes no touch from his neighbours.</summary>
    public void Pulse(bool on)
    {
        this.KillTweens(Tweened.Scale);
        (Scale, arrow.Active, Touchable) = (Vector2.One, on, on);
        if (on) this.ScaleTo(1.15f, 0.5f, Ease.InOutQuad).Loop(kind: LoopKind.BackAndForth);
    }
}
