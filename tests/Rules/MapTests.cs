using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Rules;

public sealed class MapTests
{
    [Fact]
    public void A_grid_keeps_the_width_of_its_first_row_and_reads_exits_and_paths()
    {
        var map = ConfigManager.ParseMap("""{"factor": 0.5, "tiles": [[1,0],[3,15,9]], "access": ["Hall_3_4"], "path": ["Hall_Roof_1_2_1_3"]}""");
        Assert.Equal((2, 2), (map.tiles.GetLength(0), map.tiles.GetLength(1)));
        Assert.Equal((3, 4), map.GetAccessPosition(EnumArea.Hall));
        Assert.Equal([(1, 2), (1, 3)], map.GetAccessPath(EnumArea.Hall, EnumArea.Roof)!.path);
        Assert.Equal([true, true, true, false, false, false], new[] { 1, 3, 15, 0, 2, -1 }.Select(MapData.IsPassable));
    }

    [Fact]
    public void Areas_are_linked_through_their_exits()
    {
        var tables = ConfigManager.Init(Folders.Content);
        var way = new List<EnumArea>();
        tables.FindMapAccess(EnumArea.Roof, EnumArea.Garden, way);
        Assert.Equal(EnumArea.Roof, way[0]);
        Assert.Equal(EnumArea.Garden, way[^1]);
        Assert.All(way.Zip(way.Skip(1)), step => Assert.Contains(tables.GetAreaMapData(step.First)!.accesses, a => a.area == step.Second));

        way.Clear();
        tables.FindMapAccess(EnumArea.Hall, EnumArea.FlyCat, way);
        Assert.Empty(way);
    }
}
