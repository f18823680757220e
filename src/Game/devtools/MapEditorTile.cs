using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A cell of an area, tinted by one thing that it can be free for: white where it is. A touch changes that, on this screen only; a finger that moves on makes it free.</summary>
public sealed class MapEditorTile(GameMapTile cell) : Pressable
{
    readonly SKPaint _sprite = new();

    public TileType Shown { get; set { field = value; ChangeColor(); } }

    bool IsFree
    {
        get => Shown == TileType.Pass ? cell.passable : cell.IsFree(Shown);
        set
        {
            switch (Shown)
            {
                case TileType.Place: cell.placeable = value; break;
                case TileType.Wall: cell.isWall = value; break;
                case TileType.Ground: cell.isGround = value; break;
                default: cell.passable = value; break;
            }
        }
    }

    public SKColor Colour => _sprite.Color;

    void ChangeColor() => _sprite.Color = (IsFree ? SKColors.White
        : Shown switch { TileType.Place => SKColors.Cyan, TileType.Wall => SKColors.Yellow, TileType.Ground => SKColors.Gray, _ => SKColors.Red }).WithAlpha(128);

    protected override void OnTap() => Set(!IsFree);

    public void Set(bool free)
    {
        IsFree = free;
        ChangeColor();
    }

    protected override void Draw(SKCanvas canvas, float alpha) => canvas.DrawRect(1, 1, Width - 2, Height - 2, _sprite);
}
