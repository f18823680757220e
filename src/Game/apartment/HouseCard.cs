using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Name and level of the house, and how far the next level is.</summary>
public sealed class HouseCard : Control
{
    string name = "";
    int level;
    long have, need = 1;

    public void Set(string name, int level, long have, long need)
    {
        if ((this.name, this.level, this.have, this.need) == (name, level, have, need)) return;
        (this.name, this.level, this.have, this.need) = (name, level, have, need);
        Changed();
    }

    public override string Says => name;
    protected override float Reach => Ink.Reach(6);

    protected override void Paint(SKCanvas c)
    {
        Ink.Card(c, Rect, 26);
        string tag = $"{level}级", way = need > 0 ? Numbers.Part(have, need) : "满级";
        float wide = Ink.Width(tag, Ink.Note, true) + 32, numbers = Ink.Width(way, Ink.Note, true) + 16, room = Width - 164 - wide;
        // Where they would cut the name, the numbers stand beside the bar.
        bool below = Ink.Width(name, Ink.Note, true) > room - numbers;
        var (shown, size) = Ink.Fit(name, Ink.Strong, below ? room : room - numbers, true);
        Ink.Text(c, shown, 120, 34, size, Pal.Ink, true);
        float x = 136 + Ink.Width(shown, size, true);
        Ink.Fill(c, Ink.Box(x, 10, wide, 46), 12, Pal.Honey.Light);
        Ink.Text(c, tag, x + wide / 2, 33, Ink.Note, Pal.Ink, true, SKTextAlign.Center);
        Ink.Text(c, way, Width - 24, below ? 80 : 34, Ink.Note, Pal.Muted, true, SKTextAlign.Right);
        Ink.Bar(c, new(120, 68, Width - 24 - (below ? numbers : 0), 92), need > 0 ? have / (float)need : 1, Pal.Leaf);
    }
}
