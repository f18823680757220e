namespace Lamplight.Server;

/// <summary>
/// What players were shown for their last requests. A login tells how everything is, but not what somebody has just won or whom he has fought:
/// where a broken line has taken that along, the client asks once more, and he is shown it then.
/// </summary>
sealed class Echoes(ServerCore server)
{
    /// <summary>Requests, and characters in all.</summary>
    const int Most = 16, MostText = 20_000;
    const long KeptFor = 10 * 60_000;

    /// <summary>Events that a login does not bring, and that do no harm when they come after it.</summary>
    static readonly HashSet<string> shown =
    [
        "REWARD_INFO", "SHOP_GOODS_BOUGHT_NUM", "DRAW_RET", "REDEEM_REWARD_RES", "CLERK_ADD", "CLERK_DORM_ACT", "SWITCH_UPDATE_INFO", "PHOTO_ADD", "WISH_TASK_ADD",
        "ADV_GLOBAL_EVENT", "ADV_OUT_NEW_EVENT", "ADVERT_PLAY",
    ];

    sealed record Echo(string Run, int Number, List<string> Texts, long At);

    readonly Dictionary<string, Queue<Echo>> all = [];

    public static bool Keeps(string name) => shown.Contains(name);

    public void Keep(string uid, string run, int number, List<string> texts)
    {
        if (!all.TryGetValue(uid, out var own)) all[uid] = own = [];
        own.Enqueue(new(run, number, texts, server.Now));
        while (own.Count > Most || own.Count > 1 && own.Sum(e => e.Texts.Sum(t => t.Length)) > MostText) own.Dequeue();
    }

    public IEnumerable<string> Of(string uid, string run, int number) =>
        all.GetValueOrDefault(uid)?.FirstOrDefault(e => e.Run == run && e.Number == number)?.Texts ?? [];

    public void Tick()
    {
        foreach (var (uid, own) in all)
        {
            while (own.TryPeek(out var first) && first.At + KeptFor <= server.Now) own.Dequeue();
            if (own.Count == 0) all.Remove(uid);
        }
    }
}
