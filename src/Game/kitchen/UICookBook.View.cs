using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class UICookBook
{
    /// <summary>He is always near when something smells good.</summary>
    const string Helper = "L004";

    readonly FigureView _helper = new() { Flip = true };
    readonly Cooking _anim = new();
    ListView<UICookBookItem> _foodScroll = null!;
    Pan[] _slots = [];
    Button _make = null!, _fillAll = null!;

    protected override Element View()
    {
        var pans = new Row(16, wrap: true).Sized(620, 0);
        _slots = [.. Enumerable.Range(0, Pans).Select(i => new Pan(() => OnSlotClick(i)))];
        foreach (var slot in _slots) pans.Add(slot.Sized(140, 140));
        var kitchen = new Element
        {
            new Backdrop("areas/kitchen", indoors: true).At(0, -300),
            _helper.Box(80, 250, 260, 345),
            new Cook().Box(630, 320, 390, 290),
        };
        var sheet = new Sheet(CookPage.Top, 32)
        {
            new Row(28) { pans, new Column(20) { (_make = new Button("开火", OnMakeClick, Kind.Main, "signs/kitchen") { Costs = true }).Sized(340, 112), (_fillAll = new Button("放满全楼冰箱", OnFillAllClick) { Costs = true }).Sized(340, 88) } },
            (_foodScroll = new ListView<UICookBookItem>(1, () => new UICookBookItem(OnCookItemSelect, DoUnlock, OnCookItemExpand, "下锅", OnCookMostSelect)) { OnFill = OnFill, HeightOf = HeightOf }),
        };
        return new CookPage("食谱", kitchen, sheet) { _anim };
    }

    /// <summary>Portions of a dish; each touch takes one out.</summary>
    sealed class Pan : Element
    {
        readonly UIProp food = new() { Hasty = true };
        readonly Round minus;

        public Pan(Action taken)
        {
            food.Tapped = taken;
            Add(food.Fill());
            Add(minus = new Round(Sign.Minus, taken) { Name = "less", Hasty = true }.Sized(46, 46).Pin(Place.TopRight, 8, -8));
        }

        public void Show(string food, int portions)
        {
            this.food.Show(new PropData(food, portions));
            minus.Active = portions > 0;
        }
    }
}
