using Lamplight.Game;
using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Tests.Play;

public sealed class EarshotTests
{
    [Fact]
    public void People_are_heard_one_at_a_time_and_not_behind_a_panel()
    {
        using var player = new Player();
        var lodgers = GameManager.selfGame.Apartment.GetAllLiveInLodgers().ToList();
        string[] Steps() => [.. player.App.Sounds.Playing.Select(s => s.Name).Where(n => n.StartsWith("step-", StringComparison.Ordinal))];
        int most = 0;
        Pass(left: true);
        player.Until(() => { most = Math.Max(most, Steps().Length); return Steps().Length > 0; }, 60, "a step");
        for (int i = 0; i < 600; i++) { player.Step(); most = Math.Max(most, Steps().Length); }
        // Of somebody with short legs three ring at the same time, of two people four.
        Assert.InRange(most, 1, 3);
        UIBag.Show();
        player.Wait(1);
        Pass(left: false);
        for (int i = 0; i < 300; i++) { player.Step(); Assert.Empty(Steps()); }

        UIBag.Dismiss();
        var sleeper = lodgers.First(l => l.Room != null);
        GameManager.game._time.AddMinute(sleeper.SleepCheck!.sleep - GameManager.game._time.Minute);
        player.Wait(1);
        UIDayNightChange.Dismiss();
        sleeper.SetState(State.Sleep, finalState: true);
        GameRenderManager.Instance.ShowRoom(sleeper.Room!);
        GameRenderManager.Instance.ResetCamera(People.Find(sleeper)!.Position.X);
        player.Until(() => player.App.Sounds.Playing.Any(s => s.Name.StartsWith("voice-snore", StringComparison.Ordinal)), 60, "a snore");
        player.NoErrors();

        // All of them walk past the front desk.
        void Pass(bool left)
        {
            for (int i = 0; i < lodgers.Count; i++)
            {
                lodgers[i].SetState(State.Emotion);
                (lodgers[i]._areaCurrent, lodgers[i]._positionCurrent, lodgers[i].RoomCurrent) = (EnumArea.Hall, (9 + i % 4, left ? 80 : 62), 0);
                (lodgers[i]._areaTo, lodgers[i]._positionTo) = (EnumArea.Hall, (9 + i % 4, left ? 40 : 100));
                lodgers[i]._stateMachine.RefreshPath();
            }
        }
    }
}
