using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class EarshotTests
{
    [Fact]
    public void People_are_heard_one_at_a_time_and_not_behind_a_panel()
    {
        using var player = new Player();
        string[] Steps() => [.. player.App.Sounds.Playing.Select(s => s.Name).Where(n => n.StartsWith("step-", StringComparison.Ordinal))];
        int most = 0;
        player.Until(() => { most = Math.Max(most, Steps().Length); return Steps().Length > 0; }, 60, "a step");
        for (int i = 0; i < 600; i++) { player.Step(); most = Math.Max(most, Steps().Length); }
        Assert.InRange(most, 1, 2);
        UIManager.Show(UIType.Bag, CanvasLayer.Top);
        player.Wait(1);
        for (int i = 0; i < 300; i++) { player.Step(); Assert.Empty(Steps()); }

        UIManager.Hide(UIType.Bag);
        GameManager.game._time.AddMinute(StaticData.DAY_TIME + 3 - GameManager.game._time.Minute);
        player.Wait(1);
        UIManager.Hide(UIType.DayNightChange);
        var sleeper = GameManager.selfGame.Apartment.GetAllLiveInLodgers().First(l => l.Room != null);
        sleeper.SetState(AgentData.State.Sleep, finalState: true);
        GameRenderManager.Instance.ShowRoom(sleeper.Room!);
        player.Until(() => player.App.Sounds.Playing.Any(s => s.Name.StartsWith("voice-snore", StringComparison.Ordinal)), 400, "a snore");
        player.NoErrors();
    }
}
