using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The first seven days: each opens new tasks, and what they bring leads from gift to gift.</summary>
public sealed class UINewbieTask : Panel<UINewbieTask, string>
{
    const int Days = 7;
    const string Points = "M1101";

    readonly Print _house = new Print().Fill();
    readonly Countdown _time = new Countdown().Pin(Place.TopRight, -20, 20);
    readonly GiftBar _rewards;
    Tabs _tabs = null!;
    ListView<UIArchiveItem> _scroll = null!;
    Button _buttonAll = null!;
    List<CfgAchive> _questDay = [];

    static GameData Game => GameManager.selfGame;
    static int Have => Game.GetCurrency(Points);
    static List<CfgQrtzReward> Gifts(string activity) => ConfigManager.Instance._cfgQrtzRewards.FindAll(r => r.act == activity);

    public UINewbieTask() => _rewards = new GiftBar(OnRewardClick);

    /// <summary>The day of the week that runs, from 1.</summary>
    static int DayOf(string activity) => Game._operate.GetActivityData(activity) is { } week ? Math.Clamp((int)((Game._serverTimestamp - week.bms) / 86_400_000) + 1, 1, Days) : 0;

    public static bool IsAnyDue(string activity) =>
        Gifts(activity).Exists(IsDue) || DayOf(activity) is var today && ActivityPages.TasksOf(activity).Exists(t => t.day <= today && ActivityPages.IsDone(t));

    static bool IsDue(CfgQrtzReward gift) => Have >= gift.RequireNum && !Game._newbieTaskReach.ContainsKey(gift.id);

