using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What clients and players write to the people behind the game.</summary>
public sealed class Reports : Topic
{
    const int LongestPost = 2000, LongestLog = 1000, MostPosts = 10, MostLogs = 50;

    [Request("CLIENT_LOG")]
    void Log(CLIENT_LOG_Data d)
    {
        if (Server.Tally.Allows("logs of " + Player.Uid, MostLogs, Tally.Hour)) Server.Log($"client of {Player.Uid}: {Cut(d.msg, LongestLog)}");
    }

    [Request("FEEDBACK_POST")]
    void Feedback(FEEDBACK_POST_Data d)
    {
        Demand(Server.Tally.Allows("letters of " + Player.Uid, MostPosts, Tally.Day), "enough letters for today");
        Server.Accounts.AddFeedback(Player.Uid, Now, Cut(d.post, LongestPost));
    }

    /// <summary>What players do: all that follows from it is asked for by requests of their own.</summary>
    [Request("CLIENT_STAT_EVENT")]
    void Step() { }

    static string Cut(string text, int longest) => text.Length > longest ? text[..longest] : text;
}
