using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Another player in a row: picture, name, level, whether he is here, and what can be done.</summary>
public sealed class UIFriendItem : Part
{
    /// <summary>A friend; somebody who would like to be one; somebody who was found; who is being visited.</summary>
    public enum Kind { Friend, Asking, Found, Host }

    const float Radius = 26;

    readonly Kind kind;
    readonly Avatar face = new();
    readonly Tag level = new("");
    readonly Button act = new("", kind: Ui.Kind.Main);

    public UIFriendItem(Kind kind = Kind.Friend)
    {
        this.kind = kind;
        Add(face.Pin(Place.Left, kind == Kind.Host ? 28 : 32).Sized(kind == Kind.Host ? 100 : 124, kind == Kind.Host ? 100 : 124));
        Add(level);
        if (kind == Kind.Host) return;
        if (kind == Kind.Friend) Add(new Round("signs/delete", OnDeleteClick) { Bare = true, Name = "delete" }.Pin(Place.Right, -22).Sized(68, 68));
        // A visit can be made to everybody here: none of them leads.
        if (kind == Kind.Friend) act.Kind = Ui.Kind.Plain;
        act.Tapped = kind switch { Kind.Friend => OnVisitClick, Kind.Asking => OnAgreeClick, _ => OnAskClick };
        Add(act.Pin(Place.Right, kind == Kind.Friend ? -108 : -28).Sized(kind == Kind.Found ? 196 : 148, 80));
    }

    float Words => kind == Kind.Host ? 152 : 190;

    public InfoFriend Who { get; private set; } = new();
    public override string Says => NameOf(Who);
    protected override Vector2 Natural => new(0, 180);
    protected override float Spill => 6;

    public static string NameOf(InfoFriend who) => who.nm == "" ? "还没起名的邻居" : who.nm;

    public void Show(InfoFriend who)
    {
        Who = who;
        face.Show(who.ava, who.avf);
        level.Text = $"{who.hl}级";
        var social = GameManager.selfGame._social;
        bool asked = social._requested.Contains(who.fid), friend = social.GetFriend(who.fid) != null;
        act.Text = kind switch { Kind.Friend => "拜访", Kind.Asking => "同意", _ => friend ? "已是好友" : asked ? "已申请" : "加好友" };
        act.Why = kind != Kind.Found ? null : friend ? "你们已经是好友了" : asked ? "等对方回答吧" : null;
        Changed();
    }

    protected override void LateTick()
    {
        if (kind == Kind.Host) level.At(Math.Min(Words + Ink.Width(Says, Ink.Strong, true) + 20, Width - level.Width - 20), Height / 2 - 52);
        else level.At(Words, Height / 2 + 10);
    }

    protected override void Paint(SKCanvas c)
    {
        if (kind == Kind.Host) Ink.Card(c, Rect, Radius);
        else
        {
            Ink.Fill(c, Rect, Radius, Pal.Cream.Light);
            Ink.Rim(c, Rect, Radius, Pal.Ink);
        }
        float y = Height / 2 + 34, x = Words + level.Width + 30, room = Width - Words - (kind == Kind.Host ? level.Width + 40 : 300);
        Ink.Fitted(c, Says, Words, Height / 2 - 30, Ink.Strong, room, Pal.Ink, true);
        if (kind == Kind.Host)
        {
            Ink.Fitted(c, GameManager.game.VisitStr, Words, y - 4, Ink.Note, Width - Words - 24, Pal.Muted);
            return;
        }
        bool here = Who.ol == 1;
        Ink.Disc(c, x, y, 9, here ? Pal.Leaf.Base : Pal.Sand.Dark);
        Ink.Text(c, here ? "在线" : "离线", x + 20, y, Ink.Note, here ? Pal.Leaf.Dark : Pal.Muted, here);
        Ink.Text(c, $"编号 {Who.fid}", x + 92, y, Ink.Note, Pal.Muted);
    }

    void OnVisitClick() => GameManager.network.VisitGetData(Who.fid);
    void OnAgreeClick() => GameManager.network.InfoAddFriend(Who.fid);

    void OnAskClick()
    {
        var id = Who.fid;
        GameManager.network.InfoInviteFriend(id, () =>
        {
            GameManager.selfGame._social._requested.Add(id);
            UIManager.ShowHint("好友请求已发送");
            Show(Who);
        });
    }

    void OnDeleteClick()
    {
        var id = Who.fid;
        MessageBox.Ask("确定要删除该好友？", $"{Says}也会从好友里少了你。", "删除", () => GameManager.network.InfoDelFriend(id), Ui.Kind.Danger);
    }
}
