using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Shows goods from near, told by their id, and asks how many of them the player wants.</summary>
public sealed class UIStoreConfirm : Panel<UIStoreConfirm, string>
{
    const int MostAtOnce = 99;
    /// <summary>Shops that take something else than money.</summary>
    static readonly string[] exchanges = ["S901", "S101", "SCDB03"];

    readonly Picture _image = new Picture().Sized(260, 260);
    /// <summary>A costume is seen on the one who will wear it, and a car with its engine running.</summary>
    readonly UIAgentInfo _worn = new UIAgentInfo().Sized(300, 340);
    readonly Paragraph _desc = new() { Align = Place.Top };
    readonly Note _ownNumTxt = new();
    readonly Row _items = new(16, wrap: true);
    readonly Stepper _num = new(0, MostAtOnce);
    readonly Price _price = new();
    readonly Note _have = new();
    readonly Row _cost;
    readonly Button _preview = new Button("摆出来看看", icon: "signs/rooms").Sized(0, 68);
    readonly Price _rent = new() { Unit = "/次" };
    readonly Row _more, _furniture;
    Window _window = null!;
    Button _btnConfirm = null!;
    GoodsData _goods = new();
    bool _asked;

    public UIStoreConfirm()
    {
        _worn.View.Shadow = true;
        _cost = new Row(24) { _price, _have };
        _more = new Row(12) { new Note("房租多"), _rent };
        _furniture = new Row(24) { _preview, _more };
    }

    internal CfgShopGoods Goods => Row;
    internal bool IsSoldOut => !_goods.Avaliable;
    CfgShopGoods Row => ConfigManager.Instance.GetCfgShopGoods(What)!;
    static ShopData Shops => GameManager.game._shop;
    /// <summary>Other goods lie there by now.</summary>
    bool IsGone => Shops.IsShopValid(Row.shopId) && Shops.GetShopGoods(Row.shopId, What) == null;
    bool IsOver => _goods.ems > 0 && _goods.ems <= GameManager.game._serverTimestamp;
    /// <summary>The currency that the player has too little of; empty when he can pay.</summary>
    string Lacks => _price.TooDear ? Row.CurrencyID : "";
    /// <summary>Nobody leaves the lesson of a shop without its goods: what he lacks for them is given to him.</summary>
    static bool IsTreated => UIManager.IsTutorial(EnumTutorial.SeedStore) || UIManager.IsTutorial(EnumTutorial.Gift);
    /// <summary>The mall has more of it.</summary>
    bool HasWay => GameManager.game.IsBaseTutorialDone && (Lacks == Coins.IceFire || Lacks == Coins.Diamonds && UIMall.TakesMoney);

    protected override Element View()
    {
        _num.OnChange = _ => ShowPrice();
        return _window = new Dialog("", _btnConfirm = new Button("", OnBuyClick, Kind.Main) { Costs = true }) { _image.Centred(), _worn.Centred(),
            _ownNumTxt.Centred(), _desc, _furniture.Centred(), _items.Centred(), _num.Sized(420, 0).Centred(), _cost.Centred() };
    }

    protected override void Begin()
    {
        var items = Row.Rewards.items;
        (_window.Title, _image.Source, _desc.Text) = (Row.Title, Row.Picture, Row.Words);
        var costume = ConfigManager.Instance.GetCfgLodgerDLC(Row.rewardId);
        var car = items.Select(i => ConfigManager.Instance.GetCfgCarrier(i.itemType)).FirstOrDefault(c => c != null);
        (_worn.Active, _image.Active) = (costume != null || car != null, costume == null && car == null);
        _worn.Show(costume != null ? Portrait.Of(costume) : car != null ? new(car.Name, car.skelRes, [], "xingshi") : null);
        var card = ConfigManager.Instance.GetCfgVipCard(UIMall.CardOf(new() { goodsId = What }) ?? "");
        _items.Refill(card == null ? [.. Cells(items), .. Surprise(Row)] : [.. Named("马上有", items), .. Named(card.Text("daily"), ConfigManager.Instance.GetReward(card.reward).items)]);
        // The name of a pack does not tell how many are in it.
        _items.Active = card != null || items.Count > 1 || Row.Count > 1 && Row.Name != "";
        // Furniture is seen in a room with all that belongs to it, and what stands in the hall in the hall.
        var pieces = items.Select(i => ConfigManager.Instance.GetCfgPropRoomFURN(i.itemType)).OfType<CfgPropRoomFURN>().ToList();
        var room = pieces.Select(p => p.suit).FirstOrDefault(s => ConfigManager.Instance.GetCfgTheme(s)?.show == 1);
        var hall = items.Select(i => ConfigManager.Instance.GetCfgFacilityBase(i.itemType)?.theme).FirstOrDefault(t => t is not (null or ""));
        var piece = items.Count == 1 ? items[0].itemType : "";
        (_preview.Active, _preview.Tapped) = ((room ?? hall) != null, () => { if (room != null) UIRoomPreview.ShowPiece(room, piece); else UIMallSceneView.ShowPiece(hall!, piece); });
        _rent.Amount = pieces.Sum(p => p.rentAdd);
        _more.Active = _rent.Amount > 0;
        _furniture.Active = _preview.Active || _more.Active;
        _num.Active = Row is { IsRmd: false, costAd: 0 } && (Row.multiBuy == 1 || Row.limitNum > 1);
        _num.Value = 1;
        // He has seen what a film brings, and is not called to it again today.
        if (Row.costAd > 0) GameManager.storage.RecordMallAdData(What);
        // Who comes from elsewhere may never have asked the shop, or have done so yesterday.
        _asked = false;
        if (!Shops.IsShopValid(Row.shopId)) Ask();
        if (!Row.IsRmd && Row.CurrencyID == Coins.Bananas && !IsTreated) ShowBananaBanner(Row.CurrencyNum - GameManager.game.Money);
    }

