using Lamplight.Engine;
using Lamplight.Game.Ui;
using ItemCell = Lamplight.Game.Ui.Cell;

namespace Lamplight.Game;

partial class UIReform
{
    /// <summary>Height of the drawer with one row of pieces, and what three rows add to it.</summary>
    const float DrawerHeight = 528, MoreHeight = 372;

    readonly SceneGround _ground = new();
    readonly Element _operate = new();
    Round _operateCancel = null!, _operateMirror = null!, _operateConfirm = null!;
    Sheet _drawer = null!;
    Tabs _tabs = null!;
    Chips _lodgerTag = null!;
    CellStrip _strip = null!;
    GridView<ItemCell> _scroll = null!;
    Note _empty = null!;
    MoreButton _more = null!;
    Button _btnUndo = null!, _btnClear = null!;
    UIReformSuit _suits = null!;

    protected override Element View() => new Element
    {
        _ground.Fill(),
        _operate.With(
            (_operateCancel = new Round("signs/store", OnConcelClick) { Word = "收回", Floats = true }).Sized(100, 100).Around(Place.Centre),
            (_operateMirror = new Round("signs/mirror", OnMirrorClick) { Word = "翻面", Floats = true }).Sized(100, 100).Around(Place.Centre),
            (_operateConfirm = new Round("signs/tick", OnConfirmClick, Pal.Honey) { Word = "放好", Floats = true, Sound = "" }).Sized(116, 116).Around(Place.Centre)),
        (_drawer = new Sheet(Engine.View.Height - DrawerHeight)
        {
            (_tabs = new Tabs([.. _reformTags.Select(t => t.Name)]) { OnSelect = OnTabClick }).Box(24, 24, 1032, 94),
            (_lodgerTag = new Chips([.. _actTags.Select(t => t.Name)]) { OnSelect = OnLodgerTagClick }).At(24, 126),
            (_more = new MoreButton(OnMoreBtnClick)).Pin(Place.TopRight, -24, 124),
            (_strip = new CellStrip { OnTap = OnItemClick }).Box(0, 190, 1080, 194),
            (_scroll = new GridView<ItemCell>(5) { OnFill = OnScrollUpdate, OnTap = cell => OnItemClick(cell.Id), Padding = 12 }).Box(12, 190, 1056, 194 + MoreHeight).Hidden(),
            (_empty = new Note("背包里没有这一类")).Pin(Place.Top, 0, 270).Around(Place.Centre),
            new Row(16, equal: true)
            {
                (_btnUndo = new Button("撤销", OnUndoClick, icon: "signs/undo")).Sized(0, 100),
                (_btnClear = new Button("清空", OnClearClick, icon: "signs/delete")).Sized(0, 100),
                new Button("套装", BeginSuits, icon: "signs/building").Sized(0, 100),
                new Button("完成", OnFinishClick, icon: "signs/tick").Sized(0, 100),
            }.Sized(1032, 100).Pin(Place.Bottom, 0, -28),
        }),
        (_suits = new UIReformSuit { Saved = OnSuitSaveClick, Left = EndSuits }).Hidden(),
    }.Fill();
}
