using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Words between friends. The client keeps the talks; what it may have missed waits here.</summary>
public sealed class Chats : Topic
{
    const int MostWaiting = 600, MostInAnHour = 600;

    sealed class Box
    {
        /// <summary>All that has come since the login before this one.</summary>
        public List<ChatMsgData> all = [];
        /// <summary>The last one that the player has heard to its end.</summary>
        public long login;
    }

    Box My => State<Box>("chats");
    /// <summary>When the present one was told, until he says something after it.</summary>
    long told;

    /// <summary>
    /// What came while the player was away. A line that broke may have swallowed what was sent to him before, so he gets that once more;
    /// his client knows what it has.
    /// </summary>
    [Login(LoginStage.Rest)]
    void SendMissed()
    {
        Send("CHAT_MSG_LIST", new CHAT_MSG_LIST_Data { msgs = My.all });
        My.all.RemoveAll(m => m.ms <= My.login);
        told = Now;
    }

    /// <summary>A line may break in one login after the other.</summary>
    protected internal override void Tick()
    {
        if (told == 0 || Player.Session is not { } line || line.Heard <= told) return;
        My.login = told;
        told = 0;
    }

    [Request("CHAT_SEND_MSG")]
    void Write(CHAT_SEND_MSG_Data d)
    {
        var text = d.msg.Trim();
        Demand(d.c == ChatMsgData.Private, "notes are left on visits");
        Demand(Get<Friends>().Has(d.tid), $"{d.tid} is no friend");
        Demand(text.Length is > 0 and <= ChatMsgData.Longest, "nothing to send, or too much");
        Demand(Server.Tally.Allows($"words of {Player.Uid}", MostInAnHour, Tally.Hour), "too many words");
        Server.Words.Demand(text, asWritten: true);
        if (Server.Neighbours.Has(d.tid)) Get<Neighbourhood>().Hear(d.tid, text);
        else Server.Find(d.tid)?.Get<Chats>().Hand(Get<Friends>().Card(), ChatMsgData.Private, text);
    }

    /// <summary>Somebody's words for this player.</summary>
    /// <param name="at">When they were written; now without it.</param>
    internal void Hand(InfoFriend from, string channel, string text, long at = 0)
    {
        var all = My.all;
        // Nobody can push out what others have written.
        if (all.Count(m => m.fid == from.fid) >= ChatMsgData.MostKept) all.RemoveAt(all.FindIndex(m => m.fid == from.fid));
        else if (all.Count >= MostWaiting) all.RemoveAt(0);
        if (at == 0) at = Now;
        // By sender and time the client knows a message again.
        while (all.Exists(m => m.fid == from.fid && m.ms == at)) at++;
        var said = new ChatMsgData { fid = from.fid, nm = from.nm, ava = from.ava, c = channel, ms = at, msg = text };
        all.Add(said);
        Send("CHAT_MSG", said);
    }
}