    protected override Element View() => new Window("前七天，慢慢来")
    {
        new Element { _house, new Flag("新玩家前7日专享").At(0, 24), _time }.Sized(0, 340),
        _rewards,
        (_tabs = new Tabs([.. Enumerable.Range(1, Days).Select(day => $"第{day}天")]) { OnSelect = _ => ShowTab() }),
        (_scroll = new ListView<UIArchiveItem>(make: () => new() { Claimed = OnTaskClick, Together = true }) { OnFill = (item, i) => item.Show(_questDay[i], early: EarlyFor(_questDay[i].day)) }),
        new Row(equal: true) { (_buttonAll = new Button("全部领取", OnBtnAllClick, Kind.Main, "signs/gift-box")).Sized(0, 112) },
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnAchiveFinish, EnumEvent.OnAchiveStatChange, EnumEvent.OnRealDateChange, EnumEvent.OnRedChange, EnumEvent.OnCurrencyChange);
    }

    protected override void Begin() => _tabs.Selected = Math.Max(0, DayOf(What) - 1);

    public override void Refresh()
    {
        if (!Game._operate.IsActivityAvaliable(What)) { Gone("前七天过完了"); return; }
        _house.Source = $"events/week-{DayOf(What)}";
        _time.Left = Game._operate.Left(What);
        _rewards.Show(Gifts(What), Have);
        ShowTab();
    }

    void ShowTab()
    {
        int today = DayOf(What);
        var all = ActivityPages.TasksOf(What);
        for (int i = 0; i < Days; i++) (_tabs[i].Dot, _tabs[i].Ahead) = (i < today && all.Exists(t => t.day == i + 1 && ActivityPages.IsDone(t)), i >= today);
        _questDay = ActivityPages.InOrder(all.Where(t => t.day == _tabs.Selected + 1));
        _scroll.Reload(_questDay.Count);
        _buttonAll.Why = DueGifts.Count > 0 ? null : EarlyFor(_tabs.Selected + 1) ?? (_questDay.Exists(ActivityPages.IsDone) ? null : "没有可领奖的任务");
    }

    string? EarlyFor(int day) => day > DayOf(What) ? $"第{day}天才能领" : null;

    void OnTaskClick(UIArchiveItem item) => GameManager.network.AchvGetReward([item.Task!.Id], Refresh);

    List<string> DueGifts => [.. Gifts(What).Where(IsDue).Select(g => g.id)];

    /// <summary>What the tasks bring may reach another gift.</summary>
    void OnBtnAllClick()
    {
        List<string> done = [.. _questDay.Where(t => t.day <= DayOf(What) && ActivityPages.IsDone(t)).Select(t => t.Id)];
        if (done.Count > 0) GameManager.network.AchvGetReward(done, TakeGifts);
        else TakeGifts();
    }

    void TakeGifts()
    {
        if (DueGifts.Count > 0) Take(DueGifts);
        else Refresh();
    }

    /// <summary>Over a slow line the player may touch a gift that is on its way already.</summary>
    void Take(List<string> gifts) { if (!GameManager.network.IsOnItsWay("QIRITIAOZHAN_REWARD")) GameManager.network.QiritiaozhanReward(What, gifts, Refresh); }

    /// <summary>One that is not due yet can be looked into.</summary>
    void OnRewardClick(CfgQrtzReward gift)
    {
        if (IsDue(gift)) { Take([gift.id]); return; }
        var things = new Row(24);
        foreach (var item in ConfigManager.Instance.GetReward(gift.rewardId).items)
        {
            var cell = new UIProp().Sized(200, 200);
            cell.Show(item);
            cell.Tapped = cell.ShowPropDetail;
            things.Add(cell);
        }
        App.Current.Canvas(CanvasLayer.Top).Add(new Dialog($"攒到{gift.RequireNum}分的礼物") { things.Centred() });
    }

    /// <summary>Gifts along a bar, each where it is reached.</summary>
    sealed class GiftBar(Action<CfgQrtzReward> tapped) : Element
    {
        const float Long = 800, Side = 112;

        readonly Bar bar = new Bar().Box(70, 60, Long, 24);
        readonly Picture sign = new Picture("icons/" + Points).Box(0, 30, 76, 76);
        readonly Label count = new Label("", Ink.Body, true) { Align = Place.Centre }.Box(-12, 106, 110, 40);
        readonly List<Gift> gifts = [];

        public override Vector2 Size { get => new(base.Size.X, 148); set => base.Size = value; }

        protected override void OnCreated()
        {
            foreach (var part in new Element[] { bar, sign, count }) Add(part);
        }

        public void Show(List<CfgQrtzReward> rows, int have)
        {
            int most = rows.Count == 0 ? 1 : rows[^1].RequireNum;
            bar.Set(have, most);
            count.Text = rows.FindLast(r => !Game._newbieTaskReach.ContainsKey(r.id)) is { } goal ? $"<color=red>{have}</color>/{goal.RequireNum}" : $"{have}";
            for (int i = 0; i < rows.Count; i++)
            {
                if (i == gifts.Count) { gifts.Add(new Gift(i + 1, tapped)); Add(gifts[i]); }
                gifts[i].Box(70 + Long * rows[i].RequireNum / most - Side / 2, 0, Side, 148);
                gifts[i].Show(rows[i], IsDue(rows[i]), Game._newbieTaskReach.ContainsKey(rows[i].id));
            }
        }
    }

    sealed class Gift : Control
    {
        readonly int number;
        readonly Picture picture;
        CfgQrtzReward row = new();
        bool due;

        public Gift(int number, Action<CfgQrtzReward> tapped) : base(shrinks: true)
        {
            this.number = number;
            Stage.Add(picture = new Picture().Box(0, 4, 112, 112));
            Tapped = () => tapped(row);
        }

        public override string Says => $"{row.RequireNum}";
        protected override Vector2 BadgeAt => new(-22, 34);

        public void Show(CfgQrtzReward row, bool due, bool taken)
        {
            (this.row, this.due, Dot) = (row, due, due);
            picture.Source = $"events/gift-{number}" + (taken ? "-open" : "");
            Changed();
        }

        protected override void Paint(SKCanvas c) => Ink.Text(c, Says, Width / 2, 126, Ink.Note, due ? Pal.Brick.Dark : Pal.Ink, true, SKTextAlign.Center);
    }
}
