using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

partial class SGIcecreamManager
{
    readonly Pill _txtTime = new() { Seconds = Time }, _txtScore = new() { Number = 0 };
    readonly Element _field = new Element().Fill();
    readonly Element _hook = new Element().At(pivot.X, pivot.Y);
    readonly Picture _hookLine = new Picture("games/icecream/rope") { Fit = Fit.Stretch }.At(-8, 0).Sized(16, Shortest);
    readonly Picture _claw = new Picture("games/icecream/claw").At(-80, Shortest - 10);
    readonly Picture _fireHook = new("games/icecream/claw-fire");
    readonly Picture _blast = new Picture("games/icecream/blast").Around(Place.Centre);
    readonly RisingWords _words = new();

    protected override Element View()
    {
        Head.Add(_txtTime);
        Head.Add(_txtScore);
        foreach (var part in new[] { _hookLine, _claw, _fireHook }) _hook.Add(part);
        _blast.Active = _fireHook.Active = false;
        return new Element { new Picture("games/icecream/back").Fill(), _field, _blast, _hook, new Picture("games/icecream/winch").At(pivot.X - 324, pivot.Y - 326), _words }.Fill();
    }

    protected override void OnTouchDown(Touch touch) => DoHook();
    protected override void Tick() { if (GameKeys.Pressed(Key.Space)) DoHook(); }

    void ShowHook()
    {
        _hook.Turn = -_angle;
        _hookLine.Height = _rope;
        _claw.Position.Y = _rope - 10;
        _fireHook.Active = _fireMode;
        _fireHook.Position = new(-110, _rope - 50);
    }

    void ShowBoomEffect(Vector2 at)
    {
        (_blast.Position, _blast.Scale, _blast.Alpha, _blast.Active) = (at, new(0.4f), 1, true);
        _blast.ScaleTo(1, 0.4f, Ease.OutQuad);
        _blast.FadeTo(0, 0.4f).Then(() => _blast.Active = false);
    }
}
