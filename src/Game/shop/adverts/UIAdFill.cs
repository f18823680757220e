using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>No film can be shown: who waits as long gets his gift all the same, and something for his patience.</summary>
public sealed class UIAdFill : Panel<UIAdFill>
{
    const float _time = 15, Wide = 750;

    readonly Bar _progress = new(tone: Pal.Honey);
    readonly Label _left = new("", 150, bold: true) { Align = Place.Centre };
    double _began;

    protected override Element View() => new Television("film-0", loop: true)
    {
        _left.Box(60, 640, 960, 200),
        new Label("胶片卡住了，正在倒带。礼物不会少", Ink.Strong, true) { Colour = Pal.Cream.Light, Align = Place.Centre }.Box(60, 1632, 960, 56),
        _progress.Box((Engine.View.Width - Wide) / 2, 1704, Wide, 24),
        new Button("不等了", Close).Box((Engine.View.Width - 420) / 2, 1754, 420, 112),
    };

    protected override void Begin() => _began = App.Current.Clock.Unscaled;

    protected override void LateTick()
    {
        base.LateTick();
        double since = App.Current.Clock.Unscaled - _began;
        _progress.Value = since / _time;
        _left.Text = $"{Math.Ceiling(Math.Max(0, _time - since))}";
        if (since < _time || Leaves) return;
        Close();
        AdManager.Instance.ClaimFill();
    }
}
