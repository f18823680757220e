using Lamplight.Rules;

namespace Lamplight.Game;

// Talks with friends, and games to which they invite.
partial class StorageData
{
    const string Private = ChatMsgData.Private;
    const long Day = 86_400_000;

    public sealed class ChatData
    {
        public string channel = "", fid = "", nm = "", ava = "";
        public int unread;
        public List<ChatMsgData> msg = [];
    }

    public List<ChatData> _chat = [];
    public List<PlayInviteData> _invites = [];

    public bool HaveChatUnread(string channel) => _chat.Exists(c => c.channel == channel && c.unread > 0);
    public List<ChatData> GetChannelChat(string channel) => _chat.FindAll(c => c.channel == channel);
    public ChatData? GetChat(string fid, string channel = Private) => _chat.Find(c => c.fid == fid && c.channel == channel);

    /// <summary>Keeps a message from another player; name and picture may have changed with it. The server may tell it twice: false when it is known.</summary>
    public bool AddChat(string target, ChatMsgData data, string channel, bool unread)
    {
        var chat = Talk(target, channel);
        // After a clock that was ahead the server takes back whole days, also from what was said.
        if (data.ms > 0 && chat.msg.Find(m => m.fid == data.fid && m.msg == data.msg && m.ms >= data.ms && (m.ms - data.ms) % Day == 0) is { } known)
        {
            known.ms = data.ms;
            return false;
        }
        if (chat.msg.Count == ChatMsgData.MostKept && data.ms < chat.msg[0].ms) return false;
        (chat.nm, chat.ava) = (data.nm, data.ava);
        if (unread) chat.unread++;
        Add(chat, data);
        return true;
    }

    /// <summary>Keeps what the player himself wrote to a friend.</summary>
    public void AddChatSelf(string target, string name, string avatar, string msg)
    {
        var chat = Talk(target, Private);
        (chat.nm, chat.ava) = (name, avatar);
        Add(chat, new() { fid = GameSaveLoad.UUID, ava = GameManager.selfGame._avatar, ms = GameManager.selfGame._serverTimestamp, msg = msg });
    }

    ChatData Talk(string target, string channel)
    {
        if (GetChat(target, channel) is { } known) return known;
        var chat = new ChatData { fid = target, channel = channel };
        _chat.Add(chat);
        return chat;
    }

    void Add(ChatData chat, ChatMsgData data)
    {
        chat.msg.Insert(chat.msg.FindLastIndex(m => m.ms <= data.ms) + 1, data);
        if (chat.msg.Count > ChatMsgData.MostKept) chat.msg.RemoveRange(0, chat.msg.Count - ChatMsgData.MostKept);
        Save();
    }

    public void ClearUnread(string target, string channel = Private)
    {
        if (GetChat(target, channel) is not { unread: > 0 } chat) return;
        chat.unread = 0;
        EventController.Invoke(EnumEvent.OnRedChange);
        Save();
    }

    /// <summary>The invitations that are still good.</summary>
    public List<PlayInviteData> GetInvite()
    {
        if (_invites.RemoveAll(i => i.ims < GameManager.selfGame._serverTimestamp) > 0) Save();
        return _invites;
    }

    /// <summary>A friend's new invitation takes the place of his last one.</summary>
    public void AddInvite(PlayInviteData invite)
    {
        int at = GetInvite().FindIndex(i => i.fid == invite.fid);
        if (at >= 0) _invites[at] = invite;
        else _invites.Add(invite);
        Save();
    }

    /// <summary>After a broken line the list may have been read anew: it holds the same invitation, but not this object.</summary>
    public void DelInvite(PlayInviteData invite)
    {
        if (_invites.RemoveAll(i => (i.fid, i.ims) == (invite.fid, invite.ims)) > 0) Save();
    }
}
