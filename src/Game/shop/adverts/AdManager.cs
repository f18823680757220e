using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Adverts that the player watches for a gift. The server says when one may be shown, and gives what it is worth.</summary>
public sealed class AdManager
{
    public static AdManager Instance => App.Current.Single<AdManager>();

    /// <summary>What the advert that is on its way is for.</summary>
    public ADVERT_REWARD_Data Offer { get; private set; } = new();

    Action? rewarded;

    /// <summary>The player has asked for an advert of this kind. What the gift is for is set in <see cref="Offer"/>.</summary>
    /// <param name="done">Called when he has got the gift.</param>
    public void ResetParam(string adid, Action? done = null) => (Offer, rewarded) = (new() { adid = adid }, done);

    public void Play() => Host.ShowAdvert(watched => { if (watched) GameManager.network.AdverRewardAll(0, rewarded); });
}

public sealed class ADVERT_PLAY_Handler : NetworkHandler<string>
{
    protected override string Convert(string msgData) => msgData;
    protected override void Handle(string d) => AdManager.Instance.Play();
}

partial class NetworkManager
{
    /// <summary>Claims the gift of the present offer.</summary>
    /// <param name="skip">1 when the player had something that spares him the advert.</param>
    public void AdverRewardAll(int skip, Action? done = null)
    {
        var offer = AdManager.Instance.Offer;
        offer.skip = skip;
        Request("ADVERT_REWARD", offer, done);
    }
}
