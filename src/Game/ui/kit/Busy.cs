using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>The turning beads on a piece of paper, with a word where there is something to say.</summary>
public sealed class Busy : Part
{
    public Busy() => Add(new Spinner().Pin(Place.Top, 0, 36));

    public string Text { get; set => Show(ref field, value); } = "";

    public override string Says => Text;
    protected override Vector2 Natural => Text == "" ? new(168, 168) : new(Ink.Width(Text, Ink.Strong, true) + 112, 236);
    protected override float Spill => Ink.Reach(12);

    protected override void Paint(SKCanvas c)
    {
        Ink.Shadow(c, Rect, 44, 12);
        Ink.Fill(c, Rect, 44, Pal.Cream.Base);
        Ink.Text(c, Text, Width / 2, 178, Ink.Strong, Pal.Ink, true, SKTextAlign.Center);
    }
}
