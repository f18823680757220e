using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A letter that a lodger has written, with a postcard when it came by post. Who has read it to the end has the story.</summary>
public sealed class UIWishLetter : UIBaseFullRect
{
    readonly LetterPaper _paper = new();
    readonly Picture _image = new Picture { Turn = -4 }.Box(286, 900, 400, 400);
    string _story = "";

    protected override Element View()
    {
        _paper.Add(_image);
        return _paper;
    }

    public override void Open(params object[] args)
    {
        var tables = ConfigManager.Instance;
        _story = $"{args[0]}";
        var pages = tables.GetCfgLodgerStory(_story);
        var card = tables.GetCfgProp(pages.FirstOrDefault()?.card ?? "");
        base.Open(args);
        string words = string.Join("\n", pages.Select(p => GameTexts.GetPatternText(p.Context, ""))), sender = tables.GetCfgLodgerbyStoryId(_story)?.Name ?? "";
        // Some have signed it already.
        _paper.Write(tables.GetLodgerStoryProperty(_story)?.Name ?? "", words, words.EndsWith(sender) ? "" : sender, card != null ? 6 : 10);
        _image.Active = card != null;
        _image.Source = card?.iconRes ?? "";
    }

    public override void Close()
    {
        base.Close();
        Stories.HaveRead(_story);
    }
}

static class Stories
{
    /// <summary>The player has put something away that told him a story. Only the first time that is news.</summary>
    public static void HaveRead(string story)
    {
        if (!GameManager.selfGame.Apartment.IsStoryOccured(story)) return;
        GameManager.network.StoryRead(story, () => UIManager.Show(UIType.StoryUnlock, CanvasLayer.Top, story));
    }
}
