using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What the pedlar takes back, by kinds.</summary>
public sealed class UINPCRecycle : Panel<UINPCRecycle>
{
    static readonly (string Name, PropType Type)[] kinds = [("材料", PropType.Material), ("鱼", PropType.Fish), ("礼物", PropType.Gift), ("种子", PropType.Seed)];

    readonly Empty _empty = new("这一格是空的", "他也收别的");
    Chips _tabs = null!;
    GridView<UIProp> _items = null!;
    List<PropData> _propData = [];

    public static int PriceOf(string item) => ConfigManager.Instance.GetCfgProp(item)?.Resale ?? 0;

    protected override Element View() => new Window("旧货回收", height: 1400)
    {
        new Row { (_tabs = new Chips([.. kinds.Select(k => k.Name)]) { OnSelect = _ => Refresh() }), new Space(), new Purse(Coins.Bananas, small: true) { Own = true } },
        (_items = new GridView<UIProp>(5) { OnFill = (cell, i) => cell.Show(_propData[i]), OnTap = cell => UINPCRecycleConfirm.Show(cell.Id) }),
        _empty,
        new Foot("shops"),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, Refresh);
    }

    protected override void Begin()
    {
        _tabs.Selected = 0;
        _items.ScrollTo(0);
    }

    public override void Refresh()
    {
        _propData = GameManager.game._bag.GetTypeProps(kinds[_tabs.Selected].Type).FindAll(p => p.itemNum > 0 && PriceOf(p.itemType) > 0);
        _items.Reload(_propData.Count);
        (_items.Active, _empty.Active) = (_propData.Count > 0, _propData.Count == 0);
    }
}

/// <summary>How many of it are to go.</summary>
public sealed class UINPCRecycleConfirm : Panel<UINPCRecycleConfirm, string>
{
    readonly UIProp _item = new UIProp { Touchable = false }.Sized(180, 180);
    readonly Paragraph _content = new() { Align = Place.Top };
    readonly Slider _slider = new Slider().Sized(560, 64);
    readonly Stepper _num = new Stepper(0, 0).Sized(400, 96);
    readonly Note _amount = new("");
    readonly Price _price = new();
    Button _btnRecycle = null!;

    protected override Element View()
    {
        _num.OnChange = _ => ShowPrice();
        _slider.OnChange = OnSliderChange;
        return new Dialog("回收", new Button("再想想", Close), _btnRecycle = new Button("卖掉", OnRecycleClick, Kind.Main) { Costs = true })
        {
            _item.Centred(), _content, _slider.Centred(), _num.Centred(), _amount.Centred(), _price.Centred(),
        };
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, Refresh);
    }

    protected override void Begin() => _num.Value = 0;

    void OnSliderChange(double part)
    {
        _num.Value = (int)Math.Round(part * _num.Most);
        ShowPrice();
    }

    public override void Refresh()
    {
        _num.Most = _slider.Steps = UIProp.Owned(What);
        _item.Show(What);
        _content.Text = GameTexts.ToColoredString($"确定要回收[{ConfigManager.Instance.GetCfgProp(What)?.Name}]");
        ShowPrice();
    }

    void ShowPrice()
    {
        _slider.Value = _num.Value / (double)Math.Max(1, _num.Most);
        _amount.Text = $"数量{Numbers.Part(_num.Value, _num.Most)}";
        _price.Amount = _num.Value * UINPCRecycle.PriceOf(What);
        _btnRecycle.Why = _num.Value > 0 ? null : "先选好数量吧";
    }

    void OnRecycleClick()
    {
        long paid = _price.Amount;
        GameManager.network.ItemSell(What, _num.Value, () =>
        {
            Close();
            AudioManager.PlayAudioEffect(AudioNameEnum.FoodSellCollect);
            UIManager.ShowHint($"卖了{paid}香蕉");
        });
    }
}
