using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A letter that a lodger has written, with a postcard when it came by post. Who has read it to the end has the story.</summary>
public sealed class UIWishLetter : Panel<UIWishLetter, string>
{
    readonly LetterPaper _paper = new();
    readonly Picture _image = new Picture { Turn = -4 }.Fill();
    readonly Pressable _card = new Pressable { Name = "card" }.Box(286, 900, 400, 400);
    readonly Avatar _lodger = new Avatar().Box(116, 172, 124, 124);
    Round _pageFront = null!, _pageNext = null!;
    List<string> _contents = [];
    int _pageIndex;

    protected override Element View()
    {
        _card.Add(_image);
        _paper.Add(_card);
        _paper.Add(_lodger);
        _paper.Add(_pageFront = new Round(Sign.Back, () => ShowPage(_pageIndex - 1)) { Name = "previous", Sound = "page" }.At(116, 1058));
        _paper.Add(_pageNext = new Round(Sign.Next, () => ShowPage(_pageIndex + 1)) { Name = "next", Sound = "page" }.At(772, 1058));
        return _paper;
    }

    protected override void Begin()
    {
        var tables = ConfigManager.Instance;
        var pages = tables.GetCfgLodgerStory(What);
        var card = tables.GetCfgProp(pages.FirstOrDefault()?.card ?? "");
        _contents = [.. pages.Select(p => GameTexts.GetPatternText(p.Context, "")).DefaultIfEmpty("")];
        _card.Active = card != null;
        ShowPage(0);
        _image.Source = card?.iconRes ?? "";
        // On its back stands something, too.
        _card.Tapped = () => UIStoryCard.Show((card!.iconRes, null, $"{card.Name}\n{card.Desc}"), CanvasLayer.Message);
        var writer = tables.GetCfgLodgerbyStoryId(What);
        _lodger.Active = writer != null;
        if (writer != null)
        {
            var portrait = Portrait.Of(writer);
            (_lodger.Face, _lodger.Tone) = (new Face(portrait.Figure, portrait.Skins), LodgerPicture.ToneOf(writer));
        }
        _paper.Enclose(card != null ? writer : null);
    }

    void ShowPage(int page)
    {
        _pageIndex = page;
        var tables = ConfigManager.Instance;
        bool last = page == _contents.Count - 1;
        string words = _contents[page], sender = tables.GetCfgLodgerbyStoryId(What)?.Name ?? "";
        // Some have signed it already.
        _paper.Write(tables.GetLodgerStoryProperty(What)?.Name ?? "", words, last && !words.EndsWith(sender) ? sender : "", _card.Active || _contents.Count > 1 ? 6 : 10);
        (_pageFront.Active, _pageNext.Active) = (page > 0, !last);
    }

    public override void Close()
    {
        base.Close();
        Stories.HaveRead(What);
    }
}

static class Stories
{
    /// <summary>The player has put something away that told him a story. Only the first time that is news.</summary>
    public static void HaveRead(string story)
    {
        if (!GameManager.selfGame.Apartment.IsStoryOccured(story)) return;
        GameManager.network.StoryRead(story, () => UIStoryUnlock.Show(story));
    }
}
