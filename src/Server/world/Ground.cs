using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The cells of an area or a room with all that stands there: what is built next must find room.</summary>
public sealed class Ground
{
    readonly ConfigManager tables;
    readonly GameMapTile[,] tiles;

    public Ground(ConfigManager tables, EnumArea area, IEnumerable<KeyValuePair<string, string>> standing)
    {
        this.tables = tables;
        tiles = (tables.GetAreaMapData(area) ?? throw new Refusal($"nothing can be built in {area}")).EmptyTiles();
        foreach (var (pos, id) in standing)
            if (Read(pos) is { } at && tables.GetCfgAreaFacility(id) is { } kind) kind.ApplyTile(tiles, at.Column, at.Row, kind.tileType, kind.tag, free: false);
    }

    /// <summary>Column and row of a place, which is written "column,row" with a turn and a layer behind; null for everything else.</summary>
    public static (int Column, int Row)? Read(string pos) =>
        pos.Length <= 20 && pos.Split(',') is { Length: >= 2 and <= 4 } parts && parts.All(p => int.TryParse(p, out _)) && parts.ElementAtOrDefault(2) is null or "1" or "-1"
            && parts.ElementAtOrDefault(3) is null or { Length: 1 }
            ? (int.Parse(parts[0]), int.Parse(parts[1])) : null;

    /// <summary>Where the area is open.</summary>
    public (int From, int End) Columns { get; init; } = (0, int.MaxValue);

    /// <summary>Puts a piece there, if its cells are free.</summary>
    public bool Place(string id, string pos)
    {
        if (Read(pos) is not { } at || at.Column < Columns.From || at.Column >= Columns.End || tables.GetCfgAreaFacility(id) is not { } kind) return false;
        var cells = kind.Cover(tiles, at.Column, at.Row).ToList();
        if (cells.Count < kind.disableArea.Count || !cells.TrueForAll(c => c.IsFree(kind.tileType))) return false;
        kind.ApplyTile(tiles, at.Column, at.Row, kind.tileType, kind.tag, free: false);
        return true;
    }
}
