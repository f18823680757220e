using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A photo of the studio, large: from the album, or fresh from the camera.</summary>
public sealed class UIPhotographyResult : Panel<UIPhotographyResult, (PhotoAddData Photo, bool Fresh)>
{
    const float Whitens = 1;

    readonly StudioPhoto _photo = new() { Radius = 14 };
    readonly Flash _flash = new Flash();
    readonly Note _date = new();
    Routine? _saving;

    protected override Element View() => new Element
    {
        new Dialog("合影", new Button("丢掉", OnDeleteClick, icon: "signs/delete"), new Button("存到电脑", OnClickShare, Kind.Main, "signs/save"))
        {
            _photo.Sized(820, 820 * PhotoPlace.Height / PhotoPlace.Width).Centred(),
            _date.Centred(),
        },
        _flash,
    }.Fill();

    protected override void Begin()
    {
        _photo.Show(What.Photo);
        var day = TimeData.FromMs(What.Photo.gms);
        _date.Text = PhotoThings.DateOf(day.Month, day.Day);
        if (What.Fresh) _flash.End(Whitens);
    }

    void OnDeleteClick() => MessageBox.Ask("丢掉这张照片？", "丢掉就找不回来了。", "丢掉", () => GameManager.network.PhotoDel(What.Photo.pno, Close), Kind.Danger);

    void OnClickShare()
    {
        if (_saving is { Running: true }) return;
        UIManager.ShowHint("正在洗照片…");
        _saving = App.Current.Clock.Run(Develop(What.Photo));
    }

    /// <summary>Pictures of the size of the file come after some frames, even if the photo has been put away by then.</summary>
    static IEnumerator<Wait?> Develop(PhotoAddData photo)
    {
        const int Least = 20, Longest = 120;
        var app = App.Current;
        var print = new StudioPhoto().Sized(PhotoPlace.Width, PhotoPlace.Height);
        print.Show(photo);
        for (int frame = 0; app.Options.Live && frame < Longest && (frame < Least || app.Pictures.Pending > 0); frame++)
        {
            app.Picture(print).Dispose();
            yield return null;
        }
        using (var image = app.Picture(print)) Host.Share(image);
        print.DestroyNow();
    }
}
