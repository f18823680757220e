using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class TaskWayTests
{
    /// <summary>A task lies before him, and he touches 前往.</summary>
    internal static void Follow(Player player, CfgAchive task)
    {
        var row = new UIArchiveItem().Box(60, 800, 960, 0);
        player.App.Canvas(CanvasLayer.Message).Add(row);
        row.Show(task);
        player.Step();
        player.TapAt(InView.MiddleOf(row.First<Button>()!));
        row.Destroy();
    }

    /// <summary>The same with any task that has this way.</summary>
    internal static void Follow(Player player, int way) => Follow(player, ConfigManager.Instance._cfgAchives.First(task =>
        ConfigManager.Instance.GetCfgAchiveStat(task.stat)?.jump == way && GameManager.selfGame._achive.GetAchiveStatus(task.Id, task.Type) < AchiveStatus.FINISHED));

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
        // The list of events, which it was opened from, lies over it no more.
        Assert.Equal([panel], UIManager.GetAllActiveUI().Where(p => p.GetCanvas == CanvasLayer.Top).Select(p => p._type));
        player.NoErrors();
    }

    [Fact]
    public void Who_is_asked_for_a_level_finds_out_what_leads_there()
    {
        using var player = new Player(empty: true);
        player.Tap("活动");
        player.Tap("前七天，慢慢来");
        var task = UINewbieTask.Shown!.All<UIArchiveItem>().First(i => i.Task!.Desc.StartsWith("公寓升到"));
        player.TapAt(InView.MiddleOf(task.All<Button>().First()));
        player.Wait(1);
        Assert.NotNull(UILevel.Shown);
        Assert.Null(UINewbieTask.Shown);
        player.NoErrors();
    }

    [Fact]
    public void Flowers_are_looked_for_where_some_still_bloom()
    {
        using var player = new Player();
        foreach (var hall in ConfigManager.Instance._cfgPickPoints.Where(p => p.areaId == EnumArea.Hall)) GameManager.network.PickGet(hall.id, false, () => { });
        player.Wait(3);
        Follow(player, Picking());
        player.Wait(0.6f);
        Assert.NotEqual(EnumArea.Hall, GameRenderManager.Instance.CurrentAreaType);
        Assert.NotNull(player.App.World.First<Hand>());
        player.NoErrors();
    }

    /// <summary>At the fair, and at the door to his friends.</summary>
    [Theory, InlineData("TK06015", EnumArea.Playground, UIType.SmallGameList), InlineData("TK01025", EnumArea.Visit, UIType.VisitStart)]
    public void Who_is_at_the_right_place_already_is_shown_what_to_touch_there(string task, EnumArea place, UIType panel)
    {
        using var player = new Player();
        player.Own(me => me.Get<Switches>().Unlock((Opens.Place, Opens.Station)));
        GameRenderManager.Instance.ShowArea(place);
        player.Wait(1);
        Follow(player, ConfigManager.Instance.GetCfgAchive(task)!);
        player.Wait(0.6f);
        player.TapAt(player.App.World.Camera.ToScreen(player.App.World.First<Hand>()!.Parent!.WorldPosition));
        player.Wait(0.6f);
        Assert.NotNull(UIManager.GetActiveUI(panel));
        player.NoErrors();
    }

    /// <summary>Flowers step out before what is put on their place.</summary>
    [Fact]
    public void The_hand_points_at_a_flower_where_it_stands_now()
    {
        using var player = new Player();
        foreach (var flower in player.App.World.All<PickFlower>()) flower.Position.Y -= 2;
        int petals = GameManager.game.GetCurrency(Coins.SunPetals);
        Follow(player, Picking());
        player.Wait(0.6f);
        player.TapAt(player.App.World.Camera.ToScreen(player.App.World.First<Hand>()!.Parent!.WorldPosition));
        player.Wait(1);
        Assert.True(GameManager.game.GetCurrency(Coins.SunPetals) > petals);
        player.NoErrors();
    }

    [Fact]
    public void Who_is_sent_to_empty_shelves_is_told_when_to_come_again()
    {
        using var player = new Player();
        GoShopping();
        Assert.Contains(UIStoreGift.Shown!.All<Hand>(), h => h.Alpha == 1);
        player.SeeNot("买不到");
        while (GameManager.game._shop.GetShopGoods("S021")!.Exists(g => g.Avaliable))
        {
            player.Tap("全选");
            player.Tap("购买");
            player.Tap("购买");
            player.Wait(1);
        }
        player.CloseAll();
        GoShopping();
        player.See("买不到合适的");
        player.NoErrors();

        // With a present in his bag he would be led to somebody.
        void GoShopping()
        {
            player.Own(me => { foreach (var gift in GameManager.selfGame._bag.GetTypeProps(PropType.Gift)) me.Get<Lamplight.Server.Bag>().Take(gift.itemType, gift.itemNum); });
            Follow(player, 209);
            player.Wait(0.8f);
        }
    }

    [Fact]
    public void A_task_leads_past_those_who_have_done_all_of_it()
    {
        using var player = new Player();
        var tables = ConfigManager.Instance;
        var (told, grown) = (GameManager.game.Apartment.GetAllLiveInLodgers().First(), GameManager.game.Apartment._clerks.Values.MaxBy(c => c.Power)!.gID);
        player.Own(me =>
        {
            me.Get<Switches>().Unlock(tables._cfgFoods.Where(f => f.foodType == 1).Select(f => (Opens.Dish, f.recipeId)));
            var clerk = me.Get<Clerks>().Find(grown)!;
            clerk.lv = tables.GetClerkLimit(clerk.slv);
        });
        player.Again();

        GameManager.game.Apartment._unlockStories.AddRange(tables._cfgLodgerStoryProperties.Where(s => s.lodger == told.template).Select(s => new StoryData { sid = s.storyId }));
        Go("S2009");
        Assert.NotNull(UILodgerDetail.Shown);
        player.SeeNot(told.LodgerConfig.Job);
        Go("S6104");
        Assert.NotEqual(grown, UIClerkDetail.Shown!.Clerk);
        Go("S2204");
        Assert.Contains(UICookServe.Shown!.All<Hand>(), h => h.Alpha == 1);
        player.Picture("task-dish");
        GameManager.game._wishTasks.Add(new() { lid = told.template, wid = "TW1001", st = WishTaskData.Open });
        Go("S6506");
        Assert.NotEmpty(UIWish.Shown!.All<UIWishItem>());
        player.NoErrors();

        void Go(string counter)
        {
            player.CloseAll();
            Follow(player, tables._cfgAchives.FindLast(t => t.stat == counter)!);
            player.Wait(0.8f);
        }
    }

    /// <summary>Of two who ask for a room one is looked for; another has not come yet.</summary>
    [Fact]
    public void Who_looks_for_somebody_is_asked_to_invite_him_and_nobody_else()
    {
        using var player = new Player();
        GameManager.network.CustomMessageHandle("""{"event":"LEASE_ALL_INFO","data":{"generalLodgersInfo":["L013","L016"],"specialLodgersInfo":["L014"]}}""");
        Follow(player, ConfigManager.Instance.GetCfgAchive("TK10011")!);
        player.Wait(0.8f);
        Assert.Equal("邀请何必问", UILeaseInformation.Shown!.All<Hand>().Single(h => h.Alpha == 1).Target!.Says);
        player.CloseAll();
        Follow(player, ConfigManager.Instance.GetCfgAchive("TK10023")!);
        player.Wait(0.8f);
        player.See("乔上楼");
        Assert.DoesNotContain(UILeaseInformation.Shown!.All<Hand>(), h => h.Alpha == 1);
        player.NoErrors();
    }

    [Fact]
    public void Who_comes_again_of_his_own_accord_is_led_to_nothing_any_more()
    {
        using var player = new Player();
        GameManager.network.CustomMessageHandle("""{"event":"LEASE_ALL_INFO","data":{"generalLodgersInfo":["L013"],"specialLodgersInfo":[]}}""");
        foreach (var (panel, way) in new[] { (UIType.LeaseInformation, 201), (UIType.StoreGift, 209), (UIType.StoreSeed, 208) })
        {
            StaticData.DoJump(way);
            player.Wait(0.8f);
            Assert.Single(UIManager.GetActiveUI(panel)!.All<Hand>());
            player.CloseAll();
            UIManager.Show(panel, CanvasLayer.Top);
            player.Wait(0.8f);
            Assert.Empty(UIManager.GetActiveUI(panel)!.All<Hand>());
            player.CloseAll();
        }
    }

    [Fact]
    public void Who_needs_more_lodgers_is_asked_to_invite_one_who_would_come()
    {
        using var player = new Player();
        var (tables, house) = (ConfigManager.Instance, GameManager.game.Apartment);
        var all = tables._cfgLodgers.Where(l => !house.LodgerExist(l.id)).ToLookup(l => house.CanInvite(l));
        var (picky, ready) = (all[false].MinBy(l => l.index)!, all[true].MaxBy(l => l.index)!);
        GameManager.network.CustomMessageHandle($$$"""{"event":"LEASE_ALL_INFO","data":{"generalLodgersInfo":["{{{ready.id}}}","{{{picky.id}}}"],"specialLodgersInfo":[]}}""");
        Assert.Equal(picky, house.GetCandidates()[0]);
        Follow(player, tables.GetCfgAchive("TK02082")!);
        player.Wait(0.8f);
        Assert.Equal("邀请" + ready.Name, UILeaseInformation.Shown!.All<Hand>().Single(h => h.Alpha == 1).Target!.Says);
    }

    /// <summary>For a dish of which nobody has heard, a fish whose pond has not been found, and an outing that nobody can arrange yet.</summary>
    [Theory, InlineData("TK10016", "种子店升级"), InlineData("TK10009", "倒流河还没找到，它在银桦林那边"), InlineData("TK10022", "活动台升到4级，才有「数星星」")]
    public void A_task_leads_to_what_brings_the_thing_that_is_missing_for_it(string task, string words)
    {
        using var player = new Player();
        Follow(player, ConfigManager.Instance.GetCfgAchive(task)!);
        player.Wait(0.8f);
        player.See(words);
        player.NoErrors();
    }

    /// <summary>In a new house many places are still closed.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Every_way_of_the_tables_ends_in_sight_of_something_and_never_behind_a_closed_door(bool empty)
    {
        using var player = new Player(empty: empty);
        if (empty) player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M17", player.Server.Tables.GetCfgApartmentLevel(9)!.expTotal));
        var tables = ConfigManager.Instance;
        foreach (var row in tables._cfgAchives.Where(IsAhead).DistinctBy(t => (t.stat[^3..], t.statParam)))
            Go($"{row.Id} {row.Desc}", () => Follow(player, row));
        foreach (var level in tables._cfgApartmentLevel)
            foreach (var (opened, way) in level.unlock.Zip(level.jump)) Go($"{opened} of level {level.lv}", () => StaticData.DoJump(way, opened));

        // The panel of the tasks leads from all but itself.
        bool IsAhead(CfgAchive t) => tables.GetCfgAchiveStat(t.stat) is { jump: > 0 and not 124 } && GameManager.selfGame._achive.GetAchiveStatus(t.Id, (AchiveType)int.Parse(t.achvType)) != AchiveStatus.FINISHED;

        void Go(string what, Action go)
        {
            player.CloseAll();
            GameRenderManager.Instance.ShowArea(EnumArea.Hall);
            EventController.Invoke(EnumEvent.OnTutorialQuestHint, "");
            while (Shown<Toast>().Count > 0) player.Step(0.1f);
            GameRenderManager.Instance.ResetCamera(0);
            go();
            player.Wait(0.6f);
            var place = GameRenderManager.Instance.CurrentAreaType;
            Assert.False(Unlocks.IsClosed(place), $"{what} leads into {place}, which is closed");
            var hand = player.App.World.First<Hand>();
            var at = hand == null ? default : player.App.World.Camera.ToScreen(hand.Parent!.WorldPosition);
            Assert.True(hand == null || View.Seen.Contains(at.X, at.Y), $"{what} points at something out of sight in {place}");
            Assert.True(hand == null || player.App.HitTest(at) != null || player.App.World.TapAt(at) != null, $"{what} points beside what it means in {place}");
            Assert.True(Shown<Hand>().All(h => h.Alpha == 1), $"{what} points at something that is scrolled away");
            Assert.True(hand != null || place != EnumArea.Hall || player.App.World.Camera.Position.X > 0 || UIManager.GetActiveUINum(CanvasLayer.Top, CanvasLayer.Message) > 0 || Shown<Toast>().Count > 0, $"{what} leads nowhere");
        }

        List<T> Shown<T>() where T : Element => [.. Enum.GetValues<CanvasLayer>().SelectMany(canvas => player.App.Canvas(canvas).All<T>())];
    }

    /// <param name="camp">The camp is open, and a team has been out.</param>
    [Theory, InlineData("S7512", EnumArea.WorldMap), InlineData("S7229", EnumArea.Station), InlineData("S1508", EnumArea.WorldMap), InlineData("S4201", EnumArea.Hall)]
    [InlineData("S7229", EnumArea.WorldMap, false), InlineData("S4403", EnumArea.WorldMap, false), InlineData("S4101", EnumArea.WorldMap, false)]
    public void A_task_for_what_can_be_opened_by_now_leads_to_where_it_opens(string counter, EnumArea area, bool camp = true)
    {
        using var player = new Player(empty: true);
        var tables = player.Server.Tables;
        player.Own(me =>
        {
            me.Get<Lamplight.Server.Purse>().Add("M17", tables.GetCfgApartmentLevel(11)!.expTotal);
            me.Get<Lamplight.Server.Purse>().Add("M1", 20000);
            if (camp) me.Get<Switches>().Unlock(("S2", "A12"));
        });
        player.Tap("悬赏");
        if (!camp) GameManager.selfGame.ResetTutorial(new string('1', (int)EnumTutorial.Rest));
        player.Wait(1);
        Follow(player, ConfigManager.Instance._cfgAchives.Find(t => t.stat == counter)!);
        player.Wait(0.8f);
        Assert.Null(UIDayTask.Shown);
        Assert.Equal(area, GameRenderManager.Instance.CurrentAreaType);
        player.Picture("task-closed-" + counter);
        player.TapAt(player.App.World.Camera.ToScreen(player.App.World.First<Hand>()!.Parent!.WorldPosition));
        player.Wait(0.3f);
        Assert.NotNull(UIAreaUnlock.Shown);
    }

    [Fact]
    public void Of_the_tasks_of_the_day_the_bar_shows_one_that_can_be_done_now()
    {
        using var player = new Player();
        var garden = GameManager.selfGame._plantData.All(PlantData.Beds);
        var food = GameManager.selfGame._bag.GetTypeProps(PropType.Fertilizer);
        player.Own(me =>
        {
            var bag = me.Get<Lamplight.Server.Bag>();
            bag.Add("SD0003", 50);
            foreach (var left in food) bag.Take(left.itemType, left.itemNum);
        });
        GameManager.network.PlantGetProduct(PlantData.Beds, [.. garden.Where(p => p.IsRipe).Select(p => p.pos)]);
        player.Wait(0.5f);
        foreach (var bed in garden.Where(p => p.sid == "").ToList()) GameManager.network.PlantAddSeed(bed, "SD0003");
        player.Wait(2.5f);
        // To sow, to harvest, to pick flowers and to feed clerks is left.
        foreach (var task in ConfigManager.Instance._cfgAchives.Where(t => t.Type == AchiveType.DailyTask))
            GameManager.network.CustomMessageHandle($$$"""{"event":"ACHV_STATUS","data":{"achvId":"{{{task.Id}}}","status":{{{(task.Id is "TK06004" or "TK06005" or "TK06010" or "TK06012" ? 0 : 2)}}}}}""");
        player.Wait(0.5f);
        Assert.Equal("TK06010", UIApartment.Shown!.First<QuestHint>()!.Task!.Id);
        foreach (var flower in ConfigManager.Instance._cfgPickPoints) GameManager.network.PickGet(flower.id, false, () => { });
        player.Wait(3);
        Assert.Equal("TK06012", UIApartment.Shown!.First<QuestHint>()!.Task!.Id);
    }

    [Fact]
    public void What_nobody_can_do_now_leaves_the_bar_as_soon_as_there_is_something_else_to_do()
    {
        using var player = new Player();
        foreach (var task in ConfigManager.Instance._cfgAchives.Where(t => t.Type == AchiveType.DailyTask))
            GameManager.network.CustomMessageHandle($$$"""{"event":"ACHV_STATUS","data":{"achvId":"{{{task.Id}}}","status":{{{(task.Id is "TK06010" or "TK06019" ? 0 : 2)}}}}}""");
        foreach (var flower in ConfigManager.Instance._cfgPickPoints) GameManager.network.PickGet(flower.id, false, () => { });
        player.Wait(3);
        Assert.Equal("TK06010", UIApartment.Shown!.First<QuestHint>()!.Task!.Id);
        player.Own(me => me.Get<Intruders>().Let("BN101"));
        player.Wait(2);
        Assert.Equal("TK06019", UIApartment.Shown!.First<QuestHint>()!.Task!.Id);
    }

    /// <summary>The cats' house opens with the sixth level.</summary>
    [Theory, InlineData(5, "TK04025"), InlineData(6, "TK04023")]
    public void The_bar_passes_over_guided_tasks_for_which_the_house_is_too_small(int level, string task)
    {
        using var player = new Player(empty: true);
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M17", player.Server.Tables.GetCfgApartmentLevel(level)!.expTotal));
        for (int chapter = 1; chapter <= 6; chapter++) GameManager.network.CustomMessageHandle($$$"""{"event":"ACHV_PACK_STATUS","data":{"pack":"GTask0{{{chapter}}}","status":{{{(int)AchivePackStatus.REWARDED}}}}}""");
        foreach (var row in ConfigManager.Instance._cfgQuestGroups.Find(g => g.id == "GTask07")!.tasks)
            GameManager.network.CustomMessageHandle($$$"""{"event":"ACHV_STATUS","data":{"achvId":"{{{row}}}","status":0}}""");
        player.Wait(0.5f);
        Assert.Equal(task, UIApartment.Shown!.First<QuestHint>()!.Task!.Id);
    }

    [Fact]
    public void Nobody_is_shown_a_flower_that_opens_at_another_hour()
    {
        using var player = new Player();
        Follow(player, Picking(Coins.MoonPetals));
        player.Wait(0.5f);
        player.See("月光花天黑以后才开");
        Assert.Null(player.App.World.First<Hand>());
    }

    static CfgAchive Picking(string petals = "") => ConfigManager.Instance._cfgAchives.Find(t => t.Desc.StartsWith("捡") && t.statParam == petals)!;

    [Fact]
    public void Whoever_has_been_told_what_a_door_lacks_needs_no_hand_there()
    {
        using var player = new Player(empty: true);
        player.Tap("任务");
        player.Tap("探险营地");
        player.Wait(0.5f);
        player.TapAt(player.App.World.Camera.ToScreen(player.App.World.First<Hand>()!.Parent!.WorldPosition));
        player.See("1/2");
        Assert.Null(player.App.World.First<Hand>());
    }

    [Fact]
    public void Whom_the_hand_points_at_can_be_touched_behind_the_desk_and_under_a_sign()
    {
        using var player = new Player();
        var who = People.All.First(f => f._data is AgentLodgerData { IsFreeHint: true, _areaCurrent: EnumArea.Hall, _checked: true });
        bool desk = false;
        who.Parent!.Add(new TapArea { Position = who.Position, Size = new(4, 4), Depth = -15, Tapped = () => desk = true });
        who.Parent.Add(new Board { new Pressable { Tapped = () => desk = true }.Box(-200, -200, 400, 400) }.At(who.Position.X, who.Position.Y));
        GameRenderManager.Instance.ResetCamera(who.Position.X);
        EventController.Invoke(EnumEvent.OnTutorialQuestHint, "person-" + who._data.template);
        player.Step();
        player.TapAt(App.Current.World.Camera.ToScreen(player.App.World.First<Hand>()!.Parent!.WorldPosition));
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
        while (player.Texts().Contains("收下")) { player.Tap("收下"); player.Wait(0.5f); }
        player.Picture("task-week");
        Assert.DoesNotContain(UINewbieTask.Shown!.All<Control>(), c => c.Dot);
        player.NoErrors();
    }
}
