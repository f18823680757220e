using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The developer's short ways: each line does one thing, most of them on the server.</summary>
public sealed class UICheating : Window
{
    /// <param name="Asks">What has to be written in, with what stands there at first: "编号=M1".</param>
    sealed record Cheat(string Name, Action<string[]> Do, params string[] Asks);

    static NetworkManager Server => GameManager.network;
    static ConfigManager Tables => ConfigManager.Instance;
    static ApartmentData House => GameManager.selfGame.Apartment;

    readonly Tabs _tabs;
    readonly Scroll _list = new();

    static readonly (string Name, Cheat[] Cheats)[] _cheatPanels =
    [
        ("东西",
        [
            new("货币", a => Server.TestEval(TestCommand.AddCurrency, a), "编号=M1", "数量=1000"),
            new("道具", a => AddItem(a[0], a[1]), "编号=CF101", "数量=10"),
            new("整类道具", a => AddAllProp(a[0]), "类型=14,22"),
            new("解锁", a => Server.TestEval(TestCommand.Switch, new[] { a[0] }.AsEnumerable()), "编号=S1,M0012"),
            new("整类解锁", a => DoSwitchQuick(a[0]), "类型=S30"),
            new("商品", a => Find(Tables.GetCfgShopGoods(a[0]), "Invalid GoodsID !!!", _ => Server.TestEval(TestCommand.QuickBuy, a)), "编号=G903001"),
            new("来信", a => Server.TestEval(TestCommand.AddMail, a), "编号=ML001"),
        ]),
        ("大家",
        [
            new("请住客来", a => AddLodger(a[0]), "编号"),
            new("更满意", a => WithLodger(a[0], () => Server.TestEval(TestCommand.AddLodgerFamiliar, a)), "住客=L001", "多少=10"),
            new("不满意", a => WithLodger(a[0], () => Server.TestEval(TestCommand.SubLodgerFamiliar, a)), "住客=L001", "多少=10"),
            new("饿一点", a => WithLodger(a[0], () => Server.TestEval(TestCommand.SubLodgerSatiety, a)), "住客=L001", "多少=10"),
            new("更亲近", a => Server.TestEval(TestCommand.AddFavour, a), "住客=L001", "住客=L002", "多少=20"),
            new("故事", a => Find(Tables.GetCfgLodgerStoryDetail(a[0]), "未找到故事配置：" + a[0], _ => Server.TestEval(TestCommand.AddStoryOccur, a)), "编号"),
            new("来个员工", _ => AddClerk()),
            new("有精神", a => WithClerk(a[0], () => Server.TestEval(TestCommand.AddClerkSp, a)), "员工", "多少=10"),
            new("累一点", a => WithClerk(a[0], () => Server.TestEval(TestCommand.SubClerkSp, a)), "员工", "多少=10"),
            new("走丢一个", _ => Server.TestEval(TestCommand.LostClerk)),
        ]),
        ("楼里",
        [
            new("蟊贼", _ => Server.TestEval(TestCommand.AddMischief, "1")),
            new("野猪", _ => Server.TestEval(TestCommand.AddMischief, "2")),
            new("幽灵", _ => Server.TestEval(TestCommand.AddMischief, "3")),
            new("快进", a => AddTime(a[0]), "分钟=30"),
            new("掉香蕉", _ => Server.TestEval(TestCommand.AddFacilityBanana)),
            new("花都开了", _ => OnPickUpdateClick()),
            new("车回来", a => Server.TestEval(TestCommand.CarBack, a), "编号=Car101"),
            new("探险车", a => Server.TestEval(TestCommand.AddCar, a), "编号=Car102"),
            new("跳过教程", a => Server.TuToSeTDaTa(new('1', int.TryParse(a[0], out int n) ? Math.Clamp(n, 1, 40) : 40)), "几步=40"),
            new("研发全好", _ => FinishResearch()),
            new("小游戏", a => PlaySGame(a[0]), "名字=FlipCard"),
        ]),
        ("工具",
        [
            new("调试台", _ => CustomDebugger.Toggle()),
            new("寻路场", _ => App.Current.Canvas(CanvasLayer.Top).Add(new TestWorld())),
            new("去做客", a => { if (a[0] != "") Server.VisitGetData(a[0]); }, "编号"),
            new("复制编号", _ => { App.Current.Clipboard.Write(GameSaveLoad.UUID); UIManager.ShowHint("已复制ID到剪切板", 3); }),
            new("测试文本", a => Speak(a[0]), "全都写成"),
            new("执行", a => OnCustomEval(a[0]), "命令"),
            new("收起金手指", _ => CloseCheat()),
        ]),
    ];

    public UICheating() : base("金手指")
    {
        Add(new Note($"{Server.HomeUrl}  {Host.Version}  {GameManager.game.tutorialStep}"));
        Add(_tabs = new Tabs([.. _cheatPanels.Select(p => p.Name)]) { OnSelect = ShowCheatPanel });
        Add(_list);
        ShowCheatPanel(0);
    }

    public static void Open() => App.Current.Canvas(CanvasLayer.Top).Add(new UICheating());

    void ShowCheatPanel(int page)
    {
        var lines = new Column(16, padding: 8).Sized(924, 0);
        foreach (var cheat in _cheatPanels[page].Cheats)
        {
            Field[] fields = [.. cheat.Asks.Select(ask => ask.Split('=', 2)).Select(ask => new Field(ask[0]) { Text = ask.ElementAtOrDefault(1) ?? "" })];
            var line = new Row(16);
            foreach (var field in fields) line.Add(field);
            if (fields.Length == 0) line.Add(new Space());
            line.Add(new Button(cheat.Name, () => cheat.Do([.. fields.Select(f => f.Text.Trim())])).Sized(250, 84));
            lines.Add(line);
        }
        _list.Content.Refill(lines);
        lines.Arrange();
        _list.Content.Size = new(924, lines.Height);
        _list.Offset = default;
    }

