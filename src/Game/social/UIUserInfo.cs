using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The card of another player, and all that can be done with him.</summary>
public sealed class UIUserInfo : Panel<UIUserInfo, string>
{
    readonly Avatar _head = new();
    readonly Strong _name = new();
    readonly Tag _level = new("");
    readonly Note _house = new(), _id = new();
    readonly Label _lodger = Value(), _cat = Value(), _pair = Value(), _explore = Value();
    Row _friend = null!, _stranger = null!;
    Button _addBtn = null!;
    /// <summary>As he was known last: a new login tells only of friends.</summary>
    InfoFriend _who = new();

    static SocialData Social => GameManager.selfGame._social;
    static ConfigManager Tables => ConfigManager.Instance;

    protected override Element View() => new Window("名片", width: 940)
    {
        new Row(32)
        {
            _head.Sized(172, 172),
            new Column(14)
            {
                new Row { _name, _level },
                _house,
                new Row { _id, new Space(), new Button("复制", OnCopyClick, icon: "signs/copy").Sized(192, 68) },
            },
        },
        new Row(16, equal: true) { Fact("住客", _lodger), Fact("夫妻", _pair), Fact("稀有毛球", _cat), Fact("探险地点", _explore) },
        (_friend = new Row(24, equal: true)
        {
            new Button("拜访", () => Leave(GameManager.network.VisitGetData), icon: "signs/visit").Sized(0, 112),
            new Button("寄包裹", () => Leave(id => UIPostal.Show(id)), icon: "signs/parcel").Sized(0, 112),
            // From a talk with him this leads back, to what was being written.
            new Button("聊天", () => Leave(id => { if (UIChat.Shown == null) UIChat.Show(id); }), Kind.Main).Sized(0, 112),
        }),
        (_stranger = new Row { new Space(), (_addBtn = new Button("", OnAddClick, Kind.Main)).Sized(460, 112), new Space() }),
    };

    /// <summary>A number, and below it what it counts.</summary>
    internal static Card Fact(string name, Label value) => new(padding: 20) { new Space(), new Column(4) { value.Centred(), new Note(name).Centred() }, new Space() };
    internal static Label Value() => new("", Ink.Title, true);

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnSocialOtherDetail, EnumEvent.OnSocialFriendAdd, EnumEvent.OnSocialFriendDel);
        this.Listen(EnumEvent.OnNetworkReconnectDone, Ask);
        this.Listen<string>(EnumEvent.OnSocialOtherNone, id => { if (id == What) Gone("查无此人"); });
    }

    protected override void Begin()
    {
        _who = new() { fid = What };
        _lodger.Text = _cat.Text = _pair.Text = _explore.Text = "";
        Ask();
    }

    void Ask() => GameManager.network.InfoGetOtherDetail(What);

    public override void Refresh()
    {
        var who = _who = Social.Find(What) ?? _who;
        _head.Show(who.ava, who.avf);
        (_name.Text, _level.Text, _id.Text) = (UIFriendItem.NameOf(who), $"{who.hl}级", $"玩家id:{who.fid}");
        (_house.Active, _house.Text) = (who.house != "" && who.house != who.nm, who.house);
        // Who has just become a friend is told of anew, without his house.
        if (who is InfoFriendDetail detail)
            (_lodger.Text, _pair.Text, _cat.Text, _explore.Text) = ($"{detail.ln}", $"{detail.cpn}",
                Numbers.Part(detail.rcn, Tables.GetRareClerkNum()), Numbers.Part(detail.aan, Tables._exploreAreaCount));
        bool friend = Social.GetFriend(What) != null, asking = Social.GetFriendInvit(What) != null, asked = Social._requested.Contains(What);
        (_friend.Active, _stranger.Active) = (friend, !friend);
        _addBtn.Text = asking ? "同意" : asked ? "已申请" : "加好友";
        _addBtn.Why = asked && !asking ? "等对方回答吧" : null;
    }

    /// <summary>Goes on to something else that concerns him.</summary>
    void Leave(Action<string> next)
    {
        var id = What;
        Close();
        next(id);
    }

    void OnAddClick()
    {
        if (Social.GetFriendInvit(What) != null) GameManager.network.InfoAddFriend(What);
        else UIFriendItem.Ask(What, Refresh);
    }

    void OnCopyClick()
    {
        App.Current.Clipboard.Write(What);
        UIManager.ShowHint("已复制到剪切板，快去分享给小伙伴吧");
    }
}
