using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A suit of furniture, and how much of it the player has: in the bag and in all his rooms.</summary>
public sealed class RoomSuit
{
    const int OfRooms = 2, Wallpapers = 6, Airs = 7;

    public CfgTheme Theme { get; }
    /// <summary>Its pieces and how many of each it takes, the wallpaper first.</summary>
    public OrderedDictionary<string, int> Pieces { get; } = [];
    /// <summary>What floats in the air with it; "" for nothing.</summary>
    public string Air { get; }

    public RoomSuit(CfgTheme theme)
    {
        Theme = theme;
        var furniture = ConfigManager.Instance.GetCfgFurnitureBySuit(theme.id);
        foreach (var wall in furniture.Where(f => f.cat == Wallpapers)) Pieces[wall.Id] = 1;
        foreach (var piece in Standing) Pieces[piece.fc] = Pieces.GetValueOrDefault(piece.fc) + 1;
        Air = furniture.Find(f => f.cat == Airs)?.Id ?? "";
    }

    /// <summary>Those that can be had one day; not what every room begins with.</summary>
    public static IEnumerable<RoomSuit> All => ConfigManager.Instance._cfgThemes.Where(t => t.type == OfRooms && t.show == 1).Select(t => new RoomSuit(t));

    /// <summary>What stands on the floor and hangs on the walls, with its squares.</summary>
    public IReadOnlyList<CfgFacilitySuit> Standing => ConfigManager.Instance._cfgFurnitureSuits.GetValueOrDefault(Theme.id) ?? [];

    public static int Owned(string piece) => GameManager.game._bag.GetPropAmount(piece) + GameManager.game._bag.GetUsedNum(piece);

    /// <summary>Kinds of which there are as many as it takes.</summary>
    public int Got => Pieces.Count(p => Owned(p.Key) >= p.Value);
    public bool IsComplete => Got == Pieces.Count;
    /// <summary>So many rooms could be furnished with it.</summary>
    public int Sets => Pieces.Min(p => Owned(p.Key) / p.Value);

    /// <summary>Where a suit comes from of which the player has nothing yet.</summary>
    public string Source => ConfigManager.Instance.GetCfgExploreMapByFurnitureId(Theme.id) is { } map ? $"在<color=red>{map.Name}</color>探险获得配方制造解锁" : "还一件都没有，去商城和罐头里看看吧";
}
