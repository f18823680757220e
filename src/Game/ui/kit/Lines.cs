using Lamplight.Engine;

namespace Lamplight.Game.Ui;

// The usual texts of a panel. Anything else is a Label with one of the sizes of Ink.

/// <summary>A name or number that leads: 34, bold.</summary>
public sealed class Strong(string text = "") : Label(text, Ink.Strong, true);

/// <summary>A remark or limit: 26, pale.</summary>
public sealed class Note : Label
{
    public Note(string text = "") : base(text, Ink.Note) => Colour = Pal.Muted;
}

/// <summary>Running text; it breaks where the room ends.</summary>
public sealed class Paragraph : Label
{
    public Paragraph(string text = "", float size = Ink.Body) : base(text, size) => (Wrap, Align) = (true, Place.TopLeft);
}
