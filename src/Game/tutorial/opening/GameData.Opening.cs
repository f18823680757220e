using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

// Before the first lesson: the story, the names, the lamps. What has been broken off goes on with the next login.
partial class GameData
{
    static readonly UIType[] opening = [UIType.OpComic, UIType.GuideManHua, UIType.StartAnim];

    /// <summary>Shows what is still missing of the opening; false when the lessons can begin.</summary>
    bool ProceedOpening()
    {
        if (opening.Any(part => UIManager.GetActiveUI(part) is { Leaves: false }) || UIManager.InOp) return true;
        if (IsTutorialDone(EnumTutorial.Op) && _nickName != "") return false;
        if (IsTutorialDone(EnumTutorial.Op)) UIGuideManHua.Show(CanvasLayer.Message);
        else if (Motion.Less) UIOpComic.Show(CanvasLayer.Message);
        else UIManager.ShowOp();
        return true;
    }

    /// <summary>The house has a name: its lamps go on.</summary>
    internal void OpeningTold()
    {
        if (IsTutorialDone(EnumTutorial.Begin)) return;
        if (!IsTutorialDone(EnumTutorial.Op)) FinishTutorial(EnumTutorial.Op);
        // Nobody may be seen in the hall when the picture goes.
        LessonCast.SummonWishLodger();
        UIStartAnim.Show(CanvasLayer.Message);
    }
}
