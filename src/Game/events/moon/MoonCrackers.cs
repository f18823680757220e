using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Each bang makes the moon laugh, and something falls out of its pockets.</summary>
sealed class MoonCrackers : Element
{
    internal const string Pool = CfgDrawPool.Moon;
    const float Burns = 1.2f, Swing = 8;

    readonly Picture cracker = new Picture("events/moon-cracker").Around(Place.Centre).At(540, 1180).Sized(420, 420);
    readonly Strong today = new();
    readonly Button one, ten;
    bool running;

    static GameData Game => GameManager.selfGame;
    static CfgDrawPool Row => ConfigManager.Instance.GetCfgDrawPool(Pool)!;

    public MoonCrackers()
    {
        foreach (var (x, clerk) in new[] { (90, "C001"), (750, "C002") }) Add(new FigureView("clerk", clerk).Box(x, 1080, 240, 280));
        Add(cracker);
        Add(new Paper { new Note("收菜、请客都能捡到小炮仗").At(36, 34), new Note("今天捡到").At(36, 92), today.At(190, 86) }.Box(78, 1470, 924, 160));
        Add(new Row(24, equal: true)
        {
            (one = new Button($"放一个 ×{Row.costMap.Values.First()}", () => Light(ten: false), icon: "icons/" + UIZhongqiu.Currency) { Costs = true }).Sized(0, 112),
            (ten = new Button($"放十个 ×{Row.tenCostMap.Values.First()}", () => Light(ten: true), Kind.Main, "icons/" + UIZhongqiu.Currency) { Costs = true }).Sized(0, 112),
        }.Box(78, 1700, 924, 112));
    }

    protected override void OnActivated()
    {
        this.Listen(EnumEvent.OnCurrencyChange, Refresh);
        running = false;
        cracker.FinishTweens();
        (cracker.Turn, cracker.Alpha) = (0, 1);
        Refresh();
    }

    /// <summary>Whoever turns away while it still burns keeps it.</summary>
    protected override void OnDeactivated() => App.Current.Clock.Cancel(this);

    void Refresh()
    {
        int most = ConfigManager.Instance.GetCfgOperateActivity(UIZhongqiu.Festival)!.currencyDayLimit[UIZhongqiu.Currency];
        today.Text = Numbers.Part(Game._purse.GetCurrencyDay(UIZhongqiu.Currency), most);
        one.Why = Game.MoneyCheck(Row.costMap) ? null : "小炮仗不足";
        ten.Why = Game.MoneyCheck(Row.tenCostMap) ? null : "小炮仗不足";
    }

    void Light(bool ten)
    {
        if (running) return;
        running = true;
        for (float at = 0; at < Burns; at += 0.1f) Call(() => cracker.Turn = cracker.Turn > 0 ? -Swing : Swing, at);
        Call(() =>
        {
            cracker.Turn = 0;
            GameManager.network.Request(ten ? "DRAW_TEN" : "DRAW_ONE", new DRAW_Data { pool = Pool }, ended: () => running = false);
        }, Burns);
    }

    public void RewardCatch(List<DrawData> prizes)
    {
        AudioManager.PlayCustomAudioEffect("meishu/yinxiao/tongyong/ZhenGuiDaoJu");
        Motion.PopIn(cracker, 0.4f, 0.4f);
        UIManager.ShowReward(prizes.Select(p => p.prop).OfType<PropData>().GroupBy(p => p.itemType).Select(p => new PropData(p.Key, p.Sum(one => one.itemNum))));
    }
}

/// <summary>Five visits, five gifts.</summary>
sealed class MoonVisits : Element
{
    readonly Countdown time = new();
    readonly UISignItem[] items;

    static SignData? Data => GameManager.selfGame._operate.GetSignData(UIZhongqiu.Festival);
    static List<CfgSign> Rows => ConfigManager.Instance.GetCfgSigns(UIZhongqiu.Festival);

    public MoonVisits()
    {
        items = [.. Rows.Select(_ => new UISignItem(OnItemClick))];
        var column = new Column(24) { new Row { new Note("来一次，领一格，迟到也不扣"), new Space(), time } };
        foreach (var line in items.Chunk(3))
        {
            var row = new Row(16, equal: true);
            foreach (var item in line) row.Add(item);
            column.Add(row);
        }
        column.Add(new Foot("moon"));
        Add(column.Fill());
    }

    protected override void OnActivated()
    {
        this.Listen(EnumEvent.OnRedChange, Refresh);
        Refresh();
    }

    void Refresh()
    {
        time.Left = GameManager.selfGame._operate.Left(UIZhongqiu.Festival);
        foreach (var (item, row) in items.Zip(Rows)) item.Show(row, Data?.IsWaiting(row.day) == true, Data?.IsTaken(row.day) == true);
    }

    static void OnItemClick(UISignItem item) { if (item.Waits) GameManager.network.SignTotalGetReward(item.Day, UIZhongqiu.Festival); }
}
