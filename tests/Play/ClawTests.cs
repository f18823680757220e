using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;

namespace Lamplight.Tests.Play;

public sealed class ClawTests
{
    [Theory]
    [InlineData("稳当的")]
    [InlineData("晃悠的")]
    public void A_lodger_is_gripped_carried_to_the_funnel_and_paid(string kind)
    {
        using var player = new Player();
        var game = player.Game<SGDollManager>();
        player.Wait(3.2f);
        int gold = GameManager.selfGame.CoinGold;
        player.Tap("choices");
        if (kind != "稳当的")
        {
            player.Tap("稳当的");
            player.Tap(kind);
        }
        // What lies flat slips out of the usual claw.
        player.Tap("照旧");
        player.Tap("抓得紧");
        player.Picture("claw-choices");
        player.Tap("close");
        var machine = game._gameRender;
        for (int tries = 0; machine.Score == 0; tries++)
        {
            Assert.True(tries < 20 && GameManager.Instance.smallGaming, "the claw grips nothing");
            var doll = machine.Dolls.First(d => d._type == AgentType.Lodger);
            Lead(Key.Left, () => machine.Claw.X <= doll.Position.X);
            Lead(Key.Right, () => machine.Claw.X >= doll.Position.X);
            Lead(Key.Down, () => machine.Claw.Y >= doll.Position.Y - 200);
            // Whoever presses twice has gripped, too.
            for (int i = 0; i < 2; i++) player.Hold(Key.Space, 0.1f);
            player.Wait(1.1f);
            player.Picture("claw-grip");
            Lead(Key.Up, () => machine.Claw.Y <= 350);
            Lead(Key.Right, () => machine.Claw.X >= 940);
            player.Hold(Key.Space, 0.1f);
            while (machine.Score == 0 && doll is { Active: true, Position.Y: < 1300 }) player.Step();
            player.Wait(0.45f);
            player.Picture("claw-won");
        }
        // There are new ones, of which one may have come along.
        Assert.Equal(1, machine._level);
        Assert.InRange(machine.Dolls.Count(), 2, 4);
        player.Tap("exit");
        player.Tap("确定");
        player.Wait(1.5f);
        player.Picture("claw-result");
        player.See("抱回来住客了");
        Assert.Equal(gold + 3, GameManager.selfGame.CoinGold);
        player.NoErrors();

        void Lead(Key key, Func<bool> there)
        {
            player.App.Input.KeyDown(key);
            for (int i = 0; i < 90 && !there(); i++) player.Step();
            player.App.Input.KeyUp(key);
            player.Wait(0.2f);
        }
    }

    /// <summary>Somebody fills the machine anew while the claw holds something.</summary>
    [Fact]
    public void Nothing_is_won_from_the_floor()
    {
        using var player = new Player();
        var machine = player.Game<SGDollManager>()._gameRender;
        player.Wait(3.2f);
        for (int i = 0; i < 40; i++)
        {
            foreach (var doll in machine.Dolls) doll.Position = new(400, 500);
            player.Step();
            machine.Reload();
            player.Step();
            player.Step();
            Assert.Equal(2, machine.Dolls.Count());
        }
        player.NoErrors();
    }

    [Fact]
    public void The_claw_follows_the_knob_or_touches_at_the_sides()
    {
        using var player = new Player();
        var game = player.Game<SGDollManager>();
        player.Wait(3.2f);
        var machine = game._gameRender;
        var at = machine.Claw;
        Hold(new(320, 1710), new(420, 1790));
        Assert.True(machine.Claw.X > at.X + 50 && machine.Claw.Y > at.Y + 50, $"{machine.Claw}");
        player.Tap("choices");
        player.Tap("摇杆");
        player.Tap("点屏幕四边");
        player.Tap("close");
        at = machine.Claw;
        // Another finger rests on a button.
        player.Fingers.Down(player.Middle("choices"), 1);
        Hold(new(200, 900), new(200, 900));
        player.Fingers.Lose(1);
        Assert.True(machine.Claw.X < at.X - 50 && machine.Claw.Y == at.Y, $"{machine.Claw}");
        at = machine.Claw;
        player.Wait(0.5f);
        Assert.Equal(at, machine.Claw);
        player.NoErrors();

        void Hold(Vector2 from, Vector2 to)
        {
            player.Fingers.Down(from);
            player.Step();
            player.Fingers.Move(to);
            player.Wait(0.4f);
            player.Fingers.Up(to);
            player.Wait(0.3f);
        }
    }
}
