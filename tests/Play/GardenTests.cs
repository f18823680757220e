using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class GardenTests
{
    static AreaGarden Garden => (AreaGarden)GameRenderManager.Instance.CurrentArea!;
    static int Have(string id) => GameManager.game._bag.GetPropAmount(id);

    static Vector2 On(Player player, string id) => InView.MiddleOf(player.App.Canvas(CanvasLayer.Top).All<UIProp>().First(c => c.Id == id));

    /// <summary>Carries something from place to place and lets it go at the last.</summary>
    static void Sweep(Player player, Vector2 from, params Vector2[] over)
    {
        player.Fingers.Down(from);
        foreach (var to in over)
        {
            for (int i = 1; i <= 12; i++)
            {
                player.Fingers.Move(Vector2.Lerp(from, to, i / 12f));
                player.Step();
            }
            from = to;
        }
        player.Picture("garden-carried");
        player.Fingers.Up(from);
        player.Step();
    }

    /// <summary>What is carried hangs over the finger.</summary>
    static readonly Vector2 below = new(0, 70);

    [Fact]
    public void What_is_sown_grows_and_ends_in_the_bag()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.Wait(1);
        player.Picture("garden");
        var beds = Garden.Grounds.FindAll(g => g.Kind == PlantData.Beds);
        int Count(string seed) => beds.Count(b => b.Plot?.sid == seed);
        player.Tap("ground-0");
        player.Picture("garden-seeds");
        // Five minutes, but the gardener has got better.
        player.See("4分45秒");
        player.Press(Key.Escape);
        Assert.Equal(0, UIManager.GetActiveUINum(CanvasLayer.Top, CanvasLayer.Message));
        player.Tap("ground-0");
        // One stroke sows every free bed that it passes; what grows there already stays.
        int seeds = Have("SD0003"), radishes = Have("MT201"), food = Have("SG001"), others = Count("SD1002");
        Sweep(player, On(player, "SD0003"), beds[8].Middle + below, beds[0].Middle + below, beds[2].Middle + below);
        player.Wait(0.5f);
        player.Picture("garden-sown");
        int sown = Count("SD0003");
        Assert.True(sown >= 3);
        Assert.InRange(beds[0].Plot!.RemainTime, 270, 285);
        Assert.Equal((seeds - sown, others), (Have("SD0003"), Count("SD1002")));
        // Another thing to do takes the place of the strip.
        player.Tap("ground-0");
        player.Picture("garden-food");
        Assert.Equal((null, null), (UIGarden.Shown, UIApartment.Shown));
        // The touched one comes first, and whoever lets go over another one is told so.
        Sweep(player, On(player, "SG001"), beds[2].Middle + below);
        player.See("先喂点开的那块地，再喂别的");
        Assert.Equal(food, Have("SG001"));
        Sweep(player, On(player, "SG001"), beds[0].Middle + below);
        player.Wait(0.5f);
        player.Picture("garden-fed");
        Assert.Equal((food - 1, true, false), (Have("SG001"), beds[0].Plot!.IsRipe, beds[2].Plot!.IsRipe));
        player.Tap("ground-2");
        player.TapAt(On(player, "SG001"));
        player.Wait(0.5f);
        player.Picture("garden-fed-again");
        Assert.Equal((food - 2, true), (Have("SG001"), beds[2].Plot!.IsRipe));
        player.TapAt(new(540, 400));
        player.Wait(0.5f);
        Assert.NotNull(UIApartment.Shown);
        player.WaitHours(0.1f);
        player.Picture("garden-ripe");
        // A bed of the second level gives one more.
        int better = beds[0].Plot!.lv - 1, all = beds.Where(b => b.Plot?.sid == "SD0003").Sum(b => 2 + b.Plot!.lv);
        player.Tap("ground-0");
        player.Picture("garden-basket");
        Assert.Equal((radishes + 3 + better, sown - 1), (Have("MT201"), Count("SD0003")));
        Sweep(player, InView.MiddleOf(player.App.Canvas(CanvasLayer.Top).All<Carry>().Single()), [.. beds.Where(b => b.Plot != null).Select(b => b.Middle + below)]);
        player.Wait(0.5f);
        player.Picture("garden-done");
        Assert.Equal((radishes + all, 0), (Have("MT201"), beds.Count(b => b.Plot is { sid: not "" })));
        Assert.Null(UIGardenHarvest.Shown);
        Assert.NotNull(UIApartment.Shown);
        player.NoErrors();
    }

    [Fact]
    public void Whoever_leafs_through_his_seeds_keeps_the_page_when_he_touches_another_bed()
    {
        using var player = new Player();
        player.Own(me => { for (int i = 1; i <= 6; i++) me.Get<Bag>().Add($"SD100{i}", 1); });
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.Wait(1);
        player.Tap("ground-0");
        List<string> Page() => [.. UIGarden.Shown!.All<UIProp>().Select(seed => seed.Id)];
        var first = Page();
        player.Tap("next");
        var second = Page();
        Assert.NotEqual(first, second);
        player.Tap("ground-2");
        player.Wait(0.5f);
        Assert.Equal(second, Page());
    }

    [Fact]
    public void The_seeds_make_room_for_whoever_is_given_something()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.Wait(1);
        player.Tap("ground-0");
        player.Touch(GameManager.game.Apartment.GetAllLiveInLodgers().First(l => People.Find(l) != null));
        player.Wait(0.5f);
        player.Tap("送礼");
        player.Wait(0.5f);
        player.Picture("garden-gift");
        Assert.Equal(0, UIGarden.Shown!.Alpha);
        player.Press(Key.Escape);
        player.Wait(0.5f);
        Assert.Equal(1, UIGarden.Shown!.Alpha);
        player.NoErrors();
    }

    [Fact]
    public void A_task_leads_to_a_free_bed()
    {
        using var player = new Player();
        TaskWayTests.Follow(player, 206);
        player.Wait(1);
        player.Picture("garden-task");
        var hand = player.App.World.All<Hand>().Single();
        Assert.True(Garden.Grounds.MinBy(g => Vector2.Distance(g.WorldPosition, hand.Above<Board>()!.WorldPosition))!.IsFree);
        player.NoErrors();
    }

    [Fact]
    public void The_gardener_hands_over_all_that_is_ripe()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.Wait(1);
        var gardener = GameManager.game._work.GetWorkData(WorkType.plant)!;
        Assert.Contains(Garden.Grounds, g => g.Plot?.IsRipe == true);
        player.Until(() => gardener._areaCurrent == EnumArea.Garden && People.Find(gardener)?.All<Wish>().Any() == true, 60, "the gardener with his sign");
        GameRenderManager.Instance.ResetCamera(People.Find(gardener)!.Position.X);
        player.Step();
        // The basket that lies ready is not needed any more.
        player.TapAt(Garden.Grounds.First(g => g.Plot?.IsRipe == true).Middle);
        player.Wait(0.5f);
        Assert.NotNull(UIGardenHarvest.Shown);
        player.TapAt(InView.MiddleOf(People.Find(gardener)!.All<Wish>().First()));
        player.Wait(0.9f);
        player.Picture("garden-all");
        Assert.DoesNotContain(Garden.Grounds, g => g.Plot?.IsRipe == true);
        Assert.Null(UIGardenHarvest.Shown);
        player.Wait(0.5f);
        Assert.Equal(AgentData.HintType.None, gardener.IsHint);
        player.NoErrors();
    }

    [Fact]
    public void With_the_last_ripe_plant_that_is_touched_the_basket_goes()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.Wait(1);
        var ripe = Garden.Grounds.FindAll(g => g.Kind == PlantData.Beds && g.Plot?.IsRipe == true);
        // Only the first of a row bears a sign; the others are touched at their leaves.
        ripe.Reverse();
        foreach (var bed in ripe)
        {
            player.TapAt(bed.Middle - new Vector2(0, 65));
            player.Wait(0.5f);
            Assert.Equal(bed == ripe[^1], UIGardenHarvest.Shown == null);
        }
        player.NoErrors();
    }

    [Fact]
    public void More_ground_is_dug_up_for_bananas()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.Wait(1);
        int money = GameManager.game.Money;
        GameManager.game._purse[Coins.Bananas] = 500;
        player.Tap("ground-14");
        player.Wait(1);
        player.Picture("garden-dig-poor");
        Assert.NotNull(UIAdBananaShortage.Shown);
        // The rent has just come in.
        GameManager.game._purse[Coins.Bananas] = money;
        player.Wait(0.5f);
        Assert.Null(UIAdBananaShortage.Shown);
        player.Press(Key.Escape);
        player.Wait(0.5f);
        player.Tap("ground-14");
        player.Picture("garden-dig");
        player.Tap("开垦");
        player.Picture("garden-dug");
        Assert.Equal((money - 3000, true), (GameManager.game.Money, Garden.Grounds[14].IsFree));
        // When all are there, a sign tells that they can be made better.
        player.Tap("ground-15");
        player.CutLine();
        player.Until(() => GameManager.network.LoginDone, 20, "the line");
        player.Wait(1);
        player.Tap("开垦");
        player.Wait(2);
        player.Picture("garden-all-dug");
        player.Tap("sign-beds-up");
        player.See("地块升级");
        player.NoErrors();
    }

    [Fact]
    public void Nothing_is_dug_behind_the_barrier()
    {
        using var player = new Player(empty: true);
        player.Resize(1600, 900);
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.Wait(1);
        player.TapAt(Garden.Grounds.Last(g => g.Kind == PlantData.Trees).Middle);
        Assert.Null(UIUnlock.Shown);
        player.See("先开放花园吧");
        player.NoErrors();
    }

    [Fact]
    public void A_tree_stands_bare_and_bears_again()
    {
        using var player = new Player();
        player.Own(me => { me.Get<Bag>().Add("SD3001", 9); });
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        GameRenderManager.Instance.ResetCamera(8);
        player.Wait(1);
        Plot Tree() => GameManager.game._plantData.Find(PlantData.Trees, 1)!;
        player.Tap("tree-0");
        Sweep(player, On(player, "SD3001"), Garden.Grounds.Find(g => g.Plot == Tree())!.Middle + below);
        player.Wait(0.5f);
        player.Tap("close");
        player.Step((float)Tree().RemainTime + 1);
        player.Wait(0.5f);
        player.CloseAll();
        player.Tap("tree-0");
        player.Wait(3);
        Assert.True(Tree().IsBare);
        player.Tap("tree-0");
        GameManager.game._plantData.Refresh(new Plot { pos = 1, pst = PlantData.Beds, sid = "SD1003", ill = 1, rms = GameManager.game._serverTimestamp + 3_000_000 });
        GameManager.game._plantData.Refresh(new Plot { pos = 2, pst = PlantData.Beds, sid = "SD1003", ill = 2, rms = GameManager.game._serverTimestamp + 3_000_000 });
        player.Picture("garden-bare");
        GameRenderManager.Instance.ResetCamera(0);
        player.Wait(0.4f);
        player.Picture("garden-pests");
        GameRenderManager.Instance.ResetCamera(8);
        player.Wait(0.4f);
        player.Tap("fell");
        player.See("还会结果");
        player.Tap("yes");
        Assert.Equal("", Tree().sid);
        player.NoErrors();
    }

    [Fact]
    public void Each_kind_of_ground_can_be_asked_for()
    {
        using var player = new Player();
        var sown = GameManager.game._plantData.All(PlantData.Beds).First(p => p.sid != "");
        var (pos, seed) = (sown.pos, sown.sid);
        sown.sid = "";
        GameManager.network.PlantGetLand();
        player.Wait(0.2f);
        Assert.Equal(seed, GameManager.game._plantData.Find(PlantData.Beds, pos)!.sid);
        player.NoErrors();
    }

    [Fact]
    public void A_bean_fetches_seeds()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.WaitHours(0.55f);
        GameRenderManager.Instance.ResetCamera(4);
        player.Wait(0.3f);
        player.Picture("garden-bean");
        int Seeds() => GameManager.game._bag.GetPropAmount(PropType.Seed);
        int seeds = Seeds();
        // The gardener may stand before them.
        player.Until(() => { player.Tap("seeds"); return Seeds() > seeds; }, 60, "a free way to the seeds");
        Assert.Equal(seeds + 1, Seeds());
        player.Picture("garden-bean-seeds");
        Assert.Equal(seeds + 1, Seeds());
        player.Press(Key.Escape);
        player.Tap("seeds");
        player.Picture("garden-bean-areas");
        player.Tap("解锁");
        player.Tap("带它去");
        Assert.Equal("JXA03", GameManager.game._jxw.aid);
        player.Press(Key.Escape);
        player.Tap("mascot");
        player.Picture("garden-bean-looks");
        player.Press(Key.Escape);
        player.NoErrors();
    }

    [Fact]
    public void With_the_last_seed_the_hand_is_empty()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.Wait(1);
        player.Own(me => me.Get<Bag>().Take("SD0003", Have("SD0003") - 1));
        player.Tap("ground-0");
        var free = Garden.Grounds.FindAll(g => g.IsFree && g.Kind == PlantData.Beds);
        player.Fingers.Down(On(player, "SD0003"));
        foreach (var bed in free)
        {
            player.Fingers.Move(bed.Middle + below);
            player.Wait(0.2f);
        }
        player.Picture("garden-last-seed");
        Assert.DoesNotContain(UIGarden.Shown!.All<Carry>(), hand => hand.Carries);
        Assert.Equal(free.Count - 1, free.Count(g => g.IsFree));
        player.Fingers.Up(free[^1].Middle + below);
        player.NoErrors();
    }

    [Fact]
    public void A_ticket_hurries_all_plants()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.Wait(1);
        player.Tap("ground-0");
        Sweep(player, On(player, "SD1003"), [.. new[] { 0, 2 }.Select(i => Garden.Grounds[i].Middle + below)]);
        player.Wait(0.5f);
        player.Tap("close");
        player.Tap("sign-trees");
        player.Picture("garden-trees-dig");
        player.Press(Key.Escape);
        GameRenderManager.Instance.ResetCamera(8);
        player.Tap("tree-0");
        Sweep(player, On(player, "SD3001"), Garden.Grounds.First(g => g.Kind == PlantData.Trees).Middle + below);
        player.Wait(0.5f);
        player.Picture("garden-trees");
        player.Tap("close");
        // What grows for hours gets several portions at once.
        player.Tap("tree-0");
        player.TapAt(On(player, "SG002"));
        player.Tap("more");
        player.Picture("garden-portions");
        int bags = Have("SG002");
        long ripe = GameManager.game._plantData.Find("ST2", 1)!.rms;
        player.Tap("确定");
        Assert.Equal((bags - 2, ripe - 3_600_000), (Have("SG002"), GameManager.game._plantData.Find("ST2", 1)!.rms));
        player.Tap("close");
        GameRenderManager.Instance.ResetCamera(4);
        var plants = new[] { 1, 3 }.Select(pos => GameManager.game._plantData.Find("ST1", pos)!.rms).ToList();
        player.Tap("advert");
        player.Picture("garden-advert");
        player.Tap("加速");
        player.Picture("garden-hurried");
        Assert.All([1, 3], pos => Assert.InRange(plants[pos / 2] - GameManager.game._plantData.Find("ST1", pos)!.rms, 600_000, 1_200_000));
        player.See("所有作物加速生长");
        player.NoErrors();
    }

    [Fact]
    public void Nobody_digs_up_what_has_got_ripe_while_he_thought_about_it()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.Wait(1);
        var ground = Garden.Grounds[0];
        Plot Bed() => GameManager.game._plantData.Find(PlantData.Beds, ground.Pos)!;
        player.Tap("ground-0");
        Sweep(player, On(player, "SD0003"), ground.Middle + below);
        player.Wait(0.5f);
        player.Tap("ground-0");
        player.Tap("铲掉");
        player.Step((float)Bed().RemainTime + 1);
        player.Wait(1.2f);
        player.Tap("铲掉");
        player.Wait(0.3f);
        Assert.True(Bed().IsRipe);
        player.SeeNot("铲掉");
        player.NoErrors();
    }

    [Fact]
    public void No_bed_looks_as_if_it_were_new_after_a_broken_line()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.Wait(1);
        int sparks = Sparks();
        player.CutLine();
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        player.Step();
        Assert.Equal(sparks, Sparks());
        player.NoErrors();

        int Sparks() => player.App.World.All<Particles>(inactive: true).Count();
    }
}
