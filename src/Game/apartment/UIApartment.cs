using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What lies over the player's own house: purse and clock above, ways to the other panels round it.</summary>
public sealed partial class UIApartment : Panel<UIApartment>, IRewardCatcher
{
    /// <summary>Seconds that a rope pulls, and after which nothing has been stolen.</summary>
    const float Pulls = 0.5f, Told = 8;

    bool robbed;
    float tasksAt = OverMenu;

    /// <summary>Over somebody else's house it has nothing to say.</summary>
    protected override void Appear() { if (GameManager.SelfSave) base.Appear(); else Hide(); }

    protected override void OnCreated()
    {
        base.OnCreated();
        GameManager._cheatMode = false;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<string>(EnumEvent.OnCurrencyChange, OnCurrencyChange);
        this.Listen(EnumEvent.OnUserNickNameChange, ShowHouse);
        this.Listen(EnumEvent.OnUserAvatarChange, _head.ShowSelf);
        this.Listen(EnumEvent.ThiefEffect, ShakePurse);
        this.Listen(EnumEvent.OnAreaChange, ShowRail);
        this.Listen(EnumEvent.OnAreaChange, BringMenuBack);
        this.Listen(EnumEvent.OnAreaChange, FoldGifts);
        ShowRail();
        this.Watch(ShowDay);
        this.Watch(ShowHead);
    }

    /// <summary>The tray of presents does not wait until he comes back.</summary>
    protected override void Begin() => _gifts.Close();

    public override void Refresh()
    {
        _head.ShowSelf();
        ShowHouse();
        foreach (var id in new[] { Coins.Bananas, Coins.Diamonds, Coins.Clovers }) OnCurrencyChange(id);
        if (!GameManager.selfGame._achive.IsAchiveTypeInited(AchiveType.LodgerWish)) GameManager.network.AchvGetInfo(AchiveType.LodgerWish, ShowHead);
    }

    protected override void OnTutorialQuestHint(string hint)
    {
        if (hint != "") _gifts.Close();
        if (hint == "ui_menu_reform") _menu.Open = true;
        else if (hint == "") BringMenuBack();
        PointAt(hint == "ui_menu_reform" ? _reformBtn : null);
    }

    /// <summary>The player has been led where he was to go. Lessons open and close it themselves.</summary>
    public void BringMenuBack() { if (!UIManager.InTutorial) _menu.Aside = false; }

    void OnCurrencyChange(string id)
    {
        if (id == Coins.Experience) ShowHouse();
        if (id switch { Coins.Bananas => _banana, Coins.Diamonds => _diamond, Coins.Clovers => _clover, _ => null } is not { } purse) return;
        long before = purse.Amount;
        purse.Amount = GameManager.game.GetCurrency(id);
        if (robbed && purse == _banana && purse.Amount < before) ShowLoss(before - purse.Amount);
    }

    void ShowLoss(long amount)
    {
        robbed = false;
        App.Current.Canvas(CanvasLayer.Normal).Add(new UINumAni(() => InView.MiddleOf(_banana) + new Vector2(0, 110), Numbers.Gain(-amount), lost: true));
    }

    void ShowHouse()
    {
        var game = GameManager.game;
        var tables = ConfigManager.Instance;
        var level = tables.GetCfgApartmentLevelByExp(game.ApartmentExp);
        var next = tables.GetCfgApartmentLevel(level.lv + 1);
        _house.Set(game.HouseName, level.lv, game.ApartmentExp, next?.expTotal ?? 0);
    }

    /// <summary>A new portrait has been earned.</summary>
    void ShowHead() => _head.Dot = GameManager.selfGame._achive.IsTargetAchiveFinished(AchiveType.LodgerWish);

    /// <summary>A thief's rope pulls at it. What he has got is told a moment later.</summary>
    void ShakePurse()
    {
        robbed = true;
        App.Current.Clock.Cancel(this, Forget);
        Call(Forget, Told);
        _banana.FinishTweens();
        _banana.ShakePosition(14, 5, Pulls);
        _banana.Coin.ShakeTurn(50, Pulls);
    }

    /// <summary>What goes now the player has spent himself.</summary>
    void Forget() => robbed = false;

    /// <summary>At the fair the tents stand there.</summary>
    void ShowRail() => _rail.Rests = GameRenderManager.Instance.CurrentAreaType == EnumArea.Playground;

    void ShowDay() => _day.Set(GameManager.game._time, GameManager.game.Sky);

    static void OnReformClick()
    {
        if (GameRenderManager.Instance.CurrentAreaType is EnumArea.Hall or EnumArea.Roof) UIReform.Show(null);
        else Toast.Show("只有在大厅或天台才可以建造设施");
    }

    static void OnLodgerClick()
    {
        if (GameManager.game.Apartment.GetAllLiveInLodgers().Any()) UILodgerDetail.Show(null);
        else Toast.Show("还没有人住进来，去前台看看吧");
    }

    /// <summary>Behind a door menu and tasks are there again. One touch brings the presents back, at the same page.</summary>
    void FoldGifts() { if (!GiftsHaveRoom) _gifts.Close(); }

    static bool GiftsHaveRoom => Engine.View.Seen.Width >= RoomForGifts;

    public bool Catches(RewardReason why) => _gifts.Active && why == RewardReason.LODGER_EX_ITEM;
    public void CatchReward(List<PropData> gifts, string about) => _gifts.Catch(gifts);

    /// <summary>The menu is rolled up or out, and the window may change its form.</summary>
    protected override void LateTick()
    {
        // In a wide window the gifts lie between task and menu.
        _menu.Active = _tasks.Active = _news.Active = !_gifts.Active || GiftsHaveRoom;
        float at = _menu.Open && Engine.View.Seen.Width < RoomForBoth ? OverMenu : BesideMenu;
        if (at == tasksAt) return;
        tasksAt = at;
        _tasks.MoveToY(at, 0.2f);
        _news.MoveToY(at - OverTasks, 0.2f);
    }

    /// <summary>Somebody speaks where it hangs.</summary>
    public bool HidesMenu { set => _menu.Alpha = value ? 0 : 1; }
    public void OnMenuOpenClick() => _menu.Open = true;
    /// <summary>Something in the house is to be seen, or a lesson begins: the presents would lie over it, and in place of the menu.</summary>
    public void OnMenuCloseClick()
    {
        _gifts.Close();
        _menu.Aside = true;
    }
}
