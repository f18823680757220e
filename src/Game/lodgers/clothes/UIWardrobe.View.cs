using Lamplight.Rules;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UIWardrobe
{
    const int Across = 5;

    Page _page = null!;
    LodgerPicture _agent = null!;
    Button _dressOff = null!, _remove = null!, _suit = null!, _unlock = null!;
    Tag _disable = null!;
    Tabs _typeTabs = null!;
    Row _places = null!;
    Label _count = null!;
    readonly Price _next = new() { Due = true };
    readonly Purse _bananas = new(Coins.Bananas) { Own = true }, _fire = new(Coins.IceFire) { Own = true };
    GridView<UIProp> _clothes = null!;
    Empty _empty = null!;
    Column _bag = null!;
    Heading _bagName = null!;
    Shelf _shelf = null!;
    Neighbours _scroll = null!;

    protected override Element View()
    {
        _page = new Page("", topic: "clothes")
        {
            new Element
            {
                (_agent = new LodgerPicture(36, stage: true) { Room = "shops/fitting-room" }).Fill(),
                (_disable = new Tag("正在活动，先不换衣服", Pal.Dusk)).Pin(Place.TopLeft, 24, 24),
                new Column(16)
                {
                    (_dressOff = new Button("换回自己的", OnDressOffClick)).Sized(0, 68).ToRight(),
                    (_suit = new Button("", OnSuitClick)).Sized(0, 68).ToRight(),
                    (_remove = new Button("放回背包", OnRemoveClick)).Sized(0, 68).ToRight(),
                }.Pin(Place.TopRight, -24, 24),
            }.Sized(0, 640),
            (_typeTabs = new Tabs([.. Clothing.Parts.Select(p => p.Name), "专属"]) { OnSelect = OnTabClick }),
            (_places = new Row { new Note("点一下就换上"), new Space(), (_count = new Label("", Ink.Body, true)), new Space(20), _next, (_unlock = new Button("加宽", OnUnlockClick, icon: "room/wardrobe-open")).Sized(0, 68) }),
            (_clothes = new GridView<UIProp>(Across) { OnFill = OnFill, OnTap = OnClothClick }),
            (_empty = new Empty("还没有专属时装")).Sized(0, 100),
            new Foot("clothes"),
            (_bag = new Column(16)
            {
                (_bagName = new Heading("背包里合身的")),
                (_shelf = new Shelf { OnTap = piece => HangUp(piece), OnDrop = (piece, at) => at.Y < _bag.ScreenRect.Top && HangUp(piece) }),
            }),
            (_scroll = new Neighbours(OnLodgerClick)).Sized(0, 150),
        };
        foreach (var purse in new[] { _bananas, _fire }) _page.Head.Add(purse);
        return _page;
    }
}
