using Lamplight.Rules;

namespace Lamplight.Game;

public sealed class CHAT_MSG_Handler : NetworkHandler<ChatMsgData>
{
    protected override void Handle(ChatMsgData d)
    {
        if (!ChatMessages.Keep(d)) return;
        AudioManager.PlayAudioEffect(AudioNameEnum.Voice_HotTalkMsgAlert);
        if (d.c == ChatMsgData.Private) FriendNews.Tell(d);
    }
}

/// <summary>What came while the player was away.</summary>
public sealed class CHAT_MSG_LIST_Handler : NetworkHandler<CHAT_MSG_LIST_Data>
{
    protected override void Handle(CHAT_MSG_LIST_Data d)
    {
        foreach (var msg in d.msgs) ChatMessages.Keep(msg);
        EventController.Invoke(EnumEvent.OnRedChange);
    }
}

static class ChatMessages
{
    /// <summary>Letters, and notes of guests, each on its own channel. False for one that is known already.</summary>
    public static bool Keep(ChatMsgData msg)
    {
        if (!GameManager.storage.AddChat(msg.fid, msg, msg.c, unread: true)) return false;
        if (msg.c == ChatMsgData.Private) EventController.Invoke(EnumEvent.OnChatMsgChange, msg.fid);
        else if (msg.c == ChatMsgData.Note) EventController.Invoke(EnumEvent.OnChatNoteChange);
        return true;
    }
}

partial class NetworkManager
{
    public void ChatSendMsg(string tid, string msg, Action? done = null, Action? ended = null) => Request("CHAT_SEND_MSG", new CHAT_SEND_MSG_Data { c = ChatMsgData.Private, tid = tid, msg = msg }, done, ended);
}
