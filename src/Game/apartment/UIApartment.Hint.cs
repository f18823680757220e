using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

// What to do next: the guided tasks one after the other, later those of the day.
partial class UIApartment
{
    /// <summary>Over the open menu, and beside the ball of yarn.</summary>
    const float OverMenu = 1612, BesideBall = 1772;

    static readonly EnumEvent[] steps = [EnumEvent.ProceedQuestToDo, EnumEvent.OnAchiveStatChange, EnumEvent.OnTutorialQuestFinish];

    void ListenForTasks()
    {
        foreach (var e in steps) this.Listen(e, ProceedQuestToDo);
        this.Listen(EnumEvent.OnTutorialFinish, AchiveRefresh);
        this.Listen(EnumEvent.OnTutorialQuestReward, AchiveRefresh);
        this.Listen(EnumEvent.OnAchiveFinish, ProceedQuestToDo);
    }

    void AchiveRefresh()
    {
        ProceedQuestToDo();
        if (_btnQuest.Active) TaskLists.Fetch(ProceedQuestToDo);
    }

    void ProceedQuestToDo()
    {
        if (UIManager.InTutorial) return;
        if (_btnQuest.Active && TaskLists.Next is { } task) _questHint.Show(task, IsChapterDone);
        else _questHint.Active = false;
    }

    static bool IsChapterDone => TaskLists.Chapter is { } chapter && GameManager.selfGame.GetTutorialQuestStatus(chapter.id) == AchivePackStatus.FINISHED;

    void OnQuestHintClick()
    {
        if (_questHint is { Finished: true, Task: { Type: AchiveType.Tutorial, Status: AchiveStatus.FINISHED } task } && !IsChapterDone) GameManager.network.AchvGetReward([task.Id], OnPaid);
        else if (_questHint.Finished) Go(UIType.Level);
        else _questHint.Task?.Go();
    }

    /// <summary>A new level has gifts of its own, which its panel hands out.</summary>
    void OnPaid()
    {
        if (!GameManager.selfGame._aptLvReach.ContainsKey(GameManager.selfGame.AptLv) && GameManager.selfGame.AptLv > 1) Go(UIType.Level);
    }

    protected override void OnTutorialQuestHint(string hint)
    {
        if (hint == "ui_menu_reform") _menu.Open = true;
        PointAt(hint == "ui_menu_reform" ? _reformBtn : null);
    }

    void OnMenuRoll() => _questHint.MoveTo(_questHint.Position.X, _menu.Open ? OverMenu : BesideBall, 0.2f);
}
