using Lamplight.Rules;

namespace Lamplight.Game;

// No lesson has these deeds now. A table may name them any day, so they go on working.
partial class LessonChecks
{
    public static bool CheckUserName() => Game._nickName != "";
    public static bool CheckPropAndReward(string item)
    {
        if (!CheckFacility(item)) return false;
        UIManager.ShowReward([new(item, 1)]);
        return true;
    }
    /// <summary>There is no bed for another one.</summary>
    public static bool ClerkFullCheck() => House._clerks.Count >= Game.ClerkCap;
    /// <summary>Whoever has a story to tell stands still for it.</summary>
    public static bool CheckLodgerStory(string lodger)
    {
        if (House.LodgerGet(lodger, true) is not { _lodgerStory: not "" } teller) return false;
        teller.SetState(AgentData.State.Normal);
        (teller._areaTo, teller._positionTo) = (teller._areaCurrent, teller._positionCurrent);
        teller._stateMachine.RefreshPath();
        return true;
    }
    public static bool CheckExploreCar() => CheckExploreOut() && UINetworkWaiting.Shown == null;
    /// <summary>The first car has won a fight.</summary>
    public static bool OnExploreReportBattleCheck() => Cars.GetCarByID("Car101")?.events.Exists(e => e is { Row.IsFight: true, isSuccess: ADV_OUT_EVENT_Data.Won }) == true;
    /// <summary>Every clerk is on his way already.</summary>
    public static bool DoExploreCatCheck() => UITeamDeparture.Shown is { } team && team.First<ClerkCard>() == null;

    public static bool CheckWorkshopUnlock() => House.IsAreaUnlocked(EnumArea.Workshop);
    public static bool DoGardenCheck() => House.IsAreaUnlocked(EnumArea.Garden);
    public static bool DoLivingCheck() => CheckAreaCurrent((int)EnumArea.Floor);
    /// <summary>As soon as a wish has ripened, the one in that place is read.</summary>
    public static bool DoWishTreeCollect(int place)
    {
        if (!Game._wishTreeData.Exists(wish => wish.ems <= Game._serverTimestamp)) return false;
        GameManager.network.WishTaskAdd(place);
        return true;
    }
    public static void DelayNext(float delay) { if (Lesson?.Step is { } step) step.Call(step.NextTutorial, delay); }

    /// <summary>As if the player had touched the thing once.</summary>
    public static void DoCounter() => Lesson?.Step?.Touched();

    /// <summary>Whom the step is about.</summary>
    static AgentData? Somebody => Lesson?.Step is { Task.at: var at } ? (LessonSight.Find(at) as AgentRender)?._data : null;
    public static void ShowLodgerInfo() { if (Somebody is AgentLodgerData { templateID: var id }) LessonPanels.OpenUILodgerDetail(id); }
    /// <summary>He is where he wants to be.</summary>
    public static void ResetAgentState() { if (Somebody is { state: var state } who) who.SetState(state, finalState: true); }

    /// <summary>Whose first car is on its way needs no lesson about it.</summary>
    public static void OnTeamDepartureCarClick(int index)
    {
        if (CheckExploreOut()) Lesson?.GiveUp();
        else if (Cars._allCars.ElementAtOrDefault(index) is { } car) UITeamDeparture.Shown?.OnCarClick(car);
    }

    /// <summary>The player wants none of them.</summary>
    public static void FinishAllTutorial()
    {
        UITutorial.Dismiss();
        GameManager.selfGame.PassLessons((int)EnumTutorial.Visit, () =>
        {
            LessonScene.ExitToHall();
            UIApartment.Show(Engine.CanvasLayer.Normal);
        });
    }
}
