using Lamplight.Rules;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UISendBox
{
    const float Top = 1240;

    /// <summary>Where he stands.</summary>
    readonly Element _him = new();
    Closeup _closeup = null!;
    Paper _plate = null!;
    Avatar _face = null!;
    Purse _purse = null!;
    Label _name = null!;
    Tabs _giftTabs = null!, _clothTabs = null!;
    Note _hint = null!, _likedWord = null!;
    Row _liked = null!;
    Shelf _items = null!;
    Empty _empty = null!;
    Button _more = null!, _wardrobe = null!;

    protected override Element View()
    {
        var sheet = new Sheet(Top)
        {
            (_giftTabs = new Tabs("小吃", "礼物", "药品") { OnSelect = OnCategoryClick }),
            (_clothTabs = new Tabs(["全部", "套装", .. Clothing.Parts.Select(p => p.Name)]) { OnSelect = OnClothTabClick }),
            new Row
            {
                (_hint = new Note()), new Space(),
                (_liked = new Row(10) { new Picture("signs/heart-full").Sized(34, 34), (_likedWord = new Note { Bold = true }) }),
            },
            (_items = new Shelf { WordOf = thing => Tables.GetCfgTheme(thing) is { } suit && suit.size != Row?.size ? "尺码不合" : "", OnTap = _ => Explain(), OnLift = OnDragPropBegin, OnOver = at => _closeup.Light(at), OnDrop = OnDrop, OnEnd = OnDragPropEnd }),
            (_empty = new Empty("")),
            new Space(),
            new Row(24) { (_wardrobe = new Button("打开衣柜", OnWardrobeClick, icon: "signs/wardrobe")), (_more = new Button("", OnMoreClick)) }.Centred(),
        };
        return _closeup = new Closeup(sheet)
        {
            new FullWindow
            {
                Round.ToLeave(Close),
                (_plate = new Paper { Radius = 42 }).Box(140, 34, 300, 84),
                (_face = new Avatar()).Box(148, 42, 68, 68),
                (_name = new Label("", Ink.Strong, true)).Around(Place.Left).At(236, 76),
                (_purse = new Purse(Coins.Bananas) { Own = true }).At(0, 44),
            },
            _him,
        };
    }
}
