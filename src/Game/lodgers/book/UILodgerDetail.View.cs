using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UILodgerDetail
{
    const float Picture = 420, Beside = Picture + 28, High = 540;

    LodgerPicture _lodgerInfo = null!;
    Label _name = null!;
    Round _btnLeft = null!, _btnRight = null!;
    Picture _rareObj = null!;
    Tag _job = null!, _character = null!;
    Note _livedDays = null!, _fmNext = null!, _rentCurrent = null!;
    Strong _fmCurrent = null!;
    Bar _familiar = null!;
    Row _buffRow = null!;
    Note _buffTxt = null!;
    Button _find = null!, _diary = null!;
    Tabs _tabs = null!;
    LodgerInfo _info = null!;
    ClosestFriend _favor = null!;
    LodgerRelations _relation = null!;
    Button _certificate = null!;
    LodgerSchedule _schedule = null!;
    StoryArchive _archive = null!;
    Neighbours _lodgerScroll = null!;

    protected override Element View()
    {
        var page = new Page("住客档案")
        {
            new Element
            {
                (_lodgerInfo = new LodgerPicture(36, stage: true)).Box(0, 0, Picture, High),
                (_btnLeft = new Round(Sign.Back, () => Leaf(-1)) { Name = "previous", Sound = "page" }).Box(12, High - 84, 72, 72),
                (_btnRight = new Round(Sign.Next, () => Leaf(1)) { Name = "next", Sound = "page" }).Box(Picture - 84, High - 84, 72, 72),
                new Row(12) { (_name = new Label("", Ink.Title, true)), (_rareObj = new Picture("signs/exploration").Sized(52, 52)) }.At(Beside, 4),
                new Row(12) { (_job = new Tag("", Pal.Sky)), (_character = new Tag("", Pal.Rose)) }.At(Beside, 82),
                (_livedDays = new Note()).At(Beside, 148),
                (_fmCurrent = new Strong()).At(Beside, 204),
                (_rentCurrent = new Note()).Pin(Place.TopRight, 0, 210),
                (_familiar = new Bar(0, Pal.Coral)).Box(Beside, 262, 1032 - Beside, 24),
                (_fmNext = new Note()).At(Beside, 302),
                (_buffTxt = new Note("无异常")).At(Beside, 384),
                (_buffRow = new Row(12, equal: true)).Box(Beside, 350, 1032 - Beside, 100),
                new Row(16) { (_find = new Button("", OnLodgerFindClick, icon: "signs/map")).Sized(0, 68),
                    (_diary = new Button("日记", OnDiaryClick, icon: "signs/diary")).Sized(0, 68) }.At(Beside, High - 72),
            }.Sized(0, High),
            (_tabs = new Tabs("资料", "关系", "作息", "故事") { OnSelect = OnTabClick }),
            (_info = new LodgerInfo()),
            (_favor = new ClosestFriend { OnTap = ShowLodger }),
            (_relation = new LodgerRelations { OnTap = ShowLodger }),
            (_certificate = new Button("结婚证", () => UIArchiveMarry.Show(What), icon: "icons/relation-7")).Sized(300, 68).Centred(),
            (_schedule = new LodgerSchedule()),
            (_archive = new StoryArchive()),
            new Space(),
            (_lodgerScroll = new Neighbours(ShowLodger)).Sized(0, 150),
        };
        page.Head.Add(new Round("signs/lodgers", OnLodgerAllClick) { Name = "all" });
        return page;
    }
}
