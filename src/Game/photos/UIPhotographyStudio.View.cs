using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class UIPhotographyStudio
{
    /// <summary>Where the picture hangs while it is put together, and while the camera looks at it.</summary>
    const float OnWork = 176, InView = 330;
    const float SheetTop = 1244;

    Element _stage = null!;
    PhotoBoard _board = null!;
    Picture _finder = null!;
    Sheet _sheet = null!;
    Tabs _tabs = null!;
    Label _count = null!;
    Scroll _choice = null!;
    Row _cells = null!, _aiming = null!;
    Empty _nobody = null!;
    Flash _flash = null!;

    protected override Element View()
    {
        var page = new Page("照相馆", new Backdrop("areas/Photo", indoors: true)) { OnClose = OnCloseClick };
        page.Head.Add(new Button("相册", () => UIAlbum.Show(), icon: "signs/album").Sized(0, 68));
        page.Head.Add(new Button("道具铺", () => UIPhotoDecoration.Show(), icon: "signs/sticker").Sized(0, 68));
        return page.With(
            _stage = new Element
            {
                new Paper { Radius = 24 }.Fill(),
                (_board = new PhotoBoard { OnSelect = OnSelect }).Box(28, 28, PhotoPlace.Width, PhotoPlace.Height),
                (_finder = new Picture("photo/finder") { Fit = Fit.Stretch }.Pin(Place.Centre).Sized(PhotoPlace.Width, PhotoPlace.Height).Hidden()),
            }.Box(50, OnWork, PhotoPlace.Width + 56, PhotoPlace.Height + 56),
            _aiming = new Row(24, equal: true)
            {
                new Button("返回", OnStartToDecorate).Sized(0, 112),
                new Button("拍照", OnCut, Kind.Main, "signs/shutter").Sized(0, 112),
            }.Box(150, 1640, 780, 112).Hidden(),
            _sheet = new Sheet(SheetTop, 20)
            {
                (_tabs = new Tabs("住客", "背景", "摆件") { OnSelect = _ => ShowPage() }),
                new Row { new Note("点一下放进来，再拖到喜欢的地方"), new Space(), (_count = new Label("", Ink.Body, bold: true)) },
                (_choice = new Scroll(horizontal: true, vertical: false) { (_cells = new Row(20, padding: 12)) }).Sized(0, 280),
                (_nobody = new Empty("还没有人住进来", "去前台看看吧")).Sized(0, 280),
                new Button("取景", OnStartToCut, Kind.Main, "signs/photo").Sized(540, 112).Centred(),
            },
            _flash = new Flash());
    }
}
