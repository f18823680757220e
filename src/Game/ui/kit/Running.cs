using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game.Ui;

/// <summary>A number that runs to its new value while the player looks at it, and is there at once otherwise.</summary>
sealed class Running(Element of, Action changed, float seconds = 0.4f)
{
    Tween? run;
    int since = -1;
    Vector2 place;

    public double Now { get; private set; }

    public double Goal
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            run?.Kill();
            // A cell of a list that shows another row now has moved; that number has nothing to run from.
            if (since < 0 || App.Current.Clock.Frame - since > 2 || of.WorldPosition != place || Motion.Less) { Now = value; changed(); return; }
            double from = Now;
            run = Tween.Number(of, 0, 1, seconds, part => { Now = from + (value - from) * part; changed(); }, Ease.OutCubic);
        }
    }

    /// <summary>It counts something else now, and has nothing to run from.</summary>
    public void Forget() => since = -1;

    /// <summary>To be told in every frame in which the number is drawn.</summary>
    public void Seen() => (since, place) = (App.Current.Clock.Frame, of.WorldPosition);
}
