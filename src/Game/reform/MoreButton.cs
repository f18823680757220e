using System.Numerics;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Opens and closes the drawer: a word and an arrow.</summary>
sealed class MoreButton : Control
{
    public MoreButton(Action tapped) => Tapped = tapped;

    public bool Open { get; set => Show(ref field, value); }

    public override string Says => Open ? "收起" : "更多";
    protected override Vector2 Natural => new(120, 60);

    protected override void Paint(SKCanvas c)
    {
        Ink.Text(c, Says, Width - 52, Height / 2 + Shift, Ink.Body, Pal.Ink, true, SKTextAlign.Right);
        Ink.Sign(c, (Open ? Sign.Down : Sign.Up).Path, Ink.Around(Width - 22, Height / 2 + Shift, 30, 30), Pal.Ink, 20);
    }
}
