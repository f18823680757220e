using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>
/// A player in a row: picture, name, level, whether he is here, and what can be done. In a cell he is a <see cref="UIFriendSeat"/>.
/// What is added stands at the right end: <c>new UIFriendItem(UIFriendItem.Kind.Other) { new Button("邀请", OnInvite) }</c>
/// </summary>
public sealed class UIFriendItem : Control
{
    /// <summary>A friend; somebody who would like to be one; somebody who was found; anybody, with nothing to do by itself; who is being visited.</summary>
    public enum Kind { Friend, Asking, Found, Other, Host }

    const string Unnamed = "公寓老板";
    const float Radius = 26, LeastHouse = 90;

    readonly Kind kind;
    readonly Avatar face = new();
    readonly Tag level = new("");
    readonly Label desc = new("", Ink.Body) { Plain = true, Cuts = true, Least = 26 };
    readonly Row right;
    readonly Button? act;
    readonly Round? chat, refuse;
    string age = "";
    long when;

    public UIFriendItem() : this(Kind.Friend) { }

    public UIFriendItem(Kind kind) : base(shrinks: true)
    {
        this.kind = kind;
        bool host = kind == Kind.Host;
        Stage.Add(face.Pin(Place.Left, host ? 28 : 32).Sized(host ? 100 : 124, host ? 100 : 124));
        Stage.Add(level);
        Stage.Add(desc);
        // The words under its buttons belong to them.
        Stage.Add(right = new Row(20).Pin(Place.Right, -28, kind == Kind.Friend ? -14 : 0));
        act = kind switch
        {
            Kind.Asking => new Button("同意", OnAgreeClick, Ui.Kind.Main),
            Kind.Found => new Button("", OnAddClick, Ui.Kind.Main),
            _ => null,
        };
        if (act != null) Add(act.Sized(kind == Kind.Found ? 196 : 148, 80));
        if (kind is Kind.Friend or Kind.Asking or Kind.Found) Tapped = OnDetailClick;
        if (kind == Kind.Asking) Add(refuse = new Round("signs/delete", () => GameManager.network.InfoDelFriend(Who.fid)) { Bare = true, Name = "refuse" }.Sized(68, 68));
        if (kind != Kind.Friend) return;
        Add(chat = new Round("signs/friends", OnChatClick) { Word = "聊天" });
        Add(new Round("signs/visit", OnVisitClick) { Word = "拜访" });
        Add(new Round("signs/delete", OnDeleteClick) { Bare = true, Name = "delete" }.Sized(68, 68));
    }

    public new void Add(Node part) => right.Add(part);

    public InfoFriend Who { get; private set; } = new();
    public bool Online => Who.ol == 1;
    public override string Says => NameOf(Who);
    protected override Vector2 Natural => new(0, 180);
    protected override float Reach => kind == Kind.Host ? Ink.Reach(6) : base.Reach;

    public static string NameOf(InfoFriend who) => who.nm == "" ? Unnamed : who.nm;

    /// <summary>Where he lives; the number of who has no name but that of his house.</summary>
    public static string HouseOf(InfoFriend who) => who.house == "" || who.house == who.nm ? $"玩家id:{who.fid}" : who.house;

    public void Show(InfoFriend who) => Show(who, "", 0);

    /// <summary>With words of his in place of his number, and how long ago he wrote them: a note that he has left.</summary>
    /// <param name="when">In server milliseconds; 0 does not say.</param>
    public void Show(InfoFriend who, string words, long when)
    {
        Who = who;
        face.Show(who.ava, who.avf);
        level.Text = $"{who.hl}级";
        desc.Text = words.ReplaceLineEndings(" ");
        this.when = when;
        ShowAge();
        var social = GameManager.selfGame._social;
        chat?.Badge = GameManager.storage.GetChat(who.fid) is { unread: > 0 and var unread } ? Numbers.InBadge(unread) : null;
        // A neighbour who was turned away does not ask.
        refuse?.Active = social.GetFriendInvit(who.fid) != null;
        if (kind == Kind.Found)
        {
            bool friend = social.GetFriend(who.fid) != null, asks = social.GetFriendInvit(who.fid) != null, asked = !asks && social._requested.Contains(who.fid);
            act!.Text = friend ? "已是好友" : asks ? "同意" : asked ? "已申请" : "加好友";
            act.Why = friend ? "已经是好友啦" : asked ? "等对方回答吧" : null;
        }
        Changed();
    }

    /// <summary>What somebody wrote. Only of friends it is known whether they are here.</summary>
    public void Show(ChatMsgData msg)
    {
        var friend = GameManager.selfGame._social.GetFriend(msg.fid);
        Show(new InfoFriend { fid = msg.fid, nm = msg.nm, ava = msg.ava, hl = friend?.hl ?? 0, ol = friend?.ol ?? 0 }, msg.msg, msg.ms);
    }

