using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class SGSwitchManager
{
    /// <summary>Left, right, up, down.</summary>
    static readonly Vector2[] _layoutSnake = [new(125, 1640), new(525, 1640), new(325, 1520), new(325, 1750)], _layoutJump = [new(150, 1760), new(360, 1760), new(920, 1760)];

    readonly Element _switchPanel = new Element().Sized(1040, 520).Around(Place.Centre).At(540, 960);
    readonly Element _loginPanel = new Element().Box(158, 80, 724, 407);
    readonly Element _screen = new Element().Fill(), _gamePanel = new Element().Fill();
    readonly Picture _loading = Pic("loading").Around(Place.Centre).At(540, 960);
    readonly Pill _txtScore = new() { Number = 0 };
    /// <summary>Steers the snake as well as the keys do.</summary>
    readonly SGDollRocker _knob = new SGDollRocker(140).At(720, 1495);
    readonly Element _menu = new Element().Fill();
    HeldButton[] _keys = [];
    Dialog? _resultPanel;

    static Picture Pic(string name) => new("games/console/" + name);

    protected override Element View()
    {
        _switchPanel.Add(Pic("body").At(0, -24));
        _switchPanel.Add(_loginPanel);
        Choice("menu-snake", 192, Game.Snake);
        Choice("menu-jump", 532, Game.Jump);
        _keys =
        [
            new("games/console/key-left", Key.Left, Key.A) { WentDown = () => _game?.Left(true), WentUp = () => _game?.Left(false) },
            new("games/console/key-right", Key.Right, Key.D) { WentDown = () => _game?.Right(true), WentUp = () => _game?.Right(false) },
            new("games/console/key-up", Key.Up, Key.W, Key.Space) { WentDown = () => _game?.Up() },
            new("games/console/key-down", Key.Down, Key.S) { WentDown = () => _game?.Down() },
        ];
        foreach (var key in _keys) _gamePanel.Add(key.Around(Place.Centre));
        _gamePanel.Add(_knob);
        _gamePanel.Add(_txtScore.Pin(Place.Top, 0, 66));
        foreach (var part in new[] { Pic("back").Fill(), Pic("fans").At(260, 1370), _switchPanel, _loading }) _menu.Add(part);
        _loading.Active = _gamePanel.Active = false;
        return new Element { _menu, _screen, _gamePanel }.Fill();
    }

    void Choice(string picture, float x, Game game)
    {
        var button = new Pressable { Name = picture, Tapped = () => OnBtnGameClick(game) };
        button.Add(Pic(picture));
        _loginPanel.Add(button.Sized(300, 312).Around(Place.Centre).At(x, 203));
    }

    protected override void Tick() { if (_loading.Active && _menu.Active) _loading.Turn += 240 * App.Current.Clock.Delta; }

    void ShowGame(bool plays)
    {
        (_menu.Active, _gamePanel.Active) = (!plays, plays);
        _resultPanel?.Destroy();
        _resultPanel = null;
        if (!plays) return;
        _knob.Active = _currentGame == Game.Snake;
        var layout = _currentGame == Game.Snake ? _layoutSnake : _layoutJump;
        for (int i = 0; i < _keys.Length; i++)
            if (_keys[i].Active = i < layout.Length) _keys[i].Position = layout[i];
    }

    void ShowGameResult()
    {
        _gamePanel.Active = false;
        Add(_resultPanel = new Dialog(_currentGame == Game.Snake ? "撞到啦" : "睡着啦", new Button("换一个", BackToSwitch), new Button("再来一局", PlayGame),
            new Button(_wish == null ? "领奖回去" : "就这样", End, Kind.Main))
        {
            new Label($"{_game!.Score}", 96, true).Centred(),
            new Note($"这次最好 {_furthest[(int)_currentGame]}" + (_currentGame == Game.Jump ? $" · Highscore: {JumpRecord.Save(_game.Score)}" : "")).Centred(),
        });
        _resultPanel.OnClose = BackToSwitch;
        _btnExit.ToFront();
    }
}
