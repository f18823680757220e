using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody in a shop who can be had as a lodger: two of them fill a row.</summary>
public sealed class LodgerOffer : Plate
{
    const float Wide = 482, High = 572;

    readonly LodgerPicture _who = new LodgerPicture(24, stage: true).Box(12, 12, Wide - 24, 386);
    readonly Tag _brings = new("", Pal.Honey);
    readonly Strong _name = new();
    readonly Note _job = new() { Cuts = true };
    readonly Price _price = new() { Due = true };
    readonly Stamp _taken = new("已入住");
    string _shown = "";

    public LodgerOffer()
    {
        Body = Body.Flat;
        this.Sized(Wide, High);
        Add(_who);
        Add(_brings.At(28, 28));
        Add(_name.At(28, 412));
        Add(_job.Box(28, 458, Wide - 56, 40));
        Add(_price.Pin(Place.BottomRight, -28, -24));
        Add(_taken.Pin(Place.Top, 0, 170));
    }

    public override string Says => _name.Text;

    public void Show(GoodsData data)
    {
        var goods = data.Cfg!;
        var offer = ConfigManager.Instance.GetCfgLodgerDLC(goods.rewardId)!;
        var row = ConfigManager.Instance.GetCfgLodger(offer.lodger)!;
        if (_shown != goods.goodsId) _who.Show(offer);
        _shown = goods.goodsId;
        _who.Alpha = data.Avaliable ? 1 : 0.5f;
        (_taken.Active, _price.Active) = (!data.Avaliable, data.Avaliable);
        _taken.Text = GameManager.game.Apartment.LodgerGet(row.id, true) != null ? "已入住" : "在前台";
        (_name.Text, _job.Text, _brings.Text) = (row.Name, row.Job, $"行李 {LodgerOfferDialog.Luggage(offer).Count()} 件");
        (_price.Currency, _price.Amount) = (goods.CurrencyID, goods.CurrencyNum);
        Tapped = () => UIMallDetail.Show(goods.goodsId);
    }
}

/// <summary>Who comes, and all that he brings along, a line each. It asks before he is invited.</summary>
public sealed class LodgerOfferDialog : Dialog
{
    const float Stage = 360, High = 560;

    readonly LodgerPicture _who = new LodgerPicture(28, stage: true).Sized(Stage, High);
    readonly Column _luggage = new(14);
    readonly Price _price = new() { Due = true };
    readonly Note _have = new();
    readonly Button _take;

    public LodgerOfferDialog() : this(new Button("再想想"), new Button("请来住", kind: Kind.Main) { Costs = true }) { }

    LodgerOfferDialog(Button no, Button take) : base("", no, take)
    {
        no.Tapped = Close;
        (_take = take).Tapped = () => OnTake?.Invoke();
        Add(new Row(28) { _who, _luggage });
        Add(new Row(24) { _price, _have }.Centred());
    }

    public Action? OnTake;

    public void Show(CfgShopGoods goods)
    {
        var offer = ConfigManager.Instance.GetCfgLodgerDLC(goods.rewardId)!;
        var row = ConfigManager.Instance.GetCfgLodger(offer.lodger)!;
        Title = row.Name;
        _who.Show(offer);
        _luggage.Refill(Luggage(offer).Select(thing => new Line(thing.Picture, thing.Name, thing.What)));
        ShowPrice(goods);
    }

    public void ShowPrice(CfgShopGoods goods)
    {
        var offer = ConfigManager.Instance.GetCfgLodgerDLC(goods.rewardId)!;
        (_price.Currency, _price.Amount, _have.Text) = (goods.CurrencyID, goods.CurrencyNum, $"手上有 {Numbers.Of(UIProp.Owned(goods.CurrencyID))}");
        _take.Text = IsKnown(offer) ? "收下行李" : "请来住";
        _take.Why = GameManager.game._shop.GetShopGoods(goods.shopId, goods.goodsId)?.Avaliable == false ? "行李已经送到了"
            : _price.TooDear ? $"{ConfigManager.Instance.GetCfgProp(goods.CurrencyID)?.Name}不足" : null;
    }

    /// <summary>He was found elsewhere, and his luggage can still be sent for.</summary>
    static bool IsKnown(CfgLodgerDLC offer) => GameManager.game.Apartment.LodgerExist(offer.lodger);

    /// <summary>What he brings: a room is let to him, and the rest he carries.</summary>
    internal static IEnumerable<(string Picture, string Name, string What)> Luggage(CfgLodgerDLC offer)
    {
        var tables = ConfigManager.Instance;
        var pronoun = tables.GetCfgLodger(offer.lodger)!.Pronoun;
        if (offer.lease > 0 && !IsKnown(offer)) yield return ("signs/lease", "能搬进来", "名片放在前台，随时请来");
        var cloth = tables.GetCfgProp(offer.cloth);
        if (cloth != null) yield return (cloth.iconRes, cloth.Name, $"一身 {tables.GetReward(offer.id).items.Count(i => tables.GetCfgPropLodgerCloth(i.itemType) != null)} 件，{pronoun}穿正好");
        if (tables.GetCfgUserAvatarBg(offer.af) is { } frame) yield return (frame.rsrc, "新的头像框", "你的名片可以换上");
        if (tables.GetCfgProp(offer.fid) is { } piece) yield return (piece.iconRes, piece.Name, "摆在房间里");
        if (offer.effect.Count > 0) yield return ("signs/cheer", $"{offer.effect.Count} 个动作", "穿着这一身，闲下来就做");
    }

    sealed class Line : Card
    {
        public Line(string picture, string name, string what) : base(gap: 18, padding: 14)
        {
            Add(new Picture(picture).Sized(72, 72));
            Add(new Column(2) { new Label(name, Ink.Body, true) { Cuts = true }, new Note(what) });
            Add(new Space());
        }
    }
}

/// <summary>Sells a lodger with all his luggage, told by the goods.</summary>
public sealed class UIMallDetail : Panel<UIMallDetail, string>
{
    readonly LodgerOfferDialog _offer = new();

    CfgShopGoods Row => ConfigManager.Instance.GetCfgShopGoods(What)!;

    protected override Element View()
    {
        _offer.OnTake = () => GameManager.network.ShopBuyGoodS(What, 1, Close);
        return _offer;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnCurrencyChange, EnumEvent.OnShopRefresh);
    }

    protected override void Begin() => _offer.Show(Row);
    public override void Refresh() => _offer.ShowPrice(Row);
}
