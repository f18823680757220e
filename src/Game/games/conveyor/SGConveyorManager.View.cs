using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

partial class SGConveyorManager
{
    const float Ajar = 10, Shut = 10, Wide = 30;

    readonly Pill _txtTime = new() { Seconds = Time }, _txtScore = new() { Number = 0 };
    readonly Element _chopsticTrans = new Element().At(rest.X, rest.Y);
    readonly Element _leftChopstic = new(), _rightChopstic = new();
    readonly Picture _pickItem = new Picture().Around(Place.Centre);
    readonly Picture _shadowTrans = Pic("aim").Around(Place.Centre);
    readonly Picture _hand = new Picture("games/common/hand").At(595, 1388).Hidden();
    readonly RisingWords _words = new();

    static Picture Pic(string name) => new("games/conveyor/" + name);

    protected override Element View()
    {
        Head.Add(_txtTime);
        Head.Add(_txtScore);
        var cook = Pic("cook").At(340 - 210 * 1.15f, 1188 - 310 * 1.15f);
        cook.Scale = new(1.15f);
        var items = new Element().Fill();
        foreach (var dish in _itemObjs) items.Add(dish);
        _leftChopstic.Add(new Picture("games/conveyor/chopstick") { Flip = true }.At(-18, -110));
        _rightChopstic.Add(Pic("chopstick").At(-18, -110));
        _pickItem.Scale = new(0.9f);
        _pickItem.Active = _shadowTrans.Active = false;
        _shadowTrans.Alpha = 0.8f;
        foreach (var part in new[] { _leftChopstic, _rightChopstic, _pickItem, Pic("arm").At(-75, 150) }) _chopsticTrans.Add(part);
        _hand.MoveBy(0, 50, 0.2f).Loop(-1, LoopKind.BackAndForth);
        var button = new HeldButton("games/conveyor/button", Key.Space) { Name = "pick", WentDown = OnPickBtnDown, WentUp = OnPickBtnUp }.Around(Place.Centre).At(730, 1690);
        ShowChopsticks();
        return new Element { Pic("back").Fill(), Pic("belt").Fill(), cook, items, _shadowTrans, _chopsticTrans, button, _hand, _words }.Fill();
    }

    void ShowChopsticks()
    {
        _chopsticTrans.Position.Y = rest.Y - Reached;
        float open = _stroke switch { Stroke.Close => 1 - Math.Min(1, _since / CloseTime), Stroke.Back => Holds ? 0 : 1, Stroke.Open => Math.Min(1, _since / OpenTime), _ => 1 };
        float apart = Shut + (Wide - Shut) * open;
        (_leftChopstic.Position.X, _leftChopstic.Turn, _rightChopstic.Position.X, _rightChopstic.Turn) = (-apart, -Ajar * open, apart, Ajar * open);
        _shadowTrans.Active = _held != null;
        _shadowTrans.Position = rest - new Vector2(0, Math.Min(_held ?? 0, LongestAim) * Reach);
    }
}
