using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Lies over the corridors of the lodgers: the storeys, the piggy bank with the rent, and the ladder to the roof.</summary>
public sealed partial class UILivingRoom : Panel<UILivingRoom>
{
    const string GiftAdvert = "ADT005", Coins = "Audio/Ogg0328/banana";
    internal const string Steps = "meishu/yinxiao/tongyong/ChangJingQieHuan";
    const int MostRooms = 30, CoinNumber = 10;

    /// <summary>The rent is on its way into the purse: the coins fly, and then the server has to be heard.</summary>
    bool _bananaAnim, _coinsFly;

    static ApartmentData House => GameManager.game.Apartment;
    static GameRenderManager Scene => GameRenderManager.Instance;

    protected override void Begin()
    {
        RefreshFloorBtn();
        RefreshTotal();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        _bananaAnim = false;
        this.Listen(EnumEvent.OnRoomRentChange, Refresh);
        this.Listen(EnumEvent.OnRoomBuild, RefreshTotal);
        this.Listen(EnumEvent.OnSwitchChange, RefreshFloorBtn);
        this.Listen(EnumEvent.OnAdAll, CheckGiftAd);
        OnBack(OnBackClick);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        // Whoever goes away while the coins fly gets his rent all the same.
        if (_coinsFly) AskForRent();
        _purse.Active = false;
    }

    protected override void OnTutorialQuestHint(string hint) => PointAt(hint == "ui_living_rent" ? _collect : null);

    public override void Refresh()
    {
        _bank.Active = GameManager.SelfSave;
        // What flies has left the bank already.
        if (!_bananaAnim) _rentAmount.Value = House._roomRent;
        _pigImage.Source = ConfigManager.Instance.GetCfgApartmentLevel(GameManager.game.AptLv)?.pigRes ?? "";
        // An empty pig is seen from far.
        _spills.Active = House._roomRent > 0 && !_bananaAnim;
        _collect.Why = House._roomRent > 0 || _bananaAnim ? null : "存钱罐还空着";
    }

    void RefreshTotal() => _totalNum.Text = $"住客房间({House._rooms.Count(r => r.lv > 0)}/{MostRooms})";

    // ---- storeys ------------------------------------------------------------------------------------

    void RefreshFloorBtn()
    {
        _floors.Selected = Scene.CurrentFloor;
        for (int i = 0; i < _floors.Count; i++) _floors.Close(i, !RoomUpgrades.IsOpen(i));
        _ladder.Icon = Unlocks.IsClosed(EnumArea.Roof) ? "signs/lock" : "signs/arrow-up";
    }

    static void OnFloorClick(int pair)
    {
        if (!RoomUpgrades.IsOpen(pair)) { Unlocks.Ask(RoomUpgrades.GoodsOf(pair)); return; }
        AudioManager.PlayCustomAudioEffect(Steps);
        Scene.ShowStorey(pair);
    }

    void OnBackClick()
    {
        AudioManager.PlayCustomAudioEffect(Steps);
        Scene.ShowArea(EnumArea.Hall);
    }

    void OnLadderClick() => AreaScene.Go(EnumArea.Roof);

    // ---- rent ---------------------------------------------------------------------------------------

    static void OnRentViewClick() => UILivingRoomRent.Show();

    void OnRentCollectClick()
    {
        if (_bananaAnim || House._roomRent < 1) return;
        _bananaAnim = _coinsFly = true;
        PointAt(null);
        AudioManager.PlayCustomAudioEffect(Coins);
        _purse.Amount = GameManager.game.Money;
        Motion.FadeIn(_purse, 0.15f);
        _purse.Active = true;
        _rentAmount.Value = 0;
        _spills.Active = false;
        for (int i = 0; i < CoinNumber; i++) Throw(i * 0.05f);
        Call(CoinsLanded, CoinNumber * 0.05f + 0.45f);
    }

    void Throw(float later)
    {
        var from = _pigImage.ScreenRect;
        var to = _purse.ScreenRect;
        var coin = new Picture("icons/M1") { TakesTouch = false, Alpha = 0 }.Box(from.MidX - 36 + GameManager.random.Next(-60, 60), from.MidY - 90 + GameManager.random.Next(-40, 40), 72, 72);
        Add(coin);
        coin.FadeTo(1, 0.05f).After(later);
        coin.ScaleTo(0.7f, 0.45f, Ease.InQuad).After(later);
        coin.MoveTo(new(to.Left, to.Top), 0.45f, Ease.InQuad).After(later).Then(coin.Destroy);
    }

    void CoinsLanded() { if (_coinsFly) AskForRent(); }

    void AskForRent()
    {
        _coinsFly = false;
        GameManager.network.RoomGetRent(ended: () =>
        {
            _bananaAnim = false;
            if (!IsActive) return;
            _purse.Amount = GameManager.game.Money;
            Refresh();
            Call(HidePurse, 1.2f);
            CheckGiftAd();
        });
    }

    void HidePurse()
    {
        if (!_bananaAnim) Motion.FadeOut(_purse, 0.2f).Then(() => _purse.Active = false);
    }

    /// <summary>Now and then somebody has sent a parcel for the lodgers. It does not come over what the player has opened meanwhile.</summary>
    void CheckGiftAd()
    {
        var game = GameManager.game;
        if (UIManager.IsBusy || !game.IsTutorialDone(EnumTutorial.Plant) || !game.IsAdAvailable(GiftAdvert)) return;
        if (ConfigManager.Instance.GetCfgAd(GiftAdvert) is not { } row || game._serverTimestamp - GameManager.storage._adLodgerGiftMs < row.cd * 1000L) return;
        UIAdLodgerGift.Show();
        GameManager.storage._adLodgerGiftMs = game._serverTimestamp;
        // Whoever leaves it there finds it on the corridor.
        Scene.CurrentArea?.Refresh();
        GameManager.storage.Save();
    }
}
