using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Map, tasks and wishes: beside the house, its corridors and its rooms. What calls from elsewhere hangs beside the map.</summary>
public sealed class HouseRail : Rail
{
    readonly Wish call = new Wish("", static () => { if (First is { } first && !UIMap.Has(first.Area)) first.Go(); else UIMap.Show(); }) { Name = "call", Sideways = true }.At(-90, 30);

    public HouseRail(int folds = 0) : base(folds)
    {
        Add(new Entry("signs/map", "地图", () => UIMap.Show()) { Open = () => GameManager.selfGame.IsTutorialDone(EnumTutorial.SeedStore) || UIManager.IsTutorial(EnumTutorial.SeedStore) });
        Add(new Entry("signs/tasks", "任务", () => UILevel.Show()) { From = EnumTutorial.Rest, Waits = () => TaskLists.AnyDue });
        Add(new Entry("signs/wish", "心愿", () => UIWish.Show()) { From = EnumTutorial.Explore, Waits = () => GameManager.selfGame.Apartment._missions.Exists(m => m.st == MissionData.Done) });
        Add(call);
    }

    static Call? First => GameManager.SelfSave ? Calls.Now.FirstOrDefault(c => c.Area != GameRenderManager.Instance.CurrentAreaType || c.Unseen) : null;

    protected override void Look()
    {
        base.Look();
        var first = First;
        call.Active = first != null;
        call.Show(first);
    }
}
