using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Who was in this house, what he left, and how he is greeted.</summary>
public sealed class GuestBook : Topic
{
    const int MostLines = 50, MostOpened = 3, MostEggs = 60, MostInside = 4;
    const string FirstEgg = "ML015";

    sealed class Book
    {
        public List<VisitLogData> lines = [];
        public List<VisitGiftData> eggs = [];
    }

    sealed class Opened { public int eggs; }

    Book My => State<Book>("guests");
    int Left => MostOpened - Today<Opened>("eggs-opened").eggs;

    /// <summary>Words that others will read; none are good too.</summary>
    internal static string Read(ServerCore server, string written)
    {
        var text = written.ReplaceLineEndings(" ").Trim();
        Demand(text.Length <= VISIT_GIFT_SEND_Data.Longest, "too many words");
        if (text != "") server.Words.Demand(text, asWritten: true);
        return text;
    }

    // ---- what guests do -------------------------------------------------------------------------------

    /// <summary>Somebody was here. Who only looks round gets one line a day.</summary>
    public void Note(string fid, VisitActionEnum did, VisitResultEnum how, long at)
    {
        var lines = My.lines;
        if (did == VisitActionEnum.VISIT) lines.RemoveAll(l => l.fid == fid && l.va == did && at - l.ms < Tally.Day);
        lines.Add(new() { fid = fid, va = did, vs = how, ms = at });
        if (lines.Count > MostLines) lines.RemoveAt(0);
        // The book may lie open before him.
        if (Player.IsOnline) SendLines();
    }

    /// <summary>Who is in the house just now, as the host was last told. More of them would crowd his hall.</summary>
    List<string> inside = [];

    /// <summary>Looks which of the last guests are still here.</summary>
    [Login(LoginStage.Rest)]
    internal void Look()
    {
        if (!Player.IsOnline) return;
        var now = My.lines.Select(l => l.fid).Distinct().Where(IsInside).Take(MostInside).ToList();
        if (now.SequenceEqual(inside)) return;
        inside = now;
        Send("VISIT_INSIDE", new VISIT_INSIDE_Data { all = [.. now.Select(uid => Server.Find(uid)!.Get<Friends>().Card())] });
    }

    bool IsInside(string uid) => Server.IsHere(uid) && Server.Find(uid)!.Get<Visits>().At == Player.Uid;

    /// <summary>A guest's line may break.</summary>
    protected internal override void Tick() { if (!inside.All(IsInside)) Look(); }

    /// <summary>Whose eggs wait.</summary>
    public IEnumerable<string> Givers => My.eggs.Select(g => g.fid);
    internal int EggsOf(string fid) => My.eggs.Find(g => g.fid == fid)?.gift.Values.Sum(e => e.Count) ?? 0;

    internal bool HasRoom => My.eggs.Sum(g => EggsOf(g.fid)) < MostEggs;

    public void Take(InfoFriend from, string egg, string words, long at)
    {
        Demand(HasRoom, "the basket is full");
        var gift = My.eggs.Find(g => g.fid == from.fid);
        if (gift == null) My.eggs.Add(gift = new() { fid = from.fid });
        gift.nm = from.nm;
        if (!gift.gift.TryGetValue(egg, out var all)) gift.gift[egg] = all = [];
        all.Add(words);
        Tell(gift);
        Get<Mails>().BringOnce(FirstEgg);
        if (words != "") Get<Chats>().Hand(from, ChatMsgData.Note, words, at);
    }

    void Tell(VisitGiftData gift)
    {
        gift.gc = Left;
        Send("VISIT_FRIEND_GIFT", gift);
    }

    // ---- what the host does ---------------------------------------------------------------------------

    [Login(LoginStage.Rest, Daily = true)]
    void SendEggs() => Send("VISIT_ALL_GIFTS", new VISIT_ALL_GIFTS_Data { fgs = My.eggs, gc = Left });

    [Request("VISIT_GIFT_OPEN")]
    void Open(VISIT_GIFT_OPEN_Data d)
    {
        var gift = My.eggs.Find(g => g.fid == d.fid);
        var all = gift?.gift.GetValueOrDefault(d.egg);
        Demand(gift != null && all != null && d.index >= 0 && d.index < all.Count, $"no such egg of {d.fid}");
        Demand(Left > 0, "no more eggs today");
        Today<Opened>("eggs-opened").eggs++;
        all.RemoveAt(d.index);
        if (all.Count == 0) gift.gift.Remove(d.egg);
        if (gift.gift.Count == 0) My.eggs.Remove(gift);
        // The reward of VG002 is RD91002.
        Get<Gifts>().Give("RD91" + d.egg[2..], RewardReason.VISIT_OPEN);
        Tell(gift);
    }

    [Request("VISIT_LOG")]
    void SendLines()
    {
        var friends = Get<Friends>();
        Send("VISIT_ALL_LOGS", new VISIT_ALL_LOGS_Data
        {
            vls = [.. from line in My.lines
                      let who = friends.Look(line.fid)
                      where who != null
                      select new VisitLogData { fid = who.fid, nm = who.nm, house = who.house, ava = who.ava, avf = who.avf, ol = who.ol,
                          hl = who.hl, ms = line.ms, va = line.va, vs = line.vs, bf = friends.Has(who.fid) ? 1 : 0 }],
        });
    }

    [Request("VISIT_WELCOME_DATA")]
    void SendWelcome() => Send("VISIT_WELCOME_DATA", new VISIT_WELCOME_DATA_Data { we = Get<Profile>().Mine.we });

    [Request("VISIT_WELCOME_SET")]
    void SetWelcome(VISIT_WELCOME_DATA_Data d)
    {
        Get<Profile>().Mine.we = Read(Server, d.we);
        SendWelcome();
    }
}
