using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Regular customers: what each level of all that was paid so far brings once.</summary>
public sealed class UIVIP : Panel<UIVIP>
{
    const float Counter = 384;

    readonly Label _level = new("", Ink.Strong, true);
    readonly Note _progressTxt = new();
    readonly Bar _progress = new(0, Pal.Honey);
    ListView<UIVIPItem> _scroll = null!;
    Button _getBtn = null!, _totalBtn = null!;

    static List<CfgVIP> Rows => ConfigManager.Instance._cfgVIP;
    static VIPData Data => GameManager.selfGame._vip;
    public static bool HaveReward => Waiting.Count > 0;
    static List<int> Waiting => [.. Enumerable.Range(1, Math.Clamp(Data.lv, 0, Rows.Count)).Where(lv => Data.reach.GetValueOrDefault($"{lv}") != 1)];

    protected override Element View()
    {
        var page = new Page("");
        var head = new Picture("shops/head-regulars").Pin(Place.Top).Sized(1080, 420);
        page.Add(head);
        head.ToBack();
        page.Add(new Sheet(Counter)
        {
            new Row { _level, new Space(), _progressTxt },
            _progress,
            (_scroll = new ListView<UIVIPItem> { OnFill = (item, i) => item.Show(i + 1, Rows[i], Data), HeightOf = _ => UIVIPItem.High }),
            new Row(24, equal: true) { new Button("去商城", OnChargeClick).Sized(0, 112),
                (_totalBtn = new Button("累计礼", () => UICumulativeRecharge.Show())).Sized(0, 112), (_getBtn = new Button("领取", OnGetClick, Kind.Main)).Sized(0, 112) },
        });
        return page;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnVIPRefresh, EnumEvent.OnRedChange, EnumEvent.OnCumulativeRechargeCurrencyChange);
    }

    protected override void Begin()
    {
        _scroll.Reload(Rows.Count);
        _scroll.ScrollTo(Math.Max(0, Data.lv - 1));
    }

    public override void Refresh()
    {
        var next = Rows[Math.Min(Data.lv, Rows.Count - 1)];
        _level.Text = Data.lv == 0 ? "还不是熟客" : $"熟客 {Data.lv} 级";
        _progressTxt.Text = $"<color=red>{Data.rmb}</color>/{next.needRmb}{(Data.lv < Rows.Count ? $"，可升级到等级{next.id}" : "")}";
        _progress.Value = Math.Min(1, Data.rmb / (double)next.needRmb);
        _scroll.Refresh();
        _getBtn.Why = HaveReward ? null : "现在没有可领的";
        _totalBtn.Dot = UICumulativeRecharge.IsAnyDue;
    }

    void OnChargeClick()
    {
        Close();
        UIMall.Show(UIMall.Catergry.Diamond);
    }

    static void OnGetClick() => GameManager.network.VipLeVelGetReach(Waiting);
}

/// <summary>A level of the regulars, its gift, and what it brings every day.</summary>
public sealed class UIVIPItem : Element
{
    public const float High = 206;
    const int Gifts = 2;
    const float Once = 470, Daily = 728;

    readonly Picture badge = new Picture().Box(24, 16, 150, 162);
    readonly Label level = new Label("", Ink.Strong, true).At(204, 56);
    readonly Note need = new Note().At(204, 110);
    readonly UIProp[] gifts = Cells(Once), daily = Cells(Daily);
    readonly Stamp got = new Stamp("已领").At(Once + 116, 118).Around(Place.Centre);

    public UIVIPItem()
    {
        Add(new Card().Box(0, 0, 988, High - 16));
        foreach (var part in new Element[] { badge, level, need }) Add(part);
        foreach (var part in gifts.Concat(daily)) Add(part);
        Add(new Note("升级礼").At(Once, 14));
        Add(new Note("每天来都有").At(Daily, 14));
        Add(got);
    }

    public void Show(int lv, CfgVIP row, VIPData data)
    {
        (badge.Source, badge.Grey) = ($"shops/regular-{lv}", data.lv < lv);
        (level.Text, need.Text) = ($"等级{row.id}", $"<color=red>累计充值{row.needRmb}元</color>");
        Fill(gifts, row.reachReward);
        Fill(daily, row.dailyReward);
        got.Active = data.reach.GetValueOrDefault(row.id) == 1;
    }

    static UIProp[] Cells(float x) => [.. Enumerable.Range(0, Gifts).Select(i => new UIProp().Box(x + i * 122, 56, 112, 112))];

    static void Fill(UIProp[] cells, string reward)
    {
        var things = ConfigManager.Instance.GetReward(reward).items;
        foreach (var (i, cell) in cells.Index())
        {
            cell.Active = i < things.Count;
            if (cell.Active) cell.Show(things[i]);
        }
    }
}

/// <summary>A card that runs: how long still, and what it brings each day. Goods bring another one.</summary>
public sealed class UIVipCard : Panel<UIVipCard, (string Card, string Goods)>
{
    readonly Row _rewards = new(16, wrap: true);
    readonly Note _timeTxt = new();
    Window _window = null!;

    protected override Element View() => _window = new Dialog("", new Button("再续一张", OnMoreClick), new Button("知道了", Close, Kind.Main)) { _timeTxt.Centred(), new Heading("每天寄来"), _rewards.Centred() };

    protected override void OnActivated()
    {
        base.OnActivated();
        EverySecond(RefreshTime, first: 0);
    }

    public override void Refresh()
    {
        var row = ConfigManager.Instance.GetCfgVipCard(What.Card)!;
        _window.Title = row.Name;
        _rewards.Refill();
        foreach (var thing in ConfigManager.Instance.GetReward(row.reward).items) _rewards.Add(Cell.Of(thing.itemType, thing.itemNum).Sized(150, 150));
        RefreshTime();
    }

    void OnMoreClick()
    {
        Close();
        UIStoreConfirm.Show(What.Goods);
    }

    void RefreshTime()
    {
        double left = GameManager.selfGame._vipData.Left(What.Card) / 1000.0;
        if (left > 0) _timeTxt.Text = $"剩余 {Numbers.Left(left)}"; else Gone("这张卡到期了");
    }
}
