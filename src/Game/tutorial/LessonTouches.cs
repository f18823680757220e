using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Where the controls are that lessons point at and press. When a panel changes, this is the line to mend.
/// </summary>
public static class LessonTouches
{
    /// <summary>As <see cref="LessonSight"/> finds them; # stands for the number that follows the name.</summary>
    static readonly Dictionary<string, string> controls = new()
    {
        ["OnFacilityReformSelect"] = "Reform.AF4006",
        ["OnFacilityReformConfirm"] = "Reform.完成",
        ["OnMessageConfirmClick"] = "MessageBox.OnClickConfirm",
        ["OnRoomRentCollect"] = "LivingRoom.OnRentCollectClick",
        ["OnUILivingClose"] = "LivingRoom.OnBackClick",
        ["OnRewardConfirmClick"] = "Reward.OnConfirmClick",
        ["ExitFromRoom"] = "LivingRoomBack.OnBackClick",
    };

    public static bool Knows(string deed) => controls.ContainsKey(deed);
    /// <summary>A named control, or the thing itself.</summary>
    internal static string PlaceOf(string what)
    {
        var words = what.Split(' ');
        return controls.TryGetValue(words[0], out var place) ? place.Replace("#", "#" + words.ElementAtOrDefault(1)) : what;
    }

    internal static bool Do(string[] words)
    {
        if (!Knows(words[0])) return false;
        if (LessonSight.Find(PlaceOf(string.Join(' ', words))) is { } control) LessonSight.Touch(control);
        return true;
    }

    public static void OpenBallMenu(bool open) => ResetBallMenu(open);
    public static void ResetBallMenu(bool open)
    {
        if (UIManager.GetActiveUI(UIType.Apartment) is not UIApartment panel) return;
        if (open) panel.OnMenuOpenClick(); else panel.OnMenuCloseClick();
    }

    /// <summary>A place of the map that is open: its car, or a team for it.</summary>
    public static void ExploreArea(int index)
    {
        if (ConfigManager.Instance._cfgExploreMapsAvaliable[0].area.ElementAtOrDefault(index) is not { } area) return;
        if (GameManager.selfGame._exploreData.GetAreaCars(area) is [var car, ..]) UIExploreReport.Show(car.carId); else UITeamDeparture.Show(area);
    }

    public static void OnTeamDeparturePropClick(string item) => (UIManager.GetActiveUI(UIType.TeamDeparture) as UITeamDeparture)?.SelectItem(item);

    /// <summary>The piece in the hand goes where the lesson wants it.</summary>
    public static void OnFacilityReformResetPos() => (UIManager.GetActiveUI(UIType.Reform) as UIReform)?.ResetPosition(new(18.25f, -2.75f));
}
