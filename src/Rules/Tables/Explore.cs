namespace Lamplight.Rules;

public sealed class CfgExploreMap : ConfigData
{
    public string id = "", icon = "", bg = "", desc = "", shopId = "", fShopId = "", dropBoss = "";
    public int avaliable;
    public List<string> area = [], boss = [], furniture = [], cloth = [], material = [], dropEnemy = [];
}

public sealed class CfgExploreArea : ConfigData
{
    public string id = "", terrainId = "", desc = "", res = "", bg = "";
    /// <summary>In kilometres.</summary>
    public int distance;
    public int cost, aptLevel;
    public OrderedDictionary<string, int> outCurMap = [];
    /// <summary>Numbers of the stations on the way there.</summary>
    public List<int> path = [];
    public List<string> story = [], boss = [], lodger = [], material = [], npc = [];
}

/// <summary>A car: seats, places for items, kilometres an hour.</summary>
public sealed class CfgCarrier : ConfigData
{
    public string id = "", res = "", skelRes = "", defaultMap = "";
    public int cap, prop, speed;
    public int[] offset = [];
    public double scale;
}

/// <summary>What a car can do at a level of its engine and its boot, and the price of the next level.</summary>
public sealed class CfgCarrierUpgrade : ConfigData
{
    public string car = "", terrain = "";
    public int lv, speed, prop;
    public OrderedDictionary<string, int> spdCost = [], prpCost = [], trrCost = [];
}

public enum TripEvent { Plain = 1, Fight, Discovery, Dig, Chest, Errand }
/// <summary>What is discovered, or who.</summary>
public enum TripFind { Errand = 1, Lodger, Story, Shop, Area, Intruder, Pond }

/// <summary>Something that happens on a trip.</summary>
public sealed class CfgExploreEvent : ConfigData
{
    public string id = "", mapId = "", areaId = "", pointId = "", bossId = "", successReward = "", needItem = "", find = "", task = "";
    public TripEvent eventType;
    public TripFind showType;
    public int isGlobal, actPoint;

    public bool SpecialShow => eventType is TripEvent.Discovery or TripEvent.Errand;
    /// <summary>Number of the station where it happens.</summary>
    public int Station => actPoint > 0 ? actPoint : ConfigManager.Instance.GetCfgAdvPoint(pointId)?.pointNo ?? 0;
}

public sealed class CfgExploreItem : ConfigData
{
    public string id = "";
    /// <summary>1 equipment, 2 speeds the car up, 3 a lodger's token, 4 helps to find treasure.</summary>
    public int advItemFlag;
    public int type;
    /// <summary>By how much the trip gets shorter; 0 for nothing.</summary>
    public double divider;
}

public sealed class CfgEnemy : CfgFighter
{
    public int type;
    public string rsrcFolder = "", rsrcData = "", idle = "", atkAnim = "", spAnim = "", head = "";
    /// <summary>Asides and dialogues before the fight, after a victory and after a defeat.</summary>
    public string startC = "", endC = "", failC = "", startD = "", endD = "", failD = "";

    public bool IsBoss => type is 1 or 3;
    public int Power => ConfigManager.Instance._cfgConstant.ceAttrRatio.Sum(ratio => (int)(ratio.Value * this[ratio.Key]));
}

public sealed class CfgTerrain : ConfigData { public string id = "", res = ""; }

/// <summary>A station on the way to an area.</summary>
public sealed class CfgAdvPoint : ConfigData
{
    public string id = "", areaId = "", boss = "", rsrc = "";
    public int pointNo, posX, posY;
    public OrderedDictionary<string, int> edges = [];
}

/// <summary>What somebody met on a trip asks for.</summary>
public sealed class CfgAdvTask : ConfigData { public string id = "", texture = "", npcId = "", needItem = ""; }

/// <summary>A line of a dialogue; all lines of it share the id.</summary>
public sealed class CfgExploreDialog : ConfigData
{
    public string id = "", role = "";
    /// <summary>1 the player's side, 2 somebody met, 3 an enemy, 4 a lodger.</summary>
    public int roleType;
    /// <summary>2 stands on the right.</summary>
    public int index, pos;

    public bool IsRight => pos == 2;
}

partial class ConfigManager
{
    [Table("client/cfgExploreMap")] public List<CfgExploreMap> _cfgExploreMaps = [];
    [Table("client/cfgExploreArea")] public List<CfgExploreArea> _cfgExploreAreas = [];
    [Table("client/cfgCarriers")] public List<CfgCarrier> _cfgCarriers = [];
    [Table("client/cfgCarrierUpgrade")] public List<CfgCarrierUpgrade> _cfgCarrierUpgrades = [];
    [Table("client/cfgExploreEvents")] public List<CfgExploreEvent> _cfgExploreEvents = [];
    [Table("client/cfgExploreItems")] public List<CfgExploreItem> _cfgExploreItems = [];
    [Table("client/cfgEnemy")] public List<CfgEnemy> _cfgEnemies = [];
    [Table("client/cfgTerrain")] public List<CfgTerrain> _cfgTerrains = [];
    [Table("client/cfgAdvPoints")] public List<CfgAdvPoint> _cfgAdvPoints = [];
    [Table("client/cfgAdvTask")] public List<CfgAdvTask> _cfgAdvTasks = [];
    [Table("client/cfgExploreDialog")] public List<CfgExploreDialog> _cfgExploreDialogs = [];

