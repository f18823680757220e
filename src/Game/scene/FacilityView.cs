using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A facility that the player has placed on the grid of an area.</summary>
public sealed class FacilityView : Sprite
{
    public string Id { get; }
    /// <summary>"column,row", with a direction and a storey behind for what has them.</summary>
    public string Pos { get; }

    public FacilityView(EnumArea area, string pos, string id)
    {
        (Id, Pos, Name) = (id, pos, id);
        var row = ConfigManager.Instance.GetCfgAreaFacility(id);
        var map = ConfigManager.Instance.GetAreaMapData(area);
        if (row == null || map == null) { Log.Warning($"{id} has no place in {area}"); return; }
        Picture = row.iconRes;
        var cell = pos.Split(',');
        var at = GameMap.GetMapPosition(map, (int.Parse(cell[1]), int.Parse(cell[0])));
        if (row.offset is [var x, var y]) at += new Vector2((float)x, (float)y) / 100;
        Position = at - new Vector2(0, 0.25f);
        // What hangs on the wall or lies on the floor is behind all that stands.
        Depth = Position.Y + row.tag switch { 1 => 40, 2 => 30, _ => 0 };
        Shadow = row.tag > 2 ? -1 : 0;
    }
}
