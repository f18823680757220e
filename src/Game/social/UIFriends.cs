using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The friends, who would like to be one, and the number by which others find the player.</summary>
public sealed class UIFriends : Panel<UIFriends>
{
    const int List = 0, Requests = 1, Own = 2;

    readonly Note _count = new();
    readonly UIFriendItem _result = new(UIFriendItem.Kind.Found);
    readonly Strong _number = new("");
    Tabs _tabs = null!;
    Row _filterRow = null!, _searchRow = null!;
    Card _numberCard = null!;
    Field _filter = null!, _input = null!;
    ListView<UIFriendItem> _friends = null!, _asking = null!;
    Empty _empty = null!;
    Button _allBtn = null!;
    List<InfoFriend> _data = [];
    /// <summary>The number that was looked for last.</summary>
    string _sought = "";

    static SocialData Social => GameManager.selfGame._social;
    /// <summary>A friend has written. What others have left, who are none any more, no row of the list could show.</summary>
    static bool HasLetters => Social._friendList.Exists(f => GameManager.storage.GetChat(f.fid) is { unread: > 0 });
    /// <summary>Somebody has written, or would like to be a friend.</summary>
    public static bool HasNews => !UIManager.InTutorial && (HasLetters || Social._friendRequest.Count > 0);

    protected override Element View()
    {
        var window = new Window("好友")
        {
            (_tabs = new Tabs("好友", "申请", "邀请码") { OnSelect = _ => ChangeToTab() }),
            (_filterRow = new Row(24) { (_filter = new Field("找名字或玩家id") { OnChange = _ => Refresh(), OnEnter = OnFilterEnter }), _count }),
            (_searchRow = new Row(24) { (_input = new Field("输入对方的玩家id", 20) { IsCode = true, OnEnter = OnSearchClick }), new Button("搜索", OnSearchClick, icon: "signs/search").Sized(220, 84) }),
            _result,
            (_numberCard = new Card { new Column(6) { new Note("我的玩家id"), _number }, new Space(), new Button("复制", OnCopyClick, Kind.Main, "signs/copy").Sized(220, 88) }),
            (_friends = new ListView<UIFriendItem>(make: () => new UIFriendItem()) { OnFill = (item, i) => item.Show(_data[i]), Gap = 16 }),
            (_asking = new ListView<UIFriendItem>(make: () => new UIFriendItem(UIFriendItem.Kind.Asking)) { OnFill = (item, i) => item.Show(_data[i]), Gap = 16 }),
            (_empty = new Empty("", picture: "chat/empty")),
            new Foot("friends"),
            (_allBtn = new Button("全部同意", OnAllClick, Kind.Main).Sized(460, 112).Centred()),
        };
        _filter.Add(new Picture("signs/search").Sized(56, 56));
        return window;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnSocialFriendAdd, EnumEvent.OnSocialFriendDel, EnumEvent.OnSocialFriendInvite, EnumEvent.OnChatMsgChange, EnumEvent.OnRedChange);
        this.Listen<string>(EnumEvent.OnSocialOtherSimple, ShowResult);
        this.Listen<string>(EnumEvent.OnSocialOtherNone, id => { if (id == _sought) ShowNobody(); });
        GameManager.network.WatchFriends(this, ShowWhoIsHere);
    }

    /// <summary>Nobody changes his place under the finger.</summary>
    void ShowWhoIsHere()
    {
        if (_result.Active) GameManager.network.InfoGetOtherSimple(_sought, showWaiting: false);
        _data = [.. _data.Select(f => Social.Find(f.fid) ?? f)];
        if (_friends.Active) _friends.Refresh();
        if (_asking.Active) _asking.Refresh();
    }

    protected override void Begin()
    {
        _filter.Text = _input.Text = "";
        ChangeToTab();
        GameManager.network.InfoGetFriendList(Refresh);
    }

    void ChangeToTab()
    {
        _result.Active = false;
        if (_tabs.Selected != List) _filter.Text = "";
        Refresh();
    }

    public override void Refresh()
    {
        int tab = _tabs.Selected;
        var wanted = _filter.Text.Trim();
        _data = tab switch
        {
            List => Social.FriendsCalled(wanted),
            Requests => [.. Social._friendRequest, .. Social.TurnedAway],
            _ => [],
        };
        _tabs[List].Dot = HasLetters;
        _tabs[Requests].Dot = Social._friendRequest.Count > 0;
        _count.Text = $"{Social._friendList.Count} 位";
        _number.Text = GameSaveLoad.UUID;
        _filterRow.Active = tab == List;
        _searchRow.Active = tab == Requests;
        _numberCard.Active = tab == Own;
        _friends.Active = tab == List && _data.Count > 0;
        _asking.Active = tab == Requests && _data.Count > 0;
        _allBtn.Active = tab == Requests && Social._friendRequest.Count > 0;
        _empty.Active = _data.Count == 0;
        (_empty.Text, _empty.Hint) = tab switch
        {
            List when wanted != "" => ("好友里没有这位", "还不认识的人，去「申请」里按玩家id找"),
            List => ("还没有好友", "去「申请」里找找看吧"),
            Requests => ("还没有人敲门", "也可以输入玩家id，先去认识别人"),
            _ when GameManager.Instance is { Elsewhere: false, Doors: "" } => ("这是你的玩家id", "公寓只开在这台电脑里，别处的朋友还搜不到"),
            _ => ("把玩家id告诉朋友", "他在「申请」里就能找到你"),
        };
        if (tab == List) _friends.Reload(_data.Count);
        if (tab == Requests) _asking.Reload(_data.Count);
        if (_result.Active) _result.Show(_result.Who);
    }

    // ---- finding others -----------------------------------------------------------------------------

    /// <summary>A number that is none of a friend's may be somebody's whom the player is looking for.</summary>
    void OnFilterEnter()
    {
        var id = TextField.Plain(_filter.Text).Trim();
        if (_data.Count > 0 || id == "" || !id.All(char.IsAsciiDigit)) return;
        (_filter.Text, _input.Text) = ("", id);
        _tabs.Select(Requests);
        OnSearchClick();
    }

    void OnSearchClick()
    {
        var id = _input.Text.Trim();
        if (id == "") UIManager.ShowHint("先写上对方的玩家id");
        else if (id == GameSaveLoad.UUID) UIManager.ShowHint("不能搜索自己哦~");
        else GameManager.network.InfoGetOtherSimple(_sought = id);
    }

    void ShowResult(string id)
    {
        if (_tabs.Selected != Requests || id != _sought || Social.GetOther(id) is not { } found) return;
        _result.Active = true;
        _result.Show(found);
    }

    void ShowNobody()
    {
        _result.Active = false;
        UIManager.ShowHint("查无此人");
    }

    void OnAllClick()
    {
        foreach (var asking in Social._friendRequest.ToList()) GameManager.network.InfoAddFriend(asking.fid);
    }

    static void OnCopyClick()
    {
        App.Current.Clipboard.Write(GameSaveLoad.UUID);
        UIManager.ShowHint("邀请码已复制到剪切板");
    }
}
