using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The dishes to which lodgers can be invited.</summary>
public sealed class UICookServe : UIBaseFullRect
{
    const int ForGuests = 2;

    ListView<UICookBookItem> _scroll = null!;
    List<CfgFood> _cookData = [];

    protected override Element View()
    {
        var page = new Page("请客")
        {
            new Note("做一道大菜，请一两位住客一起吃"),
            (_scroll = new ListView<UICookBookItem>(1, () => new UICookBookItem(OnFoodClick, row => UICookBook.Learn(row, Refresh), "去邀请")) { OnFill = OnFill }),
        };
        page.Head.Add(new Purse("M1") { Own = true });
        return page;
    }

    public override void Open(params object[] args)
    {
        base.Open(args);
        GameManager.game._switchData.CheckRecipe(["S8"], Refresh);
        Refresh();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, Refresh);
    }

    public override void Refresh()
    {
        _cookData = UICookBook.Recipes(ForGuests);
        _scroll.Reload(_cookData.Count);
    }

    void OnFill(UICookBookItem cell, int index) =>
        cell.Show(_cookData[index], UICookBook.IsLocked(_cookData[index]), _cookData[index].needItems.All(m => UIProp.Owned(m.Key) >= m.Value));

    static void OnFoodClick(CfgFood row)
    {
        if (GameManager.game.Apartment.IsServeAvaliable) UIManager.ShowHint("已经有做好的食物了，先去请客吃掉吧", 3);
        else UIManager.Show(UIType.CookServeSelect, CanvasLayer.Top, row);
    }
}
