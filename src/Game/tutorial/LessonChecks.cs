using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What a step can wait for: it is over when the answer is true.</summary>
public static partial class LessonChecks
{
    static GameData Game => GameManager.game;
    static ApartmentData House => Game.Apartment;

    public static bool CheckAreaCurrent(int area) => GameRenderManager.Instance.CurrentAreaType == (EnumArea)area;
    /// <param name="which">Kind and id of a switch: "S1,A113".</param>
    public static bool CheckAreaUnlock(string which) => which.Split(',') is [var kind, var id, ..] && Game._switchData.IsTargetSwitchUnlocked(kind, id);
    public static bool CheckFacility(string item) => Game._bag.GetPropAmount(item) > 0 || House.HaveFacility(item);

    /// <summary>It can be made, and there is none yet.</summary>
    public static bool CheckNeeds(string item) => !CheckFacility(item) && ConfigManager.Instance.GetCfgRecipeByReward(item) is { Obstacle: null };
    public static bool CheckInBag(string item) => Game._bag.GetPropAmount(item) > 0;

    public static bool CheckBuilt(string facility) => House.HaveFacility(facility);
    public static bool CheckClerk(string clerk) => House._clerks.Values.Any(c => c.template == clerk);
    public static bool CheckSmallGame(string game) => GameManager.selfGame.GetSmallGame(game) != null;
    public static bool CheckExploreOut() => Cars._carrierMap.Count > 0;
    /// <summary>Opens the can that stands there.</summary>
    public static bool OnCanClick()
    {
        if (UIStoreCan.Shown?.First<CanStage>() is not { } can) return false;
        can.Open();
        return true;
    }

    /// <summary>What was in the can is to be seen.</summary>
    public static bool CheckCanOpen() => UIStoreCan.Shown?.First<CanResults>() != null;

    /// <summary>So many beds bear something, have been fed, or are empty again.</summary>
    public static bool CheckSown(int beds) => Beds(p => p.sid != "") >= beds;
    public static bool CheckFed(int beds) => Beds(p => p.sid != "" && (p.su > 0 || p.IsRipe)) >= beds;
    /// <summary>One drag may have fed all of them, and even have brought something in.</summary>
    public static bool CheckNoneHungry() => Beds(p => p.sid != "" && p.su == 0 && !p.IsRipe) == 0;
    public static bool CheckHarvested() => Beds(p => p.IsRipe) == 0;
    public static bool CheckTrees(int pits) => Game._plantData.All(PlantData.Trees).Count(p => p.sid != "") >= pits;
    static int Beds(Func<Plot, bool> which) => Game._plantData.All(PlantData.Beds).Count(which);

    public static bool CheckSees(string thing) => LessonSight.Find(thing) != null;
    /// <summary>He has told what he wishes, or has done so earlier today.</summary>
    public static bool CheckMission() => House._missions.Count > 0 || House._lodgers.Values.Any(l => l.purposeData != null) || GameManager.game._lodgerMissionOption is { opts.Count: 0 };
    /// <summary>An outing has been thought out, and enough want to come.</summary>
    public static bool CheckCanGoOut() => LessonSight.Find("ActivitySelect.OnStartClick") is Ui.Control { Usable: true };

    public static bool CheckLease(string lodger) => House.LodgerGet(lodger) != null;
    public static bool CheckLodger(string lodger) => House.LodgerGet(lodger, true) != null;
    /// <summary>He may have moved out, or be away on an outing.</summary>
    public static bool CheckIsIn(string lodger) => House.LodgerGet(lodger, true) is { IsOut: false };
    /// <summary>There is something for the room of the first lodger, and she still has one.</summary>
    public static bool CheckFurnishes(string item) => CheckInBag(item) && CheckLodger("L037");

    /// <summary>It stands there, or hangs in her wardrobe.</summary>
    public static bool CheckHers(string item) => House.GetLodgerRoom("L037") is { } room && (room.clos.Contains(item) || room.Standing.Any(f => f.id == item));
    /// <summary>Touched or pulled out of the drawer, it has come into the room that is being furnished.</summary>
    public static bool CheckPlaced(string item) => UIReformFurniture.Shown?.Offers(item) == true || CheckHers(item);

    static ExploreData Cars => GameManager.selfGame._exploreData;
    /// <summary>The first car has gone, and met somebody.</summary>
    public static bool CheckExploreMet() => UITeamDeparture.Shown == null && Cars._carrierMap.Values.Any(car => car.Waiting.Any());

    /// <summary>It has come for the lesson. A real one is not gone after three touches.</summary>
    public static bool CheckBoarPlays() => House.GetMischief(AgentMischiefData.Actor) != null;

    public static bool DoWishTreeCheck() => Game._wishTreeData.Count > 0;

    // ---- the lesson itself ------------------------------------------------------------------------

    static UITutorial? Lesson => UITutorial.Shown;

    public static void NextTutorial() => Lesson?.Step?.NextTutorial();

    public static void FinishTutorial(int lesson) => GameManager.selfGame.FinishTutorial(lesson);

    public static void InvokeEvent(string name)
    {
        if (Enum.TryParse<EnumEvent>(name, out var e)) EventController.Invoke(e);
        else Engine.Log.Error("Missing Event Enum : " + name);
    }
}
