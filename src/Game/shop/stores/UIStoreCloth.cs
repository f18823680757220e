using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Clothes, tried on before they are bought: costumes made for one lodger, and suits for all of a size.</summary>
public sealed class UIStoreCloth : UIStoreBase
{
    const int Costumes = 0, Suits = 1, CostumesFrom = 10;

    static readonly string[] _shopID = ["S910", "S912"];

    readonly LodgerPicture _agent = new(36, stage: true) { Room = "shops/fitting-room" };
    readonly Tag _noLodger = new("还没住进来", Pal.Dusk);
    readonly Note _desc = new();
    readonly Row _lodgers = new(12, wrap: true);
    readonly Tabs _tabs = new("专属时装", "今日成衣") { Selected = Suits };
    readonly Button _buyBtn;
    int _curGood;
    string _curLdg = "";

    public UIStoreCloth() => _buyBtn = new Button("买下", OnBuyClick, Kind.Main);

    static ConfigManager Tables => ConfigManager.Instance;
    static ApartmentData House => GameManager.game.Apartment;

    protected override string ShopId => _shopID[_tabs.Selected];
    protected override bool IsEmpty => _data.Count == 0;

    protected override Element Front(Element[] shelves)
    {
        _tabs.OnSelect = _ => Enter();
        var page = new Page("服装店", awning: Pal.Rose)
        {
            new Element { _agent.Fill(), _noLodger.Pin(Place.TopLeft, 24, 24) }.Sized(0, 740),
            _tabs,
        };
        foreach (var part in shelves) page.Add(part);
        foreach (var part in new Element[] { _desc, _lodgers, _buyBtn.Sized(420, 112).Centred() }) page.Add(part);
        foreach (var currency in new[] { "M7", "M11", "M2" }) page.Head.Add(new Purse(currency, small: true) { Own = true });
        return page;
    }

    public override void Open(params object[] args)
    {
        bool many = House.GetAllLiveInLodgers().Count() >= CostumesFrom;
        _tabs[Costumes].Why = many ? null : $"住进{CostumesFrom}位住客以后开放";
        if (!many) _tabs.Selected = Suits;
        _curGood = 0;
        base.Open(args);
    }

    protected override void ShowGoods()
    {
        base.ShowGoods();
        if (_curGood >= _data.Count) _curGood = 0;
        _buyBtn.Active = _data.Count > 0;
        if (_data.Count > 0) RefreshLodger();
    }

    protected override void OnFill(StoreItem item, int index)
    {
        base.OnFill(item, index);
        item.Selected = index == _curGood;
    }

    /// <summary>Somebody puts the chosen goods on.</summary>
    void RefreshLodger()
    {
        var goods = _data[_curGood];
        var pieces = goods.Cfg!.Rewards.items.Select(i => Tables.GetCfgPropLodgerCloth(i.itemType)).OfType<CfgPropLodgerCloth>().ToList();
        if (pieces.Count == 0) return;
        List<string> wearers = pieces[0].lodgerBelong != "" ? [pieces[0].lodgerBelong] : pieces[0].availableLodgers;
        if (!wearers.Contains(_curLdg)) _curLdg = wearers[0];
        _agent.Show(Tables.GetCfgLodger(_curLdg)!, pieces.ToDictionary(p => p.slot, p => p.Id));
        _noLodger.Active = House.LodgerGet(_curLdg, true) == null;
        _desc.Text = goods.Cfg!.Words;
        _buyBtn.Why = goods.Avaliable ? null : "已经买过了";
        _lodgers.Refill();
        _lodgers.Active = wearers.Count > 1;
        foreach (var lodger in wearers.Select(Tables.GetCfgLodger).OfType<CfgLodger>())
            _lodgers.Add(new Avatar(new Face("lodger", LodgerLook.SkinsOf(lodger)), LodgerPicture.ToneOf(lodger))
            {
                Name = lodger.id,
                Alpha = lodger.id == _curLdg ? 1 : 0.4f,
                Tapped = () => OnLodgerClick(lodger.id),
            }.Sized(88, 88));
    }

    protected override void OnItemClick(StoreItem item)
    {
        _curGood = _goods.IndexOf(item);
        _goods.Refresh();
        RefreshLodger();
    }

    void OnLodgerClick(string lodger)
    {
        _curLdg = lodger;
        RefreshLodger();
    }

    void OnBuyClick() => UIStoreConfirm.Show(_data[_curGood].goodsId);
}
