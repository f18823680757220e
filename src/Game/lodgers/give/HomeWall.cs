using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>His own room behind somebody, wherever he stands, with its own lamps. Its point is that of his feet.</summary>
sealed class HomeWall : Node
{
    /// <summary>Rooms are half as large as he is then. One piece of wall has one window in its middle.</summary>
    const float Size = 0.5f, Wide = 10.24f * Size, Foot = -1.34f, Sill = 3.69f;
    /// <summary>Where he stands in his room: between what belongs to a suit and what every room has.</summary>
    const float Place = 8.5f, Aside = Wide - Place * Size, Lowest = -6.07f, Behind = 190;
    /// <summary>Side of a window.</summary>
    const float Glass = 3;
    const float High = 1500 / World.Unit * Size;
    /// <summary>So much wider is each piece, or a line of the dark could be seen between two.</summary>
    const float Seam = 1.004f;
    /// <summary>Pieces to both sides, for the widest window.</summary>
    const int Pieces = 2;

    readonly List<Visual> parts = [];
    readonly List<FacilityView> pieces = [];

    public HomeWall(AgentLodgerData lodger)
    {
        var sky = Sky.Now(GameManager.game);
        var paper = sky.Indoors.Over(ConfigManager.Instance.GetCfgPropRoomFURN(lodger.Room?.Wallpaper ?? ApartmentRoomData.PlainWall)?.iconRes ?? "");
        var window = sky.Through($"room/window-{sky.Window}");
        for (int i = -Pieces; i <= Pieces; i++)
        {
            Put(window, Aside + i * Wide, Sill, Size, Behind + 1);
            if (SkyFall.Of(Glass, Glass) is { } fall)
            {
                (fall.Scale, fall.Depth) = (new(Size), Behind + 0.5f);
                Add(fall.At(Aside + i * Wide, Sill + Glass * Size));
                parts.Add(fall);
            }
            Put(window, Aside + i * Wide, 2 * (Foot + High) - Sill, -Size, Behind + 1);
            Put(paper, Aside + i * Wide, Foot, Size, Behind);
            // The floor goes on, and in a tall window the wall.
            Put(paper, Aside + i * Wide, Foot, -Size, Behind);
            Put(paper, Aside + i * Wide, Foot + 2 * High, -Size, Behind);
        }
        if (lodger.Room is { } room)
        {
            var things = new Node { Scale = new(Size) }.At(-Place * Size, Foot - Lowest * Size);
            Add(things);
            foreach (var thing in NextDoor.ThingsOf(room))
            {
                things.Add(thing);
                if ((thing as Visual ?? (thing as Fixture)?.Look) is { } look) parts.Add(look);
                if (thing is FacilityView piece) pieces.Add(piece);
            }
        }
    }

    void Put(string picture, float x, float y, float up, float depth)
    {
        var part = new Sprite(picture) { Scale = new(Size * Seam, up), Depth = depth }.At(x, y);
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
