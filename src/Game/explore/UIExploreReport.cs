using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What a team has met so far. When it is home, its finds are unloaded here.</summary>
public sealed class UIExploreReport : Panel<UIExploreReport, string>
{
    const float Stage = 690, Foot = 1704;
    const int Fights = 1, Wonders = 2;

    readonly TravelStage _scene = new TravelStage(630).Fill(0, 0, 0, Engine.View.Height - Stage - 40);
    readonly RaftStage _sea = new RaftStage().Fill();
    readonly Plaque _name = new("");
    readonly Label _left = new("", Ink.Big, true);
    readonly Note _before = new("还有"), _after = new("到家");
    /// <summary>Trots along with them, and is home with them.</summary>
    readonly FigureView _dog = new FigureView("dog-chest") { Touchable = false }.Box(-18, -34, 120, 120);
    Row _timer = null!, _cheats = null!;
    Button _finish = null!;
    Round _chest = null!, _stories = null!;
    Tabs _tabs = null!;
    ListView<EventRow> _log = null!;
    readonly Empty _empty = new("");
    List<AdvEvent> _events = [];
    /// <summary>What the player has been shown of which tab. Whoever reads what came earlier stays there until something new comes.</summary>
    (int Tab, int Events) _told;
    /// <summary>Somebody has been sent here to win a fight.</summary>
    bool _leads;

    CarrierInfo? Car => GameManager.selfGame._exploreData.GetCarByID(What);

    protected override Element View()
    {
        var page = new Page("");
        page.Add(_scene);
        page.Add(_sea);
        _sea.ToBack();
        _scene.ToBack();
        page.Add(_name.Pin(Place.Top, 0, 34));
        page.Add(new Round("signs/map", OnMapClick) { Word = "地图" }.At(962, 28));
        page.Add(new Round("signs/clerks", () => UIExploreReportDetail.Show(What)) { Word = "队员" }.At(962, 184));
        page.Add((_stories = new Round("signs/storybook", () => UIExploreReportStory.Show(What)) { Word = "故事" }).At(962, 340));
        page.Add((_chest = new Round("", () => UIAdExploreChest.Show()) { Word = "小狗的箱子", Bare = true }).At(34, 190));
        _chest.Add(_dog);
        page.Add(new Sheet(Stage)
        {
            (_tabs = new Tabs("见闻", "战斗", "奇遇") { OnSelect = _ => ShowLog() }),
            (_log = new ListView<EventRow> { OnFill = (row, i) => { if (Car is { } car) row.Show(_events[i], car, Discoveries.Open); }, HeightOf = i => EventRow.HeightOf(_events[i]) }),
            _empty,
            new Foot("camp"),
            new Space().Sized(0, Engine.View.Height - Foot - 46),
        });
        page.Add((_timer = new Row(18) { new Picture("signs/countdown").Sized(68, 76), _before, _left, _after }).Pin(Place.Bottom, 0, -70));
        page.Add((_cheats = new Row(18) { new Button("下一件事", OnCheatEventClick), new Button("马上到家", OnCheatFinishClick) }).At(34, 590));
        page.Add((_finish = new Button("收获", OnConfirmClick, Kind.Main, "signs/chest")).Sized(520, 112).Pin(Place.Bottom, 0, -56));
        return page;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        foreach (var change in new[] { EnumEvent.OnExploreEventCome, EnumEvent.OnExploreLocateChange, EnumEvent.OnExploreIAEventChange })
            this.Listen<string>(change, car => { if (car == What) Refresh(); });
        this.Listen(Refresh, EnumEvent.OnAdRewarded, EnumEvent.OnAdAll);
        this.Listen(EnumEvent.OnNetworkReconnectDone, AskForEvents);
        EverySecond(ShowTime);
    }

    protected override void Begin()
    {
        _tabs.Selected = Car?.bosses.Count > 0 ? Fights : 0;
        (_told, _leads) = (default, false);
        AskForEvents();
        if (GameManager.selfGame._adAll == null) GameManager.network.Request("ADVERT_GET_ALL_INFO");
    }

    protected override void OnTutorialQuestHint(string hint)
    {
        _leads = hint == "tuto_battle";
        Lead();
    }

