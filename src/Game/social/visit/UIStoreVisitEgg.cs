using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Eggs to bring along, one at a time.</summary>
public sealed class UIStoreVisitEgg : Panel<UIStoreVisitEgg>
{
    const string Shop = "S941";

    readonly Row _shelf = new Row(16).Centred();
    readonly Note _eggNum = new();
    readonly Price _cost = new() { Due = true };
    Button _btnBuy = null!;
    List<GoodsData> _data = [];
    int _index;

    static GameData Own => GameManager.selfGame;

    protected override Element View() => new Window("咕咕蛋摊", 940)
    {
        new Row(16) { new Note("带上一个蛋，敲门就不空手"), new Space(), _eggNum },
        _shelf.Sized(0, 300),
        _cost.Centred(),
        (_btnBuy = new Button("买一个", OnBuyClick, Kind.Main) { Costs = true }.Sized(420, 112)).Centred(),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, RefreshSelect);
        this.Listen(EnumEvent.OnShopRefresh, Refresh);
    }

    protected override void Begin()
    {
        _index = 0;
        if (!Own._shop.IsShopValid(Shop)) GameManager.network.GetShopGoodsList(Shop, Refresh);
    }

    public override void Refresh()
    {
        _data = [.. (Own._shop.GetShopGoods(Shop) ?? []).Where(g => g.Cfg != null).OrderBy(g => g.Cfg!.needCurrencyMap.Values.Sum())];
        _shelf.Refill(_data.Select((goods, i) => new Plate(() => OnGoodsClick(i))
        {
            new Picture("icons/" + Egg(goods)).Pin(Place.Top, 0, 26).Sized(150, 150),
            new Label(ConfigManager.Instance.GetCfgProp(Egg(goods))?.Name ?? "", Ink.Body, true).Pin(Place.Bottom, 0, -34),
        }.Named(Egg(goods)).Sized(264, 268)));
        RefreshSelect();
    }

    static string Egg(GoodsData goods) => goods.Cfg!.itemMap.Keys.FirstOrDefault("");

    void RefreshSelect()
    {
        _eggNum.Text = $"口袋里有 {Numbers.Of(Eggs.Owned)} 个";
        _cost.Active = _btnBuy.Active = _data.Count > 0;
        if (_data.Count == 0) return;
        _index = Math.Min(_index, _data.Count - 1);
        for (int i = 0; i < _shelf.Children.Count; i++) ((Plate)_shelf.Children[i]).Selected = i == _index;
        var goods = _data[_index];
        (_cost.Currency, _cost.Amount) = (goods.Cfg!.CurrencyID, goods.Cfg!.CurrencyNum);
        _btnBuy.Why = !goods.Avaliable ? "今天卖完了" : null;
    }

    void OnGoodsClick(int index)
    {
        _index = index;
        RefreshSelect();
    }

    void OnBuyClick()
    {
        if (_cost.TooDear) UIBananaShortage.Show();
        else GameManager.network.ShopBuyGoodS(_data[_index].goodsId, 1);
    }
}
