using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>A console that is held in both hands: it turns and comes near, and then its screen is the whole view. The best round counts.</summary>
[Plays("Switch")]
public sealed partial class SGSwitchManager : SGGame
{
    public enum Game { Jump, Snake }

    const float TurnTime = 0.3f, ZoomTime = 0.6f, Near = 2.65f;

    SwitchGame? _game;
    Game _currentGame;
    /// <summary>What the best round is worth, and how far the player has come in each game.</summary>
    int _best;
    readonly int[] _furthest = new int[2];
    bool _played;

    public SwitchGame? Hosted => _game;
    /// <summary>A round that was played to its end is paid, also when it was a short one.</summary>
    protected override bool HasResult => _played || Score > 0;
    protected override int Score => Math.Max(_best, _game?.Points ?? 0);
    protected override string Help => "贪吃蛇：吃到香蕉会变长，别撞墙，也别咬到自己。往上跳：落脚的板子只撑一次，在空中还能再跳一下，别让瞌睡雾追上，每爬五格算一分。按钮、摇杆和方向键都能用，Q、E 让蛇向左、向右拐。";

    public void OnBtnGameClick(Game game)
    {
        if (!_switchPanel.IsActive || !_loginPanel.Active) return;
        _currentGame = game;
        _loginPanel.Active = false;
        _switchPanel.TurnTo(90, TurnTime).Then(() =>
        {
            _loading.Active = true;
            _switchPanel.ScaleTo(Near, ZoomTime).Then(PlayGame);
        });
    }

    void PlayGame()
    {
        _game?.Destroy();
        _screen.Add(_game = _currentGame == Game.Snake ? new SGSwitchSnake() : new SGSwitchJump());
        ShowGame(true);
        OnStartGame();
    }

    protected override void Step()
    {
        if (_knob.Active) Steer(_knob.Way);
        _game!.Step();
        _txtScore.Number = _game.Score;
        if (!_game.IsOver) return;
        OnGameFinish();
        _played = true;
        _best = Math.Max(_best, _game.Points);
        _furthest[(int)_currentGame] = Math.Max(_furthest[(int)_currentGame], _game.Score);
        AudioManager.PlayAudioEffect(AudioNameEnum.Game_Fail);
        ShowGameResult();
    }

    /// <summary>The longer way decides.</summary>
    void Steer(Vector2 way)
    {
        if (way.Length() < 0.5f) return;
        if (Math.Abs(way.X) < Math.Abs(way.Y)) { if (way.Y < 0) _game!.Up(); else _game!.Down(); }
        else if (way.X < 0) _game!.Left(true);
        else _game!.Right(true);
    }

    /// <summary>Also who leaves in the midst of it has been as high as that.</summary>
    protected override void OnExitClick()
    {
        if (_game is SGSwitchJump jump) JumpRecord.Save(jump.Score);
        base.OnExitClick();
    }

    /// <summary>The screen becomes small again, and the games can be chosen anew.</summary>
    void BackToSwitch()
    {
        _game?.Destroy();
        _game = null;
        ShowGame(false);
        _switchPanel.ScaleTo(1, ZoomTime).Then(() =>
        {
            _loading.Active = false;
            _switchPanel.TurnTo(0, TurnTime).Then(() => _loginPanel.Active = true);
        });
    }
}
