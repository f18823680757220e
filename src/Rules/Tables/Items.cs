namespace Lamplight.Rules;

public enum PropType
{
    Currency = 1, Diamond, Clover, Faith,
    CatEquip = 11, Fragment, CatToy, LodgFood, Gift, GiftGB, Cloth, WeddingCloth, Forniture, Theme, Soul, Material, Seed, Bait, Fish, PostCard,
    Facility, WishSeed, ExploreItem, LodgerSnack,
    ClerkTrainItem = 33, ClerkStarItem, Fertilizer, BoatTicket, SkillBook, Egg, Drug, Chest,
}

/// <summary>Anything that somebody can own.</summary>
public class CfgProp : ConfigData
{
    public string Id = "", iconRes = "";
    public PropType type;
    /// <summary>1 to 5; decides the colour of its frame.</summary>
    public int quality;
    /// <summary>The tab of the bag that shows it.</summary>
    public int bagType;
    /// <summary>What it is worth in M1.</summary>
    public int value;

    /// <summary>What the pedlar pays for it: a quarter, and nothing for what he does not take. Whatever is made is worth far more than its materials.</summary>
    public int Resale => type is PropType.Material or PropType.Fish or PropType.Gift or PropType.Seed ? value / 4 : 0;
}

/// <summary>Something that is built into an area or a room.</summary>
public abstract class CfgReform : CfgProp
{
    /// <summary>1 lies on the ground, 2 hangs on the wall, the others stand on the floor; 4 is for outings.</summary>
    public int tag;
    /// <summary>How much it bears when new.</summary>
    public int buildHp = -1;
    /// <summary>What lodgers do with it, and how they move meanwhile.</summary>
    public int action;
    public string anim = "";
    /// <summary>1 has a light switch; the light is on at first when <see cref="switchState"/> is 0.</summary>
    public int switchTag, switchState;

    public TileType tileType => Tiles.TypeOf(tag);
}

public sealed class CfgPropRoomFURN : CfgReform
{
    public int cat;
    public string catName = "", suit = "";
    /// <summary>The kind of place in the room where it fits.</summary>
    public int module;
    /// <summary>Added to the rent of the room that holds it.</summary>
    public int rentAdd;
    /// <summary>A figure instead of a picture, how it moves, and what a tap does: in place of the move, or on top of it.</summary>
    public string skel = "", ani = "", click = "", click1 = "", audio1 = "";
    /// <summary>Heard in the room as long as it stands there.</summary>
    public string audio = "";
    /// <summary>What it brings into the whole room: a figure that moves before its wall, and music.</summary>
    public string skel1 = "", bgm = "";
}

public sealed class CfgPropLodgerCloth : CfgProp
{
    /// <summary>The slot of a whole costume.</summary>
    public const string Costume = "5";

    public List<string> availableLodgers = [];
    /// <summary>A lodger wears one piece in each slot.</summary>
    public string slot = "";
    /// <summary>1 for what a lodger brings along.</summary>
    public int isDefault;
    public string theme = "";
    /// <summary>The only lodger who wears it.</summary>
    public string lodgerBelong = "";
    /// <summary>Moves that come with the piece.</summary>
    public List<string> spAnim = [];
    public int size;
}

public sealed class CfgPropPostCard : CfgProp { public int cardType; }
public sealed class CfgPropWeddingDress : CfgProp { public List<string> availableLodgers = []; }
public sealed class CfgPropLodgerGift : CfgProp { public int giftType; }
public sealed class CfgLodgerGiftType : ConfigData { public string Id = "", name = ""; }

/// <summary>A wish that grows in a pot on the roof.</summary>
public sealed class CfgPropWishSeed : ConfigData
{
    public string id = "", res = "";
    public int wishType, stage, plantSecs;
}

public sealed class CfgMaterial : ConfigData
{
    public string id = "", matType = "";
    public int isFood;

    /// <summary>Made from others in the workshop.</summary>
    public bool IsMerged => matType == "PI16";
}

/// <summary>A chest whose contents are the goods of a shop.</summary>
public sealed class CfgPuffChest { public string Id = "", shopId = ""; }

/// <summary>The item that stands for a currency.</summary>
public sealed class CfgCurrency : ConfigData { public string currency = "", prop = ""; }

