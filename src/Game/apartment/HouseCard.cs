using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Name and level of the house, and how far the next level is.</summary>
public sealed class HouseCard : Control
{
    string name = "";
    int level;
    long have, need = 1;

    public HouseCard() => Stage.Add(new Picture("icons/M1").Box(32, 27, 52, 52));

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
        Ink.Disc(c, 58, 53, 42, Pal.Ink);
        Ink.Disc(c, 58, 53, 39, Pal.Honey.Base);
        Ink.Disc(c, 58, 53, 32, Pal.Honey.Light);
        Ink.Text(c, name, 120, 34, Ink.Strong, Pal.Ink, true);
        float x = 136 + Ink.Width(name, Ink.Strong, true);
        var tag = $"{level}级";
        float wide = Ink.Width(tag, Ink.Note, true) + 32;
        Ink.Fill(c, Ink.Box(x, 10, wide, 46), 12, Pal.Honey.Light);
        Ink.Text(c, tag, x + wide / 2, 33, Ink.Note, Pal.Ink, true, SKTextAlign.Center);
        Ink.Text(c, need > 0 ? Numbers.Part(have, need) : "满级", Width - 24, 34, Ink.Note, Pal.Muted, true, SKTextAlign.Right);
        Ink.Bar(c, new(120, 68, Width - 24, 92), need > 0 ? have / (float)need : 1, Pal.Leaf);
    }
}
