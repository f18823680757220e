using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What to do next, over the house: the guided tasks one after the other, later those of the day.</summary>
public sealed class TaskBar : Element
{
    static readonly EnumEvent[] steps = [EnumEvent.ProceedQuestToDo, EnumEvent.OnAchiveFinish, EnumEvent.OnAchiveStatChange, EnumEvent.OnTutorialQuestFinish, EnumEvent.OnPlantChange];

    /// <summary>Seconds in which it is read.</summary>
    const float Reads = 6;

    readonly QuestHint hint;
    readonly bool main;

    /// <param name="main">Going there is what the panel is for. Elsewhere it steps back once it has been read.</param>
    public TaskBar(bool main = true)
    {
        this.main = main;
        Add(hint = new QuestHint(OnClick, main).Fill().Hidden());
    }

    static bool IsOpen => GameManager.SelfSave && GameManager.game.IsTutorialDone(EnumTutorial.Rest);

    protected override void OnActivated()
    {
        foreach (var e in steps) this.Listen(e, ShowNext);
        this.Listen(ShowNext, EnumEvent.OnStationCarLeave, EnumEvent.OnExploreLocateChange, EnumEvent.OnDayNightChange, EnumEvent.OnApartmentExpChange);
        this.Listen(Refresh, EnumEvent.OnTutorialFinish, EnumEvent.OnTutorialQuestReward, EnumEvent.OnNetworkReconnectDone, EnumEvent.OnLocalizationChange);
        EverySecond(MakeRoom);
        Unfold();
        Refresh();
    }

    void Unfold()
    {
        hint.Slim = false;
        App.Current.Clock.Cancel(this, Fold);
        if (!main) Call(Fold, Reads);
    }

    void Fold() { if (!UIManager.InTutorial) hint.Slim = true; }

    void Refresh()
    {
        ShowNext();
        if (IsOpen) TaskLists.Fetch(ShowNext);
    }

    void ShowNext()
    {
        // A lesson has enough to show; what still has to be done may stay there. Before the server has told of them, all tasks look undone.
        if (UIManager.InTutorial && hint.Task is { Status: AchiveStatus.UNREADY } || IsOpen && TaskLists.Unknown.Any()) return;
        if (IsOpen && TaskLists.Next is { } task)
        {
            if (hint.Task != task) Unfold();
            hint.Show(task, TaskLists.IsChapterDone);
        }
        else hint.Active = false;
    }

    /// <summary>What can't be done now goes as soon as something else can. All others stay: nobody reads what changes all the time.</summary>
    void MakeRoom() { if (hint.Task is { Status: AchiveStatus.UNREADY, Rests: true }) ShowNext(); }

    /// <summary>A step of the guided tasks is paid at once, everything else in its panel.</summary>
    void OnClick()
    {
        if (hint.Slim) Unfold();
        else if (hint is { Finished: true, Task: { Type: AchiveType.Tutorial, Status: AchiveStatus.FINISHED } task } && !TaskLists.IsChapterDone) GameManager.network.AchvGetReward([task.Id], OnPaid);
        else if (hint.Finished) UILevel.Show();
        else hint.Task?.Go();
    }

    /// <summary>A new level has gifts of its own, which its panel hands out.</summary>
    static void OnPaid()
    {
        var game = GameManager.selfGame;
        if (game.AptLv > 1 && !game._aptLvReach.ContainsKey(game.AptLv)) UILevel.Show();
    }
}
