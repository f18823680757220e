using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Things of the bag below the scene, to be carried to where each belongs there. The main panel leaves the room to them.</summary>
public abstract class ShelfPanel<TSelf>(string empty, string hint, float top = 1500) : Panel<TSelf> where TSelf : ShelfPanel<TSelf>
{
    readonly float _top = top;
    /// <summary>What hangs in the upper corners of the window.</summary>
    protected readonly FullWindow _corners = new();
    private protected Shelf _shelf = null!;
    Empty _empty = null!;

    /// <summary>What stands above the things.</summary>
    protected abstract Element Head { get; }
    /// <summary>Somebody has only touched it.</summary>
    protected abstract void Explain(string thing);
    /// <param name="at">A point of the view.</param>
    /// <returns>False lets it fly back.</returns>
    protected abstract bool Put(string thing, Vector2 at);
    /// <summary>What is let go on the paper stays in the bag. In a wide window the scene goes on beside it.</summary>
    protected bool IsOnPaper(Vector2 at) => at.Y > _top && at.X is >= 0 and <= Engine.View.Width;

    protected override Element View()
    {
        _corners.Add(Round.ToLeave(Close));
        return new Element
        {
            _corners,
            new Sheet(_top) { Head, (_shelf = new Shelf { OnTap = Explain, OnDrop = Put }), (_empty = new Empty(empty, hint)) },
        }.Fill();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        _shelf.ToStart();
        UIApartment.Dismiss();
        OnBack(GoAway);
        this.Listen(EnumEvent.OnPropChange, Refresh);
        this.Listen(EnumEvent.OnAreaChange, Close);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        UIApartment.Show(CanvasLayer.Normal);
    }

    protected void ShowThings(List<PropData> things)
    {
        _shelf.Show(things, []);
        (_shelf.Active, _empty.Active) = (things.Count > 0, things.Count == 0);
    }
}
