using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Snacks that nobody needs are sold at the hall's food counter, one with each touch.</summary>
public sealed class UIFoodSell : UIBaseFullRect
{
    GridView<UIProp> _props = null!;
    Empty _empty = null!;
    Button _cook = null!;
    List<PropData> _propData = [];

    protected override Element View()
    {
        var page = new Page("卖小吃")
        {
            new Card { new FigureView("clerk", "C011") { Crop = Crop.Bust }.Sized(120, 120), new Column(6) { new Strong("多出来的小吃，都给我吧！"), new Note("点一下就卖掉一份") } },
            (_props = new GridView<UIProp>(5) { OnFill = (cell, i) => cell.Show(_propData[i]), OnTap = OnFoodClick }),
            (_empty = new Empty("没有小吃了", "去厨房做一些吧")),
            new Row(equal: true) { (_cook = new Button("去做小吃", OnEmptyClick, icon: "signs/kitchen")).Sized(0, 112) },
        };
        page.Head.Add(new Purse("M1") { Own = true });
        return page;
    }

    public override void Open(params object[] args)
    {
        base.Open(args);
        Refresh();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, Refresh);
    }

    public override void Refresh()
    {
        _propData = [.. GameManager.game._bag.GetTypeProps(PropType.LodgerSnack).Where(p => p.itemNum > 0)];
        _props.Reload(_propData.Count);
        (_props.Active, _empty.Active, _cook.Active) = (_propData.Count > 0, _propData.Count == 0, _propData.Count == 0);
    }

    static void OnFoodClick(UIProp cell)
    {
        int before = GameManager.game.Money;
        GameManager.network.ItemSell(cell.Id, 1, () =>
        {
            if (GameManager.game.Money > before) AudioManager.PlayAudioEffect(AudioNameEnum.FoodSellCollect);
        });
    }

    void OnEmptyClick()
    {
        Close();
        UIManager.Show(UIType.CookBook, CanvasLayer.Top);
    }
}
