using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Leads through the steps of a lesson: somebody speaks, a hand points, the player does it. It never keeps him: what can't come is not waited for.</summary>
public sealed partial class UITutorial : Panel<UITutorial>
{
    /// <summary>So long a step may play by itself.</summary>
    const float LongestPlay = 12;
    /// <summary>So often the player may close what a step needs.</summary>
    const int Tries = 3;
    /// <summary>Lessons that are left out together; any other one by itself.</summary>
    const int FirstLeft = 3, LastLeft = 8;
    static bool LeavesAll => Game.tutorialStep is >= FirstLeft and <= LastLeft;

    static readonly UIType[] inTheWay = [UIType.Sign, UIType.Map, UIType.OfflineReward, UIType.OfflineReport, UIType.LoginPopup, UIType.TriggerGoods, UIType.FuncUnlock];
    static readonly UIType[] stay = [UIType.Apartment, UIType.LivingRoom, UIType.LivingRoomBack, UIType.CharacterBubble, UIType.CatBoat, UIType.MessageBox, UIType.NetworkWaiting];

    UITutorialData? _data;
    internal UITutorialData? Step => _data;
    bool skip;
    float missing;
    /// <summary>Steps to which the lesson has gone back because the next one found nothing.</summary>
    readonly List<int> again = [];

    static GameData Game => GameManager.selfGame;
    static StorageData Memory => GameManager.storage;
    static ConfigManager Tables => ConfigManager.Instance;
    /// <summary>Pages of the guide book need no line of their own.</summary>
    static LessonTask? TaskOf(CfgTutorial row) => row.ui.StartsWith("t_card_") ? new() { kind = "GuideCard", show = row.ui } : Tables._lessonTasks.GetValueOrDefault(row.ui);
    static CfgTutorial? Row => Tables.GetCfgTutorial(Game.tutorialStep, Game.tutorialID);

    protected override void Appear()
    {
        if (!GameManager.SelfSave) { Hide(); return; }
        foreach (var panel in inTheWay) UIManager.Hide(panel);
        base.Appear();
    }

    protected override void Begin()
    {
        LessonTouches.ResetBallMenu(false);
        skip = false;
        again.Clear();
        _btnPass.Text = LeavesAll ? "跳过引导" : "跳过这课";
        GoOn();
        ShowTutorial();
    }

    /// <summary>After a restart nothing is done twice; the player stands again where the lesson had led him.</summary>
    static void GoOn()
    {
        string way = "", last = "";
        for (var row = Row; row != null; row = Next(row))
        {
            if (TaskOf(row) is not { } task) continue;
            last = task.start.Concat(task.end).LastOrDefault(deed => deed.StartsWith("ExitTo") || deed.StartsWith("ResetTo")) ?? last;
            if (Game.tutorialStep == Memory._lesson && row.id == Memory._lessonStep || task.done != "" && LessonDeeds.Do([task.done])) (Game.tutorialID, way) = (row.next, last);
        }
        if (way != "") LessonDeeds.Do([way]);
    }

    static CfgTutorial? Next(CfgTutorial row) => Tables.GetCfgTutorial(row.tutorial, row.Selectable ? row.jump1 : row.next);

    /// <summary>The line was broken: whom the lesson had brought in is gone with the old model. It goes on as after a restart, from the hall.</summary>
    void Resume()
    {
        again.Clear();
        foreach (var panel in UIManager.GetAllActiveUI().Where(p => p.GetCanvas == CanvasLayer.Top)) UIManager.Hide(panel._type);
        GameRenderManager.Instance.ShowArea(EnumArea.Hall);
        Game.tutorialID = 1;
        GoOn();
        ShowTutorial();
    }

    // ---- steps ------------------------------------------------------------------------------------

    /// <summary>Shows the step that the lesson is at, or ends it.</summary>
    void ShowTutorial()
    {
        Clear();
        if (Row is not { } row) { EndChapter(); return; }
        if (row.tutorial < FirstLeft + 5) DataTrackManager.Emit("Game_Guide_Step_1", $"action_{row.group}_{row.index - 1}_{row.id}{(row.finish == 1 ? "_finish" : "")}");
        skip &= IsPlain(row);
        if (skip) { FinishTutorial(-1); return; }
        var task = TaskOf(row);
        if (task != null)
        {
            _data = UITutorialData.Of(task, () => { if (task.both && _dialog.Active) _data = null; else FinishTutorial(-1); });
            LessonDeeds.Do(task.start);
            // A deed may have ended the step or the lesson.
            if (!Active || Row != row) return;
            if (task.when != "" && !LessonDeeds.Do([task.when])) { _data = null; FinishTutorial(-1); return; }
            Work.Add(_data);
            if (Row != row) return;
        }
        ShowTask();
        if (row.style != "") _hint.Show(row);
        else if (row.Content != "")
        {
            _dialog.Show(row, task?.up ?? 0, IsPlain(row) && Next(row) is { } next && IsPlain(next) ? DoSkip : null, answer => { if (task?.both == true && _data != null) _dialog.Clear(); else FinishTutorial(answer); });
            return;
        }
        else if (task == null) { FinishTutorial(-1); return; }
        // Nothing else might end it.
        if (task is null or { kind: "" or "Patch", at: "", drag: [] }) Call(() => { if (Active && Row == row) FinishTutorial(-1); }, LongestPlay);
    }

    static bool IsPlain(CfgTutorial row) => row is { ui: "", style: "", jump1: 0 } && row.Content != "";

