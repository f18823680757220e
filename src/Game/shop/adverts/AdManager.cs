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
    string? late;

    public const string Ticket = Coins.AdTickets;

    static bool HasCard => GameManager.selfGame._vipData.IsVipAdSkip();
    public static bool TakesTicket => !HasCard && GameManager.game.AdTicket > 0;
    /// <summary>A ticket or a card spares the player the film.</summary>
    public static bool Skips => HasCard || TakesTicket;
    /// <summary>What a gift costs, as a picture.</summary>
    public static string Sign => TakesTicket ? "icons/" + Ticket : "signs/advert";
    /// <summary>The same in words.</summary>
    public static string Word => HasCard ? "免短片" : TakesTicket ? "用广告券" : "看短片";

    /// <summary>The same at the beginning of a sentence.</summary>
    public static string Way => HasCard ? "免短片" : TakesTicket ? $"用一张广告券（现有{Ui.Numbers.Of(GameManager.game.AdTicket)}张）" : "看一段短片";

    /// <summary>The player wants the gift of an offer: he sees the film first, or gives a ticket.</summary>
    /// <param name="done">Called when he has got the gift.</param>
    /// <param name="late">What he reads when there is nothing left to give at the end of the film. It is not counted then, nor the ticket taken.</param>
    public void Ask(ADVERT_REWARD_Data offer, Action? done = null, string? late = null)
    {
        (Offer, rewarded, this.late) = (offer, done, late);
        if (HasCard) UIManager.ShowHint("已通过免广告卡跳过广告");
        if (Skips) Claim(1);
        else GameManager.network.Request("ADVERT_PLAY", offer);
    }

    internal void Play()
    {
        if (Host.ShowAdvert(watched => { if (watched) Claim(0); })) return;
        if (GameManager.storage.CheckAddFill()) UIAdFill.Show();
        else UIManager.ShowHint("广告展示失败");
    }

    /// <summary>The player has waited where he should have seen a film.</summary>
    internal void ClaimFill()
    {
        GameManager.storage.RecordAddFill();
        Claim(0);
        GameManager.network.Request("ADVERT_REWARD", new ADVERT_REWARD_Data { adid = ConfigManager.Instance._cfgConstant.adFillId }, showWaiting: false);
    }

    void Claim(int skip)
    {
        Offer.skip = skip;
        bool ticket = skip == 1 && TakesTicket;
        // Until the answer comes, he may have touched the next offer.
        var done = rewarded;
        GameManager.network.Request("ADVERT_REWARD", Offer, () =>
        {
            done?.Invoke();
            if (ticket) UIManager.ShowHint($"用掉一张广告券，还有{Ui.Numbers.Of(GameManager.game.AdTicket)}张");
        }, refusal: late);
    }
}

public sealed class ADVERT_PLAY_Handler : NetworkHandler<string>
{
    protected override string Convert(string msgData) => msgData;
    protected override void Handle(string d) => AdManager.Instance.Play();
}
