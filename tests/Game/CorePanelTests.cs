using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class CorePanelTests
{
    [Fact]
    public void Messages_are_answered_from_the_newest_to_the_oldest()
    {
        using var player = new Player();
        var answers = new List<string>();
        void Ask(string text) => UIManager.ShowMessage(text, UIMessageBoxBtnStat.ok_cancel, a => answers.Add($"{text} {a}"));
        Ask("一");
        Ask("二");
        Ask("三");
        player.Wait(0.5f);
        player.Tap("确定");
        player.See("二");
        UIMessageBox.Dismiss();      // taken back
        player.Wait(0.5f);
        player.Tap("再想想");
        // Asked while the box still leaves.
        Ask("四");
        player.Wait(0.5f);
        player.See("四");
        player.Press(Key.Escape);
        player.SeeNot("四");
        Assert.Equal(["三 ok", "一 ok_cancel", "四 ok_cancel"], answers);
    }

    [Fact]
    public void Escape_asks_before_it_ends_the_game()
    {
        using var player = new Player();
        // The menu stands open.
        player.Press(Key.Escape);
        player.SeeNot("离开");
        player.Press(Key.Escape);
        player.Picture("quit");
        player.Press(Key.Escape);
        player.SeeNot("离开");
        player.Press(Key.Escape);
        player.Tap("离开");
        Assert.True(player.App.HasQuit);
    }

    [Fact]
    public void The_calendar_shows_the_day_its_star_and_birthdays()
    {
        using var player = new Player();
        var time = GameManager.game._time;
        var lodger = GameManager.game.Apartment.GetAllLiveInLodgers().First().LodgerConfig;
        time.AddMonth(lodger.birth[0] - 1 - time.Month);
        time.AddDay(lodger.birth[1] - 1 - time.Day);
        player.TapAt(InView.MiddleOf(player.App.Root.First<DayCard>()!));
        player.Wait(0.5f);
        player.See($"{lodger.birth[1]}日");
        player.See(lodger.Name);
        player.Picture("calendar");
        time.AddDay(1);
        EventController.Invoke(EnumEvent.OnDateChange);
        player.Wait(0.1f);
        player.SeeNot(lodger.Name);
        player.NoErrors();
    }

    [Fact]
    public void Night_falls_once()
    {
        using var player = new Player();
        GameManager.game.FinishTutorial(EnumTutorial.Rest);
        player.Wait(0.1f);
        int nights = 0;
        EventController.Register(EnumEvent.OnDayNightChangeFinish, () => nights++);
        GameManager.game.ChangeWeather("2");
        player.Until(() => GameManager.game._time.IsNight, 3600, "the night");
        player.Wait(1.2f);
        player.Picture("night-falls");
        player.Wait(5);
        Assert.Equal(1, nights);
        Assert.Null(UIDayNightChange.Shown);
        Assert.Equal(["bgm-night", "weather-smallrain"], player.App.Sounds.Playing.Where(s => s.Loop).Select(s => s.Name).Order());

        // Whoever reads is not disturbed.
        player.Tap("背包");
        UIDayNightChange.Begins();
        Assert.Null(UIDayNightChange.Shown);
        Assert.Equal(2, nights);
        player.CloseAll();

        // Morning comes while nobody looks.
        player.App.SetFocus(false);
        player.WaitHours(0.35f);
        player.App.SetFocus(true);
        player.Wait(5);
        Assert.StartsWith("bgm-day", player.App.Sounds.Playing.Single(s => s.IsMusic).Name);
    }

    [Fact]
    public void Tasks_about_the_rooms_lead_to_the_lowest_corridor()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowStorey(1);
        player.Wait(0.5f);
        TaskWayTests.Follow(player, 105);
        player.Wait(0.5f);
        player.See("101");
    }

    [Theory]
    [InlineData(1, "", true, EnumArea.Hall, "")]
    [InlineData(9, "", true, EnumArea.WorldMap, "")]
    [InlineData(104, "", false, EnumArea.Hall, "")]
    [InlineData(301, "A15", true, EnumArea.WorldMap, "")]
    [InlineData(301, "A16", false, EnumArea.Hall, "")]
    [InlineData(120, "", false, EnumArea.Hall, "请先解锁车站")]
    [InlineData(211, "", true, EnumArea.Hall, "先解锁工坊吧")]
    [InlineData(216, "", true, EnumArea.WorldMap, "请先解锁探险营地")]
    public void Tasks_lead_to_their_places_or_say_what_is_missing(int code, string target, bool goes, EnumArea area, string says)
    {
        using var player = new Player(empty: true);
        GameManager.game.ResetTutorial("");
        Assert.Equal(goes, StaticData.DoJump(code, target));
        player.Wait(0.5f);
        Assert.Equal(area, GameRenderManager.Instance.CurrentArea!.Area);
        if (says != "") player.See(says);
    }
}
