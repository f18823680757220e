using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>A picture out of a story, until the player has seen enough of it; then the story goes on.</summary>
public sealed class UIStoryCard : Panel<UIStoryCard, (string Picture, Action? Done, string Text)>
{
    readonly Print _image = new Print().Sized(440, 440).Centred();
    readonly Paragraph _text = new() { Align = Place.Top };

    protected override Element View() => new Dialog("故事", new Button("继续", Close, Kind.Main)) { _image, _text };

    public override void Refresh()
    {
        _image.Source = What.Picture;
        (_text.Text, _text.Active) = (What.Text, What.Text != "");
    }

    public override void Hide()
    {
        base.Hide();
        var done = What.Done;
        What = default;
        done?.Invoke();
    }
}
