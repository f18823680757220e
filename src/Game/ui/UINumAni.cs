using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

public enum NumAniType { None = -1, Satisfication, Red, Big, BigRed, Prop }

/// <summary>What has been won or lost, rising from where it happened.</summary>
sealed class UINumAni : Element
{
    const float Lasts = 3, Rise = 80;

    readonly Node target;
    readonly Label text;

    public UINumAni(Node target, string text, bool lost = false, float size = Ink.Title, string icon = "")
    {
        this.target = target;
        Add(this.text = new Label(text, size, true) { Colour = lost ? Pal.Brick.Dark : Pal.Ink, Rim = Pal.Cream.Light }.Pin(Place.Bottom, icon == "" ? 0 : size * 0.6f));
        if (icon != "") this.text.Add(new Picture(icon).Sized(size * 1.2f, size * 1.2f).Pin(Place.Left, -size * 1.3f));
    }

    public UINumAni(Node target, NumAniType type, int num) : this(target, type switch
    {
        NumAniType.Satisfication => $"满意度{Numbers.Gain(num)}",
        NumAniType.Prop => Numbers.Gain(num),
        _ => Numbers.Of(num),
    }, type is NumAniType.Red or NumAniType.BigRed, type is NumAniType.Big or NumAniType.BigRed ? Ink.Big : Ink.Title, type == NumAniType.Prop ? Ink.Icon("M1") : "") { }

    protected override void OnActivated()
    {
        Follow();
        text.FadeTo(0, Lasts, Ease.InSine).Then(Destroy);
        if (!Motion.Less) text.MoveToY(-Rise, Lasts);
    }

    protected override void LateTick()
    {
        // Whoever has left takes his numbers along.
        if (target.IsActive) Follow(); else Destroy();
    }

    void Follow()
    {
        var place = InView.Of(target);
        Position = new(place.MidX, place.Top);
    }
}
