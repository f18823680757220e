using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>What somebody says on a page of the comic. It slides in from his side.</summary>
sealed class ComicSaying : Element
{
    const float Part = 0.86f, Away = 1000, Slide = 0.4f;

    public bool Left { get; }

    /// <param name="who">"kitten", "chief", "you" or "lodger".</param>
    public ComicSaying(string who, string words, bool left)
    {
        Left = left;
        Size = new(1000, 360);
        Scale = new(Part);
        Position = left ? new(14, 1288) : new(206, 1590);
        Add(new Picture($"opening/say-{who}") { Flip = !left });
        Add(new Label(words, 42) { Wrap = true, Least = 34, Align = Place.Left }.Box(left ? 350 : 90, 70, 560, 220));
    }

    public void MoveShow()
    {
        AudioManager.PlayAudioEffect(AudioNameEnum.Page);
        if (Motion.Less) { Motion.FadeIn(this, Slide); return; }
        float rest = Position.X;
        Position.X += Left ? -Away : Away;
        this.MoveToX(rest, Slide, Ease.InOutBack).Then(() => this.ShakePosition(30, 0, 0.4f));
    }
}
