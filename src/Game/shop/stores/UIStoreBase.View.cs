using Lamplight.Rules;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UIStoreBase<TSelf>
{
    const float Counter = 384;

    readonly Strong _name = new();
    readonly Note _refreshTxt = new();
    protected GridView<StoreItem> _goods = null!;
    readonly Picture _keeper = new();
    readonly Speech _words = new("", left: false);
    Button _refreshBtn = null!;
    protected Empty _empty = null!;

    /// <summary>The keeper behind his counter, and what he says.</summary>
    protected virtual (string Picture, string Words) Keeper => default;
    /// <summary>What the goods cost.</summary>
    protected virtual string Currency => Coins.Bananas;
    protected virtual int Across => 3;
    /// <summary>The scene below few goods.</summary>
    protected virtual string Topic => "shops";
    /// <summary>What lies round the page.</summary>
    protected virtual string Table => "";
    /// <summary>What lies below the shelves.</summary>
    protected virtual Element? Foot => null;

    protected override Element View() => Front(
    [
        new Row(20) { _name, _refreshTxt, new Space(), (_refreshBtn = new Button("补货", OnRefreshClick, icon: "signs/refresh")).Sized(0, 68) },
        (_goods = new GridView<StoreItem>(Across, () => new StoreItem { Large = Across < 3 }.Sized(0, Across < 3 ? StoreItem.LargeHigh : StoreItem.High)) { OnFill = OnFill, OnTap = OnItemClick }),
        (_empty = new Empty("今天全卖光了", "补货以后再来看看吧")),
        new Foot(Topic),
    ]);

    /// <summary>How the store looks round its shelves.</summary>
    protected virtual Element Front(Element[] shelves)
    {
        var page = new Page("", topic: Table) { HelpBelow = true };
        page.Add(_keeper.Pin(Place.Top).Sized(1080, 420));
        _keeper.ToBack();
        page.Add(_words.At(150, 34).Sized(440, 0));
        page.Head.Add(new Purse(Currency, small: true) { Own = true });
        var sheet = new Sheet(Counter);
        foreach (var part in shelves) sheet.Add(part);
        if (Foot is { } foot) sheet.Add(foot);
        page.Add(sheet);
        return page;
    }
}
