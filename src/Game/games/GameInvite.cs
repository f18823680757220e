using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody asks for a game: the first invitation, on the main screen for as long as it is good.</summary>
public sealed class GameInvite : Element
{
    public const float High = 262;
    /// <summary>Where its lower left corner hangs, from that of the window: beside the rail and over the way out.</summary>
    public static readonly Vector2 Hangs = new(152, -512);
    const float Wide = 640, Beside = 24;
    /// <summary>So long nobody can have meant the card: it comes where he touches somebody in the house.</summary>
    const float Unseen = 0.6f;

    readonly Plate _card = new() { Body = Body.Floating };
    readonly Strong _nameTxt = new();
    readonly Label _desc = new("", Ink.Body) { Wrap = true, Align = Place.TopLeft };
    readonly Button _moreObj, _yes;
    PlayInviteData? _shown;

    public GameInvite()
    {
        this.Sized(Wide, High);
        _moreObj = new Button("", () => UISgInviteList.Show()).Sized(0, 68);
        _card.Add(new Column(8)
        {
            new Row(16) { new Picture("signs/ticket").Sized(48, 48), _nameTxt, new Space(), _moreObj },
            _desc,
            new Row(16, equal: true) { new Button("下次吧", () => Invitation.Answer(_shown!, yes: false)).Sized(0, 72),
                (_yes = new Button("", () => Invitation.Answer(_shown!, yes: true), Kind.Main)).Sized(0, 72) },
        }.Fill(24, 16, 24, 16));
        Add(_card.Fill().Hidden());
    }

    static List<PlayInviteData> Good => GameManager.storage.GetInvite();

    protected override void OnActivated()
    {
        this.Listen(EnumEvent.OnPlayInvite, Refresh);
        EverySecond(Refresh, first: 0);
    }

    /// <summary>Whoever is busy in a panel sees it there, too: it does not wait for him.</summary>
    public static void ShowOverPanels()
    {
        var canvas = App.Current.Canvas(CanvasLayer.Message);
        if (canvas.First<OverPanels>() == null) canvas.Add(new OverPanels());
    }

    /// <summary>The card covers nothing of a panel.</summary>
    public static bool HasRoom => UIManager.GetActiveUINum(CanvasLayer.Top) == 0 || View.Seen.Width >= View.Width + 2 * (Wide + 2 * Beside);

    sealed class OverPanels : FullWindow
    {
        const float Ticket = 84, Word = 40, Apart = 8;

        // Until it is clear where there is room, they must not take a touch from what lies below.
        readonly GameInvite invite = new GameInvite { Abroad = true }.Pin(Place.BottomLeft, Beside, Hangs.Y).Hidden();
        // Where a panel leaves no room for the card, only the ticket is there.
        readonly Round ticket = new Round("signs/ticket", () => UISgInviteList.Show()) { Name = "invitations", Word = "邀请", Floats = true }.Sized(Ticket, Ticket).Hidden();

        public OverPanels()
        {
            Add(invite);
            Add(ticket);
        }

        protected override void Tick()
        {
            if (Good.Count == 0) { Destroy(); return; }
            // The list would open behind a question or a present.
            bool shown = !GameManager.Instance.smallGaming && UISgInviteList.Shown == null && GameManager.Instance._visitNext == null && UIManager.GetActiveUINum(CanvasLayer.Message) == 0
                && (!GameManager.SelfSave || UIManager.GetActiveUINum(CanvasLayer.Top) > 0);
            invite.Active = shown && HasRoom;
            ticket.Active = shown && !HasRoom;
            if (ticket.Active) StepAside();
        }

        /// <summary>It never lies on what the player may want to touch.</summary>
        void StepAside()
        {
            ticket.Touchable = false;
            if (!IsFree(ticket.Position)) ticket.Position = Places.FirstOrDefault(IsFree, new(Beside, Size.Y / 2));
            ticket.Touchable = true;
        }

        /// <summary>At both sides, from the lower corners up.</summary>
        IEnumerable<Vector2> Places
        {
            get
            {
                for (float y = Size.Y - Beside - Ticket - Word; y > Size.Y / 8; y -= 40)
                {
                    yield return new(Beside, y);
                    yield return new(Size.X - Beside - Ticket, y);
                }
            }
        }

        static bool IsFree(Vector2 place)
        {
            if (place == default) return false;
            var seen = new Vector2(View.Seen.Left, View.Seen.Top) + place;
            foreach (float x in (float[])[-Apart, Ticket / 2, Ticket + Apart])
                foreach (float y in (float[])[-Apart, Ticket / 2, Ticket + Word])
                    if (App.Current.HitTest(seen + new Vector2(x, y))?.Above<Pressable>() != null) return false;
            return true;
        }
    }

    /// <summary>In friends' houses, too.</summary>
    bool Abroad { get; init; }

    /// <summary>A lesson needs its place, and over a panel the player has another one, or the ticket.</summary>
    bool IsCovered => UIManager.InTutorial || !Abroad && UIManager.GetActiveUINum(CanvasLayer.Top) > 0;

    protected override void Tick() => _card.Active = _shown != null && !IsCovered;

