using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Pages elsewhere that the server tells of; they open in the browser.</summary>
public sealed class UIMedia : UIBaseFullRect
{
    readonly Column _items = new(20);

    static List<SocialMediaData> All => GameManager.selfGame._media;
    public static bool IsAnyThere => All.Count > 0;

    protected override Element View() => new Window("外面的朋友") { _items };

    public override void Open(params object[] args)
    {
        base.Open(args);
        Refresh();
    }

    public override void Refresh() => _items.Refill(All.Select(ItemOf));

    static Element ItemOf(SocialMediaData entry)
    {
        var card = new Card();
        if (entry.picUrl != "") card.Add(new Picture(entry.picUrl).Sized(160, 160));
        card.Add(new Column(10) { new Strong(entry.title), new Paragraph(entry.content, Ink.Note) });
        if (entry.btnUrl != "") card.Add(new Button(entry.btnText, () => UIWebView.Show(entry.btnUrl)).Sized(0, 88));
        return card;
    }
}

partial class GameData
{
    public List<SocialMediaData> _media = [];
}

public sealed class VL_SOCIAL_MEDIA_LIST_Handler : NetworkHandler<VL_SOCIAL_MEDIA_LIST_Data>
{
    protected override void Handle(VL_SOCIAL_MEDIA_LIST_Data d) => GameManager.selfGame._media = d.all;
}
