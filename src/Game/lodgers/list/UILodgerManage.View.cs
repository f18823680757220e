using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UILodgerManage
{
    Label _count = null!;
    GridView<LodgerCard> _manageList = null!;
    Element _empty = null!;

    protected override Element View() => new Window("住客名单")
    {
        new Row { new Note("点人看档案，点地图去找人"), new Space(), (_count = new Label("", Ink.Body, true) { Colour = Pal.Muted }) },
        (_manageList = new GridView<LodgerCard>(2, () => new LodgerCard(OnLocationClick)) { Gap = 24, OnFill = OnFill, OnTap = OnLodgerClick }),
        (_empty = new Empty("楼里还静悄悄的", "去前台看看谁在找房吧")),
        new Foot("lodgers"),
    };
}
