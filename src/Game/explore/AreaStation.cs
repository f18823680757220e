using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The camp from which teams leave, with its cars and its boards.</summary>
public sealed class AreaStation : AreaScene
{
    /// <summary>Said to a guest who would like to send one out.</summary>
    internal const string TheirCars = "别人家的车车不好随便动哦";

    readonly StationCarManager cars = new();
    /// <summary>The fish that is wanted has been caught.</summary>
    readonly Board bounty = new Board { new Wish("icons/M3", () => UIFishTask.Show()) { Name = "bounty" }.Pin(Place.Bottom) }.At(2.53f, -2.2f);
    /// <summary>A little dog has come along with a team and waits with its chest.</summary>
    readonly Board chest = new Board { new Wish("signs/chest", () => UIAdExploreChest.Show()) { Name = "dog" }.Pin(Place.Bottom) }.At(-3.32f, 0.2f);
    readonly Board lost = new Board { new Wish("signs/search", () => UIExploreLost.Show()) { Name = "lost" }.Pin(Place.Bottom) }.At(-0.19f, 0.9f);
    /// <summary>On the table with the maps: a team is back. The raft has no place here where it could be seen.</summary>
    readonly Board back = LockSign.Stand(-2.25f, -0.38f, new Badge());
    readonly LockSign rod = new();
    readonly Board closedPond;

    public AreaStation() : base(EnumArea.Station) => closedPond = LockSign.Stand(3.9f, -5.1f, rod);

    protected override string NotYours(Fixture thing) => thing.Thing.panel == nameof(UIType.ExploreMapList) ? TheirCars : base.NotYours(thing);

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<string>(EnumEvent.OnStationCarLeave, cars.CarLeave);
        this.Listen<string>(EnumEvent.OnStationCarDelete, cars.CarIdel);
        this.Listen<string>(EnumEvent.OnExploreLocateChange, car => { if (GameManager.selfGame._exploreData.GetCarByID(car)?.IsOver == true) cars.CarCome(car); });
        foreach (var news in new[] { EnumEvent.OnExploreEventCome, EnumEvent.OnExploreLocateChange, EnumEvent.OnExploreIAEventChange }) this.Listen<string>(news, cars.Hear);
        this.Listen(EnumEvent.OnExploreCarAdd, cars.ResetAllCars);
        this.Listen(EnumEvent.OnExploreCarUpgrade, cars.ResetAllCars);
        this.Listen<string>(EnumEvent.OnSwitchUnlock, OnSwitchUnlock);
        this.Listen(EnumEvent.OnClerkLost, ShowLost);
        this.Listen(ShowChest, EnumEvent.OnAdRewarded, EnumEvent.OnAdAll, EnumEvent.OnStationCarDelete);
        this.Listen(ShowBounty, EnumEvent.OnDayTaskChange, EnumEvent.OnPropChange);
        this.Listen(ShowBack, EnumEvent.OnStationRedRefresh, EnumEvent.OnStationCarDelete);
    }

    public override void Refresh()
    {
        base.Refresh();
        if (cars.Parent == null) Add(cars);
        cars.ResetAllCars();
        ShowLost();
        ShowBounty();
        ShowChest();
        ShowBack();
    }

    public override void RefreshLocks()
    {
        base.RefreshLocks();
        if (closedPond.Parent == null) Add(closedPond);
        closedPond.Active = GameManager.SelfSave && !UIFishArea.HasRod;
        if (closedPond.Active) rod.Show(UIFishArea.RodGoods);
    }

    /// <summary>The player has got his rod.</summary>
    void OnSwitchUnlock(string id)
    {
        if (id != Opens.Fishing) return;
        Sparkle("pond");
        AudioManager.PlayCustomAudioEffect("meishu/yinxiao/tongyong/JieSuoChangJing");
    }

    void ShowChest()
    {
        if (chest.Parent == null) Add(chest);
        chest.Active = GameManager.SelfSave && GameManager.selfGame._exploreData._carrierMap.Values.Any(UIAdExploreChest.Opens);
    }

    void ShowBack()
    {
        if (back.Parent == null) Add(back);
        back.Active = GameManager.SelfSave && GameManager.selfGame._exploreData._carrierMap.Values.Any(car => car.IsOver);
    }

    void ShowBounty()
    {
        if (bounty.Parent == null) Add(bounty);
        bounty.Active = GameManager.SelfSave && GameManager.selfGame._dayTask.Fish?.CanDeliver == true;
    }

    /// <summary>When the fish of the day has been given, the board has only a word for whoever comes.</summary>
    void OnDayTaskClick(Fixture board) => GameManager.network.Request("DAYTASK_GET_ALL_INFO", done: () =>
    {
        if (GameManager.selfGame._dayTask.Fish?.status == BountyStatus.Done) UIAgentBubblePool.ShowBubble(board, new(0, 2.3f), "今天的悬赏都完成了，明天再来吧~", 5);
        else
        {
            AudioManager.PlaySmall("click");
            UIFishTask.Show();
        }
    });

    /// <summary>The leader of the camp knows the way to those who have lost theirs.</summary>
    void ShowLost()
    {
        if (lost.Parent == null) Add(lost);
        lost.Active = GameManager.SelfSave && UIExploreLost.Lost.Count > 0;
    }
}
