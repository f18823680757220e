using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class SGDollManager
{
    const int Levels = 8;

    readonly Pill _txtTime = new() { Seconds = Time }, _txtScore = new() { Number = 0 };
    readonly Element _machine = new Element().Fill();
    readonly SGDollRocker _rocker = new SGDollRocker(110).At(180, 1570);
    readonly Element _operatePanel = new Element().Fill();
    readonly RisingWords _words = new();
    Dropdown _mode = null!, _level = null!, _difficulty = null!, _operate = null!;
    Window? _choices;

    protected override Element View()
    {
        Head.Add(_txtTime);
        Head.Add(_txtScore);
        _mode = new Dropdown("稳当的", "晃悠的") { OnSelect = OnModeChange };
        _level = new Dropdown([.. Enumerable.Range(1, Levels).Select(l => $"第{l}关")]) { OnSelect = OnLevelChange };
        _difficulty = new Dropdown("照旧", "抓得紧", "抓得松") { OnSelect = OnDiffChange };
        _operate = new Dropdown("摇杆", "点屏幕四边") { OnSelect = OnOperateChange };
        _operatePanel.Add(_rocker);
        LoadRender(0);
        return new Element
        {
            _machine,
            _operatePanel,
            new HeldButton("games/claw/grab", Key.Space) { Name = "grab", WentDown = DoZhua }.At(715, 1590),
            new Round("signs/settings", () => ShowChoices(true)) { Name = "choices" }.Pin(Place.TopRight, -236, 28),
            _words,
        }.Fill();
    }

    void ShowChoices(bool show)
    {
        if (show && _choices is { Active: true }) return;
        Stand(show);
        if (!show) { _choices!.Leave(() => _choices.Active = false); return; }
        if (_choices == null)
            Add(_choices = new Window(Title, 860) { Line("机器", _mode), Line("关卡", _level), Line("爪子", _difficulty), Line("操作", _operate) });
        // Each machine that has been emptied has led to the next one.
        _level.Selected = Math.Min(_gameRender._level, Levels - 1);
        _choices.OnClose = () => ShowChoices(false);
        _choices.ToFront();
        _choices.Active = true;

        static Row Line(string name, Dropdown choice) => new(24) { new Strong(name), new Space(), choice.Sized(420, 0) };
    }

    /// <summary>Touched at its sides the screen leads the claw, too; a touched doll works it.</summary>
    protected override void OnTouchDown(Touch touch) { if (Playing) _gameRender.Touch(touch); }

    void OnWon(SgDollItem doll)
    {
        bool lodger = doll._type == AgentType.Lodger;
        bool all = _gameRender._counter <= 0;
        AudioManager.PlayAudioEffect(all ? AudioNameEnum.Game_Succ : lodger ? AudioNameEnum.Game_Fruit_Score : AudioNameEnum.Game_Fly_Jump);
        if (lodger) _words.Show("+1", SgDollRender.Mouth - new Vector2(0, 90), 64);
        if (all) UIManager.ShowHint("这一柜的住客都抱回家了！");
    }
}
