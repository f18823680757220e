using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

public abstract class SocialHandler<T> : NetworkHandler<T>
{
    protected static SocialData Social => GameManager.selfGame._social;
}

public sealed class INFO_FRIEND_ALL_Handler : SocialHandler<INFO_FRIEND_ALL_Data>
{
    protected override void Handle(INFO_FRIEND_ALL_Data d)
    {
        foreach (var friend in d.all) SocialData.Update(Social._friendList, friend);
        foreach (var asking in d.inv) SocialData.Update(Social._friendRequest, asking);
        foreach (var neighbour in d.near) SocialData.Update(Social._otherPool, neighbour);
        Social._turnedAway = [.. d.near.Select(n => n.fid)];
    }
}

public sealed class INFO_FRIEND_INVITE_Handler : SocialHandler<InfoFriend>
{
    protected override void Handle(InfoFriend d)
    {
        SocialData.Update(Social._friendRequest, d);
        FriendNews.Tell(d, "收到新的好友请求", "看看", () => UIUserInfo.Show(d.fid), () => UIFriends.Shown == null && Social.GetFriendInvit(d.fid) != null);
        EventController.Invoke(EnumEvent.OnSocialFriendInvite);
        EventController.Invoke(EnumEvent.OnRedChange);
    }
}

public sealed class INFO_FRIEND_ADD_Handler : SocialHandler<InfoFriend>
{
    protected override void Handle(InfoFriend d)
    {
        // Who has asked for it has waited for the answer.
        if (Social.GetFriend(d.fid) == null && Social.GetFriendInvit(d.fid) == null) UIManager.ShowHint($"{UIFriendItem.NameOf(d)}成了你的好友", 3);
        SocialData.Update(Social._friendList, d);
        Social.RemoveRequest(d.fid);
        EventController.Invoke(EnumEvent.OnSocialFriendAdd);
    }
}

public sealed class INFO_FRIEND_DEL_Handler : SocialHandler<FriendData>
{
    protected override void Handle(FriendData d)
    {
        Social.RemoveFriend(d.fid);
        Social.RemoveRequest(d.fid);
        Social._requested.Remove(d.fid);
        EventController.Invoke(EnumEvent.OnSocialFriendDel);
    }
}

public sealed class INFO_FRIEND_ADD_RES_Handler : SocialHandler<INFO_FRIEND_ADD_RES_Data>
{
    protected override void Handle(INFO_FRIEND_ADD_RES_Data d)
    {
        if (d.res is not (1 or 2)) return;
        Network.Refused = Network.Explained = true;
        UIManager.ShowHint(d.res == 1 ? "好友列表已满，无法添加" : "对方好友列表已满，无法添加", 3);
    }
}

public sealed class INFO_OTHER_SIMPLE_Handler : SocialHandler<InfoFriend>
{
    protected override void Handle(InfoFriend d)
    {
        SocialData.Update(Social._otherPool, d);
        EventController.Invoke(EnumEvent.OnSocialOtherSimple, d.fid);
    }
}

/// <summary>Takes the place of what was known of him, wherever he stands.</summary>
public sealed class INFO_OTHER_DETAIL_Handler : SocialHandler<InfoFriendDetail>
{
    protected override void Handle(InfoFriendDetail d)
    {
        SocialData.Update<InfoFriend>(Social.GetFriend(d.fid) != null ? Social._friendList : Social.GetFriendInvit(d.fid) != null ? Social._friendRequest : Social._otherPool, d);
        EventController.Invoke(EnumEvent.OnSocialOtherDetail, d.fid);
    }
}

public sealed class INFO_OTHER_NONE_Handler : SocialHandler<FriendData>
{
    protected override void Handle(FriendData d) => EventController.Invoke(EnumEvent.OnSocialOtherNone, d.fid);
}

partial class NetworkManager
{
    public void InfoGetFriendList(Action? done = null, bool showWaiting = true) => Request("INFO_GET_FRIEND_LIST", done: done, showWaiting: showWaiting);
    /// <summary>Friends come and go: asks again every few seconds who is here, until the node is switched off. To be said in its <c>OnActivated</c>.</summary>
    public void WatchFriends(Node who, Action seen)
    {
        who.Repeat(Look, 5, 5);
        who.AtEnd(() => who.StopRepeating(Look));

        void Look() { if (LoginDone) InfoGetFriendList(seen, showWaiting: false); }
    }

    public void InfoGetOtherSimple(string id, bool showWaiting = true) => Request("INFO_GET_OTHER_SIMPLE", new FriendData { fid = id }, showWaiting: showWaiting);
    public void InfoGetOtherDetail(string id) => Request("INFO_GET_OTHER_DETAIL", new FriendData { fid = id });
    /// <summary>Asks somebody to be a friend.</summary>
    public void InfoInviteFriend(string id, Action? done = null) => Request("INFO_INVITE_FRIEND", new FriendData { fid = id }, done);
    /// <summary>Says yes to somebody who has asked.</summary>
    public void InfoAddFriend(string id) => Request("INFO_ADD_FRIEND", new FriendData { fid = id });
    public void InfoDelFriend(string id) => Request("INFO_DEL_FRIEND", new FriendData { fid = id });
}
