using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Rules;

public sealed class AreaTests
{
    readonly ConfigManager tables = ConfigManager.Init(Folders.Content);
    readonly GameMapTile[,] tiles = new MapData { tiles = new int[10, 10] }.EmptyTiles();
    readonly CfgAreaFacility corner = new() { disableArea = [[0, 0], [1, 0], [0, 1]] };

    string Cells(Func<GameMapTile, bool> where) => string.Join(' ', tiles.Cast<GameMapTile>().Where(where).Select(t => $"{t._y},{t._x}"));

    [Fact]
    public void A_facility_takes_its_cells_and_opens_a_way_to_it()
    {
        corner.ApplyTile(tiles, 5, 7, TileType.Place, 3, false);
        Assert.Equal("7,5 7,6 8,5", Cells(t => t.placed));
        Assert.Equal("6,4 6,5 6,6 7,4 8,4", Cells(t => t.passable));

        corner.ApplyTile(tiles, 5, 7, TileType.Place, 3, true);
        Assert.Equal("", Cells(t => t.placed));
        Assert.Equal("7,5 7,6 8,5", Cells(t => t.placeable));
        Assert.Equal("6,4 6,5 6,6 7,4 7,5 7,6 8,4 8,5", Cells(t => t.passable));
    }

    [Fact]
    public void A_picture_hangs_on_the_wall_and_nobody_walks_there()
    {
        corner.ApplyTile(tiles, 9, 0, TileType.Wall, 2, true);
        Assert.Equal("0,9 1,9", Cells(t => t.isWall));
        Assert.Equal("", Cells(t => t.passable || t.placeable || t.placed));
    }

    [Fact]
    public void The_suit_of_an_outing_covers_all_its_pieces()
    {
        foreach (var (id, rect) in tables._cfgFacilityRange)
            Assert.All(tables._cfgFacilitySuits[id], piece => Assert.True(rect.InRange(piece.w, piece.h), $"{id} {piece.fc}"));
        Assert.NotEmpty(tables._cfgFacilityRange);
        Assert.DoesNotContain("ST2001", tables._cfgFacilityRange.Keys);
    }

    [Fact]
    public void Every_piece_of_a_suit_fits_where_it_stands()
    {
        foreach (var (id, suit) in tables._cfgFacilitySuits)
            foreach (var room in suit.GroupBy(p => p.area))
            {
                var free = tables.GetAreaMapData(room.Key)!.EmptyTiles();
                foreach (var piece in room)
                {
                    var facility = tables.GetCfgAreaFacility(piece.fc);
                    Assert.True(facility != null, $"{id}: {piece.fc} is unknown");
                    var cells = facility.Cover(free, piece.w, piece.h).ToList();
                    Assert.True(cells.Count == facility.disableArea.Count && cells.TrueForAll(c => c.IsFree(facility.tileType)), $"{id}: {piece.fc} has no room at {piece.w},{piece.h}");
                    facility.ApplyTile(free, piece.w, piece.h, facility.tileType, 0, false);
                }
            }
    }
}
