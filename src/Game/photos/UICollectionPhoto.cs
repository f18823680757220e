using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>One snapshot, large.</summary>
public sealed class UICollectionPhoto : Panel<UICollectionPhoto, string>
{
    const float Wide = 828, Highest = 1160;

    readonly Snapshot _image = new();
    readonly Scroll _frame = new Scroll(horizontal: true) { Zoom = 3 }.Sized(Wide, Highest);
    readonly Note _date = new();

    public UICollectionPhoto() => _frame.Add(_image);

    protected override Element View() => new Dialog("随手拍", new Button("丢掉", OnDeleteClick, icon: "signs/delete"), new Button("存到电脑", OnShareClick, Kind.Main, "signs/save"))
    {
        _frame.Centred(),
        _date.Centred(),
    };

    protected override void Begin()
    {
        var size = SKBitmap.DecodeBounds(What);
        float scale = Math.Min(Wide / Math.Max(1, size.Width), Highest / Math.Max(1, size.Height));
        foreach (var part in new Element[] { _frame, _frame.Content, _image }) part.Sized(size.Width * scale, size.Height * scale);
        _image.File = What;
        _date.Text = Snapshot.DateOf(What);
    }

    void OnDeleteClick() => MessageBox.Ask("丢掉这张照片？", "丢掉就找不回来了。", "丢掉", () =>
    {
        Snapshot.Delete(What);
        Close();
    }, Kind.Danger);

    void OnShareClick()
    {
        if (File.Exists(What)) Host.Share(File.ReadAllBytes(What));
        else Gone();
    }
}
