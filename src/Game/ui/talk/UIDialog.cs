using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// A talk over the house: lines that the caller has put together, or one of the tables, in which the answers lead different ways.
/// <code>
/// UIDialog.Show([new(AgentType.NPC, "NPC0006", "有菜吗？", "有", "没有")], choice => …);
/// UIDialog.Tell("DH00101", "L001");
/// </code>
/// </summary>
public sealed class UIDialog : Panel<UIDialog, UIDialog.Talk>
{
    /// <param name="Chat">A talk of the tables, in place of lines.</param>
    /// <param name="Lodger">Of whom it is; empty for the one before.</param>
    /// <param name="Land">The countryside in which they meet; empty for where the player is.</param>
    /// <param name="Cast">Who stands there from the beginning, from left to right; the others come when they speak.</param>
    public sealed record Talk(string Chat, IReadOnlyList<DialogData> Lines, Action? Over, string Lodger = "", string Land = "", IEnumerable<DialogData>? Cast = null);

    /// <param name="_id">Empty for the lodger of whom the talk is.</param>
    /// <param name="_selection">What the player can answer. Whatever he chooses, the next line follows.</param>
    public sealed record DialogData(AgentType _type, string _id, string _words, params string[] _selection);

    readonly TalkPage _page = new();
    IReadOnlyList<DialogData> _dialogs = [];
    List<CfgChatContent> _chatDialogs = [];
    Action? _dialogCallback;
    string _dialogLodger = "";
    /// <summary>How often the player still has to answer.</summary>
    int _questions;
    bool _talking;
    /// <summary>Those that others have begun meanwhile.</summary>
    readonly Queue<Talk> _waiting = [];

    /// <summary>The last answer: its place, in a talk of the tables its step; 0 without any.</summary>
    public int SelectionIndex { get; private set; }

    protected override Element View() => _page;

    /// <param name="done">Told of the last answer.</param>
    /// <param name="land">The countryside in which they meet; empty for where the player is.</param>
    /// <param name="cast">Lines of those who stand there from the beginning, from left to right.</param>
    public static void Show(IEnumerable<DialogData> lines, Action<int>? done = null, string lodger = "", CanvasLayer canvas = CanvasLayer.Message, string land = "",
        IEnumerable<DialogData>? cast = null)
    {
        var dialog = (UIDialog)UIManager.GetUI(UIType.StoryDialog)!;
        Show(new("", [.. lines], () => done?.Invoke(dialog.SelectionIndex), lodger, land, cast), canvas);
    }

    /// <summary>A lodger tells something that stands in the tables.</summary>
    public static void Tell(string chat, string lodger) => Show(new(chat, [], null, lodger), CanvasLayer.Message);

    protected override void Begin()
    {
        // Whoever speaks is heard to his end.
        if (_talking) { _waiting.Enqueue(What); return; }
        var (chat, lines, over, lodger, land, cast) = What;
        (_talking, _dialogCallback) = (true, over);
        if (lodger != "") _dialogLodger = lodger;
        SelectionIndex = 0;
        _page.Title = "";
        (_chatDialogs, _dialogs, _questions) = (ConfigManager.Instance.GetChatContent(chat), lines, lines.Count(line => line._selection.Length > 0));
        _page.Skip = _dialogs.Count > 2 && _dialogs.All(d => d._selection.Length == 0) ? EndDialog : null;
        _page.Clear(land);
        _page.Gather((cast ?? []).Select(SpeakerOf).OfType<Portrait>());
        if (_chatDialogs.Count > 0) ShowStep(1); else ShowLine(0);
    }

    /// <summary>Who speaks does not walk off meanwhile.</summary>
    protected override void Tick() => GameManager.game.Apartment.LodgerGet(_dialogLodger)?._stateMachine.MovePause();

    string Ready(string words) => GameTexts.ToColoredString(GameTexts.GetPatternText(words, _dialogLodger));

    // ---- lines of the caller ----------------------------------------------------------------------

    Portrait? SpeakerOf(DialogData line) =>
        line._id != "" ? Portrait.Of(line._type, line._id) : Portrait.Of(line._type == AgentType.Lodger ? line._type : AgentType.Zuzhang, _dialogLodger);

    void ShowLine(int index)
    {
        if (index >= _dialogs.Count) { EndDialog(); return; }
        var (_, _, words, selection) = _dialogs[index];
        _page.Say(SpeakerOf(_dialogs[index]), Ready(words), () =>
        {
            if (selection.Length == 0) { ShowLine(index + 1); return; }
            _page.Ask(selection, choice =>
            {
                SelectionIndex = choice;
                _questions--;
                ShowLine(index + 1);
            });
        });
    }

    // ---- talks of the tables ----------------------------------------------------------------------

    CfgChatContent? StepOf(int step) => _chatDialogs.Find(row => row.step == step);

    void ShowStep(int step)
    {
        if (StepOf(step) is not { } row) { EndDialog(); return; }
        _page.Say(Portrait.Of(AgentType.Lodger, _dialogLodger), Ready(row.Content), () =>
        {
            CfgChatContent[] answers = [.. row.next.Select(StepOf).OfType<CfgChatContent>()];
            if (answers.Length == 0 || answers is [{ Select: "" }]) { ShowStep(row.next.FirstOrDefault()); return; }
            _page.Ask([.. answers.Select(a => Ready(a.Select))], choice => Answer(answers[choice]));
        });
    }

    void Answer(CfgChatContent answer)
    {
        SelectionIndex = answer.step;
        if (answer.mission != "") GrantWish(answer.mission);
        ShowStep(answer.next.FirstOrDefault());
    }

    /// <summary>With some answers the player promises what a lodger wishes.</summary>
    static void GrantWish(string mission)
    {
        GameManager.game.Apartment._lodgers.Values.FirstOrDefault(l => l.purposeData != null && l.lodgerPurpose?.id == mission)?.PromisePurpose();
    }

    // ---- end --------------------------------------------------------------------------------------

    void EndDialog()
    {
        Finish();
        // What follows may be another talk.
        if (_talking) return;
        if (_waiting.TryDequeue(out var next)) Show(next, GetCanvas);
        else UIManager.Hide(_type);
    }

    void Finish()
    {
        var done = _dialogCallback;
        (_talking, _dialogCallback) = (false, null);
        // Who was interrupted has neither agreed nor refused.
        if (_questions == 0) App.Guard(done);
    }

    public override void Hide()
    {
        base.Hide();
        Finish();
        if (!_talking && _waiting.TryDequeue(out var next)) Show(next, GetCanvas);
    }

    public override void ResetWorld()
    {
        _waiting.Clear();
        base.ResetWorld();
    }
}
