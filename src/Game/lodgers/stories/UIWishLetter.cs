using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A letter that a lodger has written, with a postcard when it came by post. Who has read it to the end has the story.</summary>
public sealed class UIWishLetter : Panel<UIWishLetter, string>
{
    readonly LetterPaper _paper = new();
    readonly Picture _image = new Picture { Turn = -4 }.Box(286, 900, 400, 400);
    readonly Envelope _letter = new Envelope().Fill(24, 24, 24, 24);

    protected override Element View()
    {
        _paper.Add(_image);
        _paper.Add(_letter);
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
        _image.Active = card != null;
        _image.Source = card?.iconRes ?? "";
        _letter.Close(card != null ? sender : "");
    }

    public override void Close()
    {
        base.Close();
        Stories.HaveRead(What);
    }

    /// <summary>What has come by post is still closed. A touch opens it, and it slides off the paper.</summary>
    sealed class Envelope : Pressable
    {
        string from = "";

        public Envelope() => Tapped = Open;

        public override string Says => "拆信";

        /// <param name="sender">Empty for a sheet without an envelope.</param>
        public void Close(string sender)
        {
            this.KillTweens();
            (from, Active, Alpha, TakesTouch) = (sender, sender != "", 1, true);
            Position = new(24, 24);
        }

        void Open()
        {
            TakesTouch = false;
            App.Current.Sounds.Play("page");
            this.MoveToY(Height * 0.7f, 0.6f, Ease.InQuad);
            this.FadeTo(0, 0.3f).After(0.3f).Then(() => Active = false);
        }

        protected override void Draw(SKCanvas c, float alpha)
        {
            float seal = Height * 0.46f;
            Ink.Fill(c, Rect, 24, Pal.Honey.Light);
            Ink.Stroke(c, $"M0 {Height}L{Width / 2} {seal}L{Width} {Height}", Pal.Honey.Dark);
            Ink.Stroke(c, $"M0 12L{Width / 2} {seal}L{Width} 12", Pal.Honey.Dark);
            Ink.Rim(c, Rect, 24, Pal.Ink);
            Ink.Disc(c, Width / 2, seal, 92, Pal.Coral.Base);
            Ink.Disc(c, Width / 2, seal, 72, Pal.Coral.Light);
            Ink.Text(c, "拆开", Width / 2, seal, Ink.Strong, Pal.Ink, true, SKTextAlign.Center);
            Ink.Text(c, $"{from} 寄", Width / 2, Height * 0.82f, Ink.Title, Pal.Ink, true, SKTextAlign.Center);
        }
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