    void Lead() => PointAt(_leads && _tabs.Selected == Fights ? _log.All<EventRow>().Select(row => row.Calls).LastOrDefault(call => call != null) : null);

    void AskForEvents() => GameManager.network.AdvOutGetEvents(What);

    public override void Refresh()
    {
        if (Car is not { } car) { Gone(); return; }
        // After a broken line it takes a moment until the car's events are told again.
        if (car.events.Count == 0 && _told.Events > 0) return;
        (_sea.Active, _scene.Active) = (What == ADV_OUT_Data.Raft, What != ADV_OUT_Data.Raft);
        if (_sea.Active) _sea.Show(car.clerks.FirstOrDefault() ?? "");
        (_scene.Way, _scene.Rests) = (car.IsOver ? 0 : car.status == ADV_OUT_Data.Out ? 1 : -1, car.IsOver);
        _scene.Show(car.mapInfo.areaId, [.. car.Team.Select(c => c.gID)], GameManager.selfGame._exploreData.GetCarData(What));
        _name.Text = car.Name == "" ? "探险队" : car.Name;
        (_timer.Active, _finish.Active, _chest.Active) = (!car.IsOver, car.IsOver, UIAdExploreChest.Opens(car));
        _dog.Player?.Play(0, car.IsOver ? "daiji" : "xingzou");
        _dog.Flip = _scene.Way >= 0;
        _cheats.Active = GameManager._cheatMode;
        _stories.Active = UIExploreReportStory.StoriesOf(car).Count > 0;
        _tabs[Fights].Badge = car.bosses.Count > 0 ? $"{car.bosses.Count}" : null;
        _tabs[Wonders].Dot = GameManager.storage.IsExploreEventTrigger(What) && car.events.Exists(e => e.Row != null && TabOf(e) == Wonders);
        ShowTime();
        ShowLog();
    }

    void ShowTime()
    {
        var left = Car?.mapInfo.Timer ?? 0;
        _before.Active = _after.Active = left > 0;
        _left.Text = left > 0 ? Numbers.Left(left) : "到家了";
    }

    static int TabOf(AdvEvent e) => e.Row?.eventType switch { null or TripEvent.Plain => 0, TripEvent.Fight => Fights, _ => Wonders };

    void ShowLog()
    {
        if (Car is not { } car) return;
        if (_tabs.Selected == Wonders && GameManager.storage.ClearExploreEvent(What)) _tabs[Wonders].Dot = false;
        _events = car.events.FindAll(e => e.Row != null && TabOf(e) == _tabs.Selected);
        _log.Reload(_events.Count);
        if (_told != (_tabs.Selected, _events.Count)) _log.ScrollTo(_events.Count - 1);
        _told = (_tabs.Selected, _events.Count);
        if (_leads) Lead();
        _empty.Active = _events.Count == 0;
        (_empty.Text, _empty.Hint) = car switch
        {
            { IsOver: true, bosses.Count: > 0 } => ("还没走到头", "有人拦着路，打赢了再来看看"),
            { IsOver: true } => ("这回什么也没有", "走得远一些，遇到的就多一些"),
            { events.Count: > 0 } => ("还没有动静", "还在路上，过一会儿再来看"),
            _ => ("还没有动静", _sea.Active ? "才漂出去，过一会儿再来看" : "路刚开始走，过一会儿再来看"),
        };
    }

    void OnMapClick() { if (Car != null) UIExploreMapAreaDetail.Show(What); }

    public void OnConfirmClick()
    {
        if (Car is not { } car) return;
        // What nobody has read yet would be gone.
        if (_tabs[Wonders].Dot && !UIManager.InTutorial)
        {
            _tabs.Select(Wonders);
            UIManager.ShowHint("先看看路上的奇遇，车一卸完就翻篇了");
        }
        else if (UIExploreReportDialog.LossesOf(car).Any()) UIExploreReportDialog.Show(What);
        else Finish();
    }

    internal void LookAtFights() => _tabs.Select(Fights);
    internal void LookAtWonders() => _tabs.Select(Wonders);

    // ---- developer's buttons ----------------------------------------------------------------------

