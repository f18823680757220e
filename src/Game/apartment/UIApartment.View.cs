using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

// A new way is one line in one of its groups; a new sign that knows itself when to be seen is one line at its place.
partial class UIApartment
{
    /// <summary>The task bar stands over the open menu where the window is too narrow for both, or else beside it and the ball of yarn. From the lower edge.</summary>
    const float OverMenu = -192, BesideMenu = -32, OverTasks = 132, RoomForBoth = 2000, RoomForGifts = 3200;

    HouseCard _house = null!;
    Avatar _head = null!;
    DayCard _day = null!;
    Purse _banana = null!, _diamond = null!, _clover = null!;
    Entry _reformBtn = null!;
    YarnMenu _menu = null!;
    TaskBar _tasks = null!;
    Rail _rail = null!;
    NewsTicker _news = null!;
    UIApartmentGift _gifts = null!;

    protected override Element View() => new FullWindow
    {
        (_house = new HouseCard { Tapped = () => UILevel.Show() }).Box(24, 26, 604, 110),
        (_head = new Avatar { Tapped = () => UIApartmentProperty.Show(), Name = "head" }).Box(38, 35, 92, 92),
        (_day = new DayCard { Tapped = () => UICalender.Show() }).Sized(412, 110).Pin(Place.TopRight, -24, 26),
        (_banana = new Purse(Coins.Bananas, () => UIMall.Show(UIMall.Catergry.Package)) { From = EnumTutorial.BaseFinish }).Box(24, 152, 333, 64),
        (_diamond = new Purse(Coins.Diamonds, () => UIMall.Show(UIMall.Catergry.Diamond)) { From = EnumTutorial.BaseFinish }).Box(373, 152, 333, 64),
        (_clover = new Purse(Coins.Clovers, () => UIDayTask.Show()) { From = EnumTutorial.BaseFinish }).Box(723, 152, 333, 64),

        (_rail = new Rail(folds: 1, keeps: "RailFolded")
        {
            new Entry("signs/shop", "商城", () => UIMall.Show(null)) { From = EnumTutorial.BaseFinish, Waits = () => UIMall.HasPresent || UIStoreAd.HasNews },
            new Entry("signs/event-stars", "活动", () => UIActivityCenter.Show()) { From = EnumTutorial.BaseFinish, InTurn = true, Waits = () => UIActivityCenter.HasNews },
            new Entry("signs/outing", "出门", () => UIActivityTime.Show()) { Ends = () => GameManager.selfGame.Apartment.OutingEnds, Clerk = () => GameManager.selfGame._work.At(WorkType.scheme)?.gID },
            new Entry("signs/sign-in", "签到", () => UISign.Show()) { From = EnumTutorial.BaseFinish, Open = () => !UISign.IsSignDisable(), Waits = UISign.IsSignAvaliable },
            new Entry("signs/sign-in", "签到", () => UIMonthSign.Show()) { Open = () => GameManager.selfGame._signMonth.today > 0 && UISign.IsSignDisable(),
                Waits = () => GameManager.selfGame._signMonth.Avaliable },
            new Entry("icons/M2", "基金", () => UIActivityFunds.Show()) { Open = () => UIActivityFunds.IsAnyDue, Waits = () => true },
            new Entry("signs/season-pass", "神灯", () => UIGodZhanling.Show()) { From = EnumTutorial.BaseFinish, InTurn = true, Open = () => UIGodZhanling.IsOn, Waits = UIGodZhanling.IsLampAvaliable },
            new Entry("signs/event-winter", "雪夜", () => UIChristmas.Show()) { From = EnumTutorial.BaseFinish, InTurn = true,
                Open = () => GameManager.selfGame._operate.IsActivityAvaliable(UIChristmas.Festival), Waits = () => GameManager.selfGame._operate.HasGift(UIChristmas.Festival) },
            new Entry("signs/notice", "悬赏", () => UIDayTask.Show()) { From = EnumTutorial.BaseFinish, Waits = () => GameManager.selfGame._dayTask.AnyReady },
            new Entry("icons/M9", "罐头", () => UIStoreCan.Show()) { From = EnumTutorial.Can, Waits = () => UIStoreCan.HasNews },
            new Entry("signs/advert", "影片", () => UIAdBattlePass.Show()) { From = EnumTutorial.BaseFinish, InTurn = true, Ends = () => UIAdBattlePass.Ends, Waits = () => UIAdBattlePass.HasNews },
            new Entry("signs/offer", "特惠", UITriggerGoods.ShowCurrent) { Ends = () => UITriggerGoods.CurrentEnd },
        }).At(24, 240),
        new HouseRail().Pin(Place.TopRight, -24, 240),

        new EnemyHints().Pin(Place.TopRight, -132, 640),

        new GameInvite().Pin(Place.BottomLeft, GameInvite.Hangs.X, GameInvite.Hangs.Y),
        new ExitArrow().Sized(84, 84).Pin(Place.BottomLeft, 28, -394),
        new WishTreeTip().Sized(84, 84).Pin(Place.TopRight, -28, 860),

        (_news = new NewsTicker()).Sized(764, 56).Pin(Place.BottomLeft, 136, OverMenu - OverTasks),
        (_tasks = new TaskBar()).Sized(876, 116).Pin(Place.BottomLeft, 24, OverMenu),
        (_menu = new YarnMenu(
            across:
            [
                (_reformBtn = new Entry("signs/building", "装修", OnReformClick)),
                new Entry("signs/lodgers", "住客", OnLodgerClick),
                new Entry("signs/clerks", "毛球", () => UIClerkDetail.Show(null)) { From = EnumTutorial.Can, Waits = () => Fluff.AnyReady },
                new Entry("signs/schedule", "岗位", () => UIWork.Show()),
                new Entry("signs/bag", "背包", () => UIBag.Show()) { Waits = () => GameManager.game._bag.GetTypeProps(PropType.Chest).Count > 0 },
                new Entry("signs/collection", "收藏", () => UICollectionBook.Show()) { From = EnumTutorial.BaseFinish },
            ],
            upwards:
            [
                new Entry("signs/workshop", "金手指", UICheating.Open) { Open = () => GameManager._cheatMode },
                new Entry("signs/settings", "设置", () => UISetting.Show()),
                new Entry("signs/handbook", "攻略", () => UIGuide.Show(null)),
                new Entry("signs/photo", "拍照", () => UIPhoto.Show()),
                new Entry("signs/cheer", "关注", () => UIMedia.Show()) { Open = () => UIMedia.IsAnyThere },
                new Entry("signs/gift-box", "礼物", () => _gifts.Active = true) { From = EnumTutorial.Gift },
                new Entry("signs/mail", "信箱", () => UIMail.Show()) { Waits = () => GameManager.selfGame._unreadMail.Count > 0 },
                new Entry("signs/friends", "好友", () => UIFriends.Show()) { Waits = () => UIFriends.HasNews },
            ])).Fill(),
        (_gifts = new UIApartmentGift { Active = false }),
    };
}