    /// <summary>The player as others see him.</summary>
    public static InfoFriend Self
    {
        get
        {
            var own = GameManager.selfGame;
            return new() { fid = GameSaveLoad.UUID, nm = own.PlayerName, house = own._nickName, ava = own._avatar, avf = own._avatarBg, hl = own.AptLv, ol = 1 };
        }
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        EverySecond(ShowAge);
    }

    void ShowAge() => Show(ref age, when == 0 ? "" : AgeOf(when));

    /// <summary>How long ago that was; the first minute is now.</summary>
    public static string AgeOf(long when)
    {
        long seconds = (GameManager.selfGame._serverTimestamp - when) / 1000;
        return seconds < 60 ? "刚刚" : seconds < 86400 ? $"{Durations.SecondsToStringFormat(seconds, true, seconds >= 3600)}前" : $"{seconds / 86400}天前";
    }

    float Words => kind == Kind.Host ? 152 : 190;
    float Room => Width - Words - (right.Width > 0 ? right.Width + 52 : 28);

    /// <summary>The level stands beside the name, not below it.</summary>
    bool Beside => kind == Kind.Host || desc.Text != "";
    float NameRoom => Room - (Beside ? level.Width + 20 : 0) - (age == "" ? 0 : Ink.Width(age, Ink.Note) + 20);

    protected override void Follow()
    {
        level.Active = Who.hl > 0;
        var (name, size) = Ink.Fit(Says, Ink.Strong, NameRoom, true);
        if (Beside) level.At(Words + Ink.Width(name, size, true) + 20, Height / 2 - (kind == Kind.Host ? 52 : 54));
        else level.At(Words, Height / 2 + 10);
        desc.Box(Words, Height / 2 + 12, Math.Max(1, Room), 44);
    }

    // What is added may change its width later.
    float seen;
    protected override void LateTick()
    {
        if (seen == right.Width) return;
        seen = right.Width;
        Changed();
    }

    protected override void Paint(SKCanvas c)
    {
        var r = Rect;
        if (kind == Kind.Host) Ink.Card(c, r, Radius);
        else
        {
            r = Lift(c, Radius);
            Ink.Fill(c, r, Radius, Pal.Mix(Pal.Cream.Light, Pal.Sand.Light, Sunk));
            Ink.Rim(c, r, Radius, Pal.Ink);
        }
        float y = Height / 2 + 34;
        Ink.Fitted(c, Says, Words, Height / 2 - 30, Ink.Strong, NameRoom, Pal.Ink, true);
        if (age != "") Ink.Text(c, age, Words + Room, Height / 2 - 30, Ink.Note, Pal.Muted, false, SKTextAlign.Right);
        if (kind == Kind.Host) Ink.Fitted(c, GameManager.game.VisitStr, Words, y - 4, Ink.Note, Room, Pal.Muted);
        else if (desc.Text == "")
        {
            float x = Words + (level.Active ? level.Width + 30 : 10);
            Presence(c, x, y, Online, Who.pl == 1);
            float room = Words + Room - x - 92;
            if (room > LeastHouse) Ink.Fitted(c, HouseOf(Who), x + 92, y, Ink.Note, room, Pal.Muted);
        }
    }

    static readonly SKColor away = SKColor.Parse("7B5A49");

    /// <summary>Whether somebody is here.</summary>
    internal static void Presence(SKCanvas c, float x, float y, bool here, bool plays = false)
    {
        Ink.Disc(c, x, y, 9, here ? Pal.Leaf.Base : Pal.Sand.Dark);
        Ink.Text(c, plays ? "在玩" : here ? "在线" : "离线", x + 20, y, Ink.Note, here ? Pal.Good : away, here);
    }

    void OnDetailClick() => UIUserInfo.Show(Who.fid);
    void OnChatClick() => UIChat.Show(Who.fid);
    void OnVisitClick() => GameManager.network.VisitGetData(Who.fid);
    void OnAgreeClick() => GameManager.network.InfoAddFriend(Who.fid);

    void OnAddClick() => Ask(Who.fid, () => Show(Who));

    /// <summary>Asks somebody to be a friend, once.</summary>
    internal static void Ask(string id, Action done, string hint = "好友请求已发送") => GameManager.network.InfoInviteFriend(id, () =>
    {
        GameManager.selfGame._social._requested.Add(id);
        if (GameManager.selfGame._social.GetFriend(id) == null) UIManager.ShowHint(hint);
        done();
    });

    void OnDeleteClick()
    {
        var id = Who.fid;
        MessageBox.Ask("确定要删除该好友？", $"{Says}也会从好友里少了你。", "删除", () =>
        {
            GameManager.network.InfoDelFriend(id);
            GameManager.storage.ClearUnread(id);
        }, Ui.Kind.Danger);
    }
}
