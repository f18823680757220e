using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using ItemCell = Lamplight.Game.Ui.Cell;

namespace Lamplight.Game;

/// <summary>Mends something damaged: what it takes depends on how much is missing. Or it only shows what has become of it.</summary>
public sealed class UIReformFix : Panel<UIReformFix, UIReformFix.Place>
{
    /// <param name="Clean">It is about what is left, not about mending.</param>
    public readonly record struct Place(EnumArea Area, string Pos, bool Clean = false);

    const string Bananas = "M1", Done = "meishu/yinxiao/zhuangxiu/FangZhi";
    const int MostNeeds = 5;

    readonly List<ItemCell> _fixItems = [.. Enumerable.Range(0, MostNeeds).Select(_ => new ItemCell())];
    ItemCell _facility = null!;
    Label _name = null!;
    Health _health = null!;
    Button _btnFix = null!, _leave = null!;
    Dialog _window = null!;
    Heading _needs = null!;
    Row _fixPanel = null!;

    protected override Element View()
    {
        _fixPanel = new Row(20);
        foreach (var cell in _fixItems) _fixPanel.Add(cell);
        return _window = new Dialog("", _leave = new Button("", Close), _btnFix = new Button("修好", OnFixClick, Kind.Main) { Sound = "" })
        {
            new Card(gap: 32) { (_facility = new ItemCell()), new Column(16) { (_name = new Label("", Ink.Strong, true)), (_health = new Health()) } },
            (_needs = new Heading("需要")),
            _fixPanel.Centred(),
            new Space(8),
        };
    }

    /// <summary>The player wants it mended.</summary>
    public static void Ask(ApartmentDataFacilityData facility)
    {
        if (!GameManager.SelfSave) return;
        if (Site.BoarOn(facility) is { } boar) UIManager.ShowHint($"{boar.Name}还坐在上面，先把他赶走吧");
        else Show(new Place(facility.area, facility.pos));
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnCurrencyChange, EnumEvent.OnPropChange, EnumEvent.OnFacilityChange);
    }

    ApartmentDataFacilityData? Facility => GameManager.game.Apartment.GetFacilityData(What.Area, What.Pos);
    IEnumerable<KeyValuePair<string, int>> Cost => Facility is { } facility ? ConfigManager.Instance.GetCfgFacilityBase(facility.id)?.RepairCost(facility.hp) ?? [] : [];

    public override void Refresh()
    {
        if (Facility is not { } facility) { Gone(); return; }
        _facility.Show(facility.id);
        _name.Text = ConfigManager.Instance.GetCfgProp(facility.id)?.Name ?? "";
        _health.Value = facility.config is { buildHp: > 0 } row ? (double)facility.hp / row.buildHp : 0;
        (_window.Title, _leave.Text) = What.Clean ? ("损坏情况", "知道了") : ("修理", "再想想");
        _needs.Active = _fixPanel.Active = _btnFix.Active = !What.Clean;
        if (What.Clean)
        {
            if (facility.hp < 1) _facility.Picture = "facilities/ruin";
            return;
        }
        var cost = Cost.ToList();
        for (int i = 0; i < MostNeeds; i++)
        {
            _fixItems[i].Active = i < cost.Count;
            if (i >= cost.Count) continue;
            _fixItems[i].Show(cost[i].Key);
            _fixItems[i].Amount = cost[i].Key == Bananas ? Numbers.Of(cost[i].Value) : Numbers.Part(UIProp.Owned(cost[i].Key), cost[i].Value);
        }
        // Too few bananas are no reason: for them there is a way out.
        var missing = cost.Find(c => c.Key != Bananas && UIProp.Owned(c.Key) < c.Value);
        _btnFix.Why = missing.Key == null ? null : $"{ConfigManager.Instance.GetCfgProp(missing.Key)?.Name}还差{missing.Value - UIProp.Owned(missing.Key)}";
    }

    public void OnFixClick()
    {
        int bananas = Cost.FirstOrDefault(c => c.Key == Bananas).Value - GameManager.game.Money;
        if (bananas > 0)
        {
            UIBananaShortage.Show(bananas);
            return;
        }
        GameManager.network.BuildRepairFacility(What.Area, What.Pos, () =>
        {
            AudioManager.PlayCustomAudioEffect(Done);
            UIManager.ShowHint("修好了，跟新的一样！");
            Close();
        });
    }
}
