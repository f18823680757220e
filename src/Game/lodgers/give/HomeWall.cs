using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>His own room behind somebody, wherever he stands, with its own lamps. Its point is that of his feet.</summary>
public sealed class HomeWall : Node
{
    /// <summary>One piece of wall has one window in its middle; its sill is always as high above his feet.</summary>
    const float Piece = 10.24f, Sill = 3.69f, Lowest = -6.07f, Window = 3.98f, Behind = 190;
    /// <summary>In a narrow window he stands between what belongs to a suit and what every room has.</summary>
    const float Between = 8.5f;
    /// <summary>Side of a window.</summary>
    const float Glass = 3;
    /// <summary>So much wider is each piece, or a line of the dark could be seen between two.</summary>
    const float Seam = 1.004f;
    /// <summary>Pieces to both sides, for the widest window.</summary>
    const int Pieces = 2;

    /// <summary>How large the room is beside him: at least half, and in a wide window so large that it fills that.</summary>
    readonly float size;
    readonly List<Visual> parts = [];
    readonly List<FacilityView> pieces = [];

    /// <param name="wide">How much of it the window shows.</param>
    /// <param name="middle">How far right of him the middle of the window is.</param>
    public HomeWall(AgentLodgerData lodger, float wide, float middle)
    {
        size = Math.Clamp(wide / (2 * Piece), 0.5f, 0.9f);
        float place = size == 0.5f ? Between : Piece / 2 - middle / size, foot = Sill - (Window - Lowest) * size, high = 1500 / World.Unit * size;
        var sky = Sky.Now(GameManager.game);
        var paper = sky.Indoors.Over(ConfigManager.Instance.GetCfgPropRoomFURN(lodger.Room?.Wallpaper ?? ApartmentRoomData.PlainWall)?.iconRes ?? "");
        var window = sky.Through($"room/window-{sky.Window}");
        for (int i = -Pieces; i <= Pieces; i++)
        {
            float x = (i * Piece - place) * size;
            Put(window, x, Sill, size, Behind + 1);
            if (SkyFall.Of(Glass, Glass) is { } fall)
            {
                (fall.Scale, fall.Depth) = (new(size), Behind + 0.5f);
                Add(fall.At(x, Sill + Glass * size));
                parts.Add(fall);
            }
            Put(window, x, 2 * (foot + high) - Sill, -size, Behind + 1);
            Put(paper, x, foot, size, Behind);
            // The floor goes on, and in a tall window the wall.
            Put(paper, x, foot, -size, Behind);
            Put(paper, x, foot + 2 * high, -size, Behind);
        }
        if (lodger.Room is { } room)
        {
            var things = new Node { Scale = new(size) }.At(-place * size, foot - Lowest * size);
            Add(things);
            foreach (var thing in NextDoor.ThingsOf(room))
            {
                if (thing is FacilityView { HangsOnWall: false, LiesOnFloor: false } stands && IsUnderfoot(stands, things.Position + stands.Position * size)) continue;
                things.Add(thing);
                if ((thing as Visual ?? (thing as Fixture)?.Look) is { } look) parts.Add(look);
                if (thing is FacilityView piece) pieces.Add(piece);
            }
        }
    }

    /// <summary>It would look as if he stood on it.</summary>
    bool IsUnderfoot(FacilityView thing, Vector2 at)
    {
        var reach = thing.FullSize * size / World.Unit;
        return at.Y < 0.5f && at.Y + reach.Y > -0.1f && MathF.Abs(at.X) < reach.X / 2 + 0.4f;
    }

    void Put(string picture, float x, float y, float up, float depth)
    {
        var part = new Sprite(picture) { Scale = new(size * Seam, up), Depth = depth }.At(x, y);
        parts.Add(part);
        Add(part);
    }

    /// <summary>How much of it is seen, 0 to 1.</summary>
    public void Show(float part)
    {
        foreach (var one in parts) one.Colour = SKColors.White.WithAlpha((byte)(255 * part));
        float dark = part * DayLight.Lamps(GameManager.game._time, EnumArea.Hall);
        foreach (var piece in pieces) piece.Shine(dark);
    }
}
