using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>What somebody says on a page of the comic. It slides in from his side.</summary>
sealed class ComicSaying : Element
{
    const float Part = 0.86f, Away = 1000, Slide = 0.4f, Upper = 1288, Lower = 1590, Beside = 440;

    public bool Left { get; }

    /// <param name="who">"kitten", "chief", "you" or "lodger".</param>
    /// <param name="answers">What stays on the other side and is read first. In a wide window there is room for both in a line.</param>
    public ComicSaying(string who, string words, bool left, ComicSaying? answers)
    {
        Left = left;
        Size = new(1000, 360);
        Scale = new(Part);
        if (Page.HasRoom) Position = new(View.Width / 2 - 1000 * Part / 2 + (left ? -Beside : Beside), Lower);
        else
        {
            Position = new(left ? 14 : 206, answers == null ? Upper : Lower);
            answers?.MoveToY(Upper, Slide, Ease.OutQuad);
        }
        Add(new Picture($"opening/say-{who}") { Flip = !left });
        Add(new Label(words, 42) { Wrap = true, Least = 34, Align = Place.Left }.Box(left ? 350 : 90, 70, 560, 220));
    }

    public void MoveShow()
    {
        AudioManager.PlayAudioEffect(AudioNameEnum.Page);
        if (Motion.Less) { Motion.FadeIn(this, Slide); return; }
        float rest = Position.X;
        Position.X += Left ? -Away : Away;
        this.MoveToX(rest, Slide, Ease.InOutBack).Then(() => this.ShakePosition(80, 0, 0.4f));
    }
}
