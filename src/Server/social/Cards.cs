using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>
/// How players look to others. Of those who are away it is kept: to read a whole account for each line of a list of friends
/// would keep everybody else waiting.
/// </summary>
sealed class Cards(ServerCore server)
{
    const int Most = 10_000;
    readonly Dictionary<string, InfoFriend> away = [];

    /// <summary>Null for a number that nobody has.</summary>
    public InfoFriend? Of(string uid)
    {
        if (away.TryGetValue(uid, out var kept)) return kept;
        var card = server.Find(uid)?.Get<Friends>().Card();
        if (card is not { ol: 0 }) return card;
        if (away.Count >= Most) away.Clear();
        return away[uid] = card;
    }

    /// <summary>Something of his account has changed, or he has come.</summary>
    public void Forget(string uid) => away.Remove(uid);
}