    void Appear(PlayInviteData first)
    {
        Motion.PopIn(_card);
        _card.Touchable = false;
        Call(() => _card.Touchable |= _shown == first, Unseen);
    }

    void Refresh()
    {
        var first = (Abroad || GameManager.SelfSave) && GameManager.selfGame.IsTutorialDone(EnumTutorial.Playground) ? Good.FirstOrDefault() : null;
        bool isNew = first != _shown;
        _shown = first;
        Tick();
        if (first == null) return;
        if (isNew) Appear(first);
        _nameTxt.Text = ConfigManager.Instance.GetCfgSmallGame(first.gameId)?.Name ?? "";
        _desc.Text = Invitation.Text("<color=#F86829>{0:S}</color>邀你一起\n计时确认：<color=#F86829>{1:S}</color>", first);
        _yes.Text = Invitation.CanPlay(first) ? "一起玩" : "去研究";
        (_moreObj.Active, _moreObj.Text) = (Good.Count > 1, $"查看更多({Good.Count})");
    }
}

/// <summary>All invitations that are still good.</summary>
public sealed class UISgInviteList : Panel<UISgInviteList>
{
    readonly Empty _empty = new("现在没有人约你", "你也可以去约一位朋友");
    ListView<UISgInviteItem> _scroll = null!;
    List<PlayInviteData> _data = [];

    protected override Element View() => new Window("邀请", height: 1300)
    {
        (_scroll = new ListView<UISgInviteItem> { OnFill = (item, i) => item.Show(_data[i]) }),
        _empty,
        new Foot("friends"),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPlayInvite, Refresh);
    }

    protected override void Begin()
    {
        if (GameManager.selfGame._social._friendList.Count == 0) GameManager.network.InfoGetFriendList(Refresh);
    }

    public override void Refresh()
    {
        _data = [.. GameManager.storage.GetInvite()];
        _empty.Active = _data.Count == 0;
        _scroll.Active = !_empty.Active;
        _scroll.Reload(_data.Count);
    }
}

/// <summary>Who asks, for which game, and how long.</summary>
public sealed class UISgInviteItem : Card
{
    /// <summary>A longer name is cut, or nobody could read how long the invitation lasts.</summary>
    const float NameRoom = 184;

    readonly Avatar _friend = new Avatar().Sized(124, 124);
    readonly Strong _nameTxt = new() { Wrap = true };
    readonly Label _desc = new("", Ink.Body);
    readonly Button _no, _yes;
    PlayInviteData _data = new();

    public UISgInviteItem()
    {
        this.Sized(0, 172);
        _no = new Button("拒绝", () => Invitation.Answer(_data, yes: false)).Sized(150, 80);
        _yes = new Button("接受", () => Invitation.Answer(_data, yes: true), Kind.Main).Sized(150, 80);
        Add(_friend);
        Add(new Column(8) { _nameTxt, _desc });
        Add(_no);
        Add(_yes);
    }

    protected override void OnActivated() => EverySecond(RefreshTime);

    public void Show(PlayInviteData data)
    {
        _data = data;
        _nameTxt.Text = ConfigManager.Instance.GetCfgSmallGame(data.gameId)?.Name ?? "";
        var who = GameManager.selfGame._social.GetFriend(data.fid);
        _friend.Show(who?.ava ?? "", who?.avf ?? "");
        RefreshTime();
    }

    void RefreshTime()
    {
        _desc.Text = Invitation.Text("<color=#F86829>{0:S}</color>邀你一起 <color=#F86829>{1:S}</color>", _data, NameRoom);
        _no.Why = _yes.Why = Invitation.Left(_data) > 0 ? null : "邀请已失效";
    }
}

/// <summary>What both places do with an invitation.</summary>
static class Invitation
{
    public static float Left(PlayInviteData invite) => Math.Max(0, (invite.ims - GameManager.selfGame._serverTimestamp) / 1000f);
    public static string Text(string pattern, PlayInviteData invite, float room = float.MaxValue) =>
        Texts.Format(pattern, Ink.Cut(invite.fnm == "" ? "邻居" : invite.fnm, Ink.Body, room), Durations.SecondsToString(Left(invite)));

    public static bool CanPlay(PlayInviteData invite) => UISmallGameList.IsReady(invite.gameId);

    public static void Answer(PlayInviteData invite, bool yes)
    {
        if (yes && !CanPlay(invite))
        {
            UIManager.ShowHint(GameManager.selfGame.GetSmallGame(invite.gameId) == null ? "游戏未研发" : "还在研究，等一会儿吧", 3);
            // It can be thought out at once, while the other one still waits or for the next time.
            UISgInviteList.Dismiss();
            if (GameManager.SelfSave) UISmallGameList.Show((2, invite.gameId));
            return;
        }
        GameManager.network.PlayInviteRespond(invite.gameId, invite.fid, yes ? 0 : 1, () =>
        {
            GameManager.storage.DelInvite(invite);
            EventController.Invoke(EnumEvent.OnPlayInvite);
        });
        if (yes) UISgInviteList.Dismiss();
    }
}