partial class ConfigManager
{
    [Table("client/cfgProps")] public OrderedDictionary<string, CfgProp> _cfgProps = [];
    [Table("client/cfgRoomFURN")] public List<CfgPropRoomFURN> _cfgPropRoomFURNs = [];
    [Table("client/cfgLodgerClothes")] public List<CfgPropLodgerCloth> _cfgPropLodgerClothes = [];
    [Table("client/cfgCards")] public List<CfgPropPostCard> _cfgPropPostCards = [];
    [Table("client/cfgLodgerWeddingDress")] public List<CfgPropWeddingDress> _cfgPropWeddingDresses = [];
    [Table("client/cfgLodgerGifts")] public List<CfgPropLodgerGift> _cfgPropLodgerGifts = [];
    [Table("client/cfgLodgerGiftType")] public List<CfgLodgerGiftType> _cfgPropGiftTypes = [];
    [Table("client/cfgPropWishSeed")] public List<CfgPropWishSeed> _cfgPropWishSeed = [];
    [Table("client/cfgMaterial")] public List<CfgMaterial> _cfgMaterials = [];
    [Table("client/cfgCurrency")] public List<CfgCurrency> _cfgCurrency = [];
    [Table("2308/cfgPuffChest")] public List<CfgPuffChest> _cfgPuffChest = [];

    readonly Dictionary<string, CfgProp> propDetails = [];
    readonly Dictionary<string, string> currencyProps = [];

    public CfgProp? GetCfgProp(string id) => _cfgProps.GetValueOrDefault(id);
    public PropType GetCfgType(string id) => GetCfgProp(id)?.type ?? 0;
    public List<CfgProp> GetCfgPropByBagType(int bagType) => [.. _cfgProps.Values.Where(p => p.bagType == bagType)];

    /// <summary>The row of the item's own table: furniture, clothes, cards, dresses or gifts.</summary>
    public CfgProp? GetCfgPropDetail(string id) => propDetails.GetValueOrDefault(id);
    public CfgPropRoomFURN? GetCfgPropRoomFURN(string id) => GetCfgPropDetail(id) as CfgPropRoomFURN;
    public CfgPropLodgerCloth? GetCfgPropLodgerCloth(string id) => GetCfgPropDetail(id) as CfgPropLodgerCloth;
    public CfgPropLodgerGift? GetCfgLodgerGift(string id) => GetCfgPropDetail(id) as CfgPropLodgerGift;
    public List<CfgPropRoomFURN> GetCfgFurnitureBySuit(string suit) => _cfgPropRoomFURNs.FindAll(f => f.suit == suit);
    public List<CfgPropLodgerCloth> GetCfgPropLodgerClothSuit(string suit) => _cfgPropLodgerClothes.FindAll(c => c.theme == suit);
    public List<CfgPropLodgerCloth> GetCfgPropLodgerClothBelong(string lodger) => _cfgPropLodgerClothes.FindAll(c => c.lodgerBelong == lodger);

    /// <summary>Whether somebody with these items has a piece for every slot of a suit.</summary>
    /// <param name="owned">How many of an item there are.</param>
    public bool IsLodgerClothSuitAvaliable(string suit, Func<string, int> owned) =>
        GetCfgPropLodgerClothSuit(suit).GroupBy(c => c.slot).All(slot => slot.Any(c => owned(c.Id) > 0));

    public CfgPropWishSeed? GetCfgPropWishSeed(string id) => _cfgPropWishSeed.Find(s => s.id == id);
    public CfgMaterial? GetCfgMaterial(string id) => _cfgMaterials.Find(m => m.id == id);
    public CfgPuffChest? GetCfgPuffChest(string id) => _cfgPuffChest.Find(c => c.Id == id);
    /// <summary>The item that shows a currency; empty for an unknown one.</summary>
    public string GetCurrencyProp(string currency) => currencyProps.GetValueOrDefault(currency, "");

    void PrepareItems()
    {
        CfgProp[] details = [.. _cfgPropRoomFURNs, .. _cfgPropLodgerClothes, .. _cfgPropPostCards, .. _cfgPropWeddingDresses, .. _cfgPropLodgerGifts];
        foreach (var row in details) propDetails[row.Id] = row;
        foreach (var row in _cfgCurrency) currencyProps[row.currency] = row.prop;
    }
}
