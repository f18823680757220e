using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Map, tasks and wishes: beside the house, its corridors and its rooms.</summary>
sealed class HouseRail : Rail
{
    public HouseRail(int folds = 0) : base(folds)
    {
        Add(new Entry("signs/map", "地图", UIType.Map) { Open = () => GameManager.selfGame.IsTutorialDone(EnumTutorial.SeedStore) || UIManager.IsTutorial(EnumTutorial.SeedStore) });
        Add(new Entry("signs/tasks", "任务", UIType.Level) { From = EnumTutorial.Rest, Waits = () => TaskLists.AnyDue });
        Add(new Entry("signs/wish", "心愿", UIType.LodgerWish) { From = EnumTutorial.Explore, Waits = () => GameManager.selfGame.Apartment._missions.Exists(m => m.st == MissionData.Done) });
    }
}
