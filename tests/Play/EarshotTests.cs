using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Tests.Play;

public sealed class EarshotTests
{
    /// <summary>What comes of it, if that has a sound of its own; otherwise that of a button.</summary>
    [Fact]
    public void Of_one_touch_one_sound_is_heard()
    {
        using var player = new Player();
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M1", 90000));
        var scene = GameRenderManager.Instance;
        var lodger = GameManager.selfGame.Apartment.GetAllLiveInLodgers().First(l => l.Room != null).template;
        Action none = () => { }, escape = () => player.App.Input.KeyDown(Key.Escape), beside = () => player.TapAt(new(540, 1700));
        Action Thing(string name) => () => player.Touch(scene.CurrentArea![name]!);
        Action Button(string name) => () => player.TapAt(player.Middle(name));
        foreach (var (area, open, what, touch, heard) in new (EnumArea, Action, string, Action, string)[]
        {
            (EnumArea.Hall, none, "a book", Thing("guide-book"), "click"),
            (EnumArea.Hall, none, "a notice", Thing("notice"), ""),
            (EnumArea.Hall, none, "a door", Thing("workshop"), "changjingqiehuan"),
            (EnumArea.Hall, none, "the lift", Thing("lift"), "changjingqiehuan"),
            (EnumArea.Hall, none, "a closed door", Thing("gym"), "weijiesuo"),
            (EnumArea.Hall, none, "the way out", Button("出门"), "changjingqiehuan"),
            (EnumArea.Garden, none, "a free bed", Thing("ground-2"), "click"),
            (EnumArea.Garden, none, "a ripe bed", Thing("ground-1"), "plant-get"),
            (EnumArea.Station, none, "an answer of the server", Thing("fish-board"), "click"),
            (EnumArea.Hall, none, "a button", Button("背包"), "click"),
            (EnumArea.Hall, () => UICalender.Show(), "Escape", escape, "back"),
            (EnumArea.Hall, () => UICalender.Show(), "a touch beside", beside, "back"),
            (EnumArea.Hall, () => UICalender.Show(), "the cross", Button("close"), "back"),
            (EnumArea.Hall, () => UIBag.Show(), "Escape on a page", escape, "back"),
            (EnumArea.Roof, () => UIWatching.Show(), "Escape at the telescope", escape, "back"),
            (EnumArea.Hall, () => UIFridge.Show(lodger), "Escape at the fridge", escape, "fridge"),
            (EnumArea.Hall, () => UIFridge.Show(lodger), "the way out of the fridge", Button("back"), "fridge"),
            (EnumArea.Hall, () => UIManager.ShowReward("M1", 5), "taking", Button("收下"), "click"),
            (EnumArea.Hall, () => UIManager.ShowReward("M1", 5), "taking by key", escape, "click"),
            (EnumArea.Hall, () => UIMail.Show(), "a gift", Button("全部领取"), "compose"),
            (EnumArea.CatHouse, none, "a tray with its finds", Thing("litter"), "catshit"),
            (EnumArea.Hall, none, "Escape at home", escape, "maoxianqiu1"),
        })
        {
            player.CloseAll();
            scene.ShowArea(area);
            open();
            // All that belongs to the way there is over.
            player.Wait(2.5f);
            touch();
            player.Wait(0.07f);
            Assert.Equal((what, heard), (what, string.Join(" ", player.App.Sounds.Playing.Where(s => !s.IsMusic && !s.Loop && s.Name.Split('-')[0] is not ("step" or "voice")).Select(s => s.Name))));
        }
        player.NoErrors();
    }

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
        player.Tap("背包");
        player.Wait(1);
        Pass(left: false);
        for (int i = 0; i < 300; i++) { player.Step(); Assert.Empty(Steps()); }

        player.Press(Lamplight.Engine.Key.Escape);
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
