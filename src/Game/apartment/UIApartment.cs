using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What lies over the player's own house: purse and clock above, ways to the other panels round it.</summary>
public sealed partial class UIApartment : UIBaseFullRect
{
    /// <summary>After them more ways may be open.</summary>
    static readonly EnumEvent[] openers = [EnumEvent.OnTutorialFinish, EnumEvent.OnShopRefresh, EnumEvent.OnSignChange, EnumEvent.OnRefreshTrigger, EnumEvent.OnGoodsTimeEnd];

    /// <summary>Offers with a button here.</summary>
    const int OnMainScreen = 1;

    public override void Open(params object[] args)
    {
        // Over somebody else's house it has nothing to say.
        if (!GameManager.SelfSave) { Hide(); return; }
        base.Open(args);
        Refresh();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<string>(EnumEvent.OnCurrencyChange, OnCurrencyChange);
        this.Listen(EnumEvent.OnDateChange, ShowDay);
        this.Listen(EnumEvent.OnWeatherChange, ShowDay);
        this.Listen(EnumEvent.OnDayNightChangeFinish, ShowDay);
        this.Listen(EnumEvent.OnUserNickNameChange, ShowHouse);
        this.Listen(EnumEvent.OnUserAvatarChange, _head.ShowSelf);
        foreach (var e in openers) this.Listen(e, ShowTutorialIcon);
        foreach (var e in news) this.Listen(e, ProceedRed);
        ListenForTasks();
        Repeat(ShowDay, 1, 1);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        StopRepeating(ShowDay);
        _praising = false;
    }

    public override void Refresh()
    {
        _head.ShowSelf();
        ShowHouse();
        ShowDay();
        ShowTutorialIcon();
        ProceedRed();
        AchiveRefresh();
        foreach (var id in new[] { "M1", "M2", "M3" }) OnCurrencyChange(id);
    }

    void OnCurrencyChange(string id)
    {
        var purse = id switch { "M1" => _banana, "M2" => _diamond, "M3" => _clover, _ => null };
        if (purse != null) purse.Amount = GameManager.game.GetCurrency(id);
        if (id == "M17") ShowHouse();
    }

    void ShowHouse()
    {
        var game = GameManager.game;
        var tables = ConfigManager.Instance;
        var level = tables.GetCfgApartmentLevelByExp(game.ApartmentExp);
        var next = tables.GetCfgApartmentLevel(level.lv + 1);
        _house.Set(game.HouseName, level.lv, game.ApartmentExp, next?.expTotal ?? 0);
    }

    void ShowDay() => _day.Set(GameManager.game._time, GameManager.game.Weather);

    /// <summary>Many ways open only with the lessons.</summary>
    void ShowTutorialIcon()
    {
        var game = GameManager.game;
        bool moved = game.IsBaseTutorialDone, cans = game.IsTutorialDone(EnumTutorial.Can);
        foreach (var entry in new[] { _btnMall, _btnCenter, _btnSign, _btnLamp, _collectionBtn }) entry.Active = moved;
        if (UISign.IsSignDisable()) _btnSign.Active = false;
        if (!UIManager.Has(UIType.ActivityCenter)) _btnCenter.Active = false;
        _btnOffer.Active = game._switchData.GetActivedTriggerGoods(OnMainScreen, out _) != null;
        _btnCan.Active = _clerkBtn.Active = cans;
        _btnMap.Active = game.IsTutorialDone(EnumTutorial.SeedStore) || UIManager.IsTutorial(EnumTutorial.SeedStore);
        _btnQuest.Active = game.IsTutorialDone(EnumTutorial.Rest);
        _wishBtn.Active = game.IsTutorialDone(EnumTutorial.Explore);
        _events.Arrange();
        _ways.Arrange();
        _menu.Arrange();
    }

    static void Go(UIType type) => UIManager.Show(type, CanvasLayer.Top);

    static void OnHeadClick() => Go(UIType.ApartmentProperty);
    static void OnLevelClick() => Go(UIType.Level);
    static void OnCalenderClick() => Go(UIType.Calender);
    static void OnMallClick() => Go(UIType.Mall);
    static void OnCenterClick() => Go(UIType.ActivityCenter);
    static void OnSignClick() => Go(UIType.Sign);
    static void OnLampClick() => Go(UIType.GodZhanling);
    static void OnCanClick() => Go(UIType.StoreCan);
    static void OnOfferClick()
    {
        if (GameManager.game._switchData.GetActivedTriggerGoods(OnMainScreen, out _) is { } offer) UITriggerGoods.Show(offer.goods);
    }
    static void OnMapClick() => Go(UIType.Map);
    static void OnQuestClick() => Go(UIType.Level);
    static void OnWishClick() => Go(UIType.LodgerWish);
    static void OnClerkClick() => Go(UIType.ClerkDetail);
    static void OnWorkClick() => Go(UIType.Work);
    static void OnBagClick() => Go(UIType.Bag);
    static void OnCollectClick() => Go(UIType.CollectionBook);
    static void OnSettingClick() => Go(UIType.Setting);
    static void OnGuideClick() => Go(UIType.Guide);
    static void OnMailClick() => Go(UIType.Mail);
    static void OnFriendClick() => Go(UIType.Friends);

    static void OnReformClick()
    {
        if (GameRenderManager.Instance.CurrentAreaType is EnumArea.Hall or EnumArea.Roof) Go(UIType.Reform);
        else Toast.Show("只有在大厅或天台才可以建造设施");
    }

    static void OnLodgerClick()
    {
        if (GameManager.game.Apartment.GetAllLiveInLodgers().Any()) Go(UIType.LodgerManage);
        else Toast.Show("还没有人住进来，去前台看看吧");
    }

    public void OnMenuOpenClick() => _menu.Open = true;
    public void OnMenuCloseClick() => _menu.Open = false;
}
