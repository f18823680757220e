namespace Lamplight.Server;

/// <summary>
/// The server's time follows the computer's clock, but never goes back: what the accounts have lived through must not lie before them.
/// When that clock was ahead for a while, time passes half as fast while nobody plays, until it is right again.
/// </summary>
/// <param name="now">In Unix milliseconds, as the computer's clock.</param>
public sealed class ServerTime(long now)
{
    /// <summary>A clock that jumps by days is believed only when it stays there.</summary>
    const long Far = 2 * Tally.Day, Sure = 60_000;

    long ticked = -1, doubted = -1;

    public long Now { get; private set; } = now;

    /// <param name="computer">What its clock shows.</param>
    /// <param name="ticks">Milliseconds that nobody can set back.</param>
    public long At(long computer, long ticks, bool busy)
    {
        long passed = ticked < 0 ? 0 : ticks - ticked;
        ticked = ticks;
        Now += busy || computer >= Now + passed ? passed : passed / 2;
        if (computer - Now < Far) doubted = -1;
        else if (doubted < 0) doubted = ticks;
        if (doubted < 0 || ticks - doubted >= Sure) Now = Math.Max(Now, computer);
        return Now;
    }
}
