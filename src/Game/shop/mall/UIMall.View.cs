using Lamplight.Rules;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UIMall
{
    Tabs _catergryItems = null!;
    Button _fitting = null!, _regulars = null!, _films = null!;
    ListView<MallRow> _scroll = null!;
    Empty _empty = null!;
    readonly Note _play = new("标着 ￥ 的都是过家家，不收真钱");

    protected override Element View()
    {
        var page = new Page("商城", awning: Pal.Plum)
        {
            (_catergryItems = new Tabs("钻石", "冰火", "礼包", "家具", "服装", "公寓") { OnSelect = OnCatergryClick }),
            (_fitting = new Button("去服装店试穿", () => UIStoreCloth.Show(), icon: "signs/wardrobe")).Centred(),
            (_regulars = new Button("熟客礼", () => UIVIP.Show(), icon: "shops/regular-1")).Centred(),
            (_films = new Button("看短片领东西", () => UIStoreAd.Show(), icon: "icons/M16")).Centred(),
            _play.Centred(),
            (_scroll = new ListView<MallRow>(make: () => new MallRow(OnGoodsClick))
            {
                OnFill = (row, i) => row.Show(_rows[i]),
                HeightOf = i => MallRow.HeightOf(_rows[i]),
            }),
            (_empty = new Empty("货架还空着", "过一会儿再来看看吧")),
            new Foot("shops"),
        };
        foreach (var currency in new[] { Coins.Bananas, Coins.Diamonds, Coins.IceFire, Coins.CanOpener, Coins.LargeCanOpener }) page.Head.Add(new Purse(currency, small: true) { Own = true });
        return page;
    }
}
