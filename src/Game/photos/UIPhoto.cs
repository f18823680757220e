using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The player's own camera: takes a picture of a part of what he sees, without any panel.</summary>
public sealed class UIPhoto : Panel<UIPhoto>
{
    const float Beside = 90, Foot = 162, Shutter = 124, Whitens = 0.5f;
    /// <summary>Screen of the camera's back, and the middle of that from the middle of the picture.</summary>
    const float Wide = 760, High = 560, Right = 60, Below = 35;

    readonly UIPhotoDrag _mask = new();
    readonly Picture _image = new Picture().Pin(Place.Centre), _back = new Picture("photo/camera-back").Pin(Place.Centre);
    readonly Label _date = new("", 40, bold: true) { Colour = Pal.Cream.Light, Rim = Pal.Ink };
    readonly Flash _flash = new Flash();
    Element _cameraPnl = null!, _photoPnl = null!;
    Round _shutter = null!, _full = null!;
    byte[] _png = [];
    Routine? _exposing;

    protected override Element View() => new Element
    {
        (_cameraPnl = new Element
        {
            _mask,
            new FullWindow
            {
                Round.ToLeave(Close),
                (_full = new Round("signs/full-screen", OnBtnFullscreenClick) { Name = "full-screen" }.Pin(Place.TopRight, -28, 34)),
            },
            (_shutter = new Round("signs/shutter", OnTakePhotoClick) { Name = "shutter", Floats = true }.Sized(Shutter, Shutter).Around(Place.Centre)),
        }.Fill()),
        (_photoPnl = new Element
        {
            new Veil(),
            _back,
            _image,
            _date.Pin(Place.Bottom, 0, -360),
            new Row(24, equal: true)
            {
                new Button("再拍一张", OnRepeatClick).Sized(0, 112),
                new Button("存到电脑", OnShareClick, Kind.Main, "signs/save").Sized(0, 112),
            }.Box(100, 1640, 880, 112),
            new FullWindow { new Round(Sign.Close, Close, Pal.Coral) { Name = "close", Sound = "back" }.Pin(Place.TopRight, -28, 34) },
        }.Fill()),
        _flash,
    }.Fill();

    protected override void Begin() => OnRepeatClick();

    protected override void OnActivated()
    {
        base.OnActivated();
        _mask.Moved = PlaceShutter;
        OnBack(GoAway);
        UIManager.ClickEffectOn = false;
        Others(false);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        UIManager.ClickEffectOn = true;
        Others(true);
        Drop();
    }

    /// <summary>The panels of the house only get out of sight: nothing in them has to begin anew.</summary>
    static void Others(bool seen)
    {
        var house = App.Current.Canvas(CanvasLayer.Normal);
        (house.Alpha, house.Touchable) = (seen ? 1 : 0, seen);
    }

    void OnRepeatClick()
    {
        (_cameraPnl.Active, _photoPnl.Active) = (true, false);
        PlaceShutter();
        Drop();
    }

    void Drop()
    {
        _image.Image?.Dispose();
        _image.Image = null;
    }

    /// <summary>Below the frame, or above it where there is no room; where there is none either, within its lower edge.</summary>
    void PlaceShutter()
    {
        var (r, all) = (_mask.Mask, Engine.View.Seen);
        _shutter.At(r.MidX, r.Bottom < all.Bottom - Foot ? r.Bottom + Beside : r.Top > all.Top + Foot ? r.Top - Beside : r.Bottom - Beside);
        _full.Icon = _mask.Full ? "signs/full-screen-off" : "signs/full-screen";
    }

    void OnBtnFullscreenClick() => _mask.Full = !_mask.Full;

    void OnTakePhotoClick() { if (_exposing is not { Running: true }) _exposing = App.Current.Clock.Run(Expose()); }

    /// <summary>
    /// A small window shows less than a good picture needs. Behind the flash the scene is drawn larger until all its parts have come in that size.
    /// Whoever puts the camera away meanwhile finds the picture in the album, as far as it has come.
    /// </summary>
    IEnumerator<Wait?> Expose()
    {
        const int Least = 12, Longest = 90;
        var (app, time, frame) = (App.Current, new TimeData(GameManager.game._time), _mask.Mask);
        float scale = Math.Max(1, app.PixelScale);
        AudioManager.PlayAudioEffect(AudioNameEnum.Paizhao);
        _flash.Burn();
        for (int tries = 0; _flash.Active && app.Options.Live && scale > app.PixelScale && tries < Longest && (tries < Least || app.Pictures.Pending + app.Figures.Pending > 0); tries++)
        {
            app.Prepare(frame, scale);
            yield return null;
        }
        var picture = app.Picture(frame, scale);
        _png = Pictures.ToPng(picture);
        if (Snapshot.Save(_png, time) == null) UIManager.ShowHint("照片没有存下来，磁盘可能满了");
        GameManager.storage.RecordEasterEgg("RC000012");
        if (!_flash.Active) { picture.Dispose(); yield break; }
        Develop(picture);
        _date.Text = PhotoThings.DateOf(time.Month, time.Day);
        (_cameraPnl.Active, _photoPnl.Active) = (false, true);
        _flash.End(Whitens);
    }

    /// <summary>For a high picture the camera is held upright.</summary>
    void Develop(SKImage picture)
    {
        Drop();
        _image.Image = picture;
        bool high = picture.Height > picture.Width;
        _back.Turn = high ? 90 : 0;
        // The camera is in the middle of the screen, its picture beside that.
        _back.Position = high ? new(0, Right) : new(0, Below);
        _image.Position = high ? new(Below, 0) : new(-Right, 0);
        _image.Sized(high ? High : Wide, high ? Wide : High);
    }

    void OnShareClick() => Host.Share(_png);
}
