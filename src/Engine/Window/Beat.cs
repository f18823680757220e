namespace Lamplight.Engine;

/// <summary>
/// Makes even steps of uneven frames. What was measured and not yet played is kept, so that the game never falls behind the clock;
/// a real delay is passed on at once.
/// </summary>
public sealed class Beat(double frame)
{
    const double Calm = 0.1;

    readonly double longest = 4 * frame, near = frame / 2;
    double pace = frame, owed;

    /// <param name="passed">Seconds since the last frame.</param>
    /// <returns>Seconds that the game moves on.</returns>
    public double Step(double passed)
    {
        owed += passed;
        pace += (Math.Min(passed, longest) - pace) * Calm;
        // After slow frames more may have been played than has passed. Time goes slowly then: if it stood still, a hand's movement would be lost.
        double step = Math.Max(passed / 2, Math.Abs(owed - pace) < near ? pace + (owed - pace) * Calm : owed);
        owed -= step;
        return step;
    }
}
