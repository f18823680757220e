using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class UIStoreCan
{
    readonly Label _hope = new("", Ink.Body, true);
    readonly Bar _baseNum = new(0, Pal.Coral);
    readonly Paragraph _desc = new("", Ink.Note) { Align = Place.Top, Colour = Pal.Muted };
    readonly CanMachine _machine = new();
    readonly CanStage _stage = new();
    readonly Purse[] _openers = [.. new[] { Coins.CanOpener, Coins.LargeCanOpener, Coins.Bells }.Select(id => new Purse(id, id == Coins.Bells ? () => UIStoreExchange.Show() : OnCanOpenerClick, small: true) { Own = true, From = EnumTutorial.BaseFinish })];
    readonly Price _oneCost = new() { Due = true }, _tenCost = new() { Due = true };

    readonly CanStars _stars = new(pools[0]);

    Tabs _tabs = null!;
    Round _bonus = null!, _odds = null!, _redeem = null!;
    CanResults _result = null!;
    Button _one = null!, _ten = null!;

    protected override Element View()
    {
        var page = new Page("", "prizes/ground-cans", goesOn: true) { OnClose = OnBackClick };
        foreach (var purse in _openers) page.Head.Add(purse);
        page.Add(_machine.Box(140, 150, 800, 1060));
        page.Add((_bonus = new Round("signs/gift-box", () => UIStoreCanBonus.Show()) { Name = "bonus", Word = "累计奖励" }).At(952, 220));
        page.Add((_odds = new Round("signs/chest", () => { if (_tabs.Selected == 0) UIStoreCanInfo.Show(); else UIStoreCanJackpotInfo.Show(); }) { Name = "odds" }).At(952, 376));
        page.Add((_redeem = new Round("icons/M20", () => UIStoreExchange.Show()) { Name = "bells", Word = "铃铛兑换" }).At(952, 532));
        page.Add(_stars.Box(124, 1138, 832, 92));
        page.Add(new Sheet(1250)
        {
            (_tabs = new Tabs("毛球罐头", "家居罐头") { OnSelect = OnTabClick }),
            _hope,
            _baseNum,
            new Row(24, equal: true) { (_one = new Button("开一个", OnOneClick) { Costs = true }).Sized(0, 112), (_ten = new Button("开十个", OnTenClick) { Costs = true }).Sized(0, 112) },
            new Row(24, equal: true) { new Column { _oneCost.Centred() }, new Column { _tenCost.Centred() } },
            _desc,
        });
        page.Add((_result = new CanResults(OnOneClick, OnTenClick)).Fill());
        page.Add(_stage.Fill());
        return page;
    }

    static void OnCanOpenerClick() => UIMall.Show(UIMall.Catergry.Package);
}
