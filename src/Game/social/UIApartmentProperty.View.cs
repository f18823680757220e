using Lamplight.Engine;
using Lamplight.Game.Ui;
using static Lamplight.Game.UIUserInfo;

namespace Lamplight.Game;

partial class UIApartmentProperty
{
    /// <summary>Each has room for two lines of words.</summary>
    const float Line = 88;

    Avatar _head = null!;
    Strong _name = null!, _birth = null!;
    Note _houseName = null!, _uid = null!;
    Row _birthPanel = null!;
    Button _birthBtn = null!;
    Stepper _month = null!, _day = null!;
    Heading _house = null!;
    readonly Label _lodgers = Value(), _couples = Value(), _clerks = Value(), _areas = Value(), _pigNum = Value(), _catNum = Value(), _banana1 = Value(), _banana2 = Value();

    protected override Element View() => new Window("我的名片", width: 940)
    {
        new CheatTaps().Box(200, 30, 540, 70),
        new Row(32)
        {
            (_head = new Avatar { Tapped = OnHeadChangeClick, Name = "portrait" }).Sized(196, 196),
            new Column(0)
            {
                new Row { new Column(2) { (_name = new Strong()), (_houseName = new Note()) }, new Space(), new Button("改名", OnNameEditClick, icon: "signs/edit").Sized(192, 68) }.Sized(0, Line),
                new Row { (_uid = new Note()), new Space(), new Button("复制", OnCopyClick, icon: "signs/copy").Sized(192, 68) }.Sized(0, Line),
                new Row { new Note("生日"), (_birth = new Strong()), new Space(), (_birthBtn = new Button("", OnBirthEditClick, icon: "signs/schedule")).Sized(192, 68) }.Sized(0, Line),
            },
        },
        (_birthPanel = new Card
        {
            new Space(),
            new Column(20)
            {
                new Row
                {
                    (_month = new Stepper(1, 12, Pal.Cream) { OnChange = OnMonthValueChange }).Sized(300, 88), new Strong("月"),
                    (_day = new Stepper(1, 31, Pal.Cream) { OnChange = day => _dayMeant = day }).Sized(300, 88), new Strong("日"),
                },
                new Button("就是这天", OnBirthDone, Kind.Main).Centred(),
            },
            new Space(),
        }),
        new Heading("见过的"),
        new Row(16, equal: true) { Fact("住客", _lodgers), Fact("夫妻", _couples), Fact("稀有毛球", _clerks), Fact("探险地点", _areas) },
        (_house = new Heading("公寓")),
        new Row(16, equal: true) { Fact("房租存放", _pigNum), Fact("毛球床位", _catNum) },
        new Row(16, equal: true) { Fact("设施每十分钟最多", _banana1), Fact("活动类每小时最多", _banana2) },
        new Row(24, equal: true) { new Tile("signs/crown", "成就", OnAchievementsClick), new Tile("signs/storybook", "故事书", OnBookClick),
            new Tile("signs/notice", "更新公告", () => UIUpdateText.Show(false)), new Tile("signs/settings", "设置", OnSettingClick) },
    };
}
