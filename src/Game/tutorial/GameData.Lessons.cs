using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// Which lessons the player has finished, and the one that runs.
partial class GameData
{
    readonly List<int> _tutorialsDone = [];

    /// <summary>Chapter and step that the lessons are at.</summary>
    public int tutorialStep, tutorialID;

    /// <summary>The task that belongs to the lessons, as the server tells.</summary>
    public string tutorialTask = "";

    /// <summary>The present lesson has shown the way that it opens, though it is not over yet.</summary>
    internal bool Reveals;

    public bool IsTutorialDone(int tutorial) => tutorial == 0 || _tutorialsDone.Contains(tutorial);
    public bool IsTutorialDone(EnumTutorial tutorial) => IsTutorialDone((int)tutorial);
    public bool IsBaseTutorialDone => IsTutorialDone(EnumTutorial.BaseFinish);

    /// <summary>The progress as the server keeps it: a 1 for each finished chapter, from the first one on.</summary>
    public string GetTutorialStr() => string.Concat(Enumerable.Range(1, Math.Max(1, _tutorialsDone.DefaultIfEmpty().Max())).Select(i => _tutorialsDone.Contains(i) ? '1' : '0'));

    public void ResetTutorial(string data)
    {
        _tutorialsDone.Clear();
        for (int i = 0; i < data.Length; i++)
            if (data[i] == '1') _tutorialsDone.Add(i + 1);
    }

    /// <summary>The server knows of these now. Where the line broke before, the login has told of fewer.</summary>
    internal void Learn(string data) => _tutorialsDone.AddRange(Enumerable.Range(1, data.Length).Where(lesson => data[lesson - 1] == '1').Except(_tutorialsDone).ToList());

    /// <summary>So many minutes the player has the house to himself before another lesson begins by itself.</summary>
    const int Breather = 4;
    static int Minute => (int)(GameManager.selfGame._serverTimestamp / 60_000);

    /// <summary>The minute in which the last lesson was over.</summary>
    internal static int LessonOver
    {
        get => App.Current.Settings.Get(GameSaveLoad.Own("LessonOver"), 0);
        set => App.Current.Settings.Set(GameSaveLoad.Own("LessonOver"), value);
    }

    /// <summary>Of what the player has opened while another lesson went on.</summary>
    EnumTutorial? asked;

    /// <summary>The first morning is one piece. After it whoever has just learned something is left in peace for a while.</summary>
    internal static bool IsTimeFor(EnumTutorial lesson) => lesson <= EnumTutorial.Rest || lesson == GameManager.selfGame.asked || Minute - LessonOver >= Breather;

    /// <summary>A new player is taken by the hand at once; whoever left in the midst of a lesson goes on with it.</summary>
    public void CheckTutorial()
    {
        if (!IsTutorialDone(EnumTutorial.Begin))
        {
            if (ProceedOpening()) return;
            // Nobody seems to live in the house.
            LessonCast.SummonWishLodger();
            StartTutorial(EnumTutorial.Begin, 1);
        }
        // The server tells only when asked which games have been thought out.
        else if (GameManager.storage._lesson == (int)EnumTutorial.Playground) GameManager.network.PlayAll(() => StartTutorial(EnumTutorial.Playground, 1));
        else if (GameManager.storage._lesson is > 0 and var lesson) StartTutorial((EnumTutorial)lesson, 1);
    }

    /// <summary>The player has left in the midst of one, and goes on with it as soon as he is in his house.</summary>
    bool HasLeftLesson => GameManager.storage._lesson is > 0 and var lesson && !IsTutorialDone(lesson) && ConfigManager.Instance.GetCfgTutorial(lesson, 1) != null;

    public void StartTutorial(EnumTutorial tutorial, int id)
    {
        if (UIManager.InTutorial) asked = tutorial;
        if (UIManager.InTutorial || IsTutorialDone(tutorial) || ConfigManager.Instance.GetCfgTutorial((int)tutorial, id) == null) return;
        (tutorialStep, tutorialID, Reveals) = ((int)tutorial, id, false);
        GameManager.storage.BeginLesson(tutorialStep);
        UITutorial.Show(CanvasLayer.Message);
    }

    /// <summary>The last words about the guided tasks wait until the player is at home again: he opens something first.</summary>
    internal void PutOffLastWords()
    {
        if (!UIManager.IsTutorial(EnumTutorial.BaseFinish)) return;
        UITutorial.Dismiss();
        GameManager.storage.BeginLesson(0);
        UIApartment.Shown?.BringMenuBack();
        asked = EnumTutorial.BaseFinish;
    }

    /// <summary>The player wants none of the first lessons; the clock of the house runs for him, too.</summary>
    internal void PassLessons(int last, Action? done = null)
    {
        GameManager.storage.BeginLesson(0);
        _tutorialsDone.AddRange(Enumerable.Range(1, last).Except(_tutorialsDone).ToList());
        GameManager.network.TuToSeTDaTa(GetTutorialStr(), GameManager.network.GetGameTime + done);
        EventController.Invoke(EnumEvent.OnTutorialFinish);
    }

    public void FinishTutorial(EnumTutorial tutorial) => FinishTutorial((int)tutorial);

    public void FinishTutorial(int tutorial)
    {
        if (!_tutorialsDone.Contains(tutorial)) _tutorialsDone.Add(tutorial);
        LessonOver = Minute;
        GameManager.network.TuToSeTDaTa(GetTutorialStr());
        // The clock of the house begins to run now.
        if (tutorial == (int)EnumTutorial.Rest) GameManager.network.GetGameTime();
        EventController.Invoke(EnumEvent.OnTutorialFinish);
    }
}

public sealed class TUTO_DATA_Handler : NetworkHandler<TUTO_DATA_Data>
{
    /// <summary>Whoever began with one of these has learned everything in another way.</summary>
    static readonly string[] early = ["", .. Enumerable.Range(22, 8).Select(patch => $"1.0.{patch}")];

    protected override void Handle(TUTO_DATA_Data d)
    {
        GameManager.selfGame.ResetTutorial(d.data);
        if (early.Contains(d.cver) && d.cver != Host.Version)
        {
            UITutorial.Dismiss();
            GameManager.selfGame.PassLessons(50);
        }
        EventController.Invoke(EnumEvent.OnTutorialQuestRefresh);
    }
}

public sealed class TUTO_TASK_ID_Handler : NetworkHandler<TUTO_TASK_ID_Data>
{
    protected override void Handle(TUTO_TASK_ID_Data d)
    {
        GameManager.selfGame.tutorialTask = d.taskId;
        EventController.Invoke(EnumEvent.OnTutorialQuestRefresh);
    }
}

partial class NetworkManager
{
    public void TuToSeTDaTa(string data, Action? done = null) => Request("TUTO_SET_DATA", new TUTO_DATA_Data { data = data, cver = Host.Version }, () =>
    {
        GameManager.selfGame.Learn(data);
        done?.Invoke();
    });
}
