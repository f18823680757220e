using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What lies over the player's own house: purse and clock above, ways to the other panels round it.</summary>
public sealed partial class UIApartment : UIBaseFullRect
{
    public override void Open(params object[] args)
    {
        base.Open(args);
        Refresh();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        EventController.Register<string>(EnumEvent.OnCurrencyChange, OnCurrencyChange);
        EventController.Register(EnumEvent.OnDateChange, ShowDay);
        EventController.Register(EnumEvent.OnWeatherChange, ShowDay);
        EventController.Register(EnumEvent.OnDayNightChangeFinish, ShowDay);
        EventController.Register(EnumEvent.OnUserNickNameChange, ShowHouse);
        Repeat(ShowDay, 1, 1);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        EventController.Dispose<string>(EnumEvent.OnCurrencyChange, OnCurrencyChange);
        EventController.Dispose(EnumEvent.OnDateChange, ShowDay);
        EventController.Dispose(EnumEvent.OnWeatherChange, ShowDay);
        EventController.Dispose(EnumEvent.OnDayNightChangeFinish, ShowDay);
        EventController.Dispose(EnumEvent.OnUserNickNameChange, ShowHouse);
        StopRepeating(ShowDay);
    }

    public override void Refresh()
    {
        ShowHouse();
        ShowDay();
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
        int need = (next?.expTotal ?? level.expTotal) - level.expTotal;
        _house.Set(game._nickName, level.lv, next == null ? need : game.ApartmentExp - level.expTotal, need);
    }

    void ShowDay() => _day.Set(GameManager.game._time, GameManager.game.Weather);

    static void OnLevelClick() => UIManager.Show(UIType.Level, CanvasLayer.Top);
    static void OnCalenderClick() => UIManager.Show(UIType.Calender, CanvasLayer.Top);
    static void OnMallClick() => UIManager.Show(UIType.Mall, CanvasLayer.Top);
    static void OnCenterClick() => UIManager.Show(UIType.ActivityCenter, CanvasLayer.Top);
    static void OnSignClick() => UIManager.Show(UIType.Sign, CanvasLayer.Top);
    static void OnLampClick() => UIManager.Show(UIType.GodZhanling, CanvasLayer.Top);
    static void OnCanClick() => UIManager.Show(UIType.StoreCan, CanvasLayer.Top);
    static void OnMapClick() => UIManager.Show(UIType.Map, CanvasLayer.Top);
    static void OnQuestClick() => UIManager.Show(UIType.Level, CanvasLayer.Top);
    static void OnWishClick() => UIManager.Show(UIType.LodgerWish, CanvasLayer.Top);
    static void OnReformClick() => UIManager.Show(UIType.Reform, CanvasLayer.Top);
    static void OnLodgerClick() => UIManager.Show(UIType.LodgerManage, CanvasLayer.Top);
    static void OnClerkClick() => UIManager.Show(UIType.ClerkDetail, CanvasLayer.Top);
    static void OnWorkClick() => UIManager.Show(UIType.Work, CanvasLayer.Top);
    static void OnBagClick() => UIManager.Show(UIType.Bag, CanvasLayer.Top);
    static void OnCollectClick() => UIManager.Show(UIType.CollectionBook, CanvasLayer.Top);
    static void OnSettingClick() => UIManager.Show(UIType.Setting, CanvasLayer.Top);
    static void OnGuideClick() => UIManager.Show(UIType.Guide, CanvasLayer.Top);
    static void OnMailClick() => UIManager.Show(UIType.Mail, CanvasLayer.Top);
    static void OnFriendClick() => UIManager.Show(UIType.Friends, CanvasLayer.Top);

    public void OnMenuOpenClick() => _menu.Open = true;
    public void OnMenuCloseClick() => _menu.Open = false;
}
