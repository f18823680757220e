using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UILivingRoomBack
{
    /// <summary>Where the sheet begins.</summary>
    const float Top = 1476;

    TaskBar _tasks = null!;
    Element _sheet = null!, _who = null!, _nobody = null!;
    Avatar _agentHead = null!;
    Tag _agentHeadOff = null!;
    Label _name = null!, _satisficationTxt = null!;
    Bar _satisfication = null!;
    Tile _state = null!, _fridgeBtn = null!, _clothBtn = null!, _collectBtn = null!, _diaryBtn = null!, _relationBtn = null!, _leaveBtn = null!;
    Price _rent = null!;
    Note _rentParts = null!, _asks = null!;
    Round _help = null!;
    Button _brushBtn = null!, _upLevelBtn = null!;

    protected override Element View() => new Element
    {
        new FullWindow
        {
            Round.ToLeave(OnBackClick),
            new Round("signs/photo", () => UIPhoto.Show()) { Name = "photo" }.At(128, 34),
            new HouseRail(folds: 1).Pin(Place.TopRight, -24, 32),
            new GameInvite().Pin(Place.BottomLeft, 24, Top - 160 - Engine.View.Height),
        },
        (_tasks = new TaskBar(main: false)).Box(24, Top - 140, 1032, 116),
        (_sheet = new Sheet(Top)
        {
            (_who = new Element
            {
                (_agentHead = new Avatar { Tapped = ShowLodgerDetail, Name = "lodger" }).Box(34, 38, 156, 156),
                (_agentHeadOff = new Tag("外出", Pal.Dusk)).Pin(Place.TopLeft, 112, 184).Around(Place.Centre),
                (_name = new Label("", 40, bold: true)).At(216, 46),
                new Note("满意度").At(216, 106),
                (_satisficationTxt = new Label("", Ink.Note, bold: true) { Align = Place.TopRight }).Box(376, 106, 80, 36),
                (_satisfication = new Bar()).Box(216, 148, 240, 22),
                (_state = new Tile("", "", OnLodgerStateClick)).Box(486, 40, 150, 148),
            }.Fill()),
            (_nobody = new Element
            {
                new Label("空房间", 40, bold: true).At(46, 58),
                (_asks = new Note()).At(46, 122),
            }.Fill()),
            new Card(gap: 0, padding: 20)
            {
                new Column(6)
                {
                    new Row(12) { (_rent = new Price { Unit = "/次" }), new Space(), (_upLevelBtn = new Button("升级", ShowUpLevel)).Sized(0, 60),
                        (_help = new Round("signs/help", OnRentTipClick) { Bare = true, Name = "help" }).Sized(52, 52) },
                    (_rentParts = new Note()),
                },
            }.Box(652, 40, 404, 148),
            new Row(12)
            {
                (_fridgeBtn = new Tile("", "冰箱", ShowFridge)).Sized(112, 152),
                (_clothBtn = new Tile("signs/wardrobe", "衣柜", ShowCloth)).Sized(112, 152),
                (_collectBtn = new Tile("signs/collection", "珍藏", OnCollectClick)).Sized(112, 152),
                (_diaryBtn = new Tile("signs/diary", "日记", OnDiaryClick)).Sized(112, 152),
                (_relationBtn = new Tile("icons/relation-2", "关系", OnRelationClick)).Sized(112, 152),
                (_leaveBtn = new Tile("signs/hint-move-out", "退租", OnLeaveClick)).Sized(112, 152),
                (_brushBtn = new Button("布置房间", ShowBrushPanel, Kind.Main, "signs/rooms")).Sized(432, 152),
            }.Box(24, 232, 1032, 152),
        }),
    }.Fill();
}
