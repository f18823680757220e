namespace Lamplight.Rules;

/// <summary>A shop, or one level of a shop that grows.</summary>
public sealed class CfgShop : ConfigData
{
    public string shopId = "";
    /// <summary>Goods on show, and empty places after them.</summary>
    public int goodsNum, lockslot;
    /// <summary>The levels of one shop share a group. <see cref="nextId"/> is the next level and the switch that opens it.</summary>
    public string group = "", nextId = "";
    public int groupIndex;
    /// <summary>What the next level takes.</summary>
    public int needAptLv;
    public OrderedDictionary<string, int> costMap = [];
    public int refreshable, freeCount, refreshNum;
    /// <summary>Prices of the paid refreshes; with n of them left the n-th from the end is due.</summary>
    public List<OrderedDictionary<string, int>> refreshCostMapList = [];

    /// <summary>What new goods cost while so many refreshes are left.</summary>
    public OrderedDictionary<string, int> RefreshCost(int left) => refreshCostMapList is { Count: > 0 and var all } ? refreshCostMapList[Math.Clamp(all - left, 0, all - 1)] : [];
}

public sealed class CfgShopGoods : ConfigData
{
    /// <summary>Shops that both ends ask for: offers that come by themselves, what real money buys, and what a level opens.</summary>
    public const string Daily = "S905", Offers = "S908", Money = "S921", Unlocks = "S999";
    /// <summary>The basket at the corner, gone since the gift stall is there.</summary>
    public const string Basket = "S041";
    /// <summary>The goods on which the first lessons are held.</summary>
    public const string LessonGift = "G021011", LessonSeed = "G031001";

    public string goodsId = "", shopId = "";
    /// <summary>The tab that shows it; a negative one stands apart.</summary>
    public int page;
    public int index, hideForNA;
    public string rsrc = "", bp = "";

    /// <summary>The price: currencies and items, real money, or an advert to watch.</summary>
    public OrderedDictionary<string, int> needCurrencyMap = [];
    public int costMoney, costAd, free;
    /// <summary>So many percent of the old price are still to be paid; 0 without a discount.</summary>
    public int off, old;

    /// <summary>What the buyer gets: items, currencies, and a reward or something that opens ("S20,S022").</summary>
    public OrderedDictionary<string, int> itemMap = [], curMap = [];
    public string rewardId = "";

    /// <summary>How often it can be bought in a cycle.</summary>
    public int limitNum;
    public string cycleId = "";
    /// <summary>1 can be bought in numbers.</summary>
    public int multiBuy;

    /// <summary>3 stands in no list, 5 is a style of furniture, 11 a lodger.</summary>
    public int viewType;
    /// <summary>2 marks twice as much as usual, 3 that the second thing comes on top of the first; 5, 6, 7 a limit by day, for good, by week; 8 adds half as many diamonds.</summary>
    public List<int> viewTag = [];
    public string theme = "", wedId = "";

    /// <summary>What must be reached before.</summary>
    public int aptLevel, lodgerReq;
    public List<string> unlockReq = [];
    public List<int> tutorial = [];
    public string reqStr = "";

    public string CurrencyID => needCurrencyMap.FirstOrDefault().Key ?? "";
    public int CurrencyNum => needCurrencyMap.FirstOrDefault().Value;
    /// <summary>What it would cost without the discount; 0 when it has none.</summary>
    public int OldPrice => off == 0 ? 0 : old != 0 ? old : CurrencyNum * 100 / off;
    public bool IsRmd => costMoney > 0;
    public bool ContainTag(int tag) => viewTag.Contains(tag);
    public int BonusDiamonds => ContainTag(8) ? curMap.Concat(itemMap).FirstOrDefault().Value / 2 : 0;

    /// <summary>Some of these, nobody knows which before it is bought.</summary>
    public List<CfgReward> Surprise => ConfigManager.Instance.GetCfgRewardByRewardId(rewardId).FindAll(r => r.pt != "");

