using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class WishTreeTests
{
    /// <summary>Somebody whose tree is open, with seeds and room for wishes.</summary>
    static Player OnTheRoof()
    {
        var player = new Player();
        player.Own(me =>
        {
            me.Get<Switches>().Unlock(("S2", "A115"), ("S1", "M0007"));
            foreach (var seed in new[] { "W0001", "W0002", "W0003" }) me.Get<Bag>().Add(seed, 3);
        });
        GameRenderManager.Instance.ShowArea(EnumArea.Roof);
        player.Wait(0.3f);
        GameRenderManager.Instance.ResetCamera(17.4f);
        player.Wait(0.5f);
        return player;
    }

    static void Hang(Player player, string seed, int place, float below = 70)
    {
        var cell = player.App.Canvas(CanvasLayer.Top).All<UIProp>().First(c => c.Id == seed).ScreenRect;
        var bud = ((AreaRoof)GameRenderManager.Instance.CurrentArea!).Buds.ElementAt(place - 1);
        player.Drag(new(cell.MidX, cell.MidY), App.Current.World.Camera.ToScreen(bud.WorldPosition) + new Vector2(0, below));
        player.Wait(0.3f);
    }

    [Fact]
    public void A_seed_ripens_into_a_wish_that_is_granted()
    {
        using var player = OnTheRoof();
        player.Picture("tree");
        player.Tap("tree");
        player.Picture("tree-seeds");
        Hang(player, "W0001", 2);
        Hang(player, "W0003", 4);
        // Somewhere on the trunk will do as well.
        Hang(player, "W0002", 5, 260);
        player.Picture("tree-planted");
        player.See("心愿树:3/5");
        player.Tap("back");
        player.WaitHours(0.52f);
        player.Picture("tree-ripe");
        player.Tap("wish-2");
        player.Picture("tree-new");
        player.Wait(1.5f);
        var wish = Assert.Single(GameManager.game._wishTasks);
        player.Tap("心愿");
        player.Tap("天台的");
        player.Picture("wishes-roof");
        var needs = ConfigManager.Instance.GetCfgLodgerWish(wish.wid)!.require;
        player.Tap(ConfigManager.Instance.GetCfgProp(needs.Keys.First())!.Name);
        player.Picture("wish-detail");
        player.Tap("再等等");
        player.Tap("dustbin");
        player.Tap("放弃");
        player.See("放弃心愿");
        player.Picture("wish-give-up");
        player.Tap("再想想");
        player.Tap("dustbin");
        player.Own(me => { foreach (var (thing, count) in needs) me.Get<Bag>().Add(thing, count); });
        player.Until(() => GameManager.game.Apartment.LodgerGet(wish.lid)!.state == AgentData.State.Normal, 300, "a quiet moment");
        player.Tap("去实现");
        player.Wait(1);
        player.Picture("wish-give");
        var cell = player.App.Canvas(CanvasLayer.Top).All<UIProp>().First(c => c.Id == needs.Keys.First()).ScreenRect;
        var him = App.Current.World.Camera.ToScreen(People.Find(GameManager.game.Apartment.LodgerGet(wish.lid)!)!.Position + Vector2.UnitY);
        player.Drag(new(cell.MidX, cell.MidY), him + new Vector2(0, 70));
        player.Wait(1);
        player.Picture("wish-granted");
        Assert.Empty(GameManager.game._wishTasks);
        player.NoErrors();
    }

    [Fact]
    public void Ripe_wishes_are_picked_one_right_after_the_other()
    {
        using var player = OnTheRoof();
        player.Tap("tree");
        for (int place = 1; place <= 3; place++) Hang(player, "W0001", place);
        player.Tap("back");
        player.Step(1801);
        for (int place = 1; place <= 3; place++) player.Tap($"wish-{place}");
        Assert.Equal(3, GameManager.game._wishTasks.Count);
        player.NoErrors();
    }

    [Fact]
    public void Who_opens_the_tree_sees_it_blossom()
    {
        using var player = new Player(empty: true);
        player.Own(me =>
        {
            me.Get<Purse>().Add("M17", ConfigManager.Instance.GetCfgApartmentLevel(9)!.expTotal);
            me.Get<Purse>().Add("M1", 5000);
            me.Get<Switches>().Unlock(("S2", "A115"));
        });
        player.Wait(1);
        player.CloseAll();
        GameRenderManager.Instance.ShowArea(EnumArea.Roof);
        GameRenderManager.Instance.ResetCamera(17.4f);
        player.Wait(0.5f);
        player.Picture("tree-closed");
        player.Tap("tree");
        player.Tap("开放");
        player.Wait(1);
        player.See("心愿树:0/5");
        player.Picture("tree-open");
        player.Tap("sign");
        player.See("还没有心愿花籽");
        player.Picture("tree-no-seeds");
        float tree = player.App.World.Camera.Position.X;
        player.Drag(new(900, 1000), new(300, 1000));
        Assert.Equal(tree, player.App.World.Camera.Position.X);
        player.NoErrors();
    }

    [Fact]
    public void The_tree_grows_when_its_next_places_are_paid_for()
    {
        using var player = OnTheRoof();
        player.Tap("tree-up");
        player.Picture("tree-up");
        player.Tap("浇灌");
        player.Picture("tree-growing");
        player.Wait(1.5f);
        player.Picture("tree-grown");
        player.See("心愿树:0/7");
        player.NoErrors();
    }

    [Fact]
    public void After_a_meal_together_the_player_helps_somebody_to_find_words()
    {
        using var player = OnTheRoof();
        player.Own(me =>
        {
            foreach (var dish in ConfigManager.Instance._cfgFoods.Where(f => f.foodType == 2))
            {
                me.Get<Switches>().Unlock(("S8", dish.recipeId));
                foreach (var (thing, _) in dish.needItems) me.Get<Bag>().Add(thing, 50);
            }
        });
        // Who is ill or away does not come to a meal.
        string[] both = [.. GameManager.game.Apartment.GetAllLiveInLodgers().Where(l => l is { IsSick: false, state: not (AgentData.State.Travel or AgentData.State.Activity) }).Select(l => l.template).Take(2)];
        var wish = new WishTaskData
        {
            lid = both[0],
            tid = both[1],
            wid = ConfigManager.Instance._cfgLodgerWishes.First(w => w.taskType == EnumWishTaskType.FoodQuest).id,
            rid = ConfigManager.Instance._cfgFoods.First(f => f.foodType == CfgFood.ForGuests).recipeId,
            bms = 77,
            qn = 3,
        };
        player.Own(me =>
        {
            me.Get<WishTree>().Mine.wishes.Add(wish);
            me.Send("WISH_TASK_ADD", wish);
        });
        player.Wait(1.3f);
        player.Tap("心愿");
        player.Tap("天台的");
        player.Picture("wish-meal");
        player.Tap("去实现");
        player.Picture("wish-meal-detail");
        player.Tap("请他们吃");
        player.Wait(2);
        player.Picture("wish-meal-eats");
        player.Until(() => GameManager.game.Apartment.LodgerGet(wish.lid)!.IsHint == AgentData.HintType.LoveQuestions, 120, "the shy one");
        // Nothing has happened for a while: an offer has come.
        player.CloseAll();
        player.Tap("心愿");
        player.Tap("看看");
        player.Picture("shy");
        player.Touch(GameManager.game.Apartment.LodgerGet(wish.lid)!);
        player.Wait(0.5f);
        for (int taps = 0; taps < 200 && UILoveQuestions.Shown != null; taps++)
        {
            if (player.App.Canvas(CanvasLayer.Top).All<Lamplight.Game.Ui.Button>().FirstOrDefault() is { } answer)
            {
                player.Picture("quiz");
                player.TapAt(new(answer.ScreenRect.MidX, answer.ScreenRect.MidY));
            }
            else player.TapAt(new(270, 400));
            player.Wait(0.2f);
        }
        player.Wait(0.5f);
        player.Picture("quiz-over");
        Assert.Empty(GameManager.game._wishTasks);
        player.NoErrors();
    }

    /// <summary>A wish of two, as the server tells of it.</summary>
    static void Tell(Player player, string wid, int questions = 0)
    {
        var wish = new WishTaskData { lid = "L001", tid = "L004", wid = wid, bms = 77, qn = questions };
        player.Own(me => me.Send("WISH_TASK_ADD", wish));
        player.Wait(1.5f);
        player.Own(me => me.Send("WISH_TASK_STATUS", new WISH_TASK_STATUS_Data { key = "77", st = 1 }));
        player.Wait(0.5f);
    }

    [Fact]
    public void One_brings_the_other_a_present()
    {
        using var player = new Player();
        Tell(player, "TW2001");
        player.Picture("present-thanks");
        for (int i = 0; i < 3; i++) player.TapAt(new(270, 800));
        player.Wait(0.5f);
        var (lodger, other) = (GameManager.game.Apartment.LodgerGet("L001")!, GameManager.game.Apartment.LodgerGet("L004")!);
        Assert.Equal(AgentData.State.GiftSend, lodger.state);
        Assert.True(lodger.Locate());
        player.Wait(1);
        player.Picture("present-way");
        player.Until(() => lodger.state == AgentData.State.GiftChat, 55, "the meeting");
        Assert.True(lodger.Locate());
        player.Wait(1);
        player.Picture("present");
        player.Own(me =>
        {
            me.Send("LODGER_FAVOUR_WITH", new LODGER_FAVOUR_WITH_Data { lodgerId = "L001", target = "L004", favour = 25 });
            me.Send("WISH_TASK_DEL", new WISH_TASK_DEL_Data { key = "77", ret = 1 });
        });
        player.Wait(1);
        player.Picture("closer");
        player.NoErrors();
    }

    [Fact]
    public void How_a_meal_for_two_has_ended_is_told_when_the_player_has_time()
    {
        using var player = new Player();
        var wish = new WishTaskData { lid = "L001", tid = "L004", wid = "TW2101", rid = ConfigManager.Instance._cfgFoods.First(f => f.foodType == CfgFood.ForGuests).recipeId, bms = 77 };
        player.Own(me => me.Send("WISH_TASK_ADD", wish));
        player.Wait(1.5f);
        player.Tap("背包");
        player.Own(me => me.Send("WISH_TASK_DEL", new WISH_TASK_DEL_Data { key = "77", ret = 1 }));
        player.Wait(2);
        player.SeeNot(wish.Row.Finish);
        player.CloseAll();
        player.Wait(1.5f);
        player.See(wish.Row.Finish);
        player.NoErrors();
    }

    [Fact]
    public void The_player_reads_the_thanks_of_somebody_at_the_other_end_of_the_hall()
    {
        using var player = new Player();
        var lodger = GameManager.game.Apartment.GetAllLiveInLodgers().First(l => l is { _areaCurrent: EnumArea.Hall, Arriving: true });
        var wish = new WishTaskData { lid = lodger.template, wid = "TW1001", bms = 77 };
        float x = People.Find(lodger)!.Position.X;
        foreach (float at in new[] { x, x > 0 ? x - 15 : x + 15 })
        {
            GameRenderManager.Instance.ResetCamera(at);
            player.Own(me => me.Send("WISH_TASK_DEL", new WISH_TASK_DEL_Data { key = "77", ret = 1, wish = wish }));
            player.Wait(0.6f);
            Assert.Contains(player.App.World.All<Element>().Concat(player.App.Canvas(CanvasLayer.Top).All<Element>()), e => e.Says == wish.Row.Finish && e.ScreenRect.MidX is > 0 and < 1080);
        }
        player.NoErrors();
    }

    [Fact]
    public void Nobody_waits_for_somebody_who_has_been_called_away()
    {
        using var player = new Player();
        Tell(player, "TW2001");
        for (int i = 0; i < 3; i++) player.TapAt(new(270, 800));
        AgentLodgerData[] both = [GameManager.game.Apartment.LodgerGet("L001")!, GameManager.game.Apartment.LodgerGet("L004")!];
        player.Until(() => both.Any(l => l.Arriving), 55, "the first of them");
        both.First(l => !l.Arriving).SetState(AgentData.State.Treat);
        player.Wait(1);
        Assert.Equal(AgentData.State.Normal, both.First(l => l.state != AgentData.State.Treat).state);
        player.NoErrors();
    }

    [Fact]
    public void With_some_presents_comes_a_question_that_nobody_asks_for_somebody_who_moves_out()
    {
        using var player = new Player();
        Tell(player, "TW2203", questions: 2);
        for (int i = 0; i < 3; i++) player.TapAt(new(270, 800));
        var (lodger, other) = (GameManager.game.Apartment.LodgerGet("L001")!, GameManager.game.Apartment.LodgerGet("L004")!);
        player.Until(() => lodger.IsHint == AgentData.HintType.LoveQuestions && other.state == AgentData.State.LoveQuestions, 120, "the question");
        Assert.Equal((other.Room!.id, other.Room.id), (lodger.RoomCurrent, other.RoomCurrent));
        Assert.Equal("正在房间聊天", lodger.ActionText);
        Assert.True(lodger.Locate());
        player.Wait(0.5f);
        player.Touch(lodger);
        player.Wait(0.5f);
        player.Picture("present-question");
        Assert.NotNull(UILoveQuestions.Shown);
        player.Own(me =>
        {
            me.Send("LEASE_LEAVING_DEL_LODGER", new LeaseLodgerData { lodgerId = "L004" });
            me.Send("WISH_TASK_DEL", new WISH_TASK_DEL_Data { key = "77" });
        });
        player.Wait(0.5f);
        Assert.Null(UILoveQuestions.Shown);
        player.See("搬走了");
        Assert.DoesNotContain(AgentData.State.LoveQuestions, new[] { lodger.state, other.state });
        player.NoErrors();
    }

    [Fact]
    public void The_question_that_comes_with_a_present_is_asked_where_it_was_brought()
    {
        using var player = new Player();
        var wish = new WishTaskData { lid = "L001", tid = "L004", wid = "TW2203", bms = 77, qn = 2, st = WishTaskData.UnderWay };
        player.Own(me =>
        {
            me.Get<WishTree>().Mine.wishes.Add(wish);
            me.Send("WISH_TASK_ALL", new WISH_TASK_ALL_Data { task = [wish] });
            me.Send("WISH_TASK_STATUS", new WISH_TASK_STATUS_Data { key = "77", st = WishTaskData.UnderWay });
        });
        player.CloseAll();
        AgentLodgerData One() => GameManager.game.Apartment.LodgerGet(wish.lid)!;
        AgentLodgerData Other() => GameManager.game.Apartment.LodgerGet(wish.tid)!;
        player.CutLine();
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        Assert.Equal((AgentData.State.GiftSend, AgentData.State.GiftReceive), (One().state, Other().state));
        AreThere();
        player.Again();
        AreThere();
        player.NoErrors();

        void AreThere()
        {
            player.Until(() => new[] { One(), Other() }.All(l => l is { state: AgentData.State.LoveQuestions, Arriving: true }), 120, "the question");
            Assert.Equal((Other().Room!.id, Other().Room!.id), (One().RoomCurrent, Other().RoomCurrent));
        }
    }

    [Fact]
    public void Who_picks_a_wish_while_nobody_is_there_reads_only_why_it_stays_shut()
    {
        using var player = OnTheRoof();
        player.Tap("tree");
        Hang(player, "W0002", 1);
        player.Tap("back");
        player.Step(3601);
        player.Own(me => { foreach (var lodger in GameManager.game.Apartment.GetAllLiveInLodgers()) me.Get<Lodgers>().Find(lodger.template)!.ts = (int)AgentData.TravelStateEnum.TRAVEL; });
        player.Tap("wish-1");
        // Some news of the last hour may be on the screen.
        player.Until(() => player.Texts().Any(t => t.StartsWith("能许这个愿的人现在不在")), 3, "the reason");
        for (float t = 0; t < 5; t += 0.5f)
        {
            player.Wait(0.5f);
            player.SeeNot("没有办成");
        }
    }
}
