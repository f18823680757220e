using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class UISendBox
{
    const float Top = 1240;

    Closeup _closeup = null!;
    Paper _plate = null!;
    Avatar _face = null!;
    Label _name = null!;
    Tabs _giftTabs = null!, _clothTabs = null!;
    Note _hint = null!;
    Row _liked = null!, _items = null!;
    Round _btnLeft = null!, _btnRight = null!;
    Offer[] _offers = null!;
    Empty _empty = null!;
    Button _more = null!;

    protected override Element View()
    {
        _items = new Row(14) { (_btnLeft = new Round(Sign.Back, OnLeftClick) { Name = "previous", Sound = "page" }) };
        _offers = [.. Enumerable.Range(0, PerPage).Select(_ => new Offer(this))];
        foreach (var offer in _offers) _items.Add(offer);
        _items.Add(new Space());
        _items.Add(_btnRight = new Round(Sign.Next, OnRightClick) { Name = "next", Sound = "page" });
        var sheet = new Sheet(Top)
        {
            (_giftTabs = new Tabs("小吃", "礼物", "药品") { OnSelect = OnCategoryClick }),
            (_clothTabs = new Tabs([.. clothTypes.Select(t => t.Name)]) { OnSelect = OnClothTabClick }),
            new Row
            {
                (_hint = new Note()), new Space(),
                (_liked = new Row(10) { new Picture("signs/heart-full").Sized(34, 34), new Note("喜欢的") { Bold = true } }),
            },
            _items,
            (_empty = new Empty("")),
            new Space(),
            (_more = new Button("", OnMoreClick)).Centred(),
        };
        return _closeup = new Closeup(sheet)
        {
            new Round(Sign.Back, Close) { Name = "back", Sound = "back" }.At(28, 34),
            (_plate = new Paper { Radius = 42 }).Box(140, 34, 300, 84),
            (_face = new Avatar()).Box(148, 42, 68, 68),
            (_name = new Label("", Ink.Strong, true)).Around(Place.Left).At(236, 76),
            new Purse("M1") { Own = true }.Pin(Place.TopRight, -24, 44),
        };
    }

    /// <summary>One thing on the page, with its name; it can be carried to the lodger.</summary>
    sealed class Offer : Column
    {
        const float Side = 184;

        readonly UIProp cell = new();
        readonly Picture heart = new Picture("signs/heart-full").Sized(52, 52).Pin(Place.TopRight, 4, 4).Around(Place.Centre);
        readonly Label name = new("", Ink.Note, true) { Align = Place.Centre };

        public Offer(UISendBox box) : base(10)
        {
            cell.Tapped = box.Explain;
            cell.Add(heart);
            cell.Add(new Carry { OnLift = box.OnDragPropBegin, OnOver = box.OnDragProp, OnDrop = at => box.OnDrop(cell.Id, at), OnEnd = box.OnDragPropEnd });
            Add(cell.Sized(Side, Side));
            Add(name.Sized(Side, 36));
        }

        public void Show(PropData prop, bool liked)
        {
            cell.Show(prop);
            heart.Active = liked;
            name.Text = ConfigManager.Instance.GetCfgProp(prop.itemType)?.Name ?? "";
        }
    }
}
