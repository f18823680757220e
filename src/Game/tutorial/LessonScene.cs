using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What the lessons do with places, view and clock. The steps call each method by its name.</summary>
public static partial class LessonScene
{
    /// <summary>That of the first morning.</summary>
    const string Piano = "AF4006";

    static GameRenderManager Scene => GameRenderManager.Instance;
    static GameData Game => GameManager.game;

    // ---- from place to place ----------------------------------------------------------------------

    public static void ExitToHall() => Scene.ShowArea(EnumArea.Hall, reset: true);
    public static void ResetToHall() => ExitToHall();
    public static void ExitToCatHouse() => Scene.ShowArea(EnumArea.CatHouse);
    public static void ExitToSupermarket() => Scene.ShowArea(EnumArea.Supermarket);
    public static void ExitToPlayGround() => Scene.ShowArea(EnumArea.Playground);
    public static void ExitToWorkshop() => Scene.ShowArea(EnumArea.Workshop);
    public static void ExitToGarden() => Scene.ShowArea(EnumArea.Garden);
    public static void ExitToStation() => Scene.ShowArea(EnumArea.Station);
    public static void ExitToVisit() => Scene.ShowArea(EnumArea.Visit);
    public static void ResetToWorld() => Scene.ShowArea(EnumArea.WorldMap);
    public static void ExitToRoof() => AreaScene.Go(EnumArea.Roof);
    public static void OpenLivingFloor() => Scene.ShowStorey(0);
    public static void FishShow(string pond) => UIFish.Show(pond);

    /// <summary>Into somebody's room; nothing happens when he has none.</summary>
    public static void ExitToLodgerRoom(int lodger) { if (Game.Apartment.GetLodgerRoom(lodger) is { } room) Scene.ShowRoom(room); }

    // ---- view -------------------------------------------------------------------------------------

    public static void ResetGameCameraX(float x)
    {
        Scene.KillTweens();
        Scene.ResetCamera(x);
    }

    public static void SlideGameCameraX(float x) => Slide(x);
    static Tween Slide(float x) => Tween.Number(Scene, App.Current.World.Camera.Position.X, x, 0.8f, Scene.ResetCamera);
    /// <summary>To where the player has put it.</summary>
    public static void SlideToFacility(string facility) { if (Scene.CurrentArea?.Facilities.FirstOrDefault(f => f.Id == facility) is { } there) SlideGameCameraX(there.Position.X); }
    /// <summary>To somebody in the hall, and along with him.</summary>
    internal static void SlideTo(AgentData who)
    {
        if (GameManager.map.GetMap(EnumArea.Hall)?.GetPositionByMapTile(who._positionCurrent).X is { } x) Slide(x).Then(() => Scene.GoAlong(who, x));
    }
    /// <summary>The player can pull the view even where a panel lies over it, until the lesson is over.</summary>
    public static void SetAreaDrag(bool drag) => Scene._checkDragUI = !drag;

    // ---- garden -----------------------------------------------------------------------------------

    static void Garden(string kind, int index, Action<GardenGround> act) { if (Ground(kind, index) is { } ground) act(ground); }
    static GardenGround? Ground(string kind, int index) => (Scene.CurrentArea as AreaGarden)?.Grounds.Find(g => g.Kind == kind && g.Pos == index + 1);

    public static void OnGardenGroundClick(int index) => Garden(PlantData.Beds, index, ground => ((AreaGarden)Scene.CurrentArea!).Touch(ground));
    public static void OnGardenTreeGroundClick(int index) => Garden(PlantData.Trees, index, ground => ((AreaGarden)Scene.CurrentArea!).Touch(ground));
    public static void OnGardenGroundHarvest(int _) => UIGardenHarvest.Show(PlantData.Beds);
    /// <summary>While it lasts every plant stays as small as it was sown.</summary>
    public static void SetGardenTutorial(bool enable) => GameManager.selfGame._plantData.SetTutorial(enable);
    public static void ShowGardenSeedReward() => UIManager.ShowReward([new("SD3005", 1)]);

    // ---- new ways ---------------------------------------------------------------------------------

    public static void ShowUnlockLevel() => Reveal("任务");
    public static void ShowUnlockCan() => Reveal("罐头");
    public static void ShowUnlockMap() => Reveal("地图");

    /// <summary>By then the sign has long arrived.</summary>
    const float Flies = 1.5f;
    static Vector2 Centre => new(View.Width / 2, View.Height * 0.4f);

    /// <summary>The sign of a way flies from the middle of the view to its place.</summary>
    static void Reveal(string word)
    {
        GameManager.selfGame.Reveals = true;
        if (UIApartment.Shown is not { } panel) return;
        foreach (var ways in panel.All<Ways>()) ways.Renew();
        if (panel.All<Entry>().FirstOrDefault(e => e.Text == word) is not { } way) return;
        way.Alpha = 0;
        UIManager.ShowItemEffectCustom(way.Icon, Centre, new(way.ScreenRect.MidX, way.ScreenRect.MidY), Appear, side: 150);
        // The sign does not arrive when the player goes elsewhere meanwhile.
        Scene.Call(Appear, Flies);

        void Appear() { if (way.Touchable) way.Alpha = 1; }
    }

    // ---- bananas ----------------------------------------------------------------------------------

    /// <summary>So long the player sees what has fallen down.</summary>
    const float Lies = 1.6f;
    static readonly Vector2 keys = new(18.33f, -3.33f);

    /// <summary>Whoever plays the piano has earned something: it falls to the floor, and flies into the purse.</summary>
    public static void FlyFacilityBanana()
    {
        if (Game._agents.OfType<AgentLodgerData>().FirstOrDefault(l => l._actionFacility?.id == Piano) is { } plays) GameManager.network.BuildActionEnd(plays.template, plays._actionFacility!);
        Scene.Call(() =>
        {
            if (Scene.CurrentArea?.Facilities.FirstOrDefault(f => f.Id == Piano)?.First<FacilityDrop>() is { } drop) drop.Pick();
            else UIManager.ShowMoneyEffectWorld(true, keys, count: 5);
        }, Lies);
    }

    // ---- day and night ----------------------------------------------------------------------------

    /// <summary>The clock of the house stands still in the first lessons; the server tells the time when they are over.</summary>
    public static void ShowTimeDayToNight() => Turn(0, 45);

    public static void ShowTimeNightToDay() => Turn(1, 0);

    static void Turn(int day, int minute)
    {
        Game._time = new(0, 0, day, 0, minute, 0);
        EventController.Invoke(EnumEvent.OnDayNightChange);
        UITutoDayNightChange.Show(CanvasLayer.Normal);
    }

    // ---- people -----------------------------------------------------------------------------------

    // ---- signs ------------------------------------------------------------------------------------

    public static void OnExitArrowClick() => EventController.Invoke(EnumEvent.OnExitArrowClick);

    // ---- visits -----------------------------------------------------------------------------------

    public static void VisitRandom() => SampleHouse.Visit();
    public static void VisitSetEgg() => UIVisitGuestGift.Shown?.OnTutorialGiftClick();

    /// <summary>Nobody lives there: the egg is kept for a friend.</summary>
    public static void VisitSendEgg()
    {
        UIVisitGuestGift.Dismiss();
        UIManager.ShowHint("赠送成功", 3);
    }

    public static void VisitExit() => UIVisitGuestExit.Shown?.OnConfirmClick();
}
