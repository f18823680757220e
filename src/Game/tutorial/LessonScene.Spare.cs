using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

// No lesson has these deeds now. A table may name them any day, so they go on working.
partial class LessonScene
{
    public static void ExitToServe() => Scene.ShowArea(EnumArea.ServeRoom);
    public static void ExitToStatue() => Scene.ShowArea(EnumArea.GodStatue);
    public static void ExitToWorld() => Scene.ShowArea(EnumArea.WorldMap, reset: true);
    public static void EnterLodgerRoom(string lodger)
    {
        UILodgerManage.Dismiss();
        if (Game.Apartment.GetLodgerRoom(lodger) is { } room) Scene.ShowRoom(room);
    }

    /// <summary>Asks whether the player wants to have it cleaned, if it is the next one.</summary>
    public static void UnlockRoom(int index) { if (index == Game.Apartment.GetLockRoomIndex() && RoomUpgrades.Build(index) is { } upgrade) UIUnlock.Show(upgrade); }
    public static void ResetGameCameraY(float y) => App.Current.World.Camera.Position = new(App.Current.World.Camera.Position.X, y);
    public static void OnGardenFlowerClick(int index) => OnGardenGroundClick(index);
    public static void OnGardenTreeClick(int index) => OnGardenTreeGroundClick(index);
    public static void OnGardenTreeFell(int index) => Garden(PlantData.Trees, index, ground => { if (ground.Plot is { IsGrowing: true } plot) GameManager.network.PlantFell(plot); });
    public static void OnGardenTreeHarvest(int _) => UIGardenHarvest.Show(PlantData.Trees);
    public static void UseGardenFeiliao() => Garden(PlantData.Beds, 0, ground => { if (ground.Plot is { IsGrowing: true } plot) GameManager.network.PlantSpeedUp(plot, CfgFertilizer.Plain); });

    /// <summary>The guide book flies onto the desk.</summary>
    public static void ShowUnlockBook()
    {
        if (Scene.CurrentArea?["guide-book"] is not { } book) return;
        book.Active = false;
        UIManager.ShowItemEffectCustom("hall/guide-book", Centre, InView.MiddleOf(book), () => book.Active = true, side: 150);
    }

    /// <summary>The first lodger stands in the picture.</summary>
    public static void PhotographyStudioLodger() { if (Game.Apartment.GetAllLiveInLodgers().MinBy(l => l.templateID) is { } lodger) EventController.Invoke(EnumEvent.OnPHOSelectPanelItem, lodger.template); }

    /// <summary>Whoever has brought the lamp goes his way.</summary>
    public static void OnLampElephontLeave()
    {
        LessonCast.ReleaseNPC(CfgNPC.Lamps);
        EventController.Invoke(EnumEvent.OnGodLampChange);
    }
    public static void RefreshHallLock() => Scene.CurrentArea?.RefreshLocks();

    /// <param name="index">The place of a room on the corridor; less than 0 the room of that lodger, or the first one.</param>
    public static void EnterRoom(int index)
    {
        var house = Game.Apartment;
        if ((index < 0 ? house.GetLodgerRoom(-index) ?? house.GetRoomData(0) : house.GetRoomData(index)) is { } room) Scene.ShowRoom(room);
    }

    public static void ShowGardenFeiliaoEffect(int index) => Garden(PlantData.Beds, index, ground => ground.Feed());
}
