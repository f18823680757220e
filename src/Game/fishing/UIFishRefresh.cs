using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Another filling of a pond, for bananas or for a film.</summary>
public sealed class UIFishRefresh : Panel<UIFishRefresh, string>
{
    internal const string AdId = CfgAd.Pond, AdType = "ADT013";

    readonly Paragraph _words = new() { Align = Place.Top };
    readonly Owned _purse = new();
    Button _advert = null!, _buy = null!;

    static bool HasFilm => GameManager.selfGame.IsAdAvailable(AdType);
    /// <summary>Whether the pelican can still bring something to this pond.</summary>
    internal static bool IsPossible(FishAreaData pond) => pond.refreshRemain > 0 || HasFilm;

    FishAreaData? Pond => GameManager.selfGame.Pond(What);
    List<OrderedDictionary<string, int>> Prices => ConfigManager.Instance.GetCfgFishArea(What)!.refreshCostMapList;
    KeyValuePair<string, int> Cost => Prices[^Pond!.refreshRemain].First();

    protected override Element View() => new Dialog("换一池鱼", _advert = new AdvertButton("", OnAdvertClick), _buy = new Button("立刻刷新", OnBuyClick, Kind.Main) { Costs = true }) { _words, _purse.Centred() };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnAdAll, EnumEvent.OnCurrencyChange);
    }

    public override void Refresh()
    {
        if (Pond is not { } pond) { Gone(); return; }
        (_advert.Active, _advert.Text) = (HasFilm, AdManager.Word);
        _buy.Active = _purse.Active = pond.refreshRemain > 0;
        _words.Text = pond.refreshRemain > 0 ? GameTexts.ToColoredString($"是否消耗[{Cost.Value}]{ConfigManager.Instance.GetCfgProp(Cost.Key)?.Name}来刷新鱼塘?\n剩余次数:{pond.refreshRemain}/{Prices.Count}") : "今天的鱼都来过了，短片还能换来一池。";
        if (_purse.Active) _purse.Show(Cost.Key, Cost.Value);
    }

    void OnBuyClick()
    {
        if (Cost.Value > UIProp.Owned(Cost.Key)) { UIBananaShortage.Show(); return; }
        GameManager.network.FishRefresh(What, Pour);
        Close();
    }

    void OnAdvertClick()
    {
        AdManager.Instance.Ask(new() { adid = AdId, aid = What }, Pour);
        Close();
    }

    static void Pour() => UIFish.Shown?.Pour();
}
