using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Map, tasks and wishes beside the corridors and rooms.</summary>
sealed class HouseRail : Element
{
    readonly Rail rail = new(folds: 1)
    {
        new Entry("signs/map", "地图", () => UIManager.Show(UIType.Map, CanvasLayer.Top)),
        new Entry("signs/tasks", "任务", () => UIManager.Show(UIType.Level, CanvasLayer.Top)),
        new Entry("signs/wish", "心愿", () => UIManager.Show(UIType.LodgerWish, CanvasLayer.Top)),
    };

    public HouseRail() => Add(rail);

    // They lead about the player's own house.
    protected override void OnActivated() => rail.Active = GameManager.SelfSave;
}
