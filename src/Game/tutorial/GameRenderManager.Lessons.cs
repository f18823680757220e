using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// Most places explain themselves when the player first stands in them.
partial class GameRenderManager
{
    /// <summary>Begins the lesson that is due where the player stands; none while a panel covers the place.</summary>
    public void ProceedTutorial()
    {
        if (!GameManager.SelfSave || !GameManager.Instance.IsPlaying || UIManager.IsBusy || UIManager.InOp) return;
        // What ends asks again; nobody does when the server has answered, or is found again.
        if (UIManager.GetActiveUINum(CanvasLayer.Network) > 0) { LookForLesson(); return; }
        if (Due() is { } lesson && GameData.IsTimeFor(lesson)) GameManager.selfGame.StartTutorial(lesson, 1);
    }

    EnumTutorial? Due() => CurrentArea?.File.lessons.Where(IsDue).Select(row => (EnumTutorial?)Enum.Parse<EnumTutorial>(row.lesson)).FirstOrDefault();

    static bool IsDue(SceneLesson row)
    {
        var game = GameManager.selfGame;
        var lesson = Enum.Parse<EnumTutorial>(row.lesson);
        return !game.IsTutorialDone(lesson) && (row.after == "" || game.IsTutorialDone(Enum.Parse<EnumTutorial>(row.after)))
            && (row.area == "" || game.Apartment.IsAreaUnlocked(Enum.Parse<EnumArea>(row.area))) && (row.@switch == "" || game._switchData.IsTargetSwitchUnlocked(row.@switch))
            && lesson switch { EnumTutorial.Purpose => LessonCast.Wisher != null && !game.Apartment._mischief.Any(m => m.IsHere), EnumTutorial.BaseFinish => game.IsTutorialQuestDone, _ => true };
    }

    /// <summary>Whoever brings the player here may still open a panel.</summary>
    void LookForLesson()
    {
        App.Current.Clock.Cancel(this, ProceedTutorial);
        Call(ProceedTutorial, 0.6f);
    }
}
