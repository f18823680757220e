using Lamplight.Engine;
using Lamplight.Game;

namespace Lamplight.Tests.Play;

public sealed class ConveyorTests
{
    [Fact]
    public void Chopsticks_reach_the_belt_where_the_button_was_held_long_enough()
    {
        using var player = new Player();
        var game = player.Game<SGConveyorManager>();
        player.Wait(6);
        player.Picture("conveyor");
        for (int i = 0; i < 24; i++)
        {
            player.Hold(Key.Space, 0.38f);
            if (i == 5) player.Picture("conveyor-reach");
            player.Wait(0.7f);
        }
        player.Hold(Key.Space, 1);
        player.Picture("conveyor-high");
        player.Wait(60);
        player.Picture("conveyor-over");
        player.See("得分");
        player.NoErrors();
    }

    [Fact]
    public void Whoever_presses_before_the_start_or_while_the_chopsticks_come_back_aims_already()
    {
        using var player = new Player();
        var game = player.Game<SGConveyorManager>();
        var button = player.Middle("pick");
        var aim = game.All<Picture>(inactive: true).First(p => p.Source.EndsWith("aim"));
        // The first time before the start.
        player.Wait(2.5f);
        player.Fingers.Down(button);
        player.Wait(1);
        Assert.True(aim.IsActive);
        player.Fingers.Up(button);
        player.Wait(0.2f);
        player.Fingers.Down(button);
        player.Wait(0.7f);
        float high = aim.Position.Y;
        Assert.True(aim.IsActive);
        player.Fingers.Up(button);
        player.Wait(0.2f);
        Assert.True(game.All<Picture>().First(p => p.Source.EndsWith("chopstick")).ScreenRect.MidY < high + 200, "the chopsticks stay down");
        player.NoErrors();
    }

    [Fact]
    public void Time_runs_on_behind_the_question_whether_to_leave_but_no_key_acts_there()
    {
        using var player = new Player();
        var pick = player.Game<SGConveyorManager>().All<HeldButton>().First();
        player.Wait(4);
        player.App.Input.KeyDown(Key.Space);
        player.Wait(0.1f);
        Assert.True(pick.IsDown);
        player.Press(Key.Escape);
        Assert.False(pick.IsDown);
        player.Tap("继续玩");
        player.Wait(0.5f);
        Assert.True(pick.IsDown);
        player.NoErrors();
    }
}
