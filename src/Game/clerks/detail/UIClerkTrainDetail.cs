using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Toys and treats that train one ability of a clerk each, as far as his stars allow.</summary>
public sealed class UIClerkTrainDetail : Panel<UIClerkTrainDetail, string>
{
    readonly UIAgentInfo _clerk = new UIAgentInfo().Sized(150, 150);
    readonly Strong _name = new("");
    readonly UIProp[] _items = [.. ConfigManager.Instance._cfgClerkTrainItems.Select(_ => new UIProp().Sized(120, 120))];
    readonly Picture _sign = new Picture().Sized(52, 52);
    readonly Strong _attr = new("");
    readonly Number _value = new(0, Ink.Title);
    readonly Tag _gain = new("", Pal.Leaf);
    readonly Note _limit = new(""), _hint = new("");
    readonly Bar _bar = new Bar().Sized(0, 26);
    readonly Stepper _num = new Stepper(0, 0).Sized(340, 96);
    readonly Price _cost = new();
    Button _btnTrain = null!;
    int _chosen;

    static List<CfgClerkTrainItem> Items => ConfigManager.Instance._cfgClerkTrainItems;
    CfgClerkTrainItem Item => Items[_chosen];

    protected override Element View()
    {
        var items = new Row(14);
        for (int i = 0; i < _items.Length; i++)
        {
            int at = i;
            _items[i].Tapped = () => Choose(at);
            items.Add(_items[i]);
        }
        _num.OnChange = _ => ShowGain();
        return new Window("训练")
        {
            new Row(20) { _clerk, new Column(10) { _name, new Note("练出来的本事，升级以后也不会丢") }, new Space(), new Purse("M1", small: true) { Own = true } },
            items,
            new Row(16) { _sign, _attr, _value, _gain, new Space(), _limit },
            _bar,
            new Row(16) { _num, new Space(), _cost },
            _hint,
            (_btnTrain = new Button("开始训练", OnTrainClick, Kind.Main)).Sized(460, 112).Centred(),
        };
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        foreach (var e in new[] { EnumEvent.OnPropChange, EnumEvent.OnCurrencyChange, EnumEvent.OnClerkAttributeChange, EnumEvent.OnClerkUpdate }) this.Listen(e, Refresh);
        this.Listen(EnumEvent.OnClerkDel, Refresh);
    }

    /// <summary>Opens at the first thing that is there.</summary>
    protected override void Begin() => Choose(Math.Max(0, Items.FindIndex(i => UIProp.Owned(i.id) > 0)));

    void Choose(int item)
    {
        _chosen = item;
        Refresh();
        _num.Value = 1;
        ShowGain();
    }

    public override void Refresh()
    {
        if (GameManager.game.Apartment.ClerkGet(What) is not { ClerkConfig: not null } clerk) { Gone(); return; }
        _clerk.Show(AgentType.Clerk, What);
        _name.Text = clerk.Name;
        for (int i = 0; i < _items.Length; i++)
        {
            _items[i].Show(Items[i].id);
            _items[i].Selected = i == _chosen;
        }
        (_sign.Source, _attr.Text) = (ClerkAbility.SignOf(Item.attr), ClerkAbility.NameOf(Item.attr));
        _num.Most = Math.Min(UIProp.Owned(Item.id), Room(clerk));
        ShowGain();
    }

    int Room(AgentClerkData clerk) => ConfigManager.Instance.GetClerkTrainings(clerk.template, clerk._starLv, Item, clerk.GetAbility(Item.attr));

    void ShowGain()
    {
        if (GameManager.game.Apartment.ClerkGet(What) is not { } clerk) return;
        var tables = ConfigManager.Instance;
        int now = clerk.GetAbility(Item.attr), add = _num.Value * Item.add, limit = tables.GetCfgClerkDetail(clerk.template, clerk._starLv)?.GetAttrLimit(Item.attr) ?? 0;
        int cost = add == 0 ? 0 : tables.GetClerkAttrCost(Item.attr == "a7", now, add), room = Room(clerk);
        (_value.Value, _gain.Active, _gain.Text) = (now, add > 0, Numbers.Gain(add));
        (_limit.Text, _bar.Value) = (limit == 0 ? "" : $"{clerk._starLv}星上限 {limit}", limit == 0 ? 0 : Math.Min(1, (now + add) / (double)limit));
        (_cost.Amount, _cost.TooDear) = (cost, cost > GameManager.game.Money);
        string name = tables.GetCfgProp(Item.id)!.Name;
        string? lacks = limit == 0 ? "先升到1星，再来训练" : room == 0 ? "已经达到星级能力上限" : UIProp.Owned(Item.id) == 0 ? $"{name}用完了" : null;
        _hint.Text = lacks ?? (_num.Value == room ? "已经达到星级能力上限" : $"每用一个{name}，{ClerkAbility.NameOf(Item.attr)}提升{Item.add}");
        _btnTrain.Why = lacks ?? (_num.Value == 0 ? "先选好数量吧" : _cost.TooDear ? "香蕉不够" : null);
    }

    void OnTrainClick()
    {
        var clerk = GameManager.game.Apartment.ClerkGet(What)!;
        var attr = Item.attr;
        int before = clerk.GetAbility(attr);
        GameManager.network.ClerkAddAttr(What, Item.id, _num.Value, () =>
        {
            UIManager.ShowHint($"毛球<color=red>{ClerkAbility.NameOf(attr)}</color>属性提升了{clerk.GetAbility(attr) - before}");
            AudioManager.PlayCustomAudioEffect("cateat");
        });
    }
}