    void OnCheatFinishClick()
    {
        if (Car is not { } car) return;
        if (car.IsOver) UIManager.ShowHint("探险车已经回来了", 3);
        else if (car.status == ADV_OUT_Data.Out) UIManager.ShowHint("需要先召回探险车", 3);
        else GameManager.network.TestEval(TestCommand.AdvFinish, What);
    }

    void OnCheatEventClick()
    {
        if (Car?.IsOver == true) UIManager.ShowHint("探险车已经回来了", 3);
        else GameManager.network.TestEval(TestCommand.AdvPath, What);
    }

    internal void Finish() => GameManager.network.AdvOutFinish(What, done: () =>
    {
        GameManager.storage.ClearExploreEvent(What);
        Hide();
        // One thing at a time.
        if (!UIExploreUnlock.Tell()) GameManager.selfGame._switchData.OfferLater(CfgTriggerGoods.Home);
    });

    /// <summary>A line of the log: who tells it, what has happened, what was found.</summary>
    sealed class EventRow : Element
    {
        const float Low = 96, High = 150, Tall = 254, Line = 46;
        /// <summary>So many finds stand beside the words; more of them below.</summary>
        const int Beside = 3, MostFinds = 7;

        readonly Ground ground = new Ground().Fill();
        readonly Avatar face = new Avatar().Box(18, 0, 84, 84);
        readonly Paragraph text = new();
        readonly UIProp[] finds = [.. Enumerable.Range(0, MostFinds).Select(_ => new UIProp())];
        readonly Button open = new("", () => { }, Kind.Main);

        public EventRow()
        {
            Add(ground);
            Add(face);
            Add(text);
            foreach (var find in finds) Add(find);
            Add(open);
        }

        /// <summary>Somebody there waits for the player.</summary>
        public Button? Calls => open.Active && open.Kind == Kind.Main ? open : null;

        /// <summary>How a fight went needs room, too.</summary>
        static bool Below(AdvEvent e) => e.Rewards.Count > (e.Row!.IsFight ? Beside - 1 : Beside);

        public static float HeightOf(AdvEvent e) => Line * (e.catChanged.Values.Count(c => c.lost > 0) + Unevenly(e).Count() + (FindOf(e.Row!).Length > 20 ? 2 : 0))
            + (Below(e) ? Tall : e.Rewards.Count > 0 || WordOf(e) != "" || e.Row!.IsFight || (FindOf(e.Row!) + e.Row!.SuccessText).Length > 24 ? High : Low);

        /// <summary>What the player can do there; empty for nothing.</summary>
        static string WordOf(AdvEvent e) => e.Waits ? e.Row!.IsFight ? "迎战" : "回话" : e.Row!.IsDiscovery ? "看一看" : "";

        public void Show(AdvEvent e, CarrierInfo car, Action<CarrierInfo, CfgExploreEvent> opens)
        {
            var row = e.Row!;
            // What has touched only one of them is told of him.
            var one = e.catChanged.Count == 1 ? e.catChanged.Keys.First() : car.clerks is [var alone] ? alone : "";
            var clerk = one != "" ? one : car.clerks.ElementAtOrDefault(e.index % Math.Max(1, car.clerks.Count)) ?? "";
            var who = one != "" ? NameOf(one) : "<color=#FF5000>毛球们</color>";
            if ((row.IsFight ? Portrait.Of(AgentType.Enemy, row.bossId) : row.Somebody ?? Portrait.Of(AgentType.Clerk, clerk)) is { } teller) face.Face = teller.Face;
            var gifts = e.Rewards;
            bool below = Below(e);
            float high = HeightOf(e) - (below ? 124 : 0);
            face.Position.Y = (high - 84) / 2;
            for (int i = 0; i < MostFinds; i++)
            {
                finds[i].Active = i < gifts.Count;
                finds[i].Box(below ? 128 + 120 * i : 988 - 124 * (gifts.Count - i), below ? high : (high - 108) / 2, 108, 108);
                if (i < gifts.Count) finds[i].Show(gifts[i]);
            }
            (open.Text, open.Tapped) = (WordOf(e), () => opens(car, row));
            open.Active = open.Text != "" && gifts.Count == 0;
            open.Kind = e.Waits ? Kind.Main : Kind.Plain;
            open.Box(800, (high - 84) / 2, 172, 84);
            float right = open.Active ? 200 : below ? 0 : 124 * gifts.Count;
            text.Box(128, 0, 988 - 128 - right - 20, high);
            text.Align = Place.Left;
            text.Text = GameTexts.ToColoredString(FindOf(row) + row.SuccessText.Replace("{0}", who) + EndOf(e, row, car)) + TiredBy(e.catChanged.Values)
                + string.Concat(Unevenly(e).Select(c => $"\n{NameOf(c.Key)}的体力{c.Value.sp:+0;-0}。"))
                + string.Concat(e.catChanged.Where(c => c.Value.lost > 0).Select(c => $"\n{NameOf(c.Key)}走丢啦。"));

            static string NameOf(string clerk) => $"<color=#FFA200>{GameTexts.Plain(GameManager.selfGame.Apartment.ClerkGet(clerk)?.Name ?? "毛球")}</color>";
        }

