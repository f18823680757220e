using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Something small that springs from where it was found, and flies in an arc to where it belongs.</summary>
sealed class UIEffectFly : Picture
{
    const float Spring = 0.1f, Bounce = 0.5f, Flight = 0.67f;

    UIEffectFly(string picture, Vector2 from, float side) : base(picture)
    {
        this.Sized(side, side).Around(Place.Centre).At(from.X, from.Y);
    }

    /// <param name="to">Asked when it sets out, since panels move.</param>
    /// <param name="burst">How far it springs at first; 0 sets out at once.</param>
    /// <param name="arrived">Not told when the player has gone elsewhere meanwhile.</param>
    /// <param name="spins">Over and over, and ever smaller.</param>
    public static void Fly(string picture, Vector2 from, Func<Vector2> to, Action? arrived, float burst, float delay, float side, bool spins = false)
    {
        var flying = new UIEffectFly(picture, from, side);
        App.Current.Canvas(CanvasLayer.Message).Add(flying);
        flying.Run(flying.Go(to, arrived, burst, delay, spins));
    }

    IEnumerator<Wait?> Go(Func<Vector2> to, Action? arrived, float burst, float delay, bool spins)
    {
        var random = GameManager.random;
        if (burst > 0 && !Motion.Less)
        {
            var spring = Position + new Vector2(burst * (random.NextSingle() * 2 - 1), -burst * random.NextSingle());
            yield return Wait.For(this.MoveTo(spring, Spring));
            yield return Wait.For(this.PunchPosition(0, 12 + 6 * random.NextSingle(), Bounce));
        }
        if (delay > 0) yield return Wait.Seconds(delay);
        Vector2 goal = to(), way = goal - Position, aside = new Vector2(-way.Y, way.X) * (random.NextSingle() - 0.5f) * 0.7f;
        if (Motion.Less) yield return Wait.For(this.FadeTo(0, 0.12f));
        else
        {
            if (spins)
            {
                this.SpinTo(1080, Flight);
                this.ScaleTo(0, Flight, Ease.InCubic);
            }
            yield return Wait.For(this.PathTo(Flight, Ease.InSine, (goal, Position + way * 0.3f + aside, Position + way * 0.7f + aside)));
        }
        App.Guard(arrived);
        Destroy();
    }
}
