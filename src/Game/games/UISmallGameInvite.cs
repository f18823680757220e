using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The player picks a friend for a game.</summary>
public sealed class UISmallGameInvite : Panel<UISmallGameInvite, string>
{
    readonly Field _input = new("找名字或玩家id");
    readonly Empty _empty = new("没有找到朋友", "去认识几位邻居吧");
    readonly Note _prize = new();
    ListView<UISmallGameInviteItem> _scroll = null!;
    List<InfoFriend> _data = [];

    static SocialData Social => GameManager.selfGame._social;

    protected override Element View()
    {
        _input.OnChange = _ => Refresh();
        return new Window("邀请好友", height: 1500)
        {
            _prize.Centred(),
            _input,
            (_scroll = new ListView<UISmallGameInviteItem>(make: () => new UISmallGameInviteItem(OnInviteClick)) { OnFill = (item, i) => item.Show(_data[i]) }),
            _empty,
            new Foot("friends"),
        };
    }

    protected override void Begin()
    {
        _input.Text = "";
        var (coin, most) = ConfigManager.Instance.GetCfgSmallGame(What)?.friendCoins.FirstOrDefault()?.FirstOrDefault() ?? default;
        _prize.Text = coin == null ? "" : $"和好友玩，最多赢{most}枚{ConfigManager.Instance.GetCfgProp(coin)?.Name}";
        Social.RefreshFriendPlay();
        GameManager.network.InfoGetFriendList(Refresh);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnSocialFriendDel, Refresh);
        this.Listen(EnumEvent.OnPlayRoomRefresh, ShowWhoIsHere);
        GameManager.network.WatchFriends(this, ShowWhoIsHere);
    }

    /// <summary>Who was busy may have time now. Nobody changes his place under the finger.</summary>
    void ShowWhoIsHere()
    {
        Social.RefreshFriendPlay();
        _data = [.. _data.Select(f => Social.GetFriend(f.fid) ?? f)];
        _scroll.Refresh();
    }

    public override void Refresh()
    {
        // Only who is here can play.
        _data = [.. Social.FriendsCalled(_input.Text.Trim(), part: true).OrderByDescending(f => f.ol)];
        _empty.Active = _data.Count == 0;
        _scroll.Active = !_empty.Active;
        _scroll.Reload(_data.Count);
    }

    void OnInviteClick(InfoFriend friend)
    {
        GameManager.network.PlayInvite(What, [friend.fid]);
        Close();
    }
}

/// <summary>A friend who can be invited, or has been.</summary>
public sealed class UISmallGameInviteItem : Element
{
    readonly UIFriendItem _friendItem = new UIFriendItem(UIFriendItem.Kind.Other).Fill();
    readonly Button _inviteObj;

    public UISmallGameInviteItem() : this(_ => { }) { }

    public UISmallGameInviteItem(Action<InfoFriend> invite)
    {
        this.Sized(0, 180);
        Add(_friendItem);
        _friendItem.Add((_inviteObj = new Button("邀请", () => invite(_friendItem.Who), Kind.Main)).Sized(180, 80));
    }

    public void Show(InfoFriend friend)
    {
        _friendItem.Show(friend);
        bool there = GameManager.selfGame._social.GetFriendPlay(friend.fid) != null, asks = GameManager.storage.GetInvite().Exists(i => i.fid == friend.fid);
        _inviteObj.Text = there ? "已邀请" : "邀请";
        _inviteObj.Why = there ? "已经请过了" : friend.ol != 1 ? "他现在不在" : friend.pl == 1 && !asks ? "他正在和别人玩，等会儿再请吧" : null;
    }
}
