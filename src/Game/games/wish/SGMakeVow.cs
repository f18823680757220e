using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>A cat throws a banana into the lake, and somebody rises who grants a wish.</summary>
[Plays("MakeVow")]
public sealed class SGMakeVow : SGGame
{
    const float Walk = 2.5f, Flight = 2, Top = 400, Rise = 2.5f;

    readonly Picture _cat = Pic("cat-1").Around(Place.Centre).At(-62, 1258), _banana = Pic("banana").Around(Place.Centre);
    readonly Picture _elephent = Pic("elephant").Around(Place.Centre).At(760, 1510);
    readonly Picture _drip1 = Pic("drip-1").At(630, 1100), _drip2 = Pic("drip-2").At(610, 1154), _cover = Pic("light").Fill();
    readonly Element _boxes = new Element().Fill();

    protected override string Topic => "tea";

    static Picture Pic(string name) => new("games/wish/" + name);

    protected override Element View()
    {
        for (int i = 1; i <= 3; i++)
        {
            var box = new Pressable { Name = $"box-{i}", Tapped = OnBoxClick };
            box.Add(Pic($"box-{i}"));
            _boxes.Add(box.Sized(260, 260).Around(Place.Centre).At(-60 + 300 * i, 1620));
        }
        _banana.Active = _drip1.Active = _drip2.Active = _boxes.Active = _cover.Active = false;
        return new Element { Pic("back").Fill(), _elephent, Pic("front").Fill(), _cat, _banana, _drip1, _drip2, _boxes, _cover }.Fill();
    }

    public override void Open() => Run(MyTween());

    IEnumerator<Wait?> MyTween()
    {
        _cat.MoveToX(280, Walk, Ease.Linear);
        for (int i = 0; i < Walk / 0.25f; i++)
        {
            _cat.Source = $"games/wish/cat-{i % 4 + 1}";
            yield return Wait.Seconds(0.25f);
        }
        _cat.Source = "games/wish/cat-stand";
        // Up and down again while it flies over to the middle of the lake.
        _banana.At(340, 1190).Active = true;
        _banana.MoveToX(760, Flight, Ease.Linear);
        _banana.MoveToY(1190 - Top, Flight / 2, Ease.OutQuad).Then(() => _banana.MoveToY(1250, Flight / 2, Ease.InQuad));
        _banana.TurnBy(720, Flight);
        yield return Wait.Seconds(Flight);
        (_banana.Active, _drip1.Active) = (false, true);
        yield return Wait.Seconds(0.3f);
        (_drip1.Active, _drip2.Active) = (false, true);
        yield return Wait.Seconds(0.3f);
        _drip2.Active = false;
        _cat.MoveBy(0, -4, 0.5f).Loop();
        _elephent.MoveToY(993, Rise, Ease.OutBack);
        yield return Wait.Seconds(2.6f);
        _boxes.Active = true;
        Ui.Motion.PopIn(_boxes);
    }

    void OnBoxClick()
    {
        if (!Win()) return;
        _cover.Active = true;
        _cover.Alpha = 0;
        _cover.FadeTo(1, 0.6f);
        Call(EndGame, 2);
    }
}
