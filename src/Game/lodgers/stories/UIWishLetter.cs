using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A letter that a lodger has written, with a postcard when it came by post. Who has read it to the end has the story.</summary>
public sealed class UIWishLetter : Panel<UIWishLetter, string>
{
    readonly LetterPaper _paper = new();
    readonly Picture _image = new Picture { Turn = -4 }.Fill();
    readonly Pressable _card = new Pressable { Name = "card" }.Box(286, 900, 400, 400);

    protected override Element View()
    {
        _card.Add(_image);
        _paper.Add(_card);
        return _paper;
    }

    protected override void Begin()
    {
        var tables = ConfigManager.Instance;
        var pages = tables.GetCfgLodgerStory(What);
        var card = tables.GetCfgProp(pages.FirstOrDefault()?.card ?? "");
        string words = string.Join("\n", pages.Select(p => GameTexts.GetPatternText(p.Context, ""))), sender = tables.GetCfgLodgerbyStoryId(What)?.Name ?? "";
        // Some have signed it already.
        _paper.Write(tables.GetLodgerStoryProperty(What)?.Name ?? "", words, words.EndsWith(sender) ? "" : sender, card != null ? 6 : 10);
        _card.Active = card != null;
        _image.Source = card?.iconRes ?? "";
        // On its back stands something, too.
        _card.Tapped = () => UIStoryCard.Show((card!.iconRes, null, $"{card.Name}\n{card.Desc}"), CanvasLayer.Message);
        _paper.Enclose(card != null ? tables.GetCfgLodgerbyStoryId(What) : null);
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
