using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class SceneTouchTests
{
    static GameRenderManager Scene => GameRenderManager.Instance;

    [Fact]
    public void Bananas_and_tips_go_into_the_purse()
    {
        using var player = new Player();
        var game = GameManager.game;
        // The collector can't take any.
        player.Own(me => me.Get<Lamplight.Server.Posts>().Gather(int.MaxValue));
        player.WaitHours(0.3f);
        var facility = Scene.CurrentArea!.Facilities.Where(f => f.Data.drop > 0).MinBy(f => MathF.Abs(f.Position.X - 30))!;
        Scene.ResetCamera(facility.Position.X);
        player.Wait(0.1f);
        player.Picture("scene-bananas");
        int money = game.Money, found = facility.Data.drop;
        player.Touch(facility.First<FacilityDrop>()!);
        player.Wait(0.3f);
        player.Picture("scene-bananas-fly");
        Assert.Equal(money + found, game.Money);
        // It may have earned more at that moment.
        Assert.True(facility.Data.drop < found);

        int tips = game._lodgerTip;
        Assert.True(tips > 0);
        Scene.ResetCamera(Scene.CurrentArea["tips"]!.Position.X);
        player.Step();
        player.Touch(Scene.CurrentArea["tips"]!);
        player.Wait(0.3f);
        Assert.Equal(money + found + tips, game.Money);
        player.NoErrors();
    }

    [Fact]
    public void What_falls_from_the_wall_over_a_stall_lies_before_it()
    {
        using var player = new Player();
        player.Own(me => me.Get<Lamplight.Server.Posts>().Gather(int.MaxValue));
        player.WaitHours(0.3f);
        player.CloseAll();
        var stall = Scene.CurrentArea!["food"]!;
        Scene.ResetCamera(stall.Position.X);
        player.Wait(0.6f);
        player.Picture("scene-bananas-stall");
        var drop = Scene.CurrentArea.Facilities.Single(f => f.HangsOnWall && Math.Abs(f.Position.X - stall.Position.X) < 2).First<FacilityDrop>()!;
        player.Touch(drop);
        Assert.True(drop.IsTaken);
        player.NoErrors();
    }

    [Fact]
    public void Flowers_give_a_petal_a_day()
    {
        using var player = new Player();
        int petals = GameManager.game.GetCurrency("M12");
        Scene.ResetCamera(36);
        player.Wait(0.3f);
        player.Picture("scene-flower");
        player.Tap("flower-3");
        Assert.Equal(petals + 1, GameManager.game.GetCurrency("M12"));
        player.Wait(0.5f);
        player.Picture("scene-flower-picked");
        player.NoErrors();
    }

    [Fact]
    public void A_long_touch_picks_a_piece_up_and_a_slide_does_not()
    {
        using var player = new Player();
        var piece = Scene.CurrentArea!.Facilities.First(f => f.Data.config!.tag == 4 && !f.Data._isUsing);
        Scene.ResetCamera(piece.Position.X);
        player.Wait(0.1f);
        var at = player.App.World.Camera.ToScreen(piece.Position + new Vector2(0, 0.2f));
        // Somebody may stand before it: then the touch is his.
        foreach (var person in People.All) person.Active = false;
        player.Fingers.Down(at);
        player.Wait(0.2f);
        player.Fingers.Move(at + new Vector2(60, 0));
        player.Wait(0.6f);
        player.Fingers.Up(at);
        player.Step();
        Assert.Null(UIReform.Shown);

        at = player.App.World.Camera.ToScreen(piece.Position + new Vector2(0, 0.2f));
        player.Fingers.Down(at);
        player.Wait(0.7f);
        player.Fingers.Up(at);
        player.Wait(0.3f);
        Assert.NotNull(UIReform.Shown);
        player.Picture("scene-hold");
        player.NoErrors();
    }

    [Fact]
    public void A_lamp_is_switched_at_night_and_stays_so()
    {
        using var player = new Player();
        GameManager.game._time.AddMinute(StaticData.DAY_TIME + 5 - GameManager.game._time.Minute);
        var lamp = Scene.CurrentArea!.Facilities.First(f => f.HasSwitch);
        Scene.ResetCamera(lamp.Position.X);
        player.Wait(0.3f);
        player.Picture("scene-lamp-on");
        player.Touch(lamp);
        player.Wait(0.3f);
        player.Picture("scene-lamp-off");
        Assert.False(lamp.IsLit);
        foreach (var area in new[] { EnumArea.Garden, EnumArea.Hall })
        {
            player.Tap("地图");
            player.Tap(ConfigManager.Instance.GetCfgArea(area)!.Name);
        }
        Assert.False(Scene.CurrentArea.Facilities.First(f => f.HasSwitch).IsLit);
        player.NoErrors();
    }

    [Fact]
    public void The_end_of_the_hall_stays_shut_until_it_is_paid_for()
    {
        using var player = new Player();
        player.Own(me =>
        {
            foreach (var (coin, amount) in new[] { ("M17", ConfigManager.Instance.GetCfgApartmentLevel(14)!.expTotal), ("M1", 14_000), ("M15", 10) }) me.Get<Lamplight.Server.Purse>().Add(coin, amount);
        });
        player.Wait(1);
        player.CloseAll();
        Scene.ResetCamera(100);
        float end = player.App.World.Camera.Position.X;
        player.Wait(0.3f);
        player.Picture("scene-locked");
        player.TapAt(player.App.World.Camera.ToScreen(new(58, -0.8f)));
        player.Wait(0.4f);
        player.Picture("scene-locked-asks");
        player.See("/14,000");
        player.Tap("再想想");
        player.TapAt(player.App.World.Camera.ToScreen(new(58, -0.8f)));
        player.Wait(0.4f);
        player.Tap("开放");
        player.Wait(0.4f);
        player.Picture("scene-digging");
        // Nobody is asked to pay twice.
        player.TapAt(player.App.World.Camera.ToScreen(new(58, -0.8f)));
        player.Wait(0.4f);
        Assert.Null(UIAreaUnlock.Shown);
        player.Wait(4);
        Scene.ResetCamera(100);
        player.Picture("scene-open");
        Assert.True(player.App.World.Camera.Position.X > end);
        player.NoErrors();
    }

    [Fact]
    public void Who_passes_before_the_lift_does_not_stop_it()
    {
        using var player = new Player();
        var lift = Scene.CurrentArea!["lift"]!;
        Scene.ResetCamera(lift.Position.X);
        var somebody = new TapArea { Size = new(1.2f, 2.7f), Centre = new(0, 1.35f), Depth = -30 }.At(lift.Position.X, lift.Position.Y - 0.3f);
        Scene.CurrentArea.Add(somebody);
        player.Step();
        var at = player.App.World.Camera.ToScreen(lift.Position + Vector2.UnitY);
        Assert.Same(somebody, player.App.World.TapAt(at));
        somebody.PassesBy = true;
        player.TapAt(at);
        player.Wait(1);
        Assert.Equal(EnumArea.Floor, Scene.CurrentArea!.Area);
        player.NoErrors();
    }

    /// <summary>Somebody walks to the right, past something or somebody else. Whose is a touch on where he was?</summary>
    [Theory]
    [InlineData("nothing", true)]
    [InlineData("a chair", true)]
    [InlineData("a door", false)]
    [InlineData("a switch", false)]
    [InlineData("somebody", false)]
    public void A_touch_that_comes_late_still_finds_who_walks(string there, bool his)
    {
        using var player = new Player(enter: false);
        var world = player.App.World;
        var walker = new TapArea { Size = new(1, 2), PassesBy = true, Lag = new(-0.6f, 0) };
        var other = new TapArea { Size = new(3, 3), Depth = 5, ComesFirst = there == "a door", PassesBy = there is "a chair" or "somebody", Lag = there == "somebody" ? Vector2.Zero : null };
        world.Add(walker);
        if (there != "nothing") world.Add(other);
        Assert.Same(his ? walker : other, world.TapAt(world.Camera.ToScreen(new(-1, 0))));
    }

    [Fact]
    public void A_table_does_not_keep_touches_from_who_stands_behind_it()
    {
        using var player = new Player(enter: false);
        var world = player.App.World;
        var table = new TapArea { Size = new(3, 3), PassesBy = true };
        var behind = new TapArea { Size = new(1, 2), Depth = 5, Lag = Vector2.Zero };
        world.Add(table);
        world.Add(behind);
        Assert.Same(behind, world.TapAt(world.Camera.ToScreen(default)));
        Assert.Same(table, world.TapAt(world.Camera.ToScreen(default), nearest: true));
    }
}
