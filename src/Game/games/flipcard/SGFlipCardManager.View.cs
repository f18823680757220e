using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class SGFlipCardManager
{
    const float Across = 316, Down = 356, Middle = 977;

    readonly Pill _txtTime = new() { Seconds = Time }, _txtScore = new() { Number = 0 };
    readonly Element _cardPanel = new Element().Fill();

    protected override Element View()
    {
        Head.Add(_txtTime);
        Head.Add(_txtScore);
        return new Element { new Picture("games/flipcard/back").Fill(), _cardPanel }.Fill();
    }

    void Deal()
    {
        // What is seen of the last pair stays for its moment.
        foreach (var old in _cardPanel.All<SGFlipCardAnimation>(inactive: true).ToArray()) old.DestroyNow();
        for (int i = 0; i < _allCards.Count; i++)
        {
            var card = _allCards[i].At((Width - (_row - 1) * Across) / 2 + i % _row * Across, Middle + (i / _row - (_col - 1) / 2f) * Down);
            _cardPanel.Add(card);
            card.ToBack();
            if (Motion.Less) continue;
            card.Scale = default;
            card.ScaleTo(1, 0.3f, Ease.OutBack).After(i * 0.03f);
        }
    }

    /// <summary>A heart between the two.</summary>
    void Celebrate(SGFlipCardAnimation one, SGFlipCardAnimation other)
    {
        var heart = new Picture("games/flipcard/match").Around(Place.Centre).At((one.Position.X + other.Position.X) / 2, (one.Position.Y + other.Position.Y) / 2);
        _cardPanel.Add(heart);
        heart.Scale = new(0.4f);
        heart.ScaleTo(1.1f, 0.4f, Ease.OutBack);
        heart.FadeTo(0, 0.15f).After(0.4f).Then(heart.Destroy);
    }
}
