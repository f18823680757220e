using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>One thing for one clerk: toys and treats train an ability each, as far as his stars allow, and food brings him experience.</summary>
public sealed class UIClerkTrainDetail : Panel<UIClerkTrainDetail, string>
{
    readonly UIAgentInfo _clerk = new UIAgentInfo().Sized(150, 150);
    readonly Strong _name = new("");
    readonly Row _items = new(14, wrap: true);
    readonly Picture _sign = new Picture().Sized(52, 52);
    readonly Strong _attr = new("");
    readonly Number _value = new(0, Ink.Title);
    readonly Tag _gain = new("", Pal.Leaf);
    readonly Note _limit = new(""), _hint = new("");
    readonly Bar _bar = new Bar().Sized(0, 26);
    readonly Stepper _num = new Stepper(0, 0).Sized(340, 96);
    readonly Price _cost = new() { Due = true };
    Chips _kinds = null!;
    Button _btnTrain = null!;
    string _itemType = "";

    static ConfigManager Tables => ConfigManager.Instance;
    bool Feeds => _kinds.Selected == 1;
    List<string> Items => Feeds ? [.. Tables._cfgClerkFrag.Where(f => f.notTrain == 0 && (f.IsProp || UIProp.Owned(f.id) > 0))
        .OrderBy(f => !f.IsProp).Select(f => f.id)] : Tables._cfgClerkTrainItems.ConvertAll(i => i.id);
    CfgClerkTrainItem Item => Tables.GetCfgClerkTrainItem(_itemType)!;

