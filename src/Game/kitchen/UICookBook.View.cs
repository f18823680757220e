using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UICookBook
{
    ListView<UICookBookItem> _foodScroll = null!;
    UIProp[] _slots = [];
    Button _make = null!;

    protected override Element View()
    {
        var pans = new Row(12, equal: true);
        _slots = [.. Enumerable.Range(0, Pans).Select(i => new UIProp { Tapped = () => OnSlotClick(i) })];
        foreach (var slot in _slots) pans.Add(slot.Sized(0, 112));
        var page = new Page("食谱")
        {
            (_foodScroll = new ListView<UICookBookItem>(1, () => new UICookBookItem(OnCookItemSelect, DoUnlock)) { OnFill = OnFill }),
            new Heading("锅里", "点一下就拿出来"),
            pans,
            new Row(equal: true) { (_make = new Button("开火", OnMakeClick, Kind.Main) { Sound = "" }).Sized(0, 112) },
        };
        page.Head.Add(new Purse("M1") { Own = true });
        return page;
    }
}
