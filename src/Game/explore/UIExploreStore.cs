using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Outfit for journeys at the camp, and the small shops of the maps, as far as teams have found them or embers have lit them. It may be told the id of one of these.</summary>
public sealed class UIExploreStore : UIStoreBase<UIExploreStore>
{
    internal const string Camp = "S201";
    /// <summary>Before the id of what somebody has been sent here for.</summary>
    internal const string Sought = "camp_";
    /// <summary>Kinds of goods, by their chips.</summary>
    static readonly int[] pages = [0, 1, 2, 3, 4, 5, -1];

    readonly Chips _filter;
    readonly List<(string Shop, Plate Tile, Picture Emblem, Picture Lock)> _nations = [];
    /// <summary>The one that is open, a thing that is looked for, and a shop that the player wants to light.</summary>
    string _shop = Camp, _sought = "", _lit = "";

    public UIExploreStore() => _filter = new("全部", "训练", "加速", "信物", "寻宝", "装备", "车") { OnSelect = _ => ShowGoods() };

    protected override string ShopId => _shop;
    protected override (string, string) Keeper => _shop == Camp ? ("shops/head-camp", "地图拿反了也没关系，\n东西带对就行。") : ($"shops/head-map-{_shop[^1]}", "走了这么远，\n挑一样带回去吧。");
    protected override bool IsShown(CfgShopGoods goods) => _shop != Camp || _filter.Selected == 0 || goods.page == pages[_filter.Selected];

    /// <summary>Each car is sold once: those that the player has can still be seen there.</summary>
    protected override bool IsEmpty => !_data.Exists(g => g.Cfg!.page < 0) && base.IsEmpty;

    protected override Element Front(Element[] shelves)
    {
        var nations = new Row(14);
        foreach (var (shop, sign) in ConfigManager.Instance._cfgExploreMapsAvaliable.Where(m => m.shopId != "").Select(m => (m.shopId, "explore/" + m.id)).Prepend((Camp, "signs/exploration")))
        {
            var emblem = new Picture(sign).Pin(Place.Centre).Sized(76, 76);
            var tile = new Plate(() => OnNationSelect(shop)) { Name = shop, Body = Body.Flat };
            var shut = new Picture("signs/lock").Pin(Place.BottomRight, -4, -4).Sized(36, 36);
            tile.Add(emblem);
            tile.Add(shut);
            _nations.Add((shop, tile, emblem, shut));
            nations.Add(tile.Sized(104, 100));
        }
        return base.Front([nations, _filter, .. shelves]);
    }

    /// <summary>Leads the player to a thing that he would like to have.</summary>
    internal static void Seek(string thing, string shop = Camp)
    {
        Show(shop);
        EventController.Invoke(EnumEvent.OnTutorialQuestHint, Sought + thing);
    }

    internal static bool IsOpen(string shop) => shop == Camp || GameManager.selfGame._switchData.IsTargetSwitchUnlocked(Opens.Shop, shop);

    protected override void Begin()
    {
        (_shop, _lit, _sought, _filter.Selected) = (What as string ?? Camp, "", "", 0);
        base.Begin();
    }

    protected override void OnTutorialQuestHint(string hint)
    {
        _sought = hint.StartsWith(Sought) ? hint[Sought.Length..] : "";
        ShowGoods();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<string>(EnumEvent.OnSwitchUnlock, id => { if (id == _lit) OnNationSelect(id); else OnModelChange(); });
    }

    void OnNationSelect(string shop)
    {
        if (!IsOpen(shop)) { Open(shop); return; }
        _shop = shop;
        Enter();
    }

    /// <summary>Who does not want to wait for a team pays with embers, for one shop after the other.</summary>
    void Open(string shop)
    {
        var before = _nations[_nations.FindIndex(n => n.Shop == shop) - 1].Shop;
        if (!IsOpen(before)) UIManager.ShowHint($"需要先解锁{ConfigManager.Instance.GetCfgShop(before)!.Name}哦");
        else Unlocks.Ask(Unlocks.GoodsOf(_lit = shop));
    }

    protected override void ShowGoods()
    {
        _filter.Active = _shop == Camp;
        foreach (var (shop, tile, emblem, shut) in _nations) (tile.Selected, emblem.Grey, emblem.Alpha, shut.Active) = (shop == _shop, !IsOpen(shop), IsOpen(shop) ? 1 : 0.5f, !IsOpen(shop));
        base.ShowGoods();
        PointAt(_sought == "" ? null : Find(g => g.Cfg!.Rewards.items.Exists(i => i.itemType == _sought)));
    }
}
