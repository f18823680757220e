using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What the player owns of each currency; never below 0.</summary>
public sealed class PurseData
{
    static readonly Dictionary<string, EnumEvent> events = new()
    {
        ["M1"] = EnumEvent.OnMoneyChange,
        ["M2"] = EnumEvent.OnDiamondChange,
        ["M3"] = EnumEvent.OnCloverChange,
        ["M4"] = EnumEvent.OnBoomChange,
        ["M5"] = EnumEvent.OnSgTicketChange,
        ["M6"] = EnumEvent.OnCoinChange,
        ["M7"] = EnumEvent.OnStoreTicketChange,
        ["M8"] = EnumEvent.OnExploreTicketChange,
        ["M9"] = EnumEvent.OnCanOpenerChange,
        ["M10"] = EnumEvent.OnZLExpChange,
        ["M11"] = EnumEvent.OnBlFireChange,
        ["M12"] = EnumEvent.OnFlowerSunChange,
        ["M13"] = EnumEvent.OnFlowerMoonChange,
        ["M14"] = EnumEvent.OnCoinGoldChange,
        ["M15"] = EnumEvent.OnPowerPositiveChange,
        ["M16"] = EnumEvent.OnAdTicketChange,
        ["M17"] = EnumEvent.OnApartmentExpChange,
        ["M19"] = EnumEvent.OnNewCanOpenerChange,
        ["M20"] = EnumEvent.OnNewCanOpenerExchangeChange,
        ["M1001"] = EnumEvent.OnCumulativeRechargeCurrencyChange,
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

    public int Money => GetCurrency("M1");
    public int Diamond => GetCurrency("M2");
    public int StoreTicket => GetCurrency("M7");
    public int ZLExp => GetCurrency("M10");
    public int AdTicket => GetCurrency("M16");
    /// <summary>Experience of the player's own house; it decides the level.</summary>
    public int ApartmentExp => GetCurrency("M17");

    /// <summary>Level of the player's own house.</summary>
    public int AptLv => ConfigManager.Instance.GetCfgApartmentLevelByExp(ApartmentExp).lv;

    public int GetCurrency(string id) => _purse[id];
    public bool MoneyCheck(string id, int value) => GetCurrency(id) >= value;
    public bool MoneyCheck(IEnumerable<KeyValuePair<string, int>> price) => price.All(p => MoneyCheck(p.Key, p.Value));
}
