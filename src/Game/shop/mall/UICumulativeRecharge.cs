using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Gifts for all that was paid in so far.</summary>
public sealed class UICumulativeRecharge : Panel<UICumulativeRecharge>
{
    const string aid = "LJCZ01", Total = Coins.Paid;
    const int Looks = 4;

    readonly Label _rechargeInfoNumTxt = new("", Ink.Strong, true);
    readonly Note _timerStartTxt = new();
    readonly FigureView _box = new FigureView("money-box") { Crop = Crop.Drawn }.Sized(320, 288).Centred();
    ListView<RechargeRow> _scroll = null!;
    Button _btnClaimAll = null!;

    static GameData Game => GameManager.selfGame;
    static List<CfgRechargeTotals> Rows => ConfigManager.Instance._cfgRechargeTotals;
    static bool IsTaken(CfgRechargeTotals row) => Game._claimedCumulativeRechargeRewards.GetValueOrDefault(row.id) > 0;
    static bool IsDue(CfgRechargeTotals row) => row.unit <= Game.GetCurrency(Total) && !IsTaken(row);
    public static bool IsAnyDue => Rows.Exists(IsDue);

    protected override Element View() => new Window("越存越响")
    {
        _box,
        _rechargeInfoNumTxt.Centred(),
        _timerStartTxt.Centred(),
        (_scroll = new ListView<RechargeRow>(make: () => new RechargeRow(id => Take([id])))
        {
            OnFill = (row, i) => row.Show(Rows[i], IsTaken(Rows[i]), IsDue(Rows[i])),
            HeightOf = _ => RechargeRow.High,
        }),
        new Row(24, equal: true) { new Button("去商城", OnRechargeClick).Sized(0, 112), (_btnClaimAll = new Button("全部领取", () => Take([]), Kind.Main)).Sized(0, 112) },
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnCumulativeRechargeReward, EnumEvent.OnCumulativeRechargeCurrencyChange);
    }

    protected override void Begin() => GameManager.network.Request("RECHARGE_TOTAL_DATA", new RECHARGE_TOTAL_REWARD_Data { aid = aid }, lasts: true);

    public override void Refresh()
    {
        _rechargeInfoNumTxt.Text = $"累计充值 {Numbers.Of(Game.GetCurrency(Total))}";
        if (ConfigManager.Instance.GetCfgCycle(aid) is { } cycle) _timerStartTxt.Text = $"活动时间：{DayOf(cycle.begin)}~{DayOf(cycle.end)}";
        _box.Show("money-box", $"{Math.Clamp(1 + Rows.Count(IsTaken) * Looks / Rows.Count, 1, Looks)}");
        _box.Player?.Play(0, "daiji");
        _scroll.Reload(Rows.Count);
        _btnClaimAll.Why = IsAnyDue ? null : "现在没有可领的";
    }

    static string DayOf(string time) => DateTime.TryParse(time, System.Globalization.CultureInfo.InvariantCulture, out var day) ? $"{day.Year}年{day.Month}月{day.Day}日" : "";

    void OnRechargeClick()
    {
        Close();
        UIMall.Show(UIMall.Catergry.Diamond);
    }

    static void Take(List<string> ids) => GameManager.network.Request("RECHARGE_TOTAL_REWARD", new RECHARGE_TOTAL_REWARD_Data { aid = aid, ids = ids });

    sealed class RechargeRow : Element
    {
        public const float High = 164;
        const int Gifts = 3;

        readonly Label unit = new Label("", Ink.Strong, true).At(32, 52);
        readonly UIProp[] things = [.. Enumerable.Range(0, Gifts).Select(i => new UIProp().Box(260 + i * 142, 12, 126, 126))];
        readonly Button take;
        readonly Stamp taken = new("已领");
        string id = "";

        public RechargeRow(Action<string> tapped)
        {
            Add(new Card().Box(0, 0, 924, High - 14));
            Add(unit);
            foreach (var thing in things)
            {
                thing.Tapped = () => UIBagItem.Show(thing.Id);
                Add(thing);
            }
            Add((take = new Button("领取", () => tapped(id))).Box(764, 41, 140, 68));
            Add(taken.At(834, 75).Around(Place.Centre));
        }

        public void Show(CfgRechargeTotals row, bool got, bool due)
        {
            (id, unit.Text) = (row.id, $"满 {row.unit}");
            var gifts = ConfigManager.Instance.GetReward(row.rewardId).items;
            for (int i = 0; i < Gifts; i++)
            {
                things[i].Active = i < gifts.Count;
                if (!things[i].Active) continue;
                things[i].Show(gifts[i]);
                things[i].Alpha = got ? 0.5f : 1;
            }
            (take.Active, take.Dot, taken.Active) = (due, due, got);
        }
    }
}

partial class GameData
{
    /// <summary>Steps of what was paid in whose gift was taken.</summary>
    public OrderedDictionary<string, int> _claimedCumulativeRechargeRewards = [];
}

public sealed class RECHARGE_TOTAL_DATA_Handler : NetworkHandler<RECHARGE_TOTAL_DATA_Data>
{
    protected override void Handle(RECHARGE_TOTAL_DATA_Data d)
    {
        GameManager.selfGame._claimedCumulativeRechargeRewards = d.reach;
        EventController.Invoke(EnumEvent.OnCumulativeRechargeReward);
        EventController.Invoke(EnumEvent.OnRedChange);
    }
}
