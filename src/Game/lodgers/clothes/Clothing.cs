using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What hangs in a lodger's wardrobe and what could.</summary>
static class Clothing
{
    public const string All = "-1", Suits = "0", Costume = CfgPropLodgerCloth.Costume;

    /// <summary>The parts of a wardrobe.</summary>
    public static readonly (string Slot, string Name)[] Parts = [("1", "帽子"), ("2", "上衣"), ("3", "下装"), ("4", "鞋子")];

    static ConfigManager Tables => ConfigManager.Instance;

    /// <summary>The pieces of a suit, by the parts of the body.</summary>
    public static IEnumerable<IGrouping<string, CfgPropLodgerCloth>> PiecesOf(string suit) => Tables.GetCfgPropLodgerClothSuit(suit).GroupBy(p => p.slot);

    extension(AgentLodgerData lodger)
    {
        /// <summary>Pieces of the bag in his size, the best first.</summary>
        public List<PropData> ClothesFor(string part) => [.. GameManager.game._bag.GetTypeProps(PropType.Cloth)
            .Where(p => Tables.GetCfgPropLodgerCloth(p.itemType) is { lodgerBelong: "" } row && row.size == lodger.LodgerConfig.size && (part == All || row.slot == part))
            .OrderByDescending(p => Tables.GetCfgProp(p.itemType)!.quality)];

        /// <summary>Suits that lie whole in the bag: those in his size first, then the best.</summary>
        public List<PropData> WholeSuits => [.. Tables._cfgPropLodgerClothes.Select(p => p.theme).Distinct().Select(Tables.GetCfgTheme).OfType<CfgTheme>()
            .OrderByDescending(suit => suit.size == lodger.LodgerConfig.size).ThenByDescending(suit => suit.quality)
            .Select(suit => new PropData(suit.id, PiecesOf(suit.id).Min(slot => slot.Sum(p => UIProp.Owned(p.Id))))).Where(suit => suit.itemNum > 0)];

        public bool CanWear(string piece) => Tables.GetCfgPropLodgerCloth(piece)?.availableLodgers.Contains(lodger.template) == true;
    }

    extension(ApartmentRoomData room)
    {
        public List<string> Hanging(string part) => room.clos.FindAll(c => Tables.GetCfgPropLodgerCloth(c)?.slot == part);
        public int Places(string part) => Tables.GetCfgFurnUpgrade(room.GetWrLv(part))?.cap ?? 0;
        public bool IsFull(string part) => room.Hanging(part).Count >= room.Places(part);
    }
}
