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

    /// <summary>It can be made, and there is none yet.</summary>
    public static bool CheckNeeds(string item) => !CheckFacility(item) && ConfigManager.Instance.GetCfgRecipeByReward(item) is { Obstacle: null };
    public static bool CheckInBag(string item) => Game._bag.GetPropAmount(item) > 0;

    public static bool CheckBuilt(string facility) => House.HaveFacility(facility);
    public static bool CheckClerk(string clerk) => House._clerks.Values.Any(c => c.template == clerk);
    public static bool CheckSmallGame(string game) => GameManager.selfGame.GetSmallGame(game) != null;
    /// <summary>There is no bed for another one.</summary>
    public static bool ClerkFullCheck() => House._clerks.Count >= Game.ClerkCap;
    public static bool CheckExploreOut() => Cars._carrierMap.Count > 0;
    /// <summary>Opens the can that stands there.</summary>
    public static bool OnCanClick()
    {
        if (UIManager.GetActiveUI(UIType.StoreCan)?.First<CanStage>() is not { } can) return false;
        can.Open();
        return true;
    }

    /// <summary>What was in the can is to be seen.</summary>
    public static bool CheckCanOpen() => UIManager.GetActiveUI(UIType.StoreCan)?.First<CanResults>() != null;

    /// <summary>So many beds bear something, have been fed, or are empty again.</summary>
    public static bool CheckSown(int beds) => Beds(p => p.sid != "") >= beds;
    public static bool CheckFed(int beds) => Beds(p => p.sid != "" && (p.su > 0 || p.IsRipe)) >= beds;
    /// <summary>One drag may have fed all of them, and even have brought something in.</summary>
    public static bool CheckNoneHungry() => Beds(p => p.sid != "" && p.su == 0 && !p.IsRipe) == 0;
    public static bool CheckHarvested() => Beds(p => p.IsRipe) == 0;
    public static bool CheckTrees(int pits) => Game._plantData.All(PlantData.Trees).Count(p => p.sid != "") >= pits;
    static int Beds(Func<Plot, bool> which) => Game._plantData.All(PlantData.Beds).Count(which);

    public static bool CheckSees(string thing) => LessonSight.Find(thing) != null;
    /// <summary>Somebody has asked for a favour.</summary>
    public static bool CheckMission() => House._missions.Count > 0 || House._lodgers.Values.Any(l => l.purposeData != null);
    /// <summary>An outing has been thought out, and enough want to come.</summary>
    public static bool CheckCanGoOut() => LessonSight.Find("ActivitySelect.OnStartClick") is Ui.Control { Usable: true };

    public static bool CheckLease(string lodger) => House.LodgerGet(lodger) != null;
    public static bool CheckLodger(string lodger) => House.LodgerGet(lodger, true) != null;
    /// <summary>Whoever has a story to tell stands still for it.</summary>
    public static bool CheckLodgerStory(string lodger)
    {
        if (House.LodgerGet(lodger, true) is not { _lodgerStory: not "" } teller) return false;
        teller.SetState(AgentData.State.Normal);
        (teller._areaTo, teller._positionTo) = (teller._areaCurrent, teller._positionCurrent);
        teller._stateMachine.RefreshPath();
        return true;
    }

    static ExploreData Cars => GameManager.selfGame._exploreData;
    public static bool CheckExploreCar() => CheckExploreOut() && UIManager.GetActiveUI(UIType.NetworkWaiting) == null;
    /// <summary>The first car has gone, and met somebody.</summary>
    public static bool CheckExploreMet() => UIManager.GetActiveUI(UIType.TeamDeparture) == null && Cars._carrierMap.Values.Any(car => car.Waiting.Any());
    /// <summary>The first car has won a fight.</summary>
    public static bool OnExploreReportBattleCheck() => Cars.GetCarByID("Car101")?.events.Exists(e => e is { Row.eventType: 2, isSuccess: 1 }) == true;
    /// <summary>Every clerk is on his way already.</summary>
    public static bool DoExploreCatCheck() => UIManager.GetActiveUI(UIType.TeamDeparture) is { } team && team.First<ClerkCard>() == null;

    public static bool CheckWorkshopUnlock() => House.IsAreaUnlocked(EnumArea.Workshop);
    public static bool DoGardenCheck() => House.IsAreaUnlocked(EnumArea.Garden);
    public static bool DoLivingCheck() => CheckAreaCurrent((int)EnumArea.Floor);
    public static bool DoWishTreeCheck() => Game._wishTreeData.Count > 0;
    /// <summary>As soon as a wish has ripened, the one in that place is read.</summary>
    public static bool DoWishTreeCollect(int place)
    {
        if (!Game._wishTreeData.Exists(wish => wish.ems <= Game._serverTimestamp)) return false;
        GameManager.network.WishTaskAdd(place);
        return true;
    }

    // ---- the lesson itself ------------------------------------------------------------------------

    static UITutorial? Lesson => UIManager.GetActiveUI(UIType.Tutorial) as UITutorial;

    public static void NextTutorial() => Lesson?.Step?.NextTutorial();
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
        else if (Cars._allCars.ElementAtOrDefault(index) is { } car) (UIManager.GetActiveUI(UIType.TeamDeparture) as UITeamDeparture)?.OnCarClick(car);
    }

    /// <summary>The player wants none of them.</summary>
    public static void FinishAllTutorial()
    {
        UIManager.Hide(UIType.Tutorial);
        GameManager.selfGame.PassLessons((int)EnumTutorial.Visit, () =>
        {
            LessonScene.ExitToHall();
            UIManager.Show(UIType.Apartment, Engine.CanvasLayer.Normal);
        });
    }

    public static void FinishTutorial(int lesson) => GameManager.selfGame.FinishTutorial(lesson);

    public static void InvokeEvent(string name)
    {
        if (Enum.TryParse<EnumEvent>(name, out var e)) EventController.Invoke(e);
        else Engine.Log.Error("Missing Event Enum : " + name);
    }
}
