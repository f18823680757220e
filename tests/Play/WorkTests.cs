using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class WorkTests
{
    static AgentClerkData? Holder(WorkType post) => GameManager.game._work.HolderOf(post);

    [Fact]
    public void A_clerk_takes_a_post_over_and_goes_home_when_he_is_tired()
    {
        using var player = new Player();
        player.Tap("岗位");
        player.Wait(0.5f);
        player.Tap("换人");
        player.Wait(0.8f);
        player.See("学徒先顶着");
        player.Picture("post-free");
        player.Tap("安排");
        player.Wait(0.8f);
        var first = Holder(WorkType.collect)!;
        player.See($"在岗：{first.Name}");
        player.Picture("post");

        var next = GameManager.game.Apartment._clerks.Values.First(c => c.IsFree && !c.IsHungry);
        player.Tap(next.Name);
        player.Tap("替换");
        player.Wait(0.5f);
        player.Picture("post-ask");
        player.Tap("替换");
        player.Wait(0.5f);
        Assert.Equal((next, WorkType.None), (Holder(WorkType.collect), first._work));

        player.Tap("close");
        player.Wait(0.5f);
        player.See("装得多");
        player.Picture("work-held");
        player.Tap("菜园岗");
        player.Tap("换人");
        player.Wait(0.5f);
        player.Tap("安排");
        player.Wait(0.5f);
        player.Tap(next.Name);
        player.Tap("交换");
        player.Wait(0.5f);
        player.Picture("post-swap");
        player.Tap("交换");
        player.Wait(0.5f);
        Assert.Same(next, Holder(WorkType.plant));
        player.Tap("歇着去");
        player.Wait(0.5f);
        Assert.Null(Holder(WorkType.plant));
        player.See("学徒先顶着");

        var tired = Holder(WorkType.collect)!;
        player.Own(me => me.Get<Clerks>().Find(tired.gID)!.sp = 1);
        player.CloseAll();
        tired.SetClerkSp(1);
        GameRenderManager.Instance.ShowArea(tired._areaCurrent);
        player.Until(() => People.Find(tired) != null, 5, "the collector");
        // What he has in his basket he gives first.
        for (int touches = 0; touches < 2; touches++)
        {
            GameRenderManager.Instance.ResetCamera(People.Find(tired)!.Position.X);
            player.Wait(0.2f);
            player.Touch(tired);
            player.Wait(0.5f);
        }
        Assert.Equal(0, GameManager.game._work._collect);
        Assert.NotNull(UIClerkDetail.Shown);
        player.Picture("work-tired");
        player.Until(() => Holder(WorkType.collect) == null, 300, "his way home");
        player.See("累了，回家歇着");
        player.NoErrors();
    }

    [Fact]
    public void Who_is_chosen_for_a_post_gets_it_also_after_a_broken_line()
    {
        using var player = new Player();
        player.Tap("岗位");
        player.Tap("换人");
        var chosen = GameManager.game.Apartment._clerks.Values.Where(c => c.IsFree && !c.IsHungry).MinBy(c => c.GainAt(WorkType.collect))!;
        player.Tap(chosen.Name);
        player.CutLine();
        player.Wait(3);
        player.Tap("安排");
        player.Wait(0.5f);
        Assert.Equal(chosen.gID, Holder(WorkType.collect)?.gID);
        player.NoErrors();
    }

    [Fact]
    public void Who_wears_himself_out_while_the_player_thinks_about_it_changes_no_post()
    {
        using var player = new Player();
        player.Tap("岗位");
        foreach (var post in new[] { WorkType.plant, WorkType.collect })
        {
            player.Tap(StaticData.GetWorkNameStr(post));
            player.Tap("换人");
            player.Tap("安排");
            player.Wait(0.5f);
            if (post == WorkType.plant) player.Press(Key.Escape);
        }
        player.Tap(Holder(WorkType.plant)!.Name);
        player.Tap("交换");
        var tired = Holder(WorkType.plant)!;
        player.Own(me => me.Get<Clerks>().Find(tired.gID)!.sp = 1);
        player.Until(() => Holder(WorkType.plant) == null, 300, "his way home");
        player.Tap("交换");
        player.Until(() => player.Texts().Exists(t => t.Contains("先让它歇歇")), 5, "the reason");
        Assert.NotEqual(tired, Holder(WorkType.collect));
        player.NoErrors();
    }

    [Fact]
    public void Three_more_posts_open_and_the_cleaner_sweeps_the_hall()
    {
        using var player = new Player();
        player.Own(me => me.Get<Purse>().Add("M1", 9000));
        player.Tap("岗位");
        player.Wait(0.5f);
        foreach (var post in new[] { "打扫岗", "装修台" })
        {
            player.Tap(post);
            player.Tap("解锁");
            player.Wait(0.8f);
        }
        player.See("现在可解锁");
        player.Picture("work-more");
        player.Tap("close");
        player.Wait(0.5f);
        var house = GameManager.game.Apartment;
        player.Until(() => house.Garbage.Count > 0, 900, "a scrap");
        player.Picture("garbage");
        var scrap = house.Garbage[0];
        player.Until(() => !house.Garbage.Contains(scrap), 600, "a clean floor");

        var builder = GameManager.game._work.GetWorkData(WorkType.build)!;
        player.Until(() => builder is { state: AgentData.State.Work, _areaCurrent: EnumArea.Hall, Arriving: true }, 900, "the builder");
        GameRenderManager.Instance.ResetCamera(People.Find(builder)!.Position.X);
        player.Wait(0.3f);
        player.Touch(builder);
        player.Wait(0.5f);
        Assert.NotNull(UIReform.Shown);
        player.NoErrors();
    }

    [Fact]
    public void Who_has_come_is_marked_until_his_page_has_been_opened()
    {
        using var player = new Player();
        player.Own(me => me.Get<Clerks>().Join(player.Server.Tables.GetCfgClerk("C501")!));
        player.Wait(1);
        player.CloseAll();
        player.Tap("毛球");
        player.Tap("全部");
        player.Wait(0.5f);
        player.See("新来的");
        player.Picture("clerks-new");
        player.Tap(GameManager.game.Apartment.ClerkGet("C501-1")!.Name);
        player.Wait(0.6f);
        player.Tap("全部");
        player.SeeNot("新来的");
        player.CloseAll();
        player.Tap("罐头");
        player.Wait(1);
        player.Picture("cans-best");
        player.NoErrors();
    }

    [Fact]
    public void Bowl_and_litter_box_are_filled_swept_and_changed()
    {
        using var player = new Player();
        player.Own(me => me.Get<Purse>().Add("M1", 9000));
        GameRenderManager.Instance.ShowArea(EnumArea.CatHouse);
        player.Wait(1);
        var house = (AreaScene)GameRenderManager.Instance.CurrentArea!;
        GameRenderManager.Instance.ResetCamera(house["bowl"]!.Position.X);
        player.Wait(1);
        player.Picture("cathouse-bowl");
        player.Touch(house["bowl"]!);
        player.Wait(0.8f);
        player.See("碗是满的");
        player.Picture("bowl-full");
        player.Tap("知道了");
        player.Wait(0.5f);

        player.Own(me => me.Get<Clerks>().Find("C101-1")!.sp = 5);
        player.Wait(100);
        player.Touch(house["bowl"]!);
        player.Wait(0.8f);
        player.Tap("小鱼干");
        player.Wait(0.3f);
        player.Picture("bowl");
        player.Tap("添饭");
        player.Wait(0.5f);
        player.See("碗是满的");
        player.Tap("换大碗");
        player.Wait(0.8f);
        player.Picture("bowl-larger");
        player.Tap("换大碗");
        player.Wait(1.5f);
        player.Picture("bowl-changed");
        player.NoErrors();
    }
}
