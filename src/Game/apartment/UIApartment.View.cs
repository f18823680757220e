using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UIApartment
{
    HouseCard _house = null!;
    Avatar _head = null!;
    DayCard _day = null!;
    Purse _banana = null!, _diamond = null!, _clover = null!;
    YarnMenu _menu = null!;
    QuestHint _questHint = null!;
    Rail _events = null!, _ways = null!;
    Entry _btnMall = null!, _btnCenter = null!, _btnSign = null!, _btnLamp = null!, _btnCan = null!, _btnOffer = null!;
    Entry _reformBtn = null!, _btnMap = null!, _btnQuest = null!, _wishBtn = null!, _clerkBtn = null!, _bagBtn = null!, _collectionBtn = null!, _mailBtn = null!, _friendBtn = null!;

    protected override Element View() => new Element
    {
        (_house = new HouseCard { Tapped = OnLevelClick }).Box(24, 26, 604, 110),
        (_head = new Avatar { Tapped = OnHeadClick, Name = "head" }).Box(38, 35, 92, 92),
        (_day = new DayCard { Tapped = OnCalenderClick }).Box(644, 26, 412, 110),
        (_banana = new Purse("M1", OnMallClick)).Box(24, 152, 333, 64),
        (_diamond = new Purse("M2", OnMallClick)).Box(373, 152, 333, 64),
        (_clover = new Purse("M3", OnMallClick)).Box(723, 152, 333, 64),

        (_events = new Rail(folds: 1)
        {
            (_btnMall = new Entry("signs/shop", "商城", OnMallClick)),
            (_btnCenter = new Entry("signs/event-stars", "活动", OnCenterClick)),
            (_btnSign = new Entry("signs/sign-in", "签到", OnSignClick)),
            (_btnLamp = new Entry("signs/season-pass", "通行证", OnLampClick)),
            (_btnCan = new Entry("icons/M9", "罐头", OnCanClick)),
            (_btnOffer = new Entry("signs/offer", "特惠", OnOfferClick)),
        }).At(24, 240),
        (_ways = new Rail
        {
            (_btnMap = new Entry("signs/map", "地图", OnMapClick)),
            (_btnQuest = new Entry("signs/tasks", "任务", OnQuestClick)),
            (_wishBtn = new Entry("signs/wish", "心愿", OnWishClick)),
        }).At(944, 240),

        new EnemyHints().At(948, 640),

        new ExitArrow().Box(28, 1442, 84, 84),

        (_questHint = new QuestHint(OnQuestHintClick)).Box(24, OverMenu, 876, 116),
        (_menu = new YarnMenu(
            across:
            [
                (_reformBtn = new Entry("signs/building", "装修", OnReformClick)),
                new Entry("signs/lodgers", "住客", OnLodgerClick),
                (_clerkBtn = new Entry("signs/clerks", "员工", OnClerkClick)),
                new Entry("signs/schedule", "岗位", OnWorkClick),
                (_bagBtn = new Entry("signs/bag", "背包", OnBagClick)),
                (_collectionBtn = new Entry("signs/collection", "收藏", OnCollectClick)),
            ],
            upwards:
            [
                new Entry("signs/settings", "设置", OnSettingClick),
                new Entry("signs/handbook", "攻略", OnGuideClick),
                (_mailBtn = new Entry("signs/mail", "信箱", OnMailClick)),
                (_friendBtn = new Entry("signs/friends", "好友", OnFriendClick)),
            ]) { Rolled = OnMenuRoll }).Fill(),
    }.Fill();
}
