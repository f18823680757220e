using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class UiPanelTests
{
    /// <summary>Looks at what he has won.</summary>
    static void Win(Player player, UIType panel, string picture, string what)
    {
        UIManager.Show(panel, CanvasLayer.Top, what);
        player.Wait(1);
        player.Picture(picture);
        player.CloseAll();
        Assert.Null(UIManager.GetActiveUI(panel));
    }

    [Fact]
    public void Panels_that_tell_something()
    {
        using var player = new Player();
        var tables = ConfigManager.Instance;
        player.Tap("任务");
        player.Tap("help");
        Assert.NotNull(UITips.Shown);
        player.Picture("tips");
        player.Tap("help");
        player.Picture("help-text");
        player.CloseAll();
        GameRenderManager.Instance.ShowRoom(GameManager.game.Apartment.GetRoomData(0)!);
        player.Wait(0.5f);
        player.Tap("布置房间");
        player.Tap("help");
        player.Picture("help-pictures");
        player.CloseAll();
        Win(player, UIType.RewardSpecial, "prize-theme", tables._cfgThemes[3].id);
        Win(player, UIType.RewardSpecial, "prize-costume", tables._cfgLodgerDLC[0].id);
        Win(player, UIType.GetItem, "prize-piece", tables._cfgCollections[0].id);
        player.NoErrors();
    }

    [Fact]
    public void Panels_have_a_question_mark_that_explains_them()
    {
        using var player = new Player();
        foreach (var button in new[] { "任务", "help", "help" }) player.Tap(button);
        player.See("公寓经验只从");
        player.Tap("每天的小事");
        player.See("每天最多有十件小事");
        player.Picture("help-more");
        player.CloseAll();
        foreach (var panel in ConfigManager.Instance._cfgHelpTexts.SelectMany(h => h.panels).Distinct().Select(Enum.Parse<UIType>).Where(UIManager.Has))
        {
            var made = UIManager.GetUI(panel)!;
            made.SetCanvas(CanvasLayer.Top);
            made.Active = true;
            Assert.Single(made.All<Round>(inactive: true), r => r.Name == "help");
            made.Active = false;
        }
    }

    [Fact]
    public void A_level_tells_what_it_brings_and_leads_there()
    {
        using var player = new Player();
        player.Tap("任务");
        var levels = InView.MiddleOf(UILevel.Shown!.First<UILevelItem>()!.Above<Scroll>()!);
        foreach (var (level, way) in new[] { (5, 440), (10, -300) })
        {
            player.Drag(levels - new Vector2(way, 0), levels + new Vector2(way, 0));
            player.Wait(1);
            player.Tap($"{level}级");
            player.Picture($"level-{level}-rewards");
        }
        player.Tap("大厅左翼");
        Assert.Equal(EnumArea.Hall, GameRenderManager.Instance.CurrentAreaType);
        Assert.Equal(12.5f, player.App.World.Camera.Position.X, 0.1f);
        player.NoErrors();
    }

    [Fact]
    public void A_bench_leads_to_the_lodgers_and_they_lead_away_from_it()
    {
        using var player = new Player();
        player.Own(me => me.Send("MISSION_ACCEPTED_ADD", new MissionData { key = "a", mid = "MS012", id1 = "L004", st = MissionData.Active, stats = { ["S"] = 0 } }));
        player.Tap("心愿");
        player.Tap("前往");
        player.Wait(0.5f);
        player.Picture("compose-detail");
        player.Tap("看看住客");
        player.Wait(0.5f);
        player.Picture("lodger-material");
        player.Tap("罗大碗");
        player.See("住客档案");
        player.Press(Key.Escape);
        player.Tap("locate");
        player.Wait(0.5f);
        Assert.Null(UIManager.GetActiveUI(UIType.LodgerMaterialViewAll));
        Assert.Null(UIComposeFacilityDetail.Shown);
        UILodgerMaterialView.Show("MT101");
        player.Wait(0.5f);
        player.See("没有合适的住客");
        player.NoErrors();
    }

    [Fact]
    public void A_story_goes_on_after_its_picture()
    {
        using var player = new Player();
        int seen = 0;
        UIStoryCard.Show(("pictures/M01", () => seen++, "很久以前"));
        player.Wait(0.5f);
        player.Picture("story-card");
        player.Tap("继续");
        player.Wait(0.5f);
        UIStoryCard.Show(("pictures/M02", null, ""));
        player.Wait(0.5f);
        player.SeeNot("很久以前");
        player.Press(Key.Escape);
        player.Wait(0.5f);
        Assert.Equal(1, seen);
        player.NoErrors();
    }

    [Fact]
    public void A_wait_ends_at_its_limit_and_tells_of_it()
    {
        using var player = new Player();
        int over = 0;
        UIWaiting.Show("广告请求中…", 5, () => over++);
        player.Wait(2);
        player.Picture("waiting");
        UIWaiting.Dismiss();
        player.Wait(5);
        Assert.Equal(0, over);
        UIWaiting.Show("广告请求中…", 5, () => over++);
        player.Wait(4.9f);
        Assert.Equal(0, over);
        player.Wait(0.3f);
        Assert.Equal(1, over);
        Assert.Null(UIWaiting.Shown);
    }
}
