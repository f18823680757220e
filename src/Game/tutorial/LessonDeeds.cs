using System.Globalization;
using System.Reflection;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>
/// What the steps of the lessons can do, by name: each public method of these classes, written as "OpenUILease true".
/// One that answers true has ended the step.
/// </summary>
public static class LessonDeeds
{
    static readonly Type[] homes = [typeof(LessonCast), typeof(LessonScene), typeof(LessonChecks), typeof(LessonPanels), typeof(LessonTouches), typeof(LessonGifts)];
    static readonly ILookup<string, MethodInfo> deeds = homes.SelectMany(home => home.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.DeclaredOnly)).ToLookup(m => m.Name);

    /// <summary>Tables may still name them; there is nothing left to do, unless a code patch brings something.</summary>
    static readonly HashSet<string> idle =
    [
        "StartTutorial", "OpenBellMenu", "OpenUIClerkManage", "ClerkManageSelect", "OnAchiveGetRewardClick", "ApartmentLevelJump", "OnCatboatCollectCheck",
        "OnLodgerGiftTabClick", "SetCanOpenerNum", "OnCookSelect", "LodgerClothSelect", "OnLodgerDetailPackageClick", "HideGardenLock",
        "UnlockCar", "UnlockRoomModify", "ZCustom2", "ZCustom3", "ZCustom4", "ZCustom5", "ZCustom6", "ZCustom7", "ZCustom8", "ZCustom9", "ZCustom10",
    ];

    public static bool Do(IEnumerable<string> deeds)
    {
        bool ends = false;
        foreach (var deed in deeds) App.Guard(() => ends |= Do(deed));
        return ends;
    }

    static bool Do(string deed)
    {
        var words = deed.Split(' ', 2);
        if (Find(deed) is { } method)
            return method.Invoke(null, BindingFlags.DoNotWrapExceptions, null,
                [.. method.GetParameters().Select(p => Convert.ChangeType(words[1], p.ParameterType, CultureInfo.InvariantCulture))], null) is true;
        if (LessonPanels.Do(words) || LessonTouches.Do(words) || idle.Contains(words[0])) return false;
        Log.Error("no lesson can " + deed);
        return false;
    }

    static MethodInfo? Find(string deed) => deeds[deed.Split(' ')[0]].FirstOrDefault(m => m.GetParameters().Length == (deed.Contains(' ') ? 1 : 0));

    /// <summary>Somebody can do that.</summary>
    public static bool Knows(string deed) => Find(deed) != null || LessonPanels.Knows(deed.Split(' ')[0]) || LessonTouches.Knows(deed.Split(' ')[0]) || idle.Contains(deed.Split(' ')[0]);
}
