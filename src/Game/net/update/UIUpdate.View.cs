using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UIUpdate
{
    Label _text = null!, _downloadText = null!, _speedText = null!;
    Bar _progress = null!;
    Element _lower = null!;

    // The same house as on the start screen, so that nothing jumps when the door can be opened.
    protected override Element View() => new Element { TakesTouch = true }.Fill().With(
        new WidePicture("pictures/title"),
        new Picture("pictures/title-name").Box(40, 160, 1000, 280),
        (_lower = new Element().Fill().With(
            (_text = Line(Ink.Strong, -220)),
            (_progress = new Bar { Tone = Pal.Honey }.Pin(Place.Bottom, 0, -166).Sized(640, 28)),
            (_downloadText = Line(Ink.Note, -116)),
            (_speedText = Line(Ink.Note, -76)),
            new FullWindow { new Round(Sign.Back, Home) { Word = "回家", Floats = true, Active = Home != null }.Pin(Place.TopLeft, 34, 34) })),
        new FullWindow { new Label(Host.Version, Ink.Note) { Colour = Pal.Plum.Light }.Pin(Place.BottomLeft, 32, -32) });

    static Label Line(float size, float y) => new Label("", size, bold: true) { Colour = Pal.Cream.Light, Rim = Pal.Plum.Dark }.Pin(Place.Bottom, 0, y);
}