    protected override Element View()
    {
        _num.OnChange = _ => ShowGain();
        return new Window("训练")
        {
            new Row(20) { _clerk, new Column(10) { _name, (_kinds = new Chips("本事", "经验") { OnSelect = _ => ChooseFirst() }) }, new Space(), new Purse(Coins.Bananas, small: true) { Own = true } },
            _items,
            new Row(16) { _sign, _attr, _value, _gain, new Space(), _limit },
            _bar,
            new Row(16) { _num, new Space(), _cost },
            _hint,
            (_btnTrain = new Button("开始训练", OnTrainClick, Kind.Main) { Costs = true }).Sized(460, 112).Centred(),
        };
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnPropChange, EnumEvent.OnCurrencyChange, EnumEvent.OnClerkAttributeChange, EnumEvent.OnClerkUpdate, EnumEvent.OnClerkDel);
    }

    protected override void Begin()
    {
        _kinds.Selected = 0;
        ChooseFirst();
    }

    /// <summary>Opens at the first thing that is there.</summary>
    void ChooseFirst() => Choose(Items.Find(i => UIProp.Owned(i) > 0) ?? Items[0]);

    void Choose(string item)
    {
        _itemType = item;
        Refresh();
        _num.Value = 1;
        ShowGain();
    }

    public override void Refresh()
    {
        if (GameManager.game.Apartment.ClerkGet(What) is not { ClerkConfig: not null } clerk) { Gone(); return; }
        _clerk.Show(AgentType.Clerk, What);
        _name.Text = clerk.Name;
        if (!Items.Contains(_itemType)) _itemType = Items[0];
        _items.Refill(Items.Select(CellOf));
        _num.Most = Math.Min(UIProp.Owned(_itemType), Room(clerk));
        ShowGain();
    }

    UIProp CellOf(string id)
    {
        var cell = new UIProp { Tapped = () => Choose(id), Selected = id == _itemType }.Sized(104, 104);
        cell.Show(id);
        return cell;
    }

    /// <summary>So many of it he can take until his next star.</summary>
    int Room(AgentClerkData clerk)
    {
        if (!Feeds) return Tables.GetClerkTrainings(clerk.template, clerk._starLv, Item, clerk.GetAbility(Item.attr));
        int exp = Tables.GetCfgClerkFrag(_itemType)!.clerkImproveExp, left = (Tables.GetCfgClerkLevel(clerk.MaxLevel)?.expTotal ?? 0) - clerk._exp;
        return clerk._level >= clerk.MaxLevel ? 0 : Math.Max(1, (left + exp - 1) / exp);
    }

    void ShowGain()
    {
        if (GameManager.game.Apartment.ClerkGet(What) is not { } clerk) return;
        _cost.Active = !Feeds;
        if (Feeds) ShowMeal(clerk);
        else ShowTraining(clerk);
    }

    void ShowMeal(AgentClerkData clerk)
    {
        int exp = Tables.GetCfgClerkFrag(_itemType)!.clerkImproveExp, add = _num.Value * exp, reached = Math.Max(clerk._level, Tables.GetClerkLevel(clerk._exp + add, clerk._starLv));
        int from = Tables.GetCfgClerkLevel(reached)?.expTotal ?? 0, to = Tables.GetCfgClerkLevel(reached + 1)?.expTotal ?? from;
        (_sign.Source, _attr.Text, _value.Value, _gain.Active, _gain.Text) = ("signs/training", "等级", reached, add > 0, $"{Numbers.Gain(add)} 经验");
        bool full = reached >= clerk.MaxLevel;
        (_limit.Text, _bar.Value) = ($"{clerk._starLv}星上限 {clerk.MaxLevel}级", full || to == from ? 1 : (clerk._exp + add - from) / (double)(to - from));
        string name = Tables.GetCfgProp(_itemType)!.Name;
        string? lacks = Room(clerk) == 0 ? "已达上限，先升星吧" : UIProp.Owned(_itemType) == 0 ? $"{name}用完了" : null;
        _hint.Text = lacks ?? $"每份{name}带来{exp}点经验";
        _btnTrain.Why = lacks ?? (_num.Value == 0 ? "先选好数量吧" : null);
    }

    void ShowTraining(AgentClerkData clerk)
    {
        int now = clerk.GetAbility(Item.attr), add = _num.Value * Item.add, limit = Tables.GetCfgClerkDetail(clerk.template, clerk._starLv)?.GetAttrLimit(Item.attr) ?? 0;
        int cost = add == 0 ? 0 : Tables.GetClerkAttrCost(Item.attr == "a7", now, add), room = Room(clerk);
        (_sign.Source, _attr.Text) = (ClerkAbility.SignOf(Item.attr), ClerkAbility.NameOf(Item.attr));
        (_value.Value, _gain.Active, _gain.Text) = (now, add > 0, Numbers.Gain(add));
        (_limit.Text, _bar.Value) = (limit == 0 ? "" : $"{clerk._starLv}星上限 {limit}", limit == 0 ? 0 : Math.Min(1, (now + add) / (double)limit));
        _cost.Amount = cost;
        string name = Tables.GetCfgProp(Item.id)!.Name;
        string? lacks = limit == 0 ? "先升到1星，再来训练" : room == 0 ? "已经达到星级能力上限" : UIProp.Owned(Item.id) == 0 ? $"{name}用完了" : null;
        _hint.Text = lacks ?? (_num.Value == room ? "已经达到星级能力上限" : $"每用一个{name}，{ClerkAbility.NameOf(Item.attr)}提升{Item.add}");
        _btnTrain.Why = lacks ?? (_num.Value == 0 ? "先选好数量吧" : _cost.TooDear ? "香蕉不足" : null);
    }

    void OnTrainClick()
    {
        var id = What;
        // After a broken line he is told anew.
        AgentClerkData Clerk() => GameManager.selfGame.Apartment.ClerkGet(id)!;
        if (Feeds)
        {
            int exp = Clerk()._exp;
            GameManager.network.ClerkImproveFeed(What, _itemType, _num.Value, () =>
            {
                UIManager.ShowHint($"毛球经验值增加{Clerk()._exp - exp}");
                AudioManager.PlayCustomAudioEffect("cateat");
            });
            return;
        }
        var attr = Item.attr;
        int before = Clerk().GetAbility(attr);
        GameManager.network.ClerkAddAttr(What, Item.id, _num.Value, () =>
        {
            UIManager.ShowHint($"毛球<color=red>{ClerkAbility.NameOf(attr)}</color>属性提升了{Clerk().GetAbility(attr) - before}");
            AudioManager.PlayCustomAudioEffect("cateat");
        });
    }
}
