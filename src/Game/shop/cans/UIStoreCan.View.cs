using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UIStoreCan
{
    readonly Label _hope = new("", Ink.Body, true);
    readonly Bar _baseNum = new(0, Pal.Coral);
    readonly Paragraph _desc = new("", Ink.Note) { Align = Place.Top, Colour = Pal.Muted };
    readonly CanMachine _machine = new();
    Tabs _tabs = null!;
    Button _one = null!, _ten = null!;
    Round _bonus = null!;
    CanResults _result = null!;

    protected override Element View()
    {
        var page = new Page("", "prizes/ground-cans");
        page.Head.Add(new Purse("M9", () => UIMall.Show(UIMall.Catergry.Package)) { Own = true });
        page.Add(_machine.Box(140, 150, 800, 1060));
        page.Add((_bonus = new Round("signs/gift-box", OnBonusClick) { Name = "bonus" }).At(952, 220));
        page.Add(new Sheet(1250)
        {
            (_tabs = new Tabs("毛球罐头", "家居罐头") { OnSelect = _ => Refresh() }),
            _hope,
            _baseNum,
            new Row(24, equal: true) { (_one = new Button("", OnOneClick)).Sized(0, 128), (_ten = new Button("", OnTenClick, Kind.Main)).Sized(0, 128) },
            _desc,
        });
        page.Add((_result = new CanResults(OnOneClick, OnTenClick)).Fill());
        return page;
    }
}
