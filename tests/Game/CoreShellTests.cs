using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Engine;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class CoreShellTests
{
    sealed class Walker(Action step) : AgentData(GameManager.game) { public override void ProceedAction(int ticks) => step(); }

    [Fact]
    public void The_house_keeps_time_through_an_hour_of_uneven_frames()
    {
        using var player = new Player();
        int steps = 0;
        _ = new Walker(() => steps++);
        GameManager.game.FinishTutorial(EnumTutorial.Rest);
        player.Wait(0.1f);
        int first = GameManager.game._time.TotalSeconds;
        double began = player.App.Clock.Unscaled, worst = 0;
        for (int frame = 0; ; frame++)
        {
            player.Step(frame % 500 == 0 ? 0.45f : 0.06f + frame % 5 * 0.01f);
            double passed = player.App.Clock.Unscaled - began;
            if (passed > 3600) break;
            worst = Math.Max(worst, Math.Abs(passed - (GameManager.game._time.TotalSeconds - first)));
        }
        Assert.InRange(worst, 0, 2);
        Assert.InRange(steps, 3 * 3500, 3 * 3600);
    }

    [Fact]
    public void Who_fails_is_logged_once_and_stops_nobody()
    {
        using var player = new Player();
        int steps = 0;
        var agents = GameManager.game._agents;
        Walker once = null!;
        int before = agents.Count;
        _ = new Walker(() => steps++);
        _ = new Walker(() => throw new InvalidOperationException("on purpose"));
        once = new Walker(() => agents.Remove(once));
        _ = new Walker(() => steps++);
        player.Wait(10.1f);
        Assert.InRange(steps, 60, 62);
        Assert.Equal(before + 3, agents.Count);
        Assert.Equal(["InvalidOperationException: on purpose"], player.Errors);
    }
}
