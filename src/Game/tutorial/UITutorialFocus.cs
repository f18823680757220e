using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>A frame of light that needs no thing under it, with a hand that points there or a few words. A touch on it does what the caller wants.</summary>
public sealed class UITutorialFocus : Element
{
    /// <summary>So much larger than the place it is the frame.</summary>
    const float Air = 150;

    readonly Pressable _rect = new();
    readonly Mask _blacks;
    readonly Hand _hand;
    readonly Plaque _words = new("");

    public UITutorialFocus()
    {
        this.Fill();
        foreach (var part in new Element[] { _rect, _blacks = new Mask { Target = _rect }, _words, _hand = new Hand { Target = _rect } }) Add(part);
        Active = false;
    }

    /// <param name="anchor">The point of the view from which the place is counted: (0, 0) is its upper left, (1, 1) its lower right.</param>
    /// <param name="words">Stand in the frame, in place of the hand.</param>
    public void ShowFocus(Vector2 anchor, Vector2 position, Vector2 size, Action doAction, float alpha = 1, string words = "")
    {
        (_rect.AnchorMin, _rect.AnchorMax, _rect.Pivot) = (anchor, anchor, new(0.5f));
        (_rect.Position, _rect.Size, _rect.Tapped) = (position, size + new Vector2(Air), doAction);
        _blacks.Strength = alpha;
        (_hand.Active, _words.Active, _words.Text) = (words == "", words != "", words);
        (_words.AnchorMin, _words.AnchorMax, _words.Pivot, _words.Position) = (anchor, anchor, new(0.5f), position);
        Active = true;
    }

    public void Hide() => Active = false;
}
