using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>One honey button in a panel answers "what now?"; all others are plain. Brick is for danger, and asks before it acts.</summary>
public enum Kind { Plain, Main, Danger }

/// <summary>
/// A button: <c>new Button("购买", OnBuy, Kind.Main)</c>. It is 88 high; at the foot of a panel 112, in a row 68:
/// <c>.Sized(0, 112)</c> keeps the width that the word needs.
/// </summary>
public class Button : Control
{
    readonly Picture icon = new();

    public Button(string text, Action? tapped = null, Kind kind = Kind.Plain, string icon = "")
    {
        (Text, Tapped, Kind) = (text, tapped, kind);
        Add(this.icon);
        Icon = icon;
    }

    public string Text { get; set => Show(ref field, value); }
    public Kind Kind { get; set => Show(ref field, value); }
    /// <summary>It names a price that the player cannot pay yet.</summary>
    public bool TooDear { get; set => Show(ref field, value); }
    /// <summary>A picture before the word, as "signs/map".</summary>
    public string Icon { get => icon.Source; set { icon.Source = value; icon.Active = value != ""; Changed(); } }

    /// <summary>It has just become another offer, at another price: whoever goes on tapping has not seen that yet.</summary>
    public void Offered() => unread = App.Current.Clock.Unscaled + 1;
    double unread;

    protected override void OnTap() { if (App.Current.Clock.Unscaled >= unread) base.OnTap(); }

    public override string Says => Text;
    protected override bool Leads => Kind == Kind.Main;

    float FontSize => Given.Y is > 0 and < 80 ? 28 : Given.Y >= 100 ? 40 : Ink.Strong;
    float IconSize => Icon == "" ? 0 : FontSize * 1.3f;
    float Gap => Icon == "" || Text == "" ? 0 : 10;
    float Content => Ink.Width(Text, FontSize, true) + IconSize + Gap;

    protected override Vector2 Natural
    {
        get
        {
            float high = Given.Y > 0 ? Given.Y : 88;
            return new(MathF.Ceiling(Content + high * 1.3f), high);
        }
    }

    protected override void Paint(SKCanvas c)
    {
        float radius = Corner;
        var r = Lift(c, radius);
        if (Usable) Ink.Plate(c, r, radius, Kind switch { Kind.Main => Pal.Honey, Kind.Danger => Pal.Brick, _ => Pal.Cream }, Sunk);
        else Ink.Dead(c, r, radius);
        var ink = !Usable ? Pal.Muted : TooDear ? Pal.Brick.Dark : Kind == Kind.Danger ? Pal.Cream.Light : Pal.Ink;
        float left = IconSize + Gap, room = Width - 32 - left;
        var (text, size) = Ink.Fit(Text, FontSize, room, true);
        float x = (Width - Ink.Width(text, size, true) - left) / 2;
        // Bananas would be lost on honey.
        if (Usable && Kind == Kind.Main && Icon.StartsWith("icons/")) Ink.Disc(c, x + IconSize / 2, Height / 2 + Shift, IconSize * 0.62f, Pal.Cream.Light);
        Ink.Text(c, text, x + left, Height / 2 + Shift, size, ink, true);
    }

    protected override void Follow()
    {
        if (Icon == "") return;
        float side = IconSize, words = Math.Min(Ink.Width(Text, FontSize, true), Width - 32 - side - Gap);
        icon.Box((Width - words - side - Gap) / 2, Height / 2 + Shift - side / 2, side, side);
        icon.Grey = !Usable;
    }
}
