using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>A wish has come out of its seed. After a moment its card flies to where all wishes are.</summary>
public sealed class UIWishNew : Panel<UIWishNew, string>
{
    const float Stays = 0.75f, Flies = 0.25f, High = 280;

    readonly UIWishItem _wish = new();
    readonly Paper _paper = new() { Radius = 42 };
    readonly Element _card = new();

    protected override Element View()
    {
        _card.Add(_paper.Fill());
        _card.Add(_wish.Fill(32, 32, 32, 32));
        return new Element { _card }.Fill();
    }

    protected override void Begin()
    {
        // Behind it the next one may be ripe.
        Touchable = false;
        AudioManager.PlayCustomAudioEffect("Audio/Common/wish");
        _card.KillTweens();
        _card.Sized(920, High).Around(Place.Centre);
        (_card.Position, _card.Scale) = (new(Width / 2, 900), Vector2.One);
        Motion.PopIn(_card);
        var book = App.Current.Canvas(CanvasLayer.Normal).All<Entry>().FirstOrDefault(e => e.Says == "心愿");
        _card.ScaleTo(0, Flies).After(Stays);
        _card.MoveTo(book == null ? new(Width / 2, 0) : InView.MiddleOf(book), Flies).After(Stays).Then(Hide);
    }

    public override void Refresh()
    {
        if (GameManager.game.Wishes.Find(w => w.Key == What) is { } wish) _wish.Show(wish, told: true);
        else Gone();
    }
}
