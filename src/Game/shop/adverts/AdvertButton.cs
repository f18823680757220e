using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Brings a gift for an advert. Its sign says whether the player sees a film or gives a ticket.</summary>
sealed class AdvertButton(string text, Action tapped, Kind kind = Kind.Plain) : Button(text, tapped, kind)
{
    protected override void OnActivated()
    {
        base.OnActivated();
        // After a broken line the card that spares adverts is told of later than the tickets.
        this.Watch(ShowSign);
    }

    void ShowSign() => (Icon, Costs) = (AdManager.Sign, AdManager.TakesTicket);
}
