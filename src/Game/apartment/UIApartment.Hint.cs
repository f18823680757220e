using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

// What to do next: the guided tasks one after the other, later those of the day.
partial class UIApartment
{
    /// <summary>Seconds for which something that has just been done stays in sight.</summary>
    const float Praise = 2.5f;
    /// <summary>Over the open menu, and beside the ball of yarn.</summary>
    const float OverMenu = 1612, BesideBall = 1772;

    static readonly EnumEvent[] steps = [EnumEvent.ProceedQuestToDo, EnumEvent.OnAchiveStatChange, EnumEvent.OnTutorialQuestFinish];

    bool _praising;

    void ListenForTasks()
    {
        foreach (var e in steps) this.Listen(e, ProceedQuestToDo);
        this.Listen(EnumEvent.OnTutorialFinish, AchiveRefresh);
        this.Listen(EnumEvent.OnTutorialQuestReward, AchiveRefresh);
        this.Listen<string>(EnumEvent.OnAchiveFinish, OnAchiveFinish);
    }

    void AchiveRefresh()
    {
        ProceedQuestToDo();
        if (_btnQuest.Active) TaskLists.Fetch(ProceedQuestToDo);
    }

    void ProceedQuestToDo()
    {
        if (UIManager.InTutorial || _praising) return;
        if (_btnQuest.Active && TaskLists.Next is { } task) _questHint.Show(task, IsChapterDone);
        else _questHint.Active = false;
    }

    static bool IsChapterDone => TaskLists.Chapter is { } chapter && GameManager.selfGame.GetTutorialQuestStatus(chapter.id) == AchivePackStatus.FINISHED;

    /// <summary>A guided task shows for a moment that it is done, whatever stood there before.</summary>
    void OnAchiveFinish(string id)
    {
        if (_btnQuest.Active && TaskLists.Chapter?.tasks.Contains(id) == true && ConfigManager.Instance.GetCfgAchive(id) is { Status: AchiveStatus.FINISHED } task)
        {
            _questHint.Show(task, reward: false);
            _praising = true;
            Call(EndPraise, Praise);
        }
        else ProceedQuestToDo();
    }

    void EndPraise()
    {
        _praising = false;
        ProceedQuestToDo();
    }

    void OnQuestHintClick()
    {
        if (_questHint.Finished) Go(UIType.Level);
        else _questHint.Task?.Go();
    }

    protected override void OnTutorialQuestHint(string hint)
    {
        if (hint == "ui_menu_reform") _menu.Open = true;
        PointAt(hint == "ui_menu_reform" ? _reformBtn : null);
    }

    void OnMenuRoll() => _questHint.MoveTo(_questHint.Position.X, _menu.Open ? OverMenu : BesideBall, 0.2f);
}
