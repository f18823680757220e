using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The player's own figure in a friend's house.</summary>
public sealed class CharacterController : Node
{
    public const string Waves = "huishou", Gives = "songli", Glad = "kaixin", Sad = "nanguo";

    /// <summary>Units in a second, and what it takes in along its way with one look.</summary>
    const float Speed = 2, Sight = 12, Step = 0.2f;
    /// <summary>So near is a door, a chest or somebody to talk to.</summary>
    public const float Reach = 2;
    const float Aside = 1.3f;
    const int Doorstep = 3, Inside = 2;
    /// <summary>Lower, its feet would be out of the picture.</summary>
    public const float Lowest = -8.4f;
    /// <summary>Share of the way to the figure that the view makes good in a second.</summary>
    const float Follows = 6;

    readonly Portrait look;
    readonly string walks;
    readonly Figure body;
    readonly List<Vector2> _path = [];
    readonly PathFinder finder = new();
    LiftBoard? board;
    EnumArea _areaFrom;
    float _rate = 1;
    string playing = "", pose = "";
    double posed;
    bool moved;

    static GameRenderManager Scene => GameRenderManager.Instance;
    static GameMap? Map => Scene.CurrentRoom is { } room ? GameManager.map.GetMap(room) : GameManager.map.GetMap(Scene.CurrentAreaType);

    public CharacterController(string id)
    {
        var tables = ConfigManager.Instance;
        var row = tables.GetCfgVisitHost(id) ?? tables._cfgVisitHost[0];
        (look, walks) = (Portrait.Of(AgentType.Character, row.id)!, row.move);
        Name = "traveller";
        Add(body = new Figure(look.Figure, look.Skins));
        Play(look.Idle);
    }

    public bool IsWalking => _path.Count > 0;
    /// <summary>Over its head.</summary>
    public Vector2 Top => Position + (body.Mark("qipao") ?? new(0, 3));

    public bool IsNear(Vector2 point) => Vector2.Distance(Position, point) <= Reach;

    /// <summary>Where a door leads that is close by: back, as long as the figure has not left it.</summary>
    public EnumArea GetTileAccess() => !moved ? _areaFrom : Map?.GetTileAccess(Map.GetMapTileByPosition(Position), Doorstep) ?? EnumArea.NONE;

    // ---- from place to place ----------------------------------------------------------------------

    /// <summary>Stands at the way by which it has come into the place that is shown.</summary>
    /// <param name="room">The room that it has left, on the corridors.</param>
    public void ResetPos(EnumArea from, int room = -1)
    {
        _path.Clear();
        (_areaFrom, moved) = (from, false);
        if (Map is not { } map) return;
        var entry = from == EnumArea.Floor ? map.GetTargetAccess(EnumArea.Living) ?? map.GetTargetAccess(from) : map.GetTargetAccess(from);
        // The stairs between roof and corridors have no door of their own.
        entry ??= map.Data.accesses.FirstOrDefault();
        var point = Scene.CurrentArea is AreaFloor && room >= 0 ? AreaFloor.DoorAt(room) : entry != null ? map.GetPositionByMapTile((entry.x, entry.y)) : new(Scene.CurrentArea!.Start, 0);
        // The lift ends below the corridor, in the hedge.
        if (Scene.CurrentArea is AreaFloor) point.Y = AreaFloor.GroundAt(point.Y);
        StandAt(point);
        Pose(Waves, 1.6f);
    }

    /// <summary>On the free ground that is closest to a point.</summary>
    public void StandAt(Vector2 point)
    {
        if (Map is not { } map) return;
        Position = Ground(map, Free(map, new(point.X, Math.Max(point.Y, Lowest))));
        Depth = Position.Y;
        Scene.ResetCamera(Position.X);
    }

    static Square Free(GameMap map, Vector2 point)
    {
        var square = map.GetMapTileByPosition(point);
        return map.IsPassable(square) ? square : map.GetNearestTile(square, 1) ?? square;
    }

    /// <summary>Feet stay on the floor and in the picture.</summary>
    static Vector2 Ground(GameMap map, Square square)
    {
        var at = map.GetPositionByMapTile(square);
        return new(at.X, Math.Clamp(at.Y, Lowest, Math.Max(Lowest, Scene.CurrentArea is AreaFloor ? at.Y : Scene.CurrentArea!.File.floor - 0.2f)));
    }

