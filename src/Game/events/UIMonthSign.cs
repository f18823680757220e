using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A gift for each visit of this month.</summary>
public sealed class UIMonthSign : Panel<UIMonthSign>
{
    const int Across = 4;

    static readonly string[] months = ["一", "二", "三", "四", "五", "六", "七", "八", "九", "十", "十一", "十二"];

    readonly Print _month = new Print().Fill();
    readonly Strong _times = new();
    Window _window = null!;
    GridView<UISignItem> _scroll = null!;
    Button _makeUp = null!;
    List<CfgSign> _signs = [];
    int _day;

    static MonthSignData Data => GameManager.selfGame._signMonth;
    static DateTime Date => DateTime.UnixEpoch.AddDays(GameManager.selfGame.ServerTimeDays);

    protected override Element View() => _window = new Window("签到")
    {
        new Element { _month, new Paper { Radius = 28 }.Box(28, 62, 420, 136), _times.At(56, 84), new Note("来一次，领一格，迟到也不扣").At(56, 140) }.Sized(0, 260),
        (_scroll = new GridView<UISignItem>(Across, () => new UISignItem(OnSignItemClick)) { OnFill = OnFill }),
        (_makeUp = new AdvertButton("", OnMakeUpClick)).Sized(0, 112).Centred(),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnRealDateChange, GameManager.network.SignMonthGetData);
        this.Listen(Refresh, EnumEvent.OnAdTicketChange, EnumEvent.OnAdAll);
        this.Listen(EnumEvent.OnMonthSignChange, () =>
        {
            // A new month begins at the top.
            if (Data.day < _day) Begin(); else Refresh();
        });
    }

    protected override void Appear() { if (!UIManager.InTutorial) base.Appear(); }

    protected override void Begin()
    {
        Refresh();
        if (_signs.Count < DateTime.DaysInMonth(Date.Year, Date.Month)) Log.Error("error days in month " + SignData.Month);
        _day = Data.day;
        _scroll.ScrollTo(Data.day / Across * Across);
    }

    public override void Refresh()
    {
        var date = Date;
        _window.Title = months[date.Month - 1] + "月签到";
        _month.Source = $"events/month-{date.Month:00}";
        _times.Text = Data.Avaliable ? $"今天领第 {Data.day + 1} 格" : $"这个月领了 {Data.day} 格";
        _signs = [.. ConfigManager.Instance.GetCfgSigns(SignData.Month).Take(DateTime.DaysInMonth(date.Year, date.Month))];
        _scroll.Reload(_signs.Count);
        _makeUp.Active = Data is { today: > 0, Avaliable: false, add: > 0 } && Data.day < Math.Min(date.Day, _signs.Count);
        _makeUp.Text = $"{AdManager.Word}补一格（还能补 {Data.add}/{ConfigManager.Instance._cfgConstant.signMonthAddCount} 次）";
    }

    void OnFill(UISignItem item, int index) => item.Show(_signs[index], waits: Data.Avaliable && _signs[index].day == Data.day + 1, taken: _signs[index].day <= Data.day);

    static void OnMakeUpClick() => AdManager.Instance.Ask(new() { adid = CfgAd.MissedDay });

    static void OnSignItemClick(UISignItem item) { if (item.Waits) GameManager.network.SignMonthGetReward(); }
}
