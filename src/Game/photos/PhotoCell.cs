using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Something to put into a picture, with its name below.</summary>
public sealed class PhotoCell : Control
{
    const float Side = 204, Inset = 14;

    readonly string name;
    readonly Tick tick = new Tick().Pin(Place.TopRight, -14, 14).Around(Place.Centre);

    public PhotoCell(Element face, string name, Action tapped) : base(shrinks: true)
    {
        (this.name, Tapped) = (name, tapped);
        bool whole = face is not Picture { Fit: Fit.Inside };
        Stage.Add(face.Box(whole ? Inset : 24, whole ? Inset : 24, Side - 2 * (whole ? Inset : 24), Side - 2 * (whole ? Inset : 24)));
        Stage.Add(tick);
    }

    /// <summary>The honey ring: it would be replaced.</summary>
    public bool Selected { get; init; }
    /// <summary>It is in the picture.</summary>
    public bool Picked { init => tick.Active = value; }

    public override string Says => name;
    protected override Vector2 Natural => new(Side, Side + 52);
    protected override float Reach => 9;

    protected override void Paint(SKCanvas c)
    {
        var r = Ink.Box(0, 0, Side, Side);
        if (Selected) Ink.Ring(c, r, 32);
        Ink.Fill(c, r, 32, Pal.Sand.Base);
        Ink.Fill(c, r.Grown(-9), 25, Pal.Cream.Light);
        Ink.Rim(c, r, 32, Pal.Ink);
        Ink.Fitted(c, name, Side / 2, Side + 30, Ink.Note, Side, Selected ? Pal.Ink : Pal.Muted, Selected, SKTextAlign.Center);
    }
}
