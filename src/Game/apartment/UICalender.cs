using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The date in the town, what the stars say today, and whose birthday it is.</summary>
public sealed partial class UICalender : Panel<UICalender>
{
    static readonly (string Name, Tone Tone)[] seasons = [("spring", Pal.Leaf), ("summer", Pal.Coral), ("autumn", Pal.Honey), ("winter", Pal.Sky)];
    const int Winter = 3;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(ShowDate, EnumEvent.OnDateChange, EnumEvent.OnFateChange, EnumEvent.OnWeatherChange, EnumEvent.OnDayNightChangeFinish);
    }

    public override void Refresh() => ShowDate();

    void ShowDate()
    {
        var tables = ConfigManager.Instance;
        var time = GameManager.game._time;
        int day = time.Day + 1, month = time.Month + 1;
        (_season.Source, _page.Tone) = ("signs/season-" + seasons[time.Month].Name, seasons[time.Month].Tone);
        _month.Text = $"慢拍历<color=red>{time.Year + 1}</color>年 {StaticData.GetMonthName(time.Month)}之月";
        _day.Text = $"{day}日";
        _weatherIcon.Source = tables.GetCfgWeatherIcon(GameManager.game.Sky, time.IsNight ? 1 : 0);
        _snow.Active = time.Month != Winter && GameManager.game.SnowLies;
        var star = tables.GetCfgStar(day, month);
        _starImage.Source = star?.rsrc ?? "";
        _star.Text = star?.Name ?? "";
        _fate.Refill(GameManager.game._fate.Select(tables.GetCfgFate).OfType<CfgFate>().Select(FateTag));
        var birthday = GameManager.game.Apartment.GetAllLiveInLodgers().Select(l => l.LodgerConfig).FirstOrDefault(l => l.birth is [var m, var d] && m == month && d == day);
        _birth.Refill(birthday == null ? new Label("今天没有人过生日", Ink.Body) { Colour = Pal.Muted } : BirthdayRow(birthday));
    }
}
