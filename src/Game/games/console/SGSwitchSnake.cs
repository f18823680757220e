using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>A snake that grows with every fruit and must not meet the edge or itself. Its cells are counted from the middle of the field.</summary>
public sealed class SGSwitchSnake : SwitchGame
{
    const int Side = 60, EdgeX = 8, EdgeY = 9, FruitEdge = 8;
    static readonly Vector2 middle = new(540, 780);
    static readonly (int Score, float Seconds)[] speeds = [(40, 0.07f), (30, 0.09f), (20, 0.12f), (10, 0.15f), (5, 0.2f), (0, 0.25f)];

    readonly record struct Cell(int X, int Y)
    {
        public static Cell operator +(Cell one, Cell other) => new(one.X + other.X, one.Y + other.Y);
        public static Cell operator -(Cell one, Cell other) => new(one.X - other.X, one.Y - other.Y);
        public Vector2 Place => middle + new Vector2(X, Y) * Side;
    }

    readonly List<Cell> body = [new(0, 0), new(1, 0), new(2, 0)];
    readonly List<Picture> segments = [];
    readonly Element snake = new();
    readonly Picture fruitPicture = Part("fruit");
    Cell way = new(-1, 0), wish = new(-1, 0), fruit;
    float wait;

    static Picture Part(string name) => new Picture("games/console/snake-" + name).Around(Place.Centre);

    public SGSwitchSnake()
    {
        Add(new Picture("games/console/snake-back"));
        Add(fruitPicture);
        Add(snake);
        PlaceFruit();
        Show();
    }

    public override void Left(bool down) { if (down) Turn(new(-1, 0)); }
    public override void Right(bool down) { if (down) Turn(new(1, 0)); }
    public override void Up() => Turn(new(0, -1));
    public override void Down() => Turn(new(0, 1));

    /// <summary>Q and E turn it to its own left and right.</summary>
    protected override void Tick()
    {
        if (GameKeys.Pressed(Key.Q)) Turn(new(way.Y, -way.X));
        if (GameKeys.Pressed(Key.E)) Turn(new(-way.Y, way.X));
    }

    /// <summary>Only to the side; the last wish before a move counts.</summary>
    new void Turn(Cell to) { if (!IsOver && to.X == 0 != (way.X == 0)) wish = to; }

    public override void Step()
    {
        int speed = 0;
        while (Score < speeds[speed].Score) speed++;
        if ((wait += SGGame.StepTime) < speeds[speed].Seconds) return;
        wait -= speeds[speed].Seconds;
        Move();
    }

    void Move()
    {
        way = wish;
        var (head, tail) = (body[0] + way, body[^1]);
        // It stops with its nose at the edge.
        if (Math.Abs(head.X) > EdgeX || Math.Abs(head.Y) > EdgeY) { IsOver = true; return; }
        body.Insert(0, head);
        body.RemoveAt(body.Count - 1);
        IsOver = body.LastIndexOf(head) >= 2;
        if (head == fruit)
        {
            Score++;
            body.Add(tail);
            PlaceFruit();
            AudioManager.PlayAudioEffect(AudioNameEnum.Game_Food_Tie);
        }
        Show();
    }

    /// <summary>On a field without a free cell the snake has won.</summary>
    void PlaceFruit()
    {
        List<Cell> free = [];
        for (int x = -FruitEdge; x <= FruitEdge; x++)
            for (int y = -FruitEdge; y <= FruitEdge; y++)
                if (!body.Contains(new(x, y))) free.Add(new(x, y));
        if (free.Count == 0) { IsOver = true; return; }
        fruit = free[GameManager.random.Next(free.Count)];
        (fruitPicture.Position, fruitPicture.Turn) = (fruit.Place, GameManager.random.Next(-180, 180));
    }

    void Show()
    {
        while (segments.Count < body.Count)
        {
            segments.Add(Part(segments.Count == 0 ? "head" : "body"));
            snake.Add(segments[^1]);
            segments[^1].ToBack();
        }
        for (int i = 0; i < body.Count; i++)
        {
            var ahead = i == 0 ? way : body[i - 1] - body[i];
            segments[i].Position = body[i].Place;
            segments[i].Source = "games/console/snake-" + (i == 0 ? "head" : i == body.Count - 1 ? "tail" : "body");
            if (ahead != default) segments[i].Turn = MathF.Atan2(ahead.X, -ahead.Y) * 180 / MathF.PI;
        }
    }
}