    /// <summary>The maps that are offered to the player.</summary>
    public List<CfgExploreMap> _cfgExploreMapsAvaliable => _cfgExploreMaps.FindAll(m => m.avaliable == 1);
    public int _exploreAreaCount => _cfgExploreMaps.Sum(m => m.area.Count);

    public CfgExploreMap? GetCfgExploreMap(string id) => _cfgExploreMaps.Find(m => m.id == id);
    public CfgExploreMap? GetCfgExploreMapByArea(string area) => _cfgExploreMaps.Find(m => m.area.Contains(area));
    public CfgExploreMap? GetCfgExploreMapByFurnitureId(string furniture) => _cfgExploreMaps.Find(m => m.furniture.Contains(furniture));
    public CfgExploreMap? GetCfgExploreMapByFireShop(string shop) => _cfgExploreMaps.Find(m => m.fShopId == shop);
    public CfgExploreArea? GetCfgExploreArea(string id) => _cfgExploreAreas.Find(a => a.id == id);
    public CfgCarrier? GetCfgCarrier(string id) => _cfgCarriers.Find(c => c.id == id);
    public CfgCarrierUpgrade? GetCfgCarrierUpgrade(string car, int level) => _cfgCarrierUpgrades.Find(u => u.car == car && u.lv == level);
    public int SpeedOf(ADVCarData car) => GetCfgCarrierUpgrade(car.cid, car.spdLv)?.speed ?? GetCfgCarrier(car.cid)?.speed ?? 1;
    /// <summary>How many things it takes along.</summary>
    public int RoomOf(ADVCarData car) => GetCfgCarrierUpgrade(car.cid, car.icapLv)?.prop ?? GetCfgCarrier(car.cid)?.prop ?? 0;
    /// <summary>Whether its wheels are made for that ground; the kinds of ground stand in order.</summary>
    public bool Fits(ADVCarData car, string terrain) => string.CompareOrdinal(terrain, GetCfgCarrierUpgrade(car.cid, car.terLv)?.terrain ?? "") <= 0;

    /// <summary>Seconds that a car needs for an area. Of what lies in its boot the first thing that makes it quicker counts.</summary>
    /// <param name="saved">What else shortens the way, in percent.</param>
    public int TravelSeconds(CfgExploreArea area, ADVCarData car, IEnumerable<string> items, double saved = 0)
    {
        const double onWrongWheels = 1.25;
        double faster = items.Select(id => GetCfgExploreItem(id)?.divider ?? 0).FirstOrDefault(d => d > 0, 1);
        return Math.Max(area.distance, (int)(area.distance * 3600.0 / SpeedOf(car) / faster * (Fits(car, area.terrainId) ? 1 : onWrongWheels) * (1 - saved / 100)));
    }

    /// <summary>How many times as strong as it looks a team fights: with what it has packed, and in the first fight of the player's life, which nobody loses.</summary>
    public double Courage(IEnumerable<string> packed, bool first)
    {
        const int equipment = 1;
        return (first ? 2 : 1) * (1 + packed.Distinct().Select(GetCfgExploreItem).Where(i => i?.advItemFlag == equipment).Sum(i => i!.type) / 100.0);
    }

    /// <summary>An ability of a team as it counts in a fight.</summary>
    public double StrengthOf(IEnumerable<(int Ability, OrderedDictionary<string, int> Skills)> team, string ability, double courage) =>
        Math.Max(1, team.Sum(m => m.Ability) * courage * (1 + team.Sum(m => SkillBonus(m.Skills, ability)) / 100));

    public CfgExploreEvent? GetCfgExploreEvent(string id) => _cfgExploreEvents.Find(e => e.id == id);
    public CfgExploreItem? GetCfgExploreItem(string id) => _cfgExploreItems.Find(i => i.id == id);
    public CfgEnemy? GetCfgEnemy(string id) => _cfgEnemies.Find(e => e.id == id);
    public CfgTerrain? GetCfgTerrain(string id) => _cfgTerrains.Find(t => t.id == id);
    public CfgAdvPoint? GetCfgAdvPoint(string id) => _cfgAdvPoints.Find(p => p.id == id);
    public List<CfgAdvPoint> GetCfgAdvAreaPoint(string area) => _cfgAdvPoints.FindAll(p => p.areaId == area);
    public CfgAdvTask? GetCfgAdvTask(string id) => _cfgAdvTasks.Find(t => t.id == id);
    public List<CfgExploreDialog> GetCfgExploreDialogs(string id) => _cfgExploreDialogs.FindAll(d => d.id == id);
}
