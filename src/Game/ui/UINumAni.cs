using Lamplight.Rules;
using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

public enum NumAniType { None = -1, Satisfication, Red, Big, BigRed, Prop }

/// <summary>What has been won or lost, rising from where it happened.</summary>
sealed class UINumAni : Element
{
    const float Lasts = 3, Rise = 80, Near = 60, Larger = 1.3f * Ink.Title;

    readonly Func<Vector2?> place;
    readonly Label text;

    /// <param name="place">In the view; null when whoever it belongs to has left.</param>
    public UINumAni(Func<Vector2?> place, string text, bool lost = false, float size = Ink.Title, string icon = "")
    {
        this.place = place;
        Add(this.text = new Label(text, size, true) { Colour = lost ? Pal.Brick.Dark : Pal.Ink, Rim = Pal.Cream.Light }.Pin(Place.Bottom, icon == "" ? 0 : size * 0.6f));
        if (icon != "") this.text.Add(new Picture(icon).Sized(size * 1.2f, size * 1.2f).Pin(Place.Left, -size * 1.3f));
    }

    public UINumAni(Func<Vector2?> place, NumAniType type, int num) : this(place, type switch
    {
        NumAniType.Satisfication => $"满意度{Numbers.Gain(num)}",
        NumAniType.Prop => Numbers.Gain(num),
        _ => Numbers.Of(num),
    }, type is NumAniType.Red or NumAniType.BigRed, type is NumAniType.Big or NumAniType.BigRed ? Larger : Ink.Title, type == NumAniType.Prop ? Ink.Icon(Coins.Bananas) : "")
    { }

    protected override void OnActivated()
    {
        Follow();
        foreach (var before in Parent!.Children.OfType<UINumAni>())
            if (before != this && Vector2.Distance(before.Position, Position) < Near && before.text.Position.Y > -Near) before.MakeRoom();
        text.FadeTo(0, Lasts, Ease.InSine).Then(Destroy);
        if (!Motion.Less) text.MoveToY(-Rise, Lasts);
    }

    /// <summary>Two numbers over one another could not be read.</summary>
    void MakeRoom()
    {
        text.KillTweens();
        text.FadeTo(0, 0.3f).Then(Destroy);
        if (!Motion.Less) text.MoveToY(-Rise, 0.3f);
    }

    protected override void LateTick() => Follow();

    void Follow()
    {
        if (place() is { } at) Position = at; else Destroy();
    }
}
