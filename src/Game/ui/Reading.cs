using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>A longer text: as high as it is, and what is more scrolls. A line that begins with "# " is a heading.</summary>
/// <param name="left">Free room beside the text.</param>
public sealed class Reading(float width, float highest = 1200, float left = 0) : Scroll
{
    const string Head = "# ";
    const float Free = 26;

    public void Show(string text)
    {
        Content.Refill();
        float y = 0;
        foreach (var line in text.Replace("\r", "").Trim().Split('\n'))
        {
            if (line == "") { y += Free; continue; }
            bool head = line.StartsWith(Head, StringComparison.Ordinal);
            var part = new Paragraph(head ? line[Head.Length..] : line) { Bold = head };
            Add(part.Box(left, y, width, part.HeightFor(width)));
            y += part.Height;
        }
        Content.SizeDelta = new(left + width, y);
        SizeDelta = new(0, Math.Min(y + 8, highest));
        Offset = default;
    }
}
