using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>A longer text on a sheet: as high as it is, and what is more scrolls.</summary>
public sealed class Reading(float width, float highest = 1200) : Scroll
{
    readonly Paragraph text = new();

    protected override void OnCreated() => Add(text);

    public void Show(string words)
    {
        text.Text = words;
        float high = text.HeightFor(width);
        Content.SizeDelta = text.SizeDelta = new(width, high);
        SizeDelta = new(0, Math.Min(high + 8, highest));
        Offset = default;
    }
}
