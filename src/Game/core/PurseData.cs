using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What the player owns of each currency; never below 0.</summary>
public sealed class PurseData
{
    static readonly Dictionary<string, EnumEvent> events = new()
    {
        [Coins.Bananas] = EnumEvent.OnMoneyChange,
        [Coins.Diamonds] = EnumEvent.OnDiamondChange,
        [Coins.Clovers] = EnumEvent.OnCloverChange,
        [Coins.Firecrackers] = EnumEvent.OnBoomChange,
        [Coins.FairTickets] = EnumEvent.OnSgTicketChange,
        [Coins.FairCoins] = EnumEvent.OnCoinChange,
        [Coins.StoreTickets] = EnumEvent.OnStoreTicketChange,
        [Coins.JourneyTickets] = EnumEvent.OnExploreTicketChange,
        [Coins.CanOpener] = EnumEvent.OnCanOpenerChange,
        [Coins.SeasonExperience] = EnumEvent.OnZLExpChange,
        [Coins.IceFire] = EnumEvent.OnBlFireChange,
        [Coins.SunPetals] = EnumEvent.OnFlowerSunChange,
        [Coins.MoonPetals] = EnumEvent.OnFlowerMoonChange,
        [Coins.GoldCoins] = EnumEvent.OnCoinGoldChange,
        [Coins.Embers] = EnumEvent.OnPowerPositiveChange,
        [Coins.AdTickets] = EnumEvent.OnAdTicketChange,
        [Coins.Experience] = EnumEvent.OnApartmentExpChange,
        [Coins.LargeCanOpener] = EnumEvent.OnNewCanOpenerChange,
        [Coins.Bells] = EnumEvent.OnNewCanOpenerExchangeChange,
        [Coins.Paid] = EnumEvent.OnCumulativeRechargeCurrencyChange,
    };

    readonly Dictionary<string, int> owned = [], today = [];

    public int this[string id]
    {
        get => owned.GetValueOrDefault(id);
        set
        {
            owned[id] = Math.Max(value, 0);
            if (events.TryGetValue(id, out var own)) EventController.Invoke(own);
            EventController.Invoke(EnumEvent.OnCurrencyChange, id);
        }
    }

    /// <summary>What he got today of a currency with a daily limit.</summary>
    public int GetCurrencyDay(string id) => today.GetValueOrDefault(id);
    public void SetCurrencyDay(string id, int amount) => today[id] = amount;
}

partial class GameData
{
    public PurseData _purse { get; private set; } = new();

    public int Money => GetCurrency(Coins.Bananas);
    public int Diamond => GetCurrency(Coins.Diamonds);
    public int StoreTicket => GetCurrency(Coins.StoreTickets);
    public int ZLExp => GetCurrency(Coins.SeasonExperience);
    public int AdTicket => GetCurrency(Coins.AdTickets);
    /// <summary>Experience of the player's own house; it decides the level.</summary>
    public int ApartmentExp => GetCurrency(Coins.Experience);

    /// <summary>Level of the player's own house.</summary>
    public int AptLv => ConfigManager.Instance.GetCfgApartmentLevelByExp(ApartmentExp).lv;

    public int GetCurrency(string id) => _purse[id];
    public bool MoneyCheck(string id, int value) => GetCurrency(id) >= value;
    public bool MoneyCheck(IEnumerable<KeyValuePair<string, int>> price) => price.All(p => MoneyCheck(p.Key, p.Value));
}
