using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What to do next, over the house: the guided tasks one after the other, later those of the day.</summary>
public sealed class TaskBar : Element
{
    /// <summary>Seconds for which something that has just been done stays in sight.</summary>
    const float Praise = 2.5f;

    static readonly EnumEvent[] steps = [EnumEvent.ProceedQuestToDo, EnumEvent.OnAchiveStatChange, EnumEvent.OnTutorialQuestFinish];

    readonly QuestHint hint;
    bool praising;

    public TaskBar() => Add(hint = new QuestHint(OnClick).Fill());

    static bool IsOpen => GameManager.SelfSave && GameManager.game.IsTutorialDone(EnumTutorial.Rest);

    protected override void OnActivated()
    {
        praising = false;
        foreach (var e in steps) this.Listen(e, ShowNext);
        foreach (var e in new[] { EnumEvent.OnTutorialFinish, EnumEvent.OnTutorialQuestReward, EnumEvent.OnNetworkReconnectDone }) this.Listen(e, Refresh);
        this.Listen<string>(EnumEvent.OnAchiveFinish, OnAchiveFinish);
        Refresh();
    }

    void Refresh()
    {
        ShowNext();
        if (IsOpen) TaskLists.Fetch(ShowNext);
    }

    void ShowNext()
    {
        if (UIManager.InTutorial || praising) return;
        if (IsOpen && TaskLists.Next is { } task) hint.Show(task, TaskLists.IsChapterDone);
        else hint.Active = false;
    }

    /// <summary>A guided task shows for a moment that it is done, whatever stood there before.</summary>
    void OnAchiveFinish(string id)
    {
        if (IsOpen && TaskLists.Chapter?.tasks.Contains(id) == true && ConfigManager.Instance.GetCfgAchive(id) is { Status: AchiveStatus.FINISHED } task)
        {
            hint.Show(task, reward: false);
            praising = true;
            Call(EndPraise, Praise);
        }
        else ShowNext();
    }

    void EndPraise()
    {
        praising = false;
        ShowNext();
    }

    void OnClick()
    {
        if (hint.Finished) UIManager.Show(UIType.Level, CanvasLayer.Top);
        else hint.Task?.Go();
    }
}