    /// <param name="result">Less than 0 when the step is simply over, otherwise the place of the answer.</param>
    public void FinishTutorial(int result)
    {
        if (Row is not { } row) { Hide(); return; }
        if (_data is { } data) { _data = null; data.Leave(); }
        if (TaskOf(row)?.once == true) Memory.SetLesson(row.tutorial, row.id);
        if (row.finish == 1) Game.FinishTutorial(Game.tutorialStep);
        Game.tutorialID = result < 0 ? row.next : result == 0 ? row.jump1 : row.jump2;
        ShowTutorial();
    }

    /// <summary>Passes the lines up to the next thing to do.</summary>
    void DoSkip()
    {
        skip = true;
        ShowTutorial();
    }

    void EndChapter()
    {
        int chapter = Game.tutorialStep;
        if (!Game.IsTutorialDone(chapter)) Game.FinishTutorial(chapter);
        GameManager.storage.BeginLesson(0);
        Hide();
        Rest();
        EnumTutorial? next = (EnumTutorial)chapter switch
        {
            EnumTutorial.Begin or EnumTutorial.Facility or EnumTutorial.Lease or EnumTutorial.Explore or EnumTutorial.WishTree or EnumTutorial.WishRoom => (EnumTutorial)chapter + 1,
            EnumTutorial.Plant => EnumTutorial.Mission,
            _ => null,
        };
        // Whoever is still in his garden or at the camp may stay; what comes next waits at home.
        bool waits = next is EnumTutorial.Mission or EnumTutorial.Can && GameRenderManager.Instance.CurrentAreaType != EnumArea.Hall;
        if (next is { } lesson && !waits) Game.StartTutorial(lesson, 1);
        else if (chapter == (int)EnumTutorial.BaseFinish) UISign.Show();
        else
        {
            UIApartment.Shown?.BringMenuBack();
            Game.ProceedPopup();
        }
    }

    const float Hasty = 0.5f;

    /// <summary>Whoever taps quickly through the last words does not press what lies behind them.</summary>
    static void Rest()
    {
        var rest = new Element { TakesTouch = true }.Fill();
        App.Current.Canvas(CanvasLayer.Message).Add(rest);
        rest.Call(rest.Destroy, Hasty);
    }

    // ---- what goes wrong --------------------------------------------------------------------------

    /// <summary>The thing is not there. Perhaps its panel was closed: then the step before opens it again. Otherwise the player is let go.</summary>
    void LoseThing()
    {
        var before = Tables._cfgTutorials.Find(t => t.tutorial == Game.tutorialStep && t.next == Game.tutorialID && TaskOf(t) is { at: not "" });
        // Where something is to be carried, the step may open the panel itself.
        if (before == null && Row is { } row && TaskOf(row) is { drag.Length: > 0, start.Length: > 0 }) before = row;
        if (before != null && again.Count(id => id == before.id) < Tries)
        {
            again.Add(before.id);
            Log.Info($"lesson {Game.tutorialStep}, step {Game.tutorialID}: the thing is gone");
            Game.tutorialID = before.id;
            ShowTutorial();
            // The lesson itself has opened it.
            while (Cover is { } cover) UIManager.Hide(cover._type);
            return;
        }
        Log.Info($"lesson {Game.tutorialStep} ends at step {Game.tutorialID}: there is nothing to touch");
        GiveUp();
    }

    /// <summary>Ends the lesson where it is; it counts as done.</summary>
    internal void GiveUp()
    {
        LetGo();
        Game.tutorialID = 0;
        CloseAll();
        EndChapter();
    }

    /// <summary>Whoever came for the lesson goes his way, and so does whoever has got his room in it.</summary>
    static void LetGo()
    {
        for (var row = Row; row != null; row = Next(row))
            if (TaskOf(row) is { } task) LessonDeeds.Do(task.start.Concat(task.end).Where(deed => deed.StartsWith("Release") || deed.StartsWith("Remove")));
        foreach (var lodger in Game.Apartment._lodgers.Values.Where(l => l.InTutorial || l is { state: AgentData.State.NewCome, _checked: true })) lodger.ReleaseTutorial();
    }

    /// <summary>What the lesson has opened would lie over the next one.</summary>
    static void CloseAll() { foreach (var panel in UIManager.GetAllActiveUI().Where(p => !stay.Contains(p._type) && p._type != UIType.Tutorial)) UIManager.Hide(panel._type); }

    void OnPassClick() => Ui.MessageBox.Ask("", LeavesAll ? "确定要跳过引导么？\n引导会介绍到很多细节点哦\n跳过就没法再看了" : "这一课先不听了？\n想看的时候，菜单里的「攻略」都记着", "跳过", () =>
    {
        if (!Active) return;
        if (LeavesAll) PassAll(); else GiveUp();
    }, canvas: CanvasLayer.Network);

    /// <summary>The player finds his way alone.</summary>
    void PassAll()
    {
        Hide();
        Game.PassLessons(LastLeft);
        LetGo();
        CloseAll();
        UIApartment.Shown?.BringMenuBack();
    }

    protected override void OnDeactivated()
    {
        App.Current.Back -= Keeps;
        App.Current.Agreed -= Presses;
        Clear();
        MakeRoom(false);
        LessonScene.SetAreaDrag(false);
        // Nobody whom the lesson has shown takes the view along any more.
        GameRenderManager.Instance.ResetCamera(App.Current.World.Camera.Position.X);
        EventController.Invoke(EnumEvent.ProceedQuestToDo);
    }
}
