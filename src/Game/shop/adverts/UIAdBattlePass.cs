using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Gifts for many films: a strip with a step for each gift.</summary>
public sealed class UIAdBattlePass : Panel<UIAdBattlePass>
{
    const string Over = "活动已过期，请重试。";

    readonly Countdown _labTimer = new Countdown { Word = "剩余时间:" }.At(40, 40);
    readonly Bar _imgProcess = new(tone: Pal.Coral);
    readonly Note _labCount = new();
    ListView<UIAdBattlePassItem> _scroll = null!;
    List<CfgAchive> _tasks = [];

    static AdvertAchvData? Time => GameManager.selfGame._adAll?.aa;
    static long Now => GameManager.selfGame._serverTimestamp;
    /// <summary>When it ends; 0 while it isn't there.</summary>
    public static long Ends => Time is { } time && Now >= time.bms && Now < time.ems ? time.ems : 0;
    public static bool HasNews => GameManager.selfGame._achive.IsTargetAchiveFinished(AchiveType.Advert);

    protected override Element View() => new Window("胶片长长")
    {
        new Element { new Print("adverts/pass-head").Fill(), _labTimer }.Sized(0, 359),
        new Row { _imgProcess, _labCount },
        (_scroll = new ListView<UIAdBattlePassItem>(make: () => new() { Taken = OnGetRwd }) { Gap = 0, Padding = 0, OnFill = (item, i) => item.Show(_tasks[i], i, i == _tasks.Count - 1) }),
        new Row(equal: true) { new Button("去看短片", () => UIStoreAd.Show(), Kind.Main, "icons/M16").Sized(0, 112) },
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnAdAll, EnumEvent.OnAchiveFinish, EnumEvent.OnAchiveStatChange);
    }

    protected override void Begin()
    {
        if (Time == null) GameManager.network.Request("ADVERT_GET_ALL_INFO");
        if (!GameManager.selfGame._achive.IsAchiveTypeInited(AchiveType.Advert)) GameManager.network.AchvGetInfo(AchiveType.Advert);
    }

    public override void Refresh()
    {
        if (Time == null) return;
        if (Ends == 0)
        {
            UIManager.ShowHint(Over);
            Close();
            return;
        }
        _labTimer.Left = (Ends - Now) / 1000;
        _tasks = ConfigManager.Instance.GetCfgAchiveByTypeGroup("5", Time.group);
        if (_tasks.Count == 0) return;
        var next = _tasks.Find(t => UIAdBattlePassItem.StatusOf(t) == AchiveStatus.UNREADY) ?? _tasks[^1];
        int seen = GameManager.selfGame._achive.GetAchiveStat(next.statFull, AchiveType.Advert);
        _imgProcess.Set(seen, next.statValue);
        _labCount.Text = Numbers.Part(Math.Min(seen, next.statValue), next.statValue);
        _scroll.Reload(_tasks.Count);
    }

    static void OnGetRwd(CfgAchive task)
    {
        if (Ends == 0) UIManager.ShowHint(Over);
        else GameManager.network.AchvGetReward([task.Id]);
    }
}

/// <summary>One step of the strip, which runs to and fro.</summary>
sealed class UIAdBattlePassItem : Element
{
    const float Wide = 924, High = 220;

    readonly Picture strip = new Picture().Sized(Wide, High);
    readonly Picture step = new Picture();
    readonly UIProp gift = new();
    readonly Label films = new("", Ink.Note, true) { Colour = Pal.Cream.Light, Align = Place.Centre };
    readonly Button take;
    CfgAchive? task;

    public required Action<CfgAchive> Taken;

    public UIAdBattlePassItem()
    {
        take = new Button("领取", () => Taken!(task!), Kind.Main) { Dot = true };
        foreach (var part in new Element[] { strip, step, gift, films, take }) Add(part);
    }

    public override Vector2 Size { get => new(Wide, High); set => base.Size = value; }

    public static AchiveStatus StatusOf(CfgAchive task) => GameManager.selfGame._achive.GetAchiveStatus(task.Id, AchiveType.Advert);

    public void Show(CfgAchive task, int row, bool last)
    {
        this.task = task;
        var status = StatusOf(task);
        strip.Source = "adverts/reel-" + (row == 0 ? "first" : last ? "last" : "row");
        strip.Flip = row % 2 == 1;
        step.Source = "adverts/reel-step" + (status switch { AchiveStatus.REWARDED => "-done", AchiveStatus.FINISHED => "-now", _ => "" });
        var (id, count) = task.currencyMap.FirstOrDefault();
        gift.Show(new PropData(ConfigManager.Instance.GetCurrencyProp(id), count));
        if (status == AchiveStatus.UNREADY) gift.Mark = "signs/lock";
        gift.Alpha = status == AchiveStatus.REWARDED ? 0.5f : 1;
        films.Text = status == AchiveStatus.REWARDED ? "已领取" : $"看 {task.statValue} 部";
        (take.Active, films.Active, take.Name) = (status == AchiveStatus.FINISHED, status != AchiveStatus.FINISHED, task.Id);
        Place(step, 340, 160);
        Place(gift, 510, 150);
        Place(films, 680, 150);
        Place(take, 680, 160, 68);

        void Place(Element part, float x, float wide, float high = 0)
        {
            if (high == 0) high = wide;
            part.Box((row % 2 == 1 ? Wide - x : x) - wide / 2, (High - high) / 2, wide, high);
        }
    }
}
