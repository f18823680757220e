using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Now and then a kite with an advert flies over the town. Whoever touches it may choose a parcel.</summary>
public sealed class UIAdFly : Panel<UIAdFly>
{
    const string _adType = "ADT010";
    const float Wide = 300, High = 189, Least = 10, Minute = 60_000;

    readonly Plain _kite;

    public UIAdFly() => _kite = new Plain { Name = "kite", Tapped = OnAdClick };

    protected override Element View() => new Element { _kite.Box(Engine.View.Width, 320, Wide, High) }.Fill();

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnAdAll, RefreshData);
    }

    protected override void Begin()
    {
        ToBack();
        _kite.Active = false;
        if (GameManager.selfGame._adAll != null) RefreshData();
        else GameManager.network.Request("ADVERT_GET_ALL_INFO");
    }

    /// <summary>Seconds that it still flies; 0 when none is due. It pauses after each flight, and after each parcel.</summary>
    static float Due()
    {
        var (game, storage, rules) = (GameManager.selfGame, GameManager.storage, ConfigManager.Instance._cfgConstant);
        if (game._adAll!.fdNum >= rules.flydogFreeNum && !game.IsAdAvailable(_adType)) return 0;
        long now = game._serverTimestamp;
        if ((now - storage._adFlyWatch) / Minute <= rules.adFlyInterval) return 0;
        float since = (now - storage._adFly) / Minute;
        if (since < rules.adFlyDuration) return Math.Max(Least, (rules.adFlyDuration - since) * 60);
        if (since <= rules.adFlyInterval) return 0;
        storage._adFly = now;
        storage.Save();
        return rules.adFlyDuration * 60 + Least;
    }

    void RefreshData()
    {
        if (_kite.Active) return;
        float seconds = Due();
        if (seconds == 0) { Hide(); return; }
        _kite.Active = true;
        _kite.KillTweens();
        // The wind brings it in, and then it takes its time.
        _kite.Position = new(Engine.View.Seen.Right, 236);
        _kite.MoveToX(Engine.View.Width / 2, 1.5f, Ease.OutCubic).Then(() => _kite.MoveTo(Engine.View.Seen.Left - Wide, 210, seconds, Ease.Linear).Then(Hide));
    }

    static void OnAdClick() => UIAdFlyConfirm.Show();

    sealed class Plain : Pressable
    {
        public Plain()
        {
            var figure = new FigureView("kite") { Crop = Crop.Drawn }.Fill();
            figure.Player?.Play(0, "daiji");
            Add(figure);
        }
    }
}

/// <summary>Parcels to choose from: a few a day for nothing, others for a film.</summary>
public sealed class UIAdFlyConfirm : Panel<UIAdFlyConfirm>
{
    const string _adType = "ADT010", _adId = CfgAd.Flyer;

    readonly Row _items = new(24);
    readonly List<UIProp> _cells = [];
    readonly Note _film = new();
    Button _freeBtn = null!, _adBtn = null!;
    int _curReward;

    static string[] Rewards => [.. ConfigManager.Instance._cfgConstant.flydogRewards];

    protected override Element View()
    {
        foreach (var (i, id) in Rewards.Index())
        {
            var cell = new UIProp().Sized(196, 196);
            cell.Show(ConfigManager.Instance.GetReward(id).items[0]);
            cell.Tapped = () => OnItemClick(i);
            _cells.Add(cell);
            _items.Add(cell);
        }
        return new Dialog("风筝掉下来的", _adBtn = new Button("", OnAdClick) { Costs = true }, _freeBtn = new Button("", OnFreeClick, Kind.Main)) { new Paragraph("挑一个带走吧。") { Align = Place.Top }, _items.Centred(), _film.Centred() };
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnAdAll, Refresh);
    }

    protected override void Begin() => _curReward = 0;

    /// <summary>At midnight there are new ones.</summary>
    public override void Refresh()
    {
        var game = GameManager.selfGame;
        int most = ConfigManager.Instance._cfgConstant.flydogFreeNum, taken = game._adAll?.fdNum ?? 0;
        _freeBtn.Text = taken < most ? $"带走 每日次数({taken}/{most})" : "明日再来";
        _freeBtn.Why = taken < most ? null : "明日再来";
        _adBtn.Icon = AdManager.Sign;
        _adBtn.Text = game.IsAdNumAvailable(_adType) ? AdManager.Word : "明日再来";
        _adBtn.Why = game.IsAdAvailable(_adType) ? null : "明日再来";
        // The film has a parcel of its own.
        var tables = ConfigManager.Instance;
        var ad = tables.GetCfgAd(_adType)!;
        var gifts = tables.GetReward(ad.rewardId).items.Select(gift => $"{tables.GetCfgProp(gift.itemType)?.Name} {gift.itemNum}");
        (_film.Active, _film.Text) = (_adBtn.Why == null, $"{AdManager.Word}，送{string.Join('、', gifts)}，每日次数({game.GetAdNum(_adType)}/{ad.advertNum})");
        OnItemClick(taken < most ? Math.Max(0, _curReward) : -1);
    }

    void OnItemClick(int chosen)
    {
        _curReward = chosen;
        foreach (var (i, cell) in _cells.Index()) cell.Selected = i == chosen;
    }

    void OnFreeClick()
    {
        if (_curReward < 0) return;
        Leave();
        GameManager.network.Request("ADVERT_FLYDOG_REWARD", new ADVERT_FLYDOG_REWARD_Data { rewardId = Rewards[_curReward] });
    }

    void OnAdClick()
    {
        Close();
        // Whoever does not see the film to its end has got nothing: the kite flies on.
        AdManager.Instance.Ask(new() { adid = _adId }, Leave);
    }

    /// <summary>The kite is gone for a while.</summary>
    void Leave()
    {
        Close();
        UIAdFly.Dismiss();
        GameManager.storage._adFlyWatch = GameManager.selfGame._serverTimestamp;
        GameManager.storage.Save();
    }
}
