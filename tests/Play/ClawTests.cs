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
        player.Picture("claw-choices");
        player.Tap("close");
        player.Wait(0.5f);
        var machine = game._gameRender;
        for (int tries = 0; machine.Score == 0; tries++)
        {
            Assert.True(tries < 8 && GameManager.Instance.smallGaming, "the claw grips nothing");
            var doll = machine.Dolls.First(d => d._type == AgentType.Lodger);
            Lead(Key.Left, () => machine.Claw.X <= doll.Position.X);
            Lead(Key.Right, () => machine.Claw.X >= doll.Position.X);
            Lead(Key.Down, () => machine.Claw.Y >= doll.Position.Y - 200);
            player.Hold(Key.Space, 0.1f);
            player.Wait(1.1f);
            player.Picture("claw-grip");
            Lead(Key.Up, () => machine.Claw.Y <= 350);
            Lead(Key.Right, () => machine.Claw.X >= 940);
            player.Hold(Key.Space, 0.1f);
            for (int i = 0; i < 30 && machine.Score == 0; i++) player.Step();
            player.Wait(0.45f);
            player.Picture("claw-won");
        }
        Assert.Equal(1, machine._level);
        Assert.Equal(4, machine.Dolls.Count());
        player.Tap("exit");
        player.Tap("确定");
        player.Wait(1.5f);
        player.Picture("claw-result");
        player.See("抱回来一位");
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
}
