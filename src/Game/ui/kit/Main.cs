using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>A way to a panel: sign and word on a card that others share.</summary>
public sealed class Entry : Control
{
    readonly Picture picture;

    public Entry(string icon, string text, Action? tapped = null) : base(shrinks: true)
    {
        (Text, Tapped) = (text, tapped);
        Stage.Add(picture = new Picture(icon));
    }

    public string Text { get; }
    public string Icon { get => picture.Source; set => picture.Source = value; }

    public override string Says => Text;
    protected override Vector2 Natural => new(112, 112);
    protected override Vector2 BadgeAt => new(-20, 6);

    protected override void Paint(SKCanvas c) => Ink.Fitted(c, Text, Width / 2, Height - 22, Ink.Note, Width, Usable ? Pal.Ink : Pal.Muted, true, SKTextAlign.Center);

    protected override void Follow()
    {
        float side = Height - 44;
        picture.Box((Width - side) / 2, 2, side, side);
        picture.Grey = !Usable;
    }
}

/// <summary>
/// Entries below each other on a paper card; the arrow at its foot folds it to the first ones.
/// <code>new Rail(folds: 1) { new Entry("signs/shop", "商城", OnShop), … }</code>
/// </summary>
public sealed class Rail : Element
{
    const float Step = 112;

    readonly Round? arrow;
    readonly int folds;
    bool folded;

    /// <param name="folds">So many stay when it is folded; 0 has no arrow.</param>
    public Rail(int folds = 0)
    {
        this.folds = folds;
        base.Add(new Paper().Fill());
        if (folds > 0) base.Add(arrow = new Round(Sign.Up, () => Folded = !Folded) { Bare = true, Name = "fold" }.Sized(48, 48).Pin(Place.Bottom, 0, -4));
    }

    public bool Folded
    {
        get => folded;
        set { folded = value; Arrange(); }
    }

    public new void Add(Node entry)
    {
        base.Add(entry);
        Arrange();
    }

    /// <summary>To be called when an entry was shown or hidden.</summary>
    public void Arrange()
    {
        int seen = 0, number = 0;
        foreach (var child in Children)
        {
            if (child is not Entry entry) continue;
            bool hidden = folded && number++ >= folds;
            entry.Alpha = hidden ? 0 : 1;
            entry.Touchable = !hidden;
            if (hidden || !entry.Active) continue;
            entry.At(0, 12 + Step * seen++);
        }
        Size = new(Step, seen * Step + (arrow == null ? 24 : 56));
        arrow?.Sign = folded ? Sign.Down : Sign.Up;
    }

    sealed class Paper : Part
    {
        protected override float Spill => Ink.Reach(6);
        protected override void Paint(SKCanvas c) => Ink.Paper(c, Rect, 30);
    }
}
