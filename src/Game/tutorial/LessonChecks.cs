using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What a step can wait for: it is over when the answer is true.</summary>
public static class LessonChecks
{
    static GameData Game => GameManager.game;
    static ApartmentData House => Game.Apartment;

    public static bool CheckUserName() => Game._nickName != "";
    public static bool CheckAreaCurrent(int area) => GameRenderManager.Instance.CurrentAreaType == (EnumArea)area;
    /// <param name="which">Kind and id of a switch: "S1,A113".</param>
    public static bool CheckAreaUnlock(string which) => which.Split(',') is [var kind, var id, ..] && Game._switchData.IsTargetSwitchUnlocked(kind, id);
    public static bool CheckFacility(string item) => Game._bag.GetPropAmount(item) > 0 || House.HaveFacility(item);
    public static bool CheckPropAndReward(string item)
    {
        if (!CheckFacility(item)) return false;
        UIManager.ShowReward([new(item, 1)]);
        return true;
    }

    public static bool CheckLease(string lodger) => House.LodgerGet(lodger) != null;
    public static bool CheckLodger(string lodger) => House.LodgerGet(lodger, true) != null;
    public static bool CheckExploreCar() => GameManager.selfGame._exploreData._carrierMap.Count > 0;
    public static bool CheckWorkshopUnlock() => House.IsAreaUnlocked(EnumArea.Workshop);
    public static bool DoGardenCheck() => House.IsAreaUnlocked(EnumArea.Garden);
    public static bool DoLivingCheck() => CheckAreaCurrent((int)EnumArea.Floor);
    public static void FinishTutorial(int lesson) => GameManager.selfGame.FinishTutorial(lesson);

    public static void InvokeEvent(string name)
    {
        if (Enum.TryParse<EnumEvent>(name, out var e)) EventController.Invoke(e);
        else Engine.Log.Error("Missing Event Enum : " + name);
    }
}