    // ---- what needs more than a line ------------------------------------------------------------------

    static void Find<T>(T? row, string otherwise, Action<T> then) where T : class
    {
        if (row == null) UIManager.ShowHint(otherwise, 3); else then(row);
    }

    static void WithLodger(string id, Action then) => Find(House.LodgerGet(id), "找不到目标住客" + id, _ => then());
    static void WithClerk(string id, Action then) => Find(House.ClerkGet(id), "找不到目标店员:" + id, _ => then());

    static void AddItem(string id, string amount)
    {
        if (!int.TryParse(amount, out _)) UIManager.ShowHint("错误的数量参数", 3);
        else if (Tables.GetCurrencyProp(id) != "") Server.TestEval(TestCommand.AddCurrency, id, amount);
        else if (Tables.GetCfgSwitch(id) != null) Server.TestEval(TestCommand.Switch, new[] { id }.AsEnumerable());
        else Server.TestEval(TestCommand.AddItem, id, amount);
    }

    static void AddAllProp(string types)
    {
        const int Some = 30;
        int[] wanted = [.. types.Split(',').Select(t => int.TryParse(t, out int type) ? type : -1).Where(t => t >= 0)];
        if (wanted.Length == 0) { UIManager.ShowHint("错误的类型参数", 3); return; }
        var props = Tables._cfgProps.Values.Where(p => wanted.Contains((int)p.type) && Tables.GetCfgPropLodgerCloth(p.Id) is not { isDefault: 1 }).ToList();
        foreach (var prop in props) Server.TestEval(TestCommand.AddItem, prop.Id, prop.type == PropType.Cloth ? 1 : Some);
        UIManager.ShowHint(props.Count == 0 ? "道具总表中找不到对应类型的配置" : $"添加中......共{props.Count}项", 3);
    }

    static void DoSwitchQuick(string type)
    {
        var ids = Tables._cfgSwitches.Where(s => s.switchType == type && !GameManager.selfGame._switchData.IsTargetSwitchUnlocked(type, s.unlockId)).Select(s => s.id).ToList();
        if (ids.Count > 0) Server.TestEval(TestCommand.Switch, ids.AsEnumerable());
        UIManager.ShowHint($"快速解锁中，共{ids.Count}项...", 3);
    }

    /// <summary>Somebody certain, or anybody who does not live here.</summary>
    static void AddLodger(string id)
    {
        var free = Tables._cfgLodgers.FindAll(l => House.LodgerGet(l.id) == null && (id == "" || l.id == id));
        if (free.Count == 0) UIManager.ShowHint(id == "" ? "没有可招的住客了！" : "添加失败，住客已经在公寓了", 3);
        else Server.TestEval(TestCommand.AddPendingLodger, GameManager.random.Pick(free).id);
    }

    static void AddClerk()
    {
        var kind = GameManager.random.Pick(Tables._cfgClerks);
        Server.TestEval(TestCommand.AddItem, kind.needItem, kind.needNum);
        Server.Request("CLERK_ADD", new CLERK_ADD_Data { cid = kind.id });
    }

    /// <summary>The house has lived through it when the player comes in again.</summary>
    static void AddTime(string minutes)
    {
        if (int.TryParse(minutes, out int n) && n is > 0 and < 10_000) Server.TestEval_CustomEval(TestCommand.AddGameMs.With(n * 60_000)!, GameManager.login.TryLogout);
    }

    static void FinishResearch()
    {
        foreach (var game in Tables._cfgSgSingle) Server.TestEval(TestCommand.FinishResearch, game.id);
        foreach (var game in Tables._cfgSgMulti) Server.TestEval(TestCommand.FinishOnlineResearch, game.id);
    }

    static void OnPickUpdateClick()
    {
        foreach (var point in Tables._cfgPickPoints) Server.TestEval(TestCommand.RefreshPickPoint, point.id);
        UIManager.ShowHint($"已刷新{Tables._cfgPickPoints.Count}处采集点", 3);
    }

    /// <summary>What lodgers ask for is as hard as the digit that is held down, 0 for ten; without one anything may come.</summary>
    static void PlaySGame(string game)
    {
        if (!GameManager.HasSmallGame(game)) { UIManager.ShowHint("没有这个游戏", 3); return; }
        if (Tables._cfgLodgerGame.Find(g => g.path == game && g.difficulty <= 10) is not { } row) { GameManager.PlaySmallGame(game); return; }
        int held = Enumerable.Range(0, 10).FirstOrDefault(n => App.Current.Input.Holds(Key.D0 + n), -1);
        int difficulty = held switch { -1 => GameManager.random.Next(1, 11), 0 => 10, _ => held };
        UIManager.ShowHint($"开始游戏：{game}  难度：{difficulty}", 3);
        GameManager.PlaySmallGame(game, new("", "L002", new() { id = row.id, path = game, duration = row.duration, score = row.score, difficulty = difficulty }));
    }

    static void Speak(string text)
    {
        App.Current.Single<LocalizationManager>().TestKey = text == "" ? null : text;
        EventController.Invoke(EnumEvent.OnLocalizationChange);
    }

    static void OnCustomEval(string command)
    {
        if (command == "CloseSocket") Server.Close();
        else if (command == "share") UIManager.Show(UIType.Photo, CanvasLayer.Top);
        else if (command != "") Server.TestEval_CustomEval(command);
    }

    static void CloseCheat()
    {
        GameManager._cheatMode = false;
        UIManager.ShowHint("已关闭作弊模式", 3);
        foreach (var panel in App.Current.Canvas(CanvasLayer.Top).All<UICheating>()) panel.Close();
    }
}
