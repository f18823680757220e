namespace Lamplight.Server;

/// <summary>
/// What players were shown for their last requests. A login tells how everything is, but not what somebody has just won or whom he has fought:
/// where a broken line has taken that along, the client asks once more, and he is shown it then.
/// </summary>
sealed class Echoes(ServerCore server)
{
    /// <summary>Characters for each player.</summary>
    const int Most = 20_000;
    const long KeptFor = 10 * 60_000;

    /// <summary>Events that a login does not bring, and that do no harm when they come after it.</summary>
    static readonly HashSet<string> shown =
    [
        "REWARD_INFO", "LODGER_COINS", "SHOP_GOODS_BOUGHT_NUM", "DRAW_RET", "REDEEM_REWARD_RES", "CLERK_ADD", "CLERK_DORM_ACT", "DORM_UPGRADE", "SWITCH_UPDATE_INFO", "PHOTO_ADD",
        "WISH_TASK_ADD", "WISH_TASK_STATUS", "WISH_TASK_DEL", "MISSION_ACCEPTED_ADD", "ADV_GLOBAL_EVENT", "ADV_OUT_NEW_EVENT", "ADVERT_PLAY", "CLERK_STAR_LV", "BM_GEN_ORDER",
    ];

    sealed record Echo(int Number, List<string> Texts, long At);

    /// <summary>Of each player only for the run of the client that he plays with.</summary>
    readonly Dictionary<string, (string Run, Queue<Echo> Own)> all = [];

    public static bool Keeps(string name) => shown.Contains(name);

    /// <summary>What was shown to another run of his game is over: he may have undone it since.</summary>
    public void Came(string uid, string run) { if (all.TryGetValue(uid, out var kept) && kept.Run != run) all.Remove(uid); }

    public void Keep(string uid, string run, int number, List<string> texts)
    {
        if (!all.TryGetValue(uid, out var kept)) all[uid] = kept = (run, []);
        kept.Own.Enqueue(new(number, texts, server.Now));
        while (kept.Own.Count > 1 && kept.Own.Sum(e => e.Texts.Sum(t => t.Length)) > Most) kept.Own.Dequeue();
    }

    public IEnumerable<string> Of(string uid, int number) => all.GetValueOrDefault(uid).Own?.FirstOrDefault(e => e.Number == number)?.Texts ?? [];

    public void Tick()
    {
        foreach (var (uid, (_, own)) in all)
        {
            while (own.TryPeek(out var first) && first.At + KeptFor <= server.Now) own.Dequeue();
            if (own.Count == 0) all.Remove(uid);
        }
    }
}
