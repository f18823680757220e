using Lamplight.Rules;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UILivingRoom
{
    Storeys _floors = null!;
    Picture _pigImage = null!, _spills = null!;
    Number _rentAmount = null!;
    Note _totalNum = null!;
    Button _collect = null!;
    Purse _purse = null!;
    Button _ladder = null!;
    Element _bank = null!;

    protected override Element View() => new Element
    {
        new FullWindow
        {
            new Round(Sign.Back, OnBackClick) { Name = "back" }.At(28, 34),
            new HouseRail(folds: 1).Pin(Place.TopRight, -24, 32),
            new GameInvite().Pin(Place.BottomLeft, 24, -512),
        },
        (_floors = new Storeys("一二楼", "三四楼", "五六楼") { OnSelect = OnFloorClick }).Box(136, 32, 496, 88),
        (_ladder = new Button("上天台", OnLadderClick)).Box(648, 32, 208, 88),
        new TaskBar(main: false).Box(24, 1526, 1032, 116),
        (_purse = new Purse(Rules.Coins.Bananas)).Box(373, 152, 333, 64).Hidden(),
        (_bank = new Paper().Box(24, 1696, 1032, 192).With(
            (_pigImage = new Picture()).Box(24, -46, 220, 220),
            (_spills = new Picture("icons/M1")).Box(170, 84, 92, 92),
            new Note("攒下的房租").At(276, 24),
            (_rentAmount = new Number(0, Ink.Big)).At(276, 62),
            (_totalNum = new Note()).At(276, 138),
            new Button("明细", OnRentViewClick).Box(536, 40, 168, 112),
            (_collect = new Button("收房租", OnRentCollectClick, Kind.Main)).Box(728, 40, 280, 112))),
    }.Fill();
}
