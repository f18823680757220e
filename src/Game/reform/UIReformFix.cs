using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Mends something damaged: what it takes depends on how much is missing. Or it only shows what has become of it.</summary>
public sealed class UIReformFix : Panel<UIReformFix, UIReformFix.Place>
{
    /// <param name="Clean">It is about what is left, not about mending.</param>
    public readonly record struct Place(EnumArea Area, string Pos, bool Clean = false);

    const string Bananas = Coins.Bananas, Done = "meishu/yinxiao/zhuangxiu/FangZhi";
    const int MostNeeds = 5, Few = 3;

    readonly PriceCell[] _fixItems = [.. Enumerable.Range(0, MostNeeds).Select(_ => new PriceCell())];
    Cell _facility = null!;
    Label _name = null!;
    Health _health = null!;
    Button _btnFix = null!, _leave = null!;
    Dialog _window = null!;
    Heading _needs = null!;
    Row _fixPanel = null!;
    readonly Card _others = new();
    readonly Note _count = new();
    readonly Price _sum = new() { Due = true };

    protected override Element View()
    {
        _fixPanel = new Row(20);
        foreach (var cell in _fixItems) _fixPanel.Add(cell);
        foreach (var part in new Element[] { new Column(8) { _count, _sum }, new Space(), new Button("一起修好", OnFixAllClick) { Costs = true }.Sized(0, 88) }) _others.Add(part);
        return _window = new Dialog("", _leave = new Button("", Close), _btnFix = new Button("修好", OnFixClick, Kind.Main) { Costs = true })
        {
            new Card(gap: 32) { (_facility = new Cell()), new Column(16) { (_name = new Label("", Ink.Strong, true)), (_health = new Health()) } },
            (_needs = new Heading("需要")),
            _fixPanel.Centred(),
            _others,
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
        ShowOthers();
        if (What.Clean)
        {
            if (facility.hp < 1) _facility.Picture = "facilities/ruin";
            return;
        }
        var cost = Cost.ToList();
        for (int i = 0; i < MostNeeds; i++)
        {
            _fixItems[i].Active = i < cost.Count;
            if (i < cost.Count) _fixItems[i].Show(cost[i].Key, cost[i].Value);
        }
        // Too few bananas are no reason: for them there is a way out.
        var missing = cost.Find(c => c.Key != Bananas && UIProp.Owned(c.Key) < c.Value);
        _btnFix.Why = missing.Key == null ? null : $"{ConfigManager.Instance.GetCfgProp(missing.Key)?.Name}还差{missing.Value - UIProp.Owned(missing.Key)}";
    }

    public void OnFixClick()
    {
        // The boar may have sat down on it meanwhile.
        if (Facility is { } facility && Site.IsAttacked(facility)) return;
        Mend(Cost.FirstOrDefault(c => c.Key == Bananas).Value, done => GameManager.network.BuildRepairFacility(What.Area, What.Pos, done));
    }

    void Mend(int price, Action<Action> ask)
    {
        if (price > GameManager.game.Money) { UIBananaShortage.Show(); return; }
        ask(() =>
        {
            AudioManager.PlayCustomAudioEffect(Done);
            UIManager.ShowHint("修好了，跟新的一样！");
            Close();
        });
    }

    // ---- all at once ------------------------------------------------------------------------------

    /// <summary>All that bears the sign, but for what takes more than bananas and where the boar sits.</summary>
    static List<(ApartmentDataFacilityData Piece, int Price)> Worn =>
        [.. from piece in GameManager.game.Apartment.AllFacilities
            where piece.IsBroken && Site.BoarOn(piece) == null
            let cost = ConfigManager.Instance.GetCfgFacilityBase(piece.id)!.RepairCost(piece.hp)
            where cost.Keys.All(c => c == Bananas)
            select (piece, cost.GetValueOrDefault(Bananas))];

    void ShowOthers()
    {
        var worn = Worn;
        _others.Active = !What.Clean && worn.Count > Few;
        _count.Text = $"楼里有 {worn.Count} 件，花香蕉就能修好";
        _sum.Amount = worn.Sum(w => w.Price);
    }

    void OnFixAllClick()
    {
        var worn = Worn;
        Mend(worn.Sum(w => w.Price), done => GameManager.network.BuildRepairAll(worn.Select(w => w.Piece), done));
    }
}
