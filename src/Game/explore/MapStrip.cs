using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The maps side by side, to choose one; those that are closed tell how they open.</summary>
sealed class MapStrip : Row
{
    readonly List<(CfgExploreMap Map, Plate Tile, Picture Emblem, Picture Lock, Label Name)> tiles = [];
    readonly Action chosen;
    readonly bool all;

    /// <param name="all">Also those to which no way is open yet.</param>
    public MapStrip(Action chosen, bool all = false) : base(10, equal: true)
    {
        (this.chosen, this.all) = (chosen, all);
        foreach (var map in ConfigManager.Instance._cfgExploreMapsAvaliable)
        {
            var emblem = new Picture("explore/" + map.id).Pin(Place.Top, 0, 14).Sized(88, 88);
            var name = new Label(map.Name, Ink.Note, true).Pin(Place.Bottom, 0, -10);
            var tile = new Plate(() => Choose(map)) { Name = map.id, Body = Body.Flat };
            var shut = new Picture("signs/lock").Pin(Place.BottomRight, -4, -44).Sized(40, 40);
            tile.Add(emblem);
            tile.Add(shut);
            tile.Add(name);
            tiles.Add((map, tile, emblem, shut, name));
            Add(tile.Sized(0, 150));
        }
        Map = tiles[0].Map;
    }

    /// <summary>Setting it calls nobody.</summary>
    public CfgExploreMap Map { get; set { field = value; Refresh(); } }

    public void Refresh()
    {
        foreach (var (map, tile, emblem, shut, name) in tiles)
        {
            bool open = IsOpen(map);
            (tile.Selected, tile.Dot, emblem.Grey, emblem.Alpha) = (map == Map, map.HasNews, !open, open ? 1 : 0.5f);
            (shut.Active, name.Colour) = (!open, open ? Pal.Ink : Pal.Muted);
        }
    }

    bool IsOpen(CfgExploreMap map) => all || map.IsOpen;

    void Choose(CfgExploreMap map)
    {
        if (!IsOpen(map)) { UIManager.ShowHint(map.LockDes == "" ? "尚未解锁" : GameTexts.ToColoredString(map.LockDes), 3); return; }
        if (map == Map) return;
        this.Rewind();
        Map = map;
        chosen();
    }
}
