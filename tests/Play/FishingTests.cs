using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class FishingTests
{
    [Fact]
    public void Who_waits_and_pulls_with_feeling_takes_fish_home()
    {
        using var player = new Player();
        KitchenTests.GoTo(player, EnumArea.Station, "pond");
        player.Picture("fishing-ponds");
        player.Tap("瞌睡塘");
        player.Wait(1);
        player.Picture("fishing-pond");
        int fish = Fish();
        Angle(player, () => Fish() > fish);
        player.Picture("fishing-leap");
        Assert.True(Fish() > fish, "nothing was caught in four minutes");
        player.Picture("fishing-caught");
        // New fish want an empty basket.
        TakeIn(player);
        player.Tap("pelican");
        player.Wait(2);
        player.Picture("fishing-basket");
        player.Tap("收下");
        player.Press(Key.Escape);
        player.Wait(0.8f);
        player.Picture("fishing-home");
        player.NoErrors();
    }

    static FishingGame Game(Player player) => player.App.Canvas(CanvasLayer.Top).All<FishingView>().Single().Game;

    /// <summary>Rows to the next of the shallow fish, keeps the hook where they swim, and the pull in the green.</summary>
    static void Angle(Player player, Func<bool> done)
    {
        var thumbs = new Thumbs(player);
        for (float t = 0; t < 240 && !done(); t += 1 / 30f)
        {
            var game = Game(player);
            thumbs.Row(game.Fishes.Where(f => f.Depth == 0).Select(f => f.At.X - game.Hook.X).MinBy(Math.Abs));
            if (game.State == BoatState.Catch) player.Picture("fishing-pull");
            thumbs.Act(game.State switch { BoatState.Idle => true, BoatState.Out => game.Hook.Y < -0.9f && game.Hooked == null, BoatState.Catch => game.Power < 460, _ => false });
        }
        thumbs.Row(0);
    }

    /// <summary>The left one holds the arrows, the right one casts, lifts and pulls.</summary>
    sealed class Thumbs(Player player)
    {
        const int Left = 1, Right = 2;
        string held = "";
        float rests;

        public void Row(float way)
        {
            var arrow = way < -0.5f ? "row-left" : way > 0.5f ? "row-right" : "";
            if (arrow == held) return;
            if (held != "") player.Fingers.Up(player.Middle(held), Left);
            if (arrow != "") player.Fingers.Down(player.Middle(arrow), Left);
            held = arrow;
        }

        public void Act(bool now)
        {
            rests -= 1 / 30f;
            if (now && rests <= 0)
            {
                rests = 0.3f;
                player.Fingers.Down(player.Middle("fish-action"), Right);
                player.Fingers.Slip(player.Middle("fish-action"), Right);
            }
            player.Step();
        }
    }

    [Fact]
    public void Who_leaves_while_the_line_comes_in_still_has_his_fish()
    {
        using var player = new Player();
        UIFish.Show("YT01");
        player.Wait(1);
        int fish = Fish();
        var game = Game(player);
        Angle(player, () => game.State == BoatState.Back);
        // Nor does midnight take it away.
        EventController.Invoke(EnumEvent.OnRealDateChange);
        player.Wait(0.1f);
        Assert.Equal((BoatState.Back, fish), (game.State, Fish()));
        player.Press(Key.Escape);
        player.Wait(0.6f);
        player.Picture("fishing-left");
        Assert.Equal(fish + 1, Fish());
        player.See("收下");
        player.NoErrors();
    }

    [Fact]
    public void Who_leaves_while_a_fish_pulls_loses_it_with_the_bait()
    {
        using var player = new Player();
        UIFish.Show("YT01");
        player.Wait(1);
        var game = Game(player);
        Angle(player, () => game.State == BoatState.Catch);
        int baits = GameManager.selfGame._bag.GetPropAmount(game.Bait.id);
        player.Press(Key.Escape);
        player.See("鱼咬掉饵跑路了...");
        player.Wait(0.6f);
        Assert.Equal(baits - 1, GameManager.selfGame._bag.GetPropAmount(game.Bait.id));
        // Nothing hangs on his line when he is back.
        KitchenTests.GoTo(player, EnumArea.Station, "pond");
        player.Tap("瞌睡塘");
        player.Wait(5);
        Assert.Equal((BoatState.Idle, null), (game.State, game.Hooked));
        player.NoErrors();
    }

    [Fact]
    public void The_fish_on_the_line_waits_for_whoever_reads_the_help()
    {
        using var player = new Player();
        UIFish.Show("YT01");
        player.Wait(1);
        var game = Game(player);
        Angle(player, () => game.State == BoatState.Catch);
        player.Tap("帮助");
        player.Wait(20);
        Assert.Equal(BoatState.Catch, game.State);
        player.Press(Key.Escape);
        player.Until(() => game.State == BoatState.Idle, 20, "the end of it");
        player.NoErrors();
    }

    [Fact]
    public void The_arrows_row_the_boat_and_of_two_fingers_the_one_that_stays_goes_on()
    {
        using var player = new Player();
        UIFish.Show("YT01");
        player.Wait(1);
        var game = Game(player);
        var (left, right) = (player.Middle("row-left"), player.Middle("row-right"));
        player.Fingers.Down(left, id: 1);
        player.Wait(0.5f);
        Assert.True(game.BoatX < 0, "the boat lies still");
        player.Fingers.Down(right, id: 2);
        player.Step();
        Assert.Equal(0, game.Rowing);
        player.Fingers.Up(left, id: 1);
        player.Step();
        Assert.Equal(1, game.Rowing);
        player.Fingers.Up(right, id: 2);
        player.Step();
        Assert.Equal(0, game.Rowing);
        // The arrow keys row as well, but not behind the help.
        float here = game.BoatX;
        player.Hold(Key.Left, 0.5f);
        Assert.True(game.BoatX < here, "the keys do not row");
        here = game.BoatX;
        player.Tap("帮助");
        player.Hold(Key.Right, 0.5f);
        Assert.Equal(here, game.BoatX);
    }

    [Fact]
    public void Who_holds_the_button_takes_the_line_in_and_may_change_the_bait()
    {
        using var player = new Player();
        UIFish.Show("YT01");
        player.Wait(1);
        var game = Game(player);
        game.Fishes.Clear();
        player.Tap("fish-action");
        player.Wait(3);
        TakeIn(player);
        player.Wait(1);
        Assert.Equal(BoatState.Idle, game.State);
        player.Tap("fish-action");
        Assert.NotEqual(BoatState.Idle, game.State);
    }

    /// <summary>Holds the button until the hook is at the rod.</summary>
    static void TakeIn(Player player)
    {
        var button = player.Middle("fish-action");
        player.Fingers.Down(button);
        player.Until(() => Game(player).State == BoatState.Idle, 20, "the hook at the rod");
        player.Fingers.Up(button);
        player.Step();
    }

    [Fact]
    public void Bait_is_bought_by_the_handful()
    {
        using var player = new Player();
        UIFish.Show("YT01");
        player.Wait(1);
        int baits = GameManager.selfGame._bag.GetPropAmount("FB001");
        foreach (var button in new[] { "20", "more", "more", "购买" }) player.Tap(button);
        player.Wait(0.5f);
        Assert.Equal(baits + 3, GameManager.selfGame._bag.GetPropAmount("FB001"));
        player.NoErrors();
    }

    [Fact]
    public void A_fish_that_wants_other_bait_says_so()
    {
        using var player = new Player();
        UIFishArea.Show();
        player.Wait(0.8f);
        player.Tap("瞌睡塘");
        player.Wait(1);
        var game = Game(player);
        game.Stock(new() { h1 = { ["FI201"] = 3 } });
        var thumbs = new Thumbs(player);
        for (float t = 0; t < 120 && !player.Texts().Any(text => text.EndsWith("换会发光的面包屑试试")); t += 1 / 30f)
        {
            var fish = game.Fishes[^1];
            thumbs.Row(fish.At.X - game.Hook.X);
            thumbs.Act(game.State == BoatState.Idle || game.Hook.Y < fish.At.Y - 0.3f);
        }
        player.Wait(0.5f);
        player.Picture("fishing-proud");
        player.See("换会发光的面包屑试试");
    }

    static int Fish() => GameManager.selfGame._bag.GetTypeProps(PropType.Fish).Sum(f => f.itemNum);

    [Fact]
    public void The_pelican_brings_other_fish_and_the_camp_pays_for_the_one_it_wants()
    {
        using var player = new Player();
        UIFish.Show("YT01");
        player.Wait(1);
        player.See("免费换一池");
        player.Tap("pelican");
        player.Wait(0.6f);
        player.Picture("fishing-pelican");
        player.SeeNot("免费换一池");
        player.Wait(2);
        player.Tap("pelican");
        player.Wait(0.4f);
        player.Picture("fishing-film");
        var pond = GameManager.selfGame.Pond("YT01")!;
        int left = pond.refreshRemain, tickets = GameManager.game.AdTicket;
        player.Tap("用广告券");
        player.Wait(0.6f);
        Assert.Equal((left, tickets - 1), (GameManager.selfGame.Pond("YT01")!.refreshRemain, GameManager.game.AdTicket));
        player.Press(Key.Escape);
        var wanted = GameManager.selfGame._dayTask.Fish!;
        player.Own(me => me.Get<Bag>().Add(ConfigManager.Instance.GetCfgDayTask(wanted.dtid)!.needItem, wanted.num));
        GameRenderManager.Instance.ShowArea(EnumArea.Station);
        player.Wait(1);
        player.Picture("fishing-board");
        player.Tap("bounty");
        player.Picture("fishing-bounty");
        player.Tap("交付");
        player.Wait(0.5f);
        player.Tap("收下");
        player.Wait(0.5f);
        Assert.Null(UIFishTask.Shown);
        UIFishTask.Show();
        player.Wait(0.5f);
        player.See("今天的悬赏都完成了，明天再来吧~");
        player.Picture("fishing-bounty-done");
        player.Press(Key.Escape);
        // The board itself says it from now on.
        player.Tap("fish-board");
        player.Wait(0.5f);
        player.Picture("fishing-board-done");
        Assert.Null(UIFishTask.Shown);
        player.NoErrors();
    }

    [Fact]
    public void Who_sits_down_as_the_line_breaks_has_fish_to_catch()
    {
        using var player = new Player();
        UIFishArea.Show();
        player.Wait(0.5f);
        player.LoseAnswer(() => player.Tap("瞌睡塘"));
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        player.Wait(1);
        Assert.NotEmpty(player.App.Canvas(CanvasLayer.Top).All<FishingView>().Single().Game.Fishes);
        player.NoErrors();
    }

    [Fact]
    public void Who_casts_while_the_pelican_still_pours_goes_on_among_the_new_fish()
    {
        using var player = new Player();
        UIFish.Show("YT01");
        player.Wait(1);
        var game = Game(player);
        var old = game.Fishes[0];
        player.TapAt(player.Middle("pelican"));
        player.TapAt(player.Middle("fish-action"));
        player.Until(() => !game.Fishes.Contains(old), 5, "new fish");
        Assert.NotEqual(BoatState.Idle, game.State);
    }

    [Fact]
    public void The_last_fish_of_the_day_fall_into_the_pond_too()
    {
        using var player = new Player();
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M1", 100_000));
        while (GameManager.selfGame.Pond("YT01") is not { free: 0, refreshRemain: 1 })
        {
            GameManager.network.FishRefresh("YT01", () => { });
            player.Wait(0.1f);
        }
        UIFish.Show("YT01");
        double began = player.App.Clock.Now;
        player.Wait(0.5f);
        // There is no film either.
        GameManager.selfGame._adAll = null;
        player.Tap("pelican");
        var (old, buy) = (Game(player).Fishes[0], player.Middle("立刻刷新"));
        // Just before it looks again whether there are more.
        while ((player.App.Clock.Now - began) % 1 is < 0.6 or > 0.7) player.Step();
        player.TapAt(buy);
        player.Wait(1.5f);
        Assert.DoesNotContain(old, Game(player).Fishes);
        player.NoErrors();
    }

    [Fact]
    public void At_midnight_other_fish_come_whoever_looks_on()
    {
        using var player = new Player();
        UIFishArea.Show();
        PassMidnight();
        player.Tap("瞌睡塘");
        PassMidnight();
        player.NoErrors();

        void PassMidnight()
        {
            player.Wait(1);
            player.Step((86_400_000 - player.Server.Now % 86_400_000) / 1000f - 1);
            player.Wait(5);
            player.See("23:59");
        }
    }
}
