using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Pages elsewhere that the server tells of; they open in the browser.</summary>
public sealed class UIMedia : Panel<UIMedia>
{
    ListView<UIMediaItem> _items = null!;

    static List<SocialMediaData> All => GameManager.selfGame._media;
    public static bool IsAnyThere => All.Count > 0;

    protected override Element View() => new Window("外面的朋友")
    {
        (_items = new ListView<UIMediaItem> { OnFill = (item, i) => item.Show(All[i]), HeightOf = _ => UIMediaItem.High }),
        new Foot("letters"),
    };

    public override void Refresh() => _items.Reload(All.Count);
}

/// <summary>One of them, with a picture and the way there if it has any.</summary>
sealed class UIMediaItem : Element
{
    public const float High = 208;
    const float Margin = 24, Side = High - 2 * Margin, Way = 200;

    readonly Element _image = new Element().Box(Margin, Margin, Side, Side);
    readonly Label _title = new("", Ink.Strong, true) { Align = Place.Left, Least = Ink.Note };
    readonly Paragraph _content = new("", Ink.Note);
    readonly Button _btn;
    SocialMediaData _entry = new();

    public UIMediaItem()
    {
        _btn = new Button("", () => UIWebView.Show(_entry.btnUrl));
        foreach (var part in new Element[] { new Card().Fill(), _image, _title, _content, _btn.Pin(Place.Right, -Margin).Sized(Way, 88) }) Add(part);
    }

    public void Show(SocialMediaData entry)
    {
        if (entry.picUrl != _entry.picUrl) _image.Refill(entry.picUrl == "" ? [] : [entry.picUrl.StartsWith("http", StringComparison.Ordinal) ? new WebPicture(entry.picUrl).Fill() : new Picture(entry.picUrl).Fill()]);
        _entry = entry;
        (_title.Text, _content.Text, _btn.Text, _btn.Active) = (entry.title, entry.content, entry.btnText, entry.btnUrl != "");
        float left = Margin + (entry.picUrl != "" ? Side + Margin : 0), right = Margin + (entry.btnUrl != "" ? Way + Margin : 0);
        _title.Fill(left, Margin, right, High - Margin - 48);
        _content.Fill(left, Margin + 56, right, Margin);
    }
}

/// <summary>A picture that lies elsewhere, too. A touch opens it whole.</summary>
sealed class WebPicture : Pressable
{
    /// <summary>A small file can hold a picture that fills the memory.</summary>
    const int Largest = 4096;

    readonly Picture picture = new Picture { Fit = Fit.Cover }.Fill();

    public WebPicture(string address)
    {
        Add(picture);
        Tapped = () => UIWebView.Show(address);
        new HttpCall(address) { Done = Take }.Send();
    }

    void Take(HttpCall call)
    {
        if (!Exists || !call.IsSuccess || SKBitmap.DecodeBounds(call.Data) is not { Width: > 0 and <= Largest, Height: <= Largest }) return;
        picture.Image = SKImage.FromEncodedData(call.Data);
    }

    protected override void OnDestroyed() => picture.Image?.Dispose();
}

partial class GameData
{
    public List<SocialMediaData> _media = [];
}

public sealed class VL_SOCIAL_MEDIA_LIST_Handler : NetworkHandler<VL_SOCIAL_MEDIA_LIST_Data>
{
    protected override void Handle(VL_SOCIAL_MEDIA_LIST_Data d)
    {
        GameManager.selfGame._media = d.all;
        UIMedia.Shown?.Refresh();
    }
}
