using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Pages elsewhere that the server tells of; they open in the browser.</summary>
public sealed class UIMedia : Panel<UIMedia>
{
    readonly Column _items = new(20);

    static List<SocialMediaData> All => GameManager.selfGame._media;
    public static bool IsAnyThere => All.Count > 0;

    protected override Element View() => new Window("外面的朋友") { _items };

    public override void Refresh() => _items.Refill(All.Select(ItemOf));

    static Element ItemOf(SocialMediaData entry)
    {
        var card = new Card();
        if (entry.picUrl != "") card.Add(entry.picUrl.StartsWith("http", StringComparison.Ordinal) ? new WebPicture(entry.picUrl).Sized(160, 160) : new Picture(entry.picUrl).Sized(160, 160));
        card.Add(new Column(10) { new Strong(entry.title), new Paragraph(entry.content, Ink.Note) });
        if (entry.btnUrl != "") card.Add(new Button(entry.btnText, () => UIWebView.Show(entry.btnUrl)).Sized(0, 88));
        return card;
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