    static IEnumerable<Element> Cells(List<PropData> items) => items.Select(item => Cell.Of(item.itemType, item.itemNum).Sized(120, 120));

    /// <summary>A material that is drawn when it is bought.</summary>
    static IEnumerable<Element> Surprise(CfgShopGoods goods)
    {
        if (goods.Surprise is not [var first, ..] all) yield break;
        var grades = all.Select(r => ConfigManager.Instance.GetCfgProp(r.item)!.quality).Distinct().ToList();
        var words = grades.Count > 1 ? "任意随机材料" : Texts.Format("随机{0:S}级材料", grades[0]);
        yield return new Cell("signs/hint-question", (Quality)(grades.Min() - 1), first.count) { Tip = (words, ""), Tapped = () => UIManager.ShowHint(words, 1) }.Sized(120, 120);
    }

    static IEnumerable<Element> Named(string when, List<PropData> items) => items.Count == 0 ? [] : Cells(items).Prepend(new Note(when));

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnShopRefresh, EnumEvent.OnPropChange);
        this.Listen(EnumEvent.OnCurrencyChange, ShowPrice);
        EverySecond(Follow);
    }

    /// <summary>The day may end while somebody still thinks about it, and a festival with its money.</summary>
    void Follow()
    {
        if (!Shops.IsShopValid(Row.shopId)) Ask();
        if (IsOver) ShowPrice();
    }

    void Ask()
    {
        if (_asked) return;
        _asked = true;
        GameManager.network.GetShopGoodsList(Row.shopId, () => _asked = false);
    }

    /// <summary>The shop may have fewer of it by now.</summary>
    public override void Refresh()
    {
        // A shop that was never asked has them as they come.
        _goods = Shops.GetShopGoods(Row.shopId, What) ?? new() { goodsId = What };
        _num.Most = Row.limitNum > 0 ? Math.Clamp(Row.limitNum - _goods.num, 1, MostAtOnce) : MostAtOnce;
        var item = Row.itemMap.Keys.FirstOrDefault();
        _ownNumTxt.Active = item != null && !_items.Active;
        if (item != null) _ownNumTxt.Text = $"已有 {Numbers.Of(UIProp.OwnedInAll(item))}";
        else if (Row.Rewards.items.Select(i => ConfigManager.Instance.GetCfgCarrier(i.itemType)).FirstOrDefault(c => c != null) is { } car) (_ownNumTxt.Active, _ownNumTxt.Text) = (true, car.Facts);
        ShowPrice();
    }

    void ShowPrice()
    {
        _cost.Active = !Row.IsRmd && Row.CurrencyID != "";
        int have = _cost.Active ? UIProp.Owned(Row.CurrencyID) : 0;
        if (_cost.Active) (_price.Currency, _price.Amount, _have.Text) = (Row.CurrencyID, (long)Row.CurrencyNum * _num.Value, $"手上有 {Numbers.Of(have)}");
        _price.Old = (long)Row.OldPrice * _num.Value;
        _price.Due = _cost.Active && !IsTreated;
        if (IsTreated && have < _price.Amount) _have.Text = "不够的，店里请客";
        _btnConfirm.Text = Row.IsRmd ? $"￥{Row.costMoney}" : Row.costAd > 0 ? AdManager.Word : Row.CurrencyID == "" ? "收下"
            : HasWay ? Lacks == Coins.Diamonds ? "去买钻石" : "去买冰火" : exchanges.Contains(Row.shopId) ? "兑换" : "购买";
        _btnConfirm.Why = IsOver ? "已经收摊了" : IsGone ? "货架换过了" : !_goods.Avaliable ? Row.limitNum > 0 && _goods.num >= Row.limitNum ? Row.SoldOut : "现在买不到" : Row.IsPastUse ? $"{Row.Seeker!.Name}已经找到了，用不着它了" : _num.Value == 0 ? "先选好数量吧" : Lacks is "" or Coins.Bananas || HasWay ? null
            : $"{ConfigManager.Instance.GetCfgProp(Row.CurrencyID)?.Name}不足";
    }

    public void OnBuyClick()
    {
        if (Lacks == Coins.Bananas) { UIBananaShortage.Show(); return; }
        // A film may rest, or be left: then he is still asked. Before its gift comes he may ask about something else.
        if (Row.costAd > 0) { var wanted = What; UIStoreAd.Take(_goods, () => { if (What == wanted) Dismiss(); }); return; }
        Close();
        if (Lacks != "") UIMall.Show(Lacks == Coins.Diamonds ? UIMall.Catergry.Diamond : UIMall.Catergry.Fire);
        else if (Row.IsRmd) GamePay.ShowPay(Row);
        else GameManager.network.ShopBuyGoodS(Row.goodsId, _num.Value);
    }
}
