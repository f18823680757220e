namespace Lamplight.Rules;

public sealed class CfgArea : ConfigData
{
    public string id = "";
    public EnumArea enumArea;
}

public sealed class CfgFacilityBase : CfgReform
{
    public string actTag = "", tagName = "", theme = "";
    public int banana, useBanana;
    /// <summary>What a repair takes: money for each missing point, and of these things the more the more is missing.</summary>
    public OrderedDictionary<string, int> repairCurrency = [], fixMaterials = [];
    public double offsetZ;

    /// <summary>How much it adds to what may be built in the house.</summary>
    public int Banana => tag == 4 ? useBanana : banana;

    /// <summary>What it takes to make it whole again: money first, then things.</summary>
    public OrderedDictionary<string, int> RepairCost(int hp)
    {
        int missing = Math.Max(0, buildHp - hp);
        var cost = new OrderedDictionary<string, int>(repairCurrency.Where(c => missing > 0).Select(c => KeyValuePair.Create(c.Key, c.Value * missing)));
        var left = fixMaterials.ToDictionary();
        // Each time one of what there is most of.
        for (int n = (int)MathF.Ceiling((float)missing / buildHp * fixMaterials.Values.Sum()); n > 0; n--)
        {
            var most = fixMaterials.Keys.MaxBy(id => left[id])!;
            left[most]--;
            cost[most] = cost.GetValueOrDefault(most) + 1;
        }
        return cost;
    }
}

/// <summary>Where a facility or a piece of furniture stands, and where somebody uses it. Lengths in hundredths of a unit.</summary>
public sealed class CfgAreaFacility : ConfigData
{
    public string Id = "", iconRes = "";
    public int tag;
    /// <summary>Squares that it takes, as (column, row) from its anchor.</summary>
    public List<int[]> disableArea = [];
    public double[] offset = [];
    public List<double[]> playoffset = [], lPos = [];
    public List<int> playFlip = [];
    public List<string> lScales = [], lColors = [], lName = [];

    public TileType tileType => Tiles.TypeOf(tag);
}

/// <summary>A style: of clothes (1), of a room's furniture (2) or of the facilities in the house (3).</summary>
public sealed class CfgTheme : ConfigData
{
    public string id = "", res = "", img = "", desc = "", folder = "", group = "", showAssetImg = "";
    public int type, quality, size, rent, show;

    /// <summary>Pieces of clothing in this style.</summary>
    public int itemNum => ConfigManager.Instance._cfgPropLodgerClothes.Count(c => c.theme == id);
}

/// <summary>A piece of a suit and the square where it stands.</summary>
public sealed class CfgFacilitySuit
{
    public string fc = "";
    public EnumArea area;
    public int w, h;
}

/// <summary>The columns (x) and rows (y) that a suit covers.</summary>
public sealed record CfgFacilitySuitRect(int xMin, int yMin, int xMax, int yMax)
{
    public bool InRange(float x, float y) => x >= xMin && x <= xMax && y >= yMin && y <= yMax;
}

partial class ConfigManager
{
    [Table("client/cfgArea")] public List<CfgArea> _cfgAreas = [];
    [Table("client/cfgAreaFacilityBase")] public List<CfgFacilityBase> _cfgFacilityBase = [];
    [Table("reform/cfgAreaFacilities")] public List<CfgAreaFacility> _cfgAreaFacilities = [];
    [Table("client/cfgThemes")] public List<CfgTheme> _cfgThemes = [];
    /// <summary>The pieces of every suit, those of the other two tables included.</summary>
    [Table("reform/FacilitySuit")] public OrderedDictionary<string, List<CfgFacilitySuit>> _cfgFacilitySuits = [];
    [Table("reform/jiaju_tz")] public OrderedDictionary<string, List<CfgFacilitySuit>> _cfgFurnitureSuits = [];
    [Table("reform/hunli_tz")] public OrderedDictionary<string, List<CfgFacilitySuit>> _cfgWeddingSuits = [];
    /// <summary>What the suits of outings cover.</summary>
    public readonly Dictionary<string, CfgFacilitySuitRect> _cfgFacilityRange = [];

    Dictionary<string, CfgAreaFacility> areaFacilities = [];
    Dictionary<string, CfgFacilityBase> facilities = [];

    public CfgArea? GetCfgArea(string id) => _cfgAreas.Find(a => a.id == id);
    public CfgArea? GetCfgArea(EnumArea area) => _cfgAreas.Find(a => a.enumArea == area);
    public string GetCfgAreaID(EnumArea area) => GetCfgArea(area)?.id ?? "1";
    public EnumArea GetCfgAreaEnum(string id) => GetCfgArea(id)?.enumArea ?? EnumArea.NONE;

    public CfgAreaFacility? GetCfgAreaFacility(string id) => areaFacilities.GetValueOrDefault(id);
    public CfgFacilityBase? GetCfgFacilityBase(string id) => facilities.GetValueOrDefault(id);
    public List<CfgFacilityBase> GetThemeFacilities(string theme) => _cfgFacilityBase.FindAll(f => f.theme == theme);

    public CfgTheme? GetCfgTheme(string id) => _cfgThemes.Find(t => t.id == id);

    /// <summary>An outing that takes place indoors has been put up where this stands.</summary>
    public bool IsCovered(string outing, EnumArea area, int row, int column) =>
        GetCfgActivity(outing) is { InDoor: true } indoors && _cfgFacilitySuits.GetValueOrDefault(indoors.facility) is [{ area: var place }, ..]
            && place == area && _cfgFacilityRange[indoors.facility].InRange(column, row);

    void PrepareAreas()
    {
        facilities = First(_cfgFacilityBase, f => f.Id);
        areaFacilities = First(_cfgAreaFacilities, f => f.Id);
        // Furniture of which nothing else is known takes the one square where it stands.
        foreach (var row in _cfgPropRoomFURNs)
            areaFacilities.TryAdd(row.Id, new CfgAreaFacility { Id = row.Id, iconRes = row.iconRes, tag = row.tag, disableArea = [[0, 0]] });

        foreach (var (id, suit) in _cfgFurnitureSuits.Concat(_cfgWeddingSuits)) _cfgFacilitySuits[id] = suit;
        foreach (var (id, suit) in _cfgFacilitySuits)
            if (GetCfgTheme(id) == null) _cfgFacilityRange[id] = Cover(suit);
    }

    CfgFacilitySuitRect Cover(List<CfgFacilitySuit> suit)
    {
        var squares = suit.SelectMany(piece => (GetCfgAreaFacility(piece.fc)?.disableArea ?? []).Append([0, 0]).Select(c => (x: piece.w + c[0], y: piece.h + c[1]))).ToList();
        return new(squares.Min(c => c.x), squares.Min(c => c.y), squares.Max(c => c.x), squares.Max(c => c.y));
    }
}
