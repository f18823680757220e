using System.Diagnostics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A field of random blocks on which ways are found from touch to touch, and the cells of the present area.</summary>
public sealed class TestWorld : Page
{
    const int cols = 20, rows = 20;
    const float Side = 1032, High = 1350, LeastTile = 40;

    readonly Field _field = new();
    readonly Area _area = new();
    readonly Scroll _tiles = new(horizontal: true);

    public TestWorld() : base("寻路场")
    {
        Add(new Chips("寻路", "可走", "可放", "墙面", "地面") { OnSelect = Show });
        Add(_field.Box(24, 470, Side, Side));
        _tiles.Add(_area);
        Add(_tiles.Box(24, 470, Side, High).Hidden());
        if (GameManager.selfGame._map.GetMap(GameRenderManager.Instance.CurrentAreaType) is { } map) Lay(map.Tiles);
    }

    void Lay(GameMapTile[,] tiles)
    {
        int high = tiles.GetLength(0), wide = tiles.GetLength(1);
        // A finger has to find each; the wheel moves on.
        float size = Math.Max(LeastTile, Math.Min(Side / wide, High / high));
        _area.Size = _tiles.Content.Size = new(wide * size, high * size);
        // Row 0 lies below.
        foreach (var tile in tiles)
            _area.Add(new MapEditorTile(new(tile._y, tile._x, 0)
            {
                passable = tile.passable,
                placeable = tile.placeable,
                isWall = tile.isWall,
                isGround = tile.isGround
            }).Box(tile._x * size, (high - 1 - tile._y) * size, size, size));
    }

    void Show(int what)
    {
        _field.Active = what == 0;
        _tiles.Active = what > 0;
        foreach (var tile in _area.All<MapEditorTile>(inactive: true)) tile.Shown = (TileType)(what - 1);
    }

    sealed class Area : Element
    {
        protected override void OnTouchDragMove(Touch touch) => (App.Current.HitTest(touch.Position) as MapEditorTile)?.Set(free: true);
    }

    /// <summary>The first touch is the start; each further one leads there from the last.</summary>
    sealed class Field : Element
    {
        readonly AStarUtils aStarUtils = new(cols, rows, isFourWay: false);
        readonly SKPaint paint = new();
        List<AStarNode> pathList = [];
        AStarNode? beginNode;

        public Field()
        {
            for (int x = 0; x < cols; x++)
                for (int y = 0; y < rows; y++)
                    aStarUtils.GetNode(x, y)!.AddUnit(new() { isPassable = x == 0 || y == 0 || GameManager.random.Next(1, 10) >= 4 });
        }

        protected override void OnTouchClick(Touch touch)
        {
            var at = touch.Position - new System.Numerics.Vector2(ScreenRect.Left, ScreenRect.Top);
            if (aStarUtils.GetNode((int)(at.X / Width * cols), (int)(at.Y / Height * rows)) is not { walkable: true } target) return;
            if (beginNode != null)
            {
                var time = Stopwatch.StartNew();
                pathList = aStarUtils.FindPath(beginNode, target) ?? [];
                Log.Info($"{time.Elapsed.Seconds}秒{time.Elapsed.TotalMilliseconds % 1000:0.###}毫秒");
            }
            beginNode = target;
        }

        protected override void Draw(SKCanvas canvas, float alpha)
        {
            float size = Width / cols;
            for (int x = 0; x < cols; x++)
                for (int y = 0; y < rows; y++)
                {
                    var node = aStarUtils.GetNode(x, y)!;
                    paint.Color = node == beginNode ? Pal.Coral.Base : pathList.Contains(node) ? Pal.Honey.Base : node.walkable ? Pal.Sand.Light : Pal.Brick.Dark;
                    canvas.DrawRect(x * size + 1, y * size + 1, size - 2, size - 2, paint);
                }
        }
    }
}
