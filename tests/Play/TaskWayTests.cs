using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class TaskWayTests
{
    /// <summary>Not to the shop, as long as there is something in the bag.</summary>
    [Theory, InlineData("送出4份礼物", UIType.SendBox), InlineData("读完2个住客故事", UIType.LodgerDetail)]
    public void A_task_leads_to_where_it_can_be_done_with_what_there_is(string task, UIType panel)
    {
        using var player = new Player();
        player.Tap("活动");
        player.Tap("前七天，慢慢来");
        var week = UINewbieTask.Shown!;
        UIArchiveItem? item = null;
        for (int day = 1; item == null; day++)
        {
            player.Tap($"第{day}天");
            item = week.All<UIArchiveItem>().FirstOrDefault(i => i.All<Element>().Any(part => part.Says == task));
        }
        player.TapAt(InView.MiddleOf(item.All<Button>().First()));
        player.Wait(1);
        Assert.NotNull(UIManager.GetActiveUI(panel));
        player.NoErrors();
    }

    [Fact]
    public void Whom_the_hand_points_at_can_be_touched_behind_the_desk()
    {
        using var player = new Player();
        var who = People.All.First(f => f._data is AgentLodgerData { IsFreeHint: true, _areaCurrent: EnumArea.Hall, _checked: true });
        bool desk = false;
        who.Parent!.Add(new TapArea { Position = who.Position, Size = new(4, 4), Depth = -15, Tapped = () => desk = true });
        GameRenderManager.Instance.ResetCamera(who.Position.X);
        EventController.Invoke(EnumEvent.OnTutorialQuestHint, "person-" + who._data.template);
        player.Step();
        player.TapAt(App.Current.World.Camera.ToScreen(who.Position + new Vector2(0, 1)));
        player.Wait(0.3f);
        Assert.Equal((false, true), (desk, UILodgerBubble.Shown != null));
    }

    [Fact]
    public void All_that_the_first_week_has_ready_is_taken_with_one_touch()
    {
        using var player = new Player();
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M1101", 10));
        player.Tap("活动");
        player.Tap("前七天，慢慢来");
        player.Tap("全部领取");
        player.Wait(0.5f);
        while (player.Texts().Contains("收下")) { player.Tap("收下"); player.Wait(0.5f); }
        player.Picture("task-week");
        Assert.DoesNotContain(UINewbieTask.Shown!.All<Control>(), c => c.Dot);
        player.NoErrors();
    }
}
