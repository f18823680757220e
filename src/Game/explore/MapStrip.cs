using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The maps side by side, to choose one; those that are closed tell how they open.</summary>
sealed class MapStrip : Row
{
    readonly List<(CfgExploreMap Map, Plate Tile, Picture Emblem)> tiles = [];
    readonly Action chosen;

    public MapStrip(Action chosen) : base(10, equal: true)
    {
        this.chosen = chosen;
        foreach (var map in ConfigManager.Instance._cfgExploreMapsAvaliable)
        {
            var emblem = new Picture("explore/" + map.id).Pin(Place.Centre).Sized(92, 92);
            var tile = new Plate(() => Choose(map)) { Name = map.id, Body = Body.Flat };
            tile.Add(emblem);
            tiles.Add((map, tile, emblem));
            Add(tile.Sized(0, 120));
        }
        Map = tiles[0].Map;
    }

    /// <summary>Setting it calls nobody.</summary>
    public CfgExploreMap Map { get; set { field = value; Refresh(); } }

    public void Refresh()
    {
        foreach (var (map, tile, emblem) in tiles)
            (tile.Selected, emblem.Grey, emblem.Alpha, tile.Dot) = (map == Map, !map.IsOpen, map.IsOpen ? 1 : 0.5f, map.HasNews);
    }

    void Choose(CfgExploreMap map)
    {
        if (!map.IsOpen) { UIManager.ShowHint(map.LockDes == "" ? "尚未解锁" : GameTexts.ToColoredString(map.LockDes), 3); return; }
        if (map == Map) return;
        Map = map;
        chosen();
    }
}
