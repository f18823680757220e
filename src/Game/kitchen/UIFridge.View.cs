using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UIFridge
{
    Page _page = null!;
    Avatar _face = null!;
    Need _sat = null!;
    Button _lodgerArrow = null!, _quick = null!;
    ListView<ListRow> _people = null!;
    Element _content = null!;
    LodgerPicture _agent = null!;
    Picture _fridge = null!;
    Heading _inside = null!;
    GridView<UIProp> _slots = null!;
    Shelf _foods = null!;
    Empty _bagEmpty = null!;

    protected override Element View() => _page = new Page("", topic: "kitchen")
    {
        new Card
        {
            (_face = new Avatar()).Sized(120, 120),
            new Column(10) { (_sat = new Need("signs/hint-hungry", "饱食度")), new Note("饿了会自己来冰箱找吃的") },
            (_lodgerArrow = new Button("", OnLodgerArrowClick)).Sized(0, 88),
        },
        (_people = new ListView<ListRow> { OnFill = OnFillLodger, OnTap = OnLodgerClick }),
        (_content = new Element { new Column(24)
        {
            new Element
            {
                (_agent = new LodgerPicture(36, stage: true)).Fill(),
                (_fridge = new Picture()).Pin(Place.BottomRight, -90, -20).Sized(330, 440),
            }.Sized(0, 500),
            (_inside = new Heading("冰箱里")),
            (_slots = new GridView<UIProp>(5) { OnFill = OnFillSlot, OnTap = OnSlotClick }),
            new Heading("背包里的小吃", "点一下就放进冰箱"),
            (_foods = new Shelf { Hasty = true, OnTap = food => Store(food), OnDrop = OnDrop, WordOf = SatietyOf }),
            (_bagEmpty = new Empty("没有小吃了", "去厨房做一些吧")).Sized(0, 228),
            new Row(24, equal: true) { new Button("去做小吃", OnCookClick, icon: "signs/kitchen").Sized(0, 112), (_quick = new Button("一键放满", OnQuickClick, Kind.Main)).Sized(0, 112) },
        }.Fill() }),
    };
}