    public void MoveTo(Vector2 point, float rate)
    {
        if (Map is not { } map) return;
        // Beside a chest, not on it.
        foreach (var chest in GameManager.game._visitChest.Where(c => c.Value == Scene.CurrentAreaType).Select(c => map.GetPositionByMapTile(c.Key)))
            if (Vector2.Distance(point, chest) < Aside)
            {
                var side = new Vector2(Position.X < chest.X ? -Aside : Aside, 0);
                point = chest + new[] { side, -side }.FirstOrDefault(s => map.IsPassable(map.GetMapTileByPosition(chest + s)));
            }
        // A wide window shows what lies behind the walls, too, and at the very end of a place half of him would be out of the picture.
        point.X = Math.Clamp(point.X, map.GetPositionByMapTile((0, Inside)).X, map.GetPositionByMapTile((0, map.Width - 1 - Inside)).X);
        float half = map.Height * map.Data.factor / 2;
        point.Y = Math.Clamp(point.Y, Math.Max(-half, Lowest), half);
        // Between the storeys there is only the lift.
        if (Scene.CurrentArea is AreaFloor) point.Y = AreaFloor.GroundAt(point.Y);
        var (start, end) = (map.GetMapTileByPosition(Position), map.GetMapTileByPosition(point));
        if (!map.IsPassable(end))
        {
            end = Free(map, point);
            point = Ground(map, end);
        }
        else if (Scene.CurrentArea is AreaFloor) point.Y = Ground(map, end).Y;
        var squares = finder.FindPath(map.Tiles, end, start, checkPassable: true);
        if (squares.Count < 2) return;
        _path.Clear();
        _path.AddRange(squares.SkipLast(1).Select(square => Ground(map, square)));
        _path.Add(point);
        if (Scene.CurrentArea is not AreaFloor) Straighten(map);
        (_rate, moved, pose) = (rate, true, "");
    }

    /// <summary>Leaves out the corners where nothing stands between.</summary>
    void Straighten(GameMap map)
    {
        var from = Position;
        for (int at = 0; at < _path.Count - 1;)
        {
            int far = at;
            while (far + 1 < _path.Count && Vector2.Distance(from, _path[far + 1]) < Sight && IsFree(map, from, _path[far + 1])) far++;
            _path.RemoveRange(at, far - at);
            from = _path[at++];
        }
    }

    static bool IsFree(GameMap map, Vector2 from, Vector2 to)
    {
        int steps = (int)(Vector2.Distance(from, to) / Step);
        for (int i = 1; i < steps; i++)
            if (!map.IsPassable(map.GetMapTileByPosition(Vector2.Lerp(from, to, i / (float)steps)))) return false;
        return true;
    }

    // ---- movement ---------------------------------------------------------------------------------

    /// <summary>Shows a feeling for so long, unless it is sent away.</summary>
    public void Pose(string animation, float seconds) => (pose, posed) = (animation, App.Current.Clock.Now + seconds);

    protected override void LateTick()
    {
        float seconds = App.Current.Clock.Delta, left = Speed * _rate * seconds;
        bool rises = false;
        while (_path.Count > 0 && left > 0)
        {
            var way = _path[0] - Position;
            if (way.X != 0) body.Flip = way.X > 0;
            rises = MathF.Abs(way.Y) > MathF.Abs(way.X) * 2;
            float length = way.Length();
            Position = Vectors.Towards(Position, _path[0], left);
            left -= length;
            if (left >= 0) _path.RemoveAt(0);
        }
        Depth = Position.Y;
        // On the corridors a board on two ropes goes from storey to storey.
        bool lifted = rises && Scene.CurrentArea is AreaFloor && IsWalking;
        if (lifted && board == null) Add(board = new LiftBoard());
        else if (!lifted && board != null) { board.Destroy(); board = null; }
        if (pose != "" && App.Current.Clock.Now >= posed) pose = "";
        Play(IsWalking && !lifted ? walks : pose != "" && !IsWalking ? pose : look.Idle);
        Scene.OnAreaMove((Position.X - App.Current.World.Camera.Position.X) * Math.Min(1, Follows * seconds));
    }

    void Play(string animation)
    {
        if (animation != playing) body.Player?.Play(0, playing = animation);
        if (body.Player?.Current(0) is { } play) play.Speed = animation == walks ? _rate : 1;
    }
}