        /// <summary>Said before what is told of a story, a pond or the little dog.</summary>
        static string FindOf(CfgExploreEvent row) => (row.eventType, row.showType) switch
        {
            (TripEvent.Chest, _) => "毛球在探险途中遇到了[宝箱小狗]！",
            (TripEvent.Discovery, TripFind.Story) => "小队遇到了[探险剧情]，同行的毛球还把过程记录了下来。\n",
            (TripEvent.Discovery, TripFind.Pond) => "毛球偶然向路旁看去，是一片陌生水域。发现了[新渔塘]！",
            _ => "",
        };

        /// <summary>How a fight stands.</summary>
        static string EndOf(AdvEvent e, CfgExploreEvent row, CarrierInfo car) => !row.IsFight ? "" : e.isSuccess switch
        {
            1 => $"\n{(e.auto ? "[自动] " : "")}毛球打败了敌人，赢得了战斗！",
            // Equal numbers say that luck decides.
            0 when car.Team.Sum(c => c.Power) >= ConfigManager.Instance.GetCfgEnemy(row.bossId)?.Power => "\n势均力敌，这回只差一点运气。",
            0 => "\n敌人太强了，毛球无法战胜。",
            _ => ConfigManager.Instance.GetCfgEnemy(row.bossId)?.IsBoss == true ? "\n[遇到大BOSS了！准备战斗！]" : "\n[小队遇到了敌人，准备战斗！]",
        };

        /// <summary>What it has cost them, when it was the same for all.</summary>
        static string TiredBy(ICollection<CatChanged> changes) => changes.Select(c => c.sp).Distinct().ToList() is [var sp and not 0] ? Tired(sp) : "";
        static string Tired(int sp) => $" <color=grey>体力{sp:+0;-0}</color>";

        /// <summary>When it was not the same for all, each has a line of his own.</summary>
        static IEnumerable<KeyValuePair<string, CatChanged>> Unevenly(AdvEvent e) => e.catChanged.Values.Select(c => c.sp).Distinct().Count() < 2 ? [] : e.catChanged.Where(c => c.Value.sp != 0);

        sealed class Ground : Part { protected override void Paint(SkiaSharp.SKCanvas c) => Ink.Fill(c, Rect, 28, Pal.Sand.Light); }
    }
}

/// <summary>Who is on the way, and how tired each of them is.</summary>
public sealed class UIExploreReportDetail : Panel<UIExploreReportDetail, string>
{
    readonly Note _teamNum = new();
    GridView<ClerkCard> _clerks = null!;
    List<AgentClerkData> _data = [];

    protected override Element View() => new Window("队员", height: 760)
    {
        _teamNum,
        (_clerks = new GridView<ClerkCard>(3) { Gap = 18, OnFill = (card, i) => card.Show(_data[i]), OnTap = card => UIClerkDetail.Show(card.Clerk!.gID) }),
    };

    public override void Refresh()
    {
        if (GameManager.selfGame._exploreData.GetCarByID(What) is not { } car) { Gone(); return; }
        _data = [.. car.clerks.Select(id => GameManager.selfGame.Apartment.ClerkGet(id)).OfType<AgentClerkData>()];
        _teamNum.Text = $"{car.Name} · {_data.Count} 只";
        _clerks.Reload(_data.Count);
    }
}