    /// <param name="aptLevel">Of the buyer's house: some rewards grow with it.</param>
    public RewardContent GetRewards(int aptLevel)
    {
        var content = ConfigManager.Instance.GetReward(rewardId, aptLevel);
        var surprise = Surprise;
        content.items.RemoveAll(i => surprise.Exists(r => r.item == i.itemType));
        content.items.InsertRange(0, [
            .. curMap.Select(c => new PropData(ConfigManager.Instance.GetCurrencyProp(c.Key), c.Value)),
            .. itemMap.Select(i => new PropData(i.Key, i.Value))]);
        if (BonusDiamonds > 0) content.items.Insert(1, new PropData(Coins.Diamonds, BonusDiamonds));
        return content;
    }

    /// <summary>Whether somebody can buy it who has this many lodgers, open switches and finished lessons.</summary>
    public bool IsOpen(int lodgers, Func<string, bool> isOpen, Func<int, bool> isLessonDone) =>
        lodgers >= lodgerReq && unlockReq.TrueForAll(id => isOpen(id)) && tutorial.TrueForAll(t => isLessonDone(t));
}

public sealed class CfgVIP : ConfigData
{
    public string id = "", reachReward = "", dailyReward = "";
    public int needRmb;
}

/// <summary>A card that brings something every day.</summary>
public sealed class CfgVipCard : ConfigData
{
    public string id = "", reward = "";
    public int days;
}

/// <summary>An offer that shows itself.</summary>
public sealed class CfgTriggerGoods : ConfigData
{
    /// <summary>What brings one: nothing, a lost fight, opened cans, a team that is home, a new level.</summary>
    public const int Quiet = 0, Defeat = 1, Cans = 2, Home = 3, NewLevel = 4;

    /// <summary><see cref="goods"/> is also the switch that opens the offer.</summary>
    public string id = "", goods = "";
    /// <summary>Minutes that it stays; the event that brings it; 1 puts it on the main screen.</summary>
    public int retain, trigger, flag;
}

/// <summary>An advert that is paid for with a gift.</summary>
public sealed class CfgAd : ConfigData
{
    public const string
        Recipe = "ADP001", Bananas = "ADP002", Goods = "ADP003", Chest = "ADP004", LodgerGift = "ADP005", Boat = "ADP006", Wheel = "ADP007",
        NewGoods = "ADP008", Garden = "ADP009", Flyer = "ADP010", Bounties = "ADP012", Pond = "ADP013", MissedDay = "ADP014";

    public string id = "", type = "", rewardId = "";
    public int advertNum;
    /// <summary>Seconds until it is offered again, and minutes that it then stays.</summary>
    public int cd, remain;
    public List<int> minute = [], ice = [];
}

partial class ConfigManager
{
    [Table("client/cfgShop")] public List<CfgShop> _cfgShops = [];
    [Table("client/cfgShopGoods")] public List<CfgShopGoods> _cfgShopGoods = [];
    [Table("client/cfgVIP")] public List<CfgVIP> _cfgVIP = [];
    [Table("client/cfgVipCard")] public List<CfgVipCard> _cfgVipCards = [];
    [Table("client/cfgTriggerGoods")] public List<CfgTriggerGoods> _cfgTriggerGoods = [];
    [Table("client/cfgAd")] public List<CfgAd> _cfgAd = [];

    Dictionary<string, CfgShopGoods> goods = [];

    public CfgShop? GetCfgShop(string id) => _cfgShops.Find(s => s.shopId == id);
    /// <summary>The level that a shop has reached.</summary>
    public CfgShop? GetCfgShowGroupCurrent(string group, Func<string, bool> isOpen) => _cfgShops.Find(s => s.group == group && !isOpen(s.nextId));

    public CfgShopGoods? GetCfgShopGoods(string id) => goods.GetValueOrDefault(id);
    public List<CfgShopGoods> GetCfgShopGoodsList(string shop) => _cfgShopGoods.FindAll(g => g.shopId == shop);
    public CfgShopGoods? GetCfgShopGoodsByReward(string reward) => _cfgShopGoods.Find(g => g.rewardId == reward);
    public CfgShopGoods? GetCfgShopGoodsByWedId(string wedding) => _cfgShopGoods.Find(g => g.wedId == wedding);

    public CfgVipCard? GetCfgVipCard(string id) => _cfgVipCards.Find(c => c.id == id);
    public CfgAd? GetCfgAd(string type) => _cfgAd.Find(a => a.type == type);

    void PrepareShops() => goods = First(_cfgShopGoods, g => g.goodsId);
}
