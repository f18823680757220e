using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Somebody wants to tell another lodger something and does not know how. The player chooses his words: the better he knows the other one,
/// the better it ends.
/// </summary>
public sealed class UILoveQuestions : Panel<UILoveQuestions, string>
{
    const string Right = "TCS7001", Wrong = "TCS7002";
    /// <summary>Where the heart listens, and where it counts.</summary>
    const float Between = 445, AtBar = 140;

    readonly TalkPage _page = new();
    readonly Paper _progressObj = new() { Radius = 32 };
    readonly Bar _progress = new() { TakesTouch = false };
    readonly FigureView _skel = new();
    readonly Label _pTxt = new("", Ink.Note, true) { Align = Place.Right };
    List<string> _questions = [];
    string _lodger = "", _tLodger = "";
    int _curInd, _rightNum;

    static ConfigManager Tables => ConfigManager.Instance;

    protected override Element View()
    {
        _progressObj.Add(_progress.Fill(56, 18, 96, 18));
        _progressObj.Add(_pTxt.Sized(70, 40).Pin(Place.Right, -22));
        _page.Add(_progressObj.Sized(520, 64).Pin(Place.Top, 0, 136));
        // It listens from the first word on.
        _page.Add(_skel.Box(Between, 64, 190, 168));
        return _page;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnWishTaskDelete, Refresh);
    }

    WishTaskData? Wish => GameManager.game._wishTasks.Find(w => w.Key == What);

    /// <summary>Whoever moves out meanwhile leaves nobody to talk with.</summary>
    public override void Refresh() { if (Wish == null) Gone(); }

    protected override void Begin()
    {
        if (Wish is not { } wish) return;
        (_lodger, _tLodger, _curInd, _rightNum) = (wish.lid, wish.tid, 0, 0);
        _questions = Tables.GetCfgRelationQA(_tLodger, wish.qn, GameManager.random);
        _progress.Tone = wish.wid == CfgLodgerWish.Confession ? Pal.Coral : Pal.Sky;
        _page.Names = [wish.wid == CfgLodgerWish.Confession ? Pal.Rose.Base : Pal.Sky.Base, Pal.Coral.Base, Pal.Leaf.Base];
        _skel.Show("love", wish.wid == CfgLodgerWish.Confession ? "yixinggaobai" : "tongxinggaobai");
        _skel.Player?.Play(0, "daiji");
        _skel.Position.X = Between;
        _page.Clear();
        _page.Title = "";
        _progressObj.Active = false;
        List<(string Who, string Words)> opening = [.. Tables.GetCfgDialog(wish.Row.dialog, GameManager.random).Select(d => (d.role == 1 ? _lodger : _tLodger, d.Text("text")))];
        _page.Gather(opening.Select(line => Portrait.Of(AgentType.Lodger, line.Who)).OfType<Portrait>());
        Play(opening, ShowQuestion);
    }

    void Play(List<(string Who, string Words)> lines, Action then, int from = 0)
    {
        if (from == lines.Count) then();
        else Say(lines[from].Who, lines[from].Words, () => Play(lines, then, from + 1));
    }

    void Say(string who, string words, Action then) => _page.Say(Portrait.Of(AgentType.Lodger, who), GameTexts.ToColoredString(GameTexts.GetPatternText(words, _lodger)), then);

    void ShowProgress()
    {
        if (!_progressObj.Active) _skel.MoveToX(AtBar, Motion.Less ? 0 : 0.26f, Ease.OutQuad);
        _progressObj.Active = true;
        _progress.Set(_rightNum, _questions.Count);
        _pTxt.Text = Numbers.Part(_rightNum, _questions.Count);
    }

    void ShowQuestion()
    {
        ShowProgress();
        if (_curInd == _questions.Count)
        {
            _page.Title = "";
            _page.Ask(["我先走啦，你们慢慢聊"], _ => Finish());
            return;
        }
        _page.Title = $"当前题目：{_curInd + 1}/{_questions.Count}";
        var rows = Tables.GetCfgRelationQAWords(_questions[_curInd]);
        var answers = rows.Skip(1).ToArray();
        GameManager.random.Shuffle(answers);
        Say(_tLodger, rows[0].Content, () => _page.Ask([.. answers.Select(a => a.Selection)], i => Answer(answers[i]), Portrait.Of(AgentType.Lodger, _lodger)));
    }

    void Answer(CfgRelationQAWords answer)
    {
        bool right = answer.suc == 1;
        _curInd++;
        if (right)
        {
            _rightNum++;
            _skel.Player?.Play(0, "chenggong", loop: false);
            _skel.Player?.Queue(0, "daiji");
        }
        AudioManager.PlayAudioEffect(right ? AudioNameEnum.WishFinish : AudioNameEnum.Page);
        ShowProgress();
        Say(_tLodger, Tables.GetCfgContext(right ? Right : Wrong), ShowQuestion);
    }

    void Finish()
    {
        GameManager.network.WishTaskFinish(What, _rightNum);
        Close();
    }
}
