namespace Lamplight.Server;

/// <summary>How often somebody has done lately what nobody may do without end.</summary>
sealed class Tally(ServerCore server)
{
    public const long Hour = 60 * 60_000, Day = 24 * Hour;
    const long ClearEvery = 60_000;

    readonly Dictionary<string, (int Times, long Until)> all = [];
    long cleared;

    /// <summary>True when it was done less than so many times in this span. Then this time counts too.</summary>
    public bool Allows(string what, int most, long span)
    {
        var (times, until) = all.GetValueOrDefault(what);
        if (until <= server.Now) (times, until) = (0, server.Now + span);
        if (times >= most) return false;
        if (server.Now - cleared >= ClearEvery)
        {
            cleared = server.Now;
            foreach (var (old, (_, end)) in all) if (end <= server.Now) all.Remove(old);
        }
        all[what] = (times + 1, until);
        return true;
    }
}
