using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The winter festival: a tree with a gift for each visit, and the shops that take its sweets.</summary>
public sealed class UIChristmas() : FestivalPage<UIChristmas>(Festival, calendar: 0, "签到", "服装", "礼包", "家具", "设施")
{
    internal const string Festival = CfgOperateActivity.Winter, Currency = "M901";

    const float Below = 272;

    readonly Sheet _paper = new(Below);

    protected override Element View()
    {
        _panels = [new WinterTree().Fill(), new WinterClothes(), new SeasonShelf("SA004", "winter"), new SeasonShelf("SA001", "winter"), new SeasonShelf("SA002", "winter")];
        var page = new Page("雪往上飘的夜", "events/ground-winter");
        page.Head.Add(new Purse(Currency, small: true) { Own = true });
        page.Add(_panels[0]);
        foreach (var shop in _panels.Skip(1)) _paper.Add(shop);
        page.Add(_paper);
        page.Add(_tabs.Pin(Place.Top, 0, 160));
        return page;
    }

    protected override void Begin()
    {
        base.Begin();
        GameManager.network.SignTotalGetData(Festival);
    }

    protected override void OnTabClick(int tab)
    {
        _paper.Active = tab > 0;
        base.OnTabClick(tab);
    }
}
