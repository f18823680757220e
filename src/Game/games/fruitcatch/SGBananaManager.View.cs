using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class SGBananaManager
{
    readonly Pill _txtTime = new() { Seconds = Time }, _txtScore = new() { Number = 0 };
    readonly Element _stage = new();
    readonly Element _player = new Element().Around(Place.Centre).At(Middle, Floor);
    readonly Picture _catcher = new Picture("games/fruitcatch/catcher-1").At(-120, -262);
    readonly Picture _lines = new Picture("games/fruitcatch/speed").At(60, -160);
    readonly FigureView _stars = new FigureView("dizzy").Box(-120, -340, 240, 120);
    readonly Picture[] _lights = [new("games/fruitcatch/lights-a"), new("games/fruitcatch/lights-b")];
    readonly Dictionary<string, List<Picture>> _effects = [];
    readonly RisingWords _words = new();
    Touch? _finger;
    float _ran;

    protected override Element View()
    {
        Head.Add(_txtTime);
        Head.Add(_txtScore);
        foreach (var part in new Element[] { _lines, _catcher, _stars }) _player.Add(part);
        ShowDizzy(false);
        ShowRun(false, false);
        _stars.Player?.Play(0, "daiji");
        foreach (var light in _lights) light.At(0, 1346).Active = false;
        return new Element { new Picture("games/fruitcatch/back").Fill(), _lights[0], _lights[1], _player, _stage.Fill(), new Picture("games/fruitcatch/front").Pin(Place.Bottom), _words }.Fill();
    }

    /// <summary>Where a finger is held, or how far a key sends him. Beyond the stage it leads him as far as its edge.</summary>
    float? Pointer => (_finger?.Position.X ?? Sent) is { } x ? Math.Clamp(x, 0, Engine.View.Width) : null;
    float? Sent => GameKeys.Across is not 0 and var way ? _player.Position.X + way * SlowDist : null;

    protected override void OnTouchDown(Touch touch) => _finger = touch;
    /// <summary>Who plays with two thumbs may still hold the other one.</summary>
    protected override void OnTouchUp(Touch touch) { if (touch == _finger) _finger = App.Current.Input.Touches.LastOrDefault(t => t != touch && t.Pressed == this); }

    protected override void LateTick()
    {
        base.LateTick();
        // The lamps at the edge take turns while the game runs.
        for (int i = 0; i < _lights.Length; i++) _lights[i].Active = Playing && (int)(_timer * 2) % 2 == i;
    }

    void ShowRun(bool runs, bool fast)
    {
        if (runs) _ran += StepTime * (fast ? 2 : 1);
        _catcher.Source = runs && (int)(_ran * 8) % 2 == 1 ? "games/fruitcatch/catcher-2" : "games/fruitcatch/catcher-1";
        _lines.Active = fast;
    }

    void ShowDizzy(bool dizzy)
    {
        _stars.Active = dizzy;
        _catcher.Source = dizzy ? "games/fruitcatch/catcher-dizzy" : "games/fruitcatch/catcher-1";
        _catcher.KillTweens();
        _catcher.Alpha = 1;
        if (dizzy && !Motion.Less) _catcher.FadeTo(0.626f, 0.355f).Loop(kind: LoopKind.BackAndForth);
    }

    void ShowEffect(string picture, Vector2 at)
    {
        if (!_effects.TryGetValue(picture, out var pool)) _effects[picture] = pool = [];
        var effect = pool.Find(e => !e.Active);
        if (effect == null)
        {
            pool.Add(effect = new Picture("games/fruitcatch/" + picture).Around(Place.Centre));
            _stage.Add(effect);
        }
        (effect.Position, effect.Alpha, effect.Scale, effect.Active) = (at, 1, new(0.6f), true);
        effect.ScaleTo(1.1f, 0.25f, Ease.OutBack);
        effect.FadeTo(0, 0.2f).After(0.25f).Then(() => effect.Active = false);
    }
}
