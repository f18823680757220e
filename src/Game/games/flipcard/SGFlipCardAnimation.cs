using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>A card with an animal on its face. While it turns it takes no touch.</summary>
public sealed class SGFlipCardAnimation : Pressable
{
    /// <summary>Until the other side is seen, and from then on until it lies.</summary>
    const float Rises = 0.2f, Falls = 0.4f;

    readonly Element _cardFront, _cardBack;

    public SGFlipCardAnimation(string animal)
    {
        Animal = animal;
        this.Sized(300, 330).Around(Place.Centre);
        Add(_cardBack = new Picture("games/flipcard/card-back"));
        Add(_cardFront = new Element { new Picture("games/flipcard/card-front"), new Picture($"games/flipcard/{animal}").Pin(Place.Centre, 0, -6) }.Fill().Hidden());
        // It must be there when the card turns over.
        foreach (var part in _cardFront.All<Picture>()) App.Current.Pictures.Prepare(part.Source);
    }

    public string Animal { get; }
    public bool Turns { get; private set; }
    public bool IsInFront { get; private set; }
    /// <summary>It has found its pair.</summary>
    public bool IsOver { get; private set; }

    public void FlipToFront(Action done)
    {
        if (!IsInFront && !IsOver && !Turns) Run(Flip(true, done));
    }

    public void FlipToBack()
    {
        IsInFront = false;
        Run(Flip(false, null));
    }

    public void Vanish()
    {
        (IsOver, IsInFront, Touchable) = (true, false, false);
        this.FadeTo(0, 0.2f);
    }

    IEnumerator<Wait?> Flip(bool front, Action? done)
    {
        Turns = true;
        AudioManager.PlayAudioEffect(AudioNameEnum.Page, defaultVolume: 0.6f);
        this.ScaleTo(0, 1.06f, Rises, Ease.InQuad);
        yield return Wait.Seconds(Rises);
        (_cardFront.Active, _cardBack.Active) = (front, !front);
        this.ScaleTo(1, 1, Rises, Ease.OutQuad);
        yield return Wait.Seconds(Falls);
        (Turns, IsInFront) = (false, front);
        done?.Invoke();
    }
}
