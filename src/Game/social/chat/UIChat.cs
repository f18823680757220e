using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The talks with friends: above who they are with, below the lines of one.</summary>
public sealed partial class UIChat : Panel<UIChat, string>
{
    /// <summary>Between two lines of the player.</summary>
    const float Cooldown = 1;
    /// <summary>Lines grow older while somebody looks at them.</summary>
    const float Older = 30;

    List<StorageData.ChatData> _chatData = [];
    float _timer, _age;
    /// <summary>Whose talk is shown, and its newest line. Whoever reads back stays there until there is another.</summary>
    (string, long?, string?) _last;
    /// <summary>What the player has begun to write to others.</summary>
    readonly Dictionary<string, string> _drafts = [];

    static SocialData Social => GameManager.selfGame._social;
    StorageData.ChatData Talk => _chatData.Find(c => c.fid == What)!;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<string>(EnumEvent.OnChatMsgChange, OnChatChange);
        this.Listen(Refresh, EnumEvent.OnSocialFriendAdd, EnumEvent.OnSocialFriendDel);
        GameManager.network.WatchFriends(this, ShowHead);
    }

    protected override void Begin()
    {
        _last = default;
        _input.Text = "";
        _drafts.Clear();
        _input.Input.Focus();
        GameManager.network.InfoGetFriendList(ShowHead);
    }

    protected override void Tick()
    {
        _timer = Math.Max(0, _timer - App.Current.Clock.Delta);
        if ((_age += App.Current.Clock.Delta) < Older) return;
        _age = 0;
        _chatScroll.Refresh();
    }

    /// <summary>In the order in which they began, but for a friend with whom nobody has talked yet: he stands in front.</summary>
    public override void Refresh()
    {
        _chatData = GameManager.storage.GetChannelChat(ChatMsgData.Private);
        if (!_chatData.Exists(c => c.fid == What)) _chatData.Insert(0, new() { fid = What, channel = ChatMsgData.Private, nm = Social.Find(What)?.nm ?? "", ava = Social.Find(What)?.ava ?? "" });
        GameManager.storage.ClearUnread(What);
        ShowHead();
        ShowChat();
        float at = _chatData.FindIndex(c => c.fid == What) * _friends.Children.OfType<UIFriendSeat>().First().Width;
        if (at < _friendScroll.Offset.X || at + 200 > _friendScroll.Offset.X + _friendScroll.Width) _friendScroll.Offset = new(at - 400, 0);
        _chatScroll.Reload(Talk.msg.Count + 1);
        var line = Talk.msg.LastOrDefault();
        var last = (What, line?.ms, line?.msg);
        if (last != _last) _chatScroll.ScrollTo(Talk.msg.Count);
        _last = last;
    }

    void ShowHead()
    {
        var who = WhoIs(Talk);
        (_name.Text, _status.Here, _status.Friend) = (UIFriendItem.NameOf(who), who.ol == 1, Social.GetFriend(What) != null);
    }

    static InfoFriend WhoIs(StorageData.ChatData chat) => Social.GetFriend(chat.fid) ?? new() { fid = chat.fid, nm = chat.nm, ava = chat.ava };

    void ShowChat()
    {
        while (_friends.Children.Count < _chatData.Count) _friends.Add(new UIFriendSeat());
        foreach (var (i, seat) in _friends.Children.OfType<UIFriendSeat>().Index())
        {
            seat.Active = i < _chatData.Count;
            if (!seat.Active) continue;
            var chat = _chatData[i];
            seat.Show(WhoIs(chat));
            seat.Selected = chat.fid == What;
            seat.Badge = chat.unread > 0 ? Numbers.InBadge(chat.unread) : null;
            seat.Tapped = () => OnFriendClick(chat.fid);
        }
        _friends.Arrange();
        _friendScroll.Content.Size = _friends.Size;
    }

    void Fill(UIChatItem item, int i)
    {
        if (i == 0) item.ShowHead(Talk.msg.Count == 0);
        else item.Show(Talk.msg[i - 1]);
    }

    float HeightOf(int i) => i == 0 ? UIChatItem.HeadHeight(Talk.msg.Count == 0) : Saying.HeightOf(Talk.msg[i - 1].msg, plain: true);

    void OnFriendClick(string fid)
    {
        if (fid == What) return;
        (_drafts[What], What) = (_input.Text, fid);
        _input.Text = _drafts.GetValueOrDefault(fid, "");
        _input.Input.Focus();
        Refresh();
    }

    void OnChatChange(string fid)
    {
        if (fid == What || !_chatData.Exists(c => c.fid == fid)) Refresh();
        else ShowChat();
    }

    void OnSendClick()
    {
        var (text, to) = (_input.Text.Trim(), What);
        if (text == "") UIManager.ShowHint("发送内容不能为空", 3);
        else if (_timer > 0) UIManager.ShowHint("操作频繁，休息一下再试试吧", 3);
        else if (Social.GetFriend(to) is not { } friend) UIManager.ShowHint("对方不是你的好友", 3);
        else
        {
            // What is typed from now on belongs to the next line.
            _input.Text = "";
            _input.Input.Focus();
            Say(friend, text);
        }
    }

    void Say(InfoFriend to, string text)
    {
        bool said = false;
        _timer = Cooldown;
        GameManager.network.ChatSendMsg(to.fid, text, () =>
        {
            (said, _timer) = (true, Cooldown);
            GameManager.storage.AddChatSelf(to.fid, to.nm, to.ava, text);
            Shown?.Refresh();
        }, () =>
        {
            if (said) return;
            if (What == to.fid) _input.Text = text + _input.Text;
            else _drafts[to.fid] = text + _drafts.GetValueOrDefault(to.fid);
        });
    }
}
