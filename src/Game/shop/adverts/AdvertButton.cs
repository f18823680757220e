using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Brings a gift for an advert. Its sign says whether the player sees a film or gives a ticket.</summary>
sealed class AdvertButton(string text, Action tapped, Kind kind = Kind.Plain) : Button(text, tapped, kind)
{
    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(ShowSign, EnumEvent.OnAdTicketChange, EnumEvent.OnAdAll);
        ShowSign();
    }

    void ShowSign() => Icon = AdManager.Sign;
}
