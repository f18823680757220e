namespace Lamplight.Game;

/// <summary>A machine full of dolls. The claw grips them as it can, and what falls into the funnel is won.</summary>
[Plays("Doll")]
public sealed partial class SGDollManager : SGGame
{
    const float Time = 90;

    float _timer = Time;
    /// <summary>Won in machines that have been changed for another one.</summary>
    int _before;

    public SgDollRender _gameRender { get; private set; } = null!;

    protected override int Score => _before + _gameRender.Score;
    protected override string Topic => "clothes";
    protected override string Help => "用摇杆或方向键把爪子移到娃娃上方，降下去，按金色按钮或空格合上；提起来，运到右边的漏斗上再松开。抱回住客才算数，毛球娃娃只是陪着。";

    public override void Open() => CountDown(OnStartGame);

    protected override void Step()
    {
        _timer = Math.Max(0, _timer - StepTime);
        _txtTime.Seconds = _timer;
        if (_gameRender._rocker) _gameRender.DoMove(_rocker.Way.X, _rocker.Way.Y);
        _gameRender.Step();
        _txtScore.Number = Score;
        if (_timer == 0) End();
    }

    public void DoZhua() { if (Playing) _gameRender.DoZhua(); }

    // ---- what can be chosen -----------------------------------------------------------------------

    /// <param name="index">0 runs on a rail, 1 hangs loosely and glides on.</param>
    void LoadRender(int index)
    {
        if (_gameRender is { } old)
        {
            _before += old.Score;
            old.DestroyNow();
        }
        _machine.Add(_gameRender = new SgDollRender(loose: index == 1));
        _gameRender.Won += OnWon;
        Arena = _gameRender.Arena;
        OnOperateChange(_operate.Selected);
    }

    void OnModeChange(int index)
    {
        LoadRender(index);
        OnLevelChange(_level.Selected);
        OnDiffChange(_difficulty.Selected);
    }

    void OnLevelChange(int level)
    {
        _gameRender._level = level;
        _gameRender.Reload();
    }

    void OnDiffChange(int grip) => _gameRender._zhuaValue = grip switch { 1 => 30, 2 => 20, _ => _gameRender._zhuaValue };

    void OnOperateChange(int how) => _operatePanel.Active = _gameRender._rocker = how == 0;
}
