using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>One item from near: what it is, and how many the player has.</summary>
public sealed class UIBagItem : UIBaseFullRect
{
    readonly UIProp _prop = new();
    readonly Paragraph _desc = new() { Align = Place.Top };
    readonly Note _source = new() { Wrap = true, Align = Place.Top };
    Window _window = null!;

    protected override Element View() => _window = new Window("", 820) { _prop.Sized(280, 280).Centred(), new Space(8), _desc, _source };

    /// <param name="args">An id, or a <see cref="PropData"/> with a count of its own.</param>
    public override void Open(params object[] args)
    {
        base.Open(args);
        var prop = args[0] as PropData ?? new((string)args[0], UIProp.Owned((string)args[0]));
        _prop.Show(prop);
        // There is room for the whole number.
        if (prop.itemNum > 0) _prop.Amount = $"{prop.itemNum:N0}";
        (_window.Title, _desc.Text) = _prop.Tip is var (name, text) ? (name, text) : ("", "");
        _source.Text = ItemSources.Of(prop.itemType);
        // The window says it all.
        _prop.Tip = null;
    }
}
