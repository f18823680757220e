using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What somebody has just done for the player: a card over the house with his face, his first words, and the way to an answer.</summary>
/// <param name="IsNew">False when the player has seen to it before the card came.</param>
sealed record FriendNews(InfoFriend Who, string Words, string Way, Action Answer, Func<bool> IsNew)
{
    const long Lately = 10 * 60_000;
    const int FirstWords = 30;

    public static void Tell(InfoFriend who, string words, string way, Action answer, Func<bool> isNew)
    {
        if (!isNew()) return;
        // Whoever is busy reads it now, and can answer when he has finished.
        if (UIManager.IsBusy && !UIManager.InTutorial) Toast.Show(GameTexts.Plain($"{UIFriendItem.NameOf(who)}：{string.Concat(words.ReplaceLineEndings(" ").EnumerateRunes().Take(FirstWords))}"), stay: 4, of: who.fid);
        (App.Current.Canvas(CanvasLayer.Message).First<FriendCard>() ?? Open()).Add(new(who, words, way, answer, isNew));
    }

    static FriendCard Open()
    {
        var card = new FriendCard();
        App.Current.Canvas(CanvasLayer.Message).Add(card);
        return card;
    }

    /// <summary>What a friend has written.</summary>
    public static void Tell(ChatMsgData msg)
    {
        // What was written while he was away waits under his friends.
        if (GameManager.selfGame._serverTimestamp - msg.ms >= Lately) return;
        Tell(GameManager.selfGame._social.GetFriend(msg.fid) ?? new() { fid = msg.fid, nm = msg.nm, ava = msg.ava }, msg.msg, "回复", () => UIChat.Show(msg.fid),
            () => UIFriends.Shown == null && GameManager.storage.GetChat(msg.fid) is { unread: > 0 });
    }

    /// <summary>A parcel is in the letter box.</summary>
    public static void Tell(MailData parcel) =>
        Tell(GameManager.selfGame._social.GetFriend(parcel.sid) ?? new() { fid = parcel.sid, nm = parcel.s, ava = parcel.sa, avf = parcel.saf }, "寄来了一个包裹", "去拆", UIMail.ShowFriends,
            () => GameManager.selfGame._unreadMail.Contains(parcel.mid));
}

/// <summary>One after the other, in the place of invitations, which go before.</summary>
sealed class FriendCard : FullWindow
{
    const float Stays = 7, Notices = 0.4f, Reads = 2, Wide = 640, High = 168;

    readonly List<FriendNews> next = [];
    readonly Avatar face = new Avatar { TakesTouch = false }.Box(24, 28, 112, 112);
    readonly Strong name = new Strong { Cuts = true }.Box(156, 34, 300, 48);
    readonly Label words = new Label("", Ink.Body) { Plain = true, Cuts = true }.Box(156, 90, 300, 44);
    readonly Button way;
    readonly Plate card;
    FriendNews? now;
    /// <summary>What has come once more.</summary>
    FriendNews? again;
    double end;

    public FriendCard()
    {
        way = new Button("", Answer, Kind.Main).Box(470, 46, 146, 76);
        Add(card = new Plate(Answer) { Body = Body.Floating }.Sized(Wide, High).Pin(Place.BottomLeft, GameInvite.Hangs.X, GameInvite.Hangs.Y));
        foreach (var part in new Element[] { face, name, words, way }) card.Add(part);
        card.Hidden();
    }

    /// <summary>Of one person only the latest is told.</summary>
    public void Add(FriendNews news)
    {
        if (now is { } shown && shown.Who.fid == news.Who.fid && shown.Way == news.Way) { Show(news); return; }
        next.RemoveAll(n => n.Who.fid == news.Who.fid && n.Way == news.Way);
        next.Add(news);
    }

    /// <summary>In a panel or a game it would lie under his finger, and on the way to a friend nothing can be opened.</summary>
    static bool IsQuiet => !GameManager.Instance.IsPlaying || GameManager.Instance.NewsWait || UIManager.IsBusy || GameManager.Instance._visitNext != null || GameManager.storage.GetInvite().Count > 0;

    protected override void Tick()
    {
        // Who has turned elsewhere before he could read it finds it again, but not each time that he is back for a moment.
        if (now != null && now != again && IsQuiet && App.Current.Clock.Unscaled < end - Stays + Reads) next.Insert(0, again = now);
        if (now != null && (IsQuiet || !now.IsNew() || App.Current.Clock.Unscaled >= end)) Leave();
        if (now != null || IsQuiet) return;
        next.RemoveAll(n => !n.IsNew());
        if (next.Count == 0) { Destroy(); return; }
        Show(next[0]);
        next.RemoveAt(0);
    }

    void Show(FriendNews news)
    {
        (now, end) = (news, App.Current.Clock.Unscaled + Stays);
        face.Show(news.Who.ava, news.Who.avf);
        (name.Text, words.Text, way.Text) = (UIFriendItem.NameOf(news.Who), news.Words.ReplaceLineEndings(" "), news.Way);
        if (card.Active) return;
        card.Active = true;
        Motion.PopIn(card);
        // Who is about to touch what lies below does not mean this.
        card.Touchable = false;
        Call(() => card.Touchable = true, Notices);
    }

    void Leave()
    {
        now = null;
        card.Active = false;
    }

    void Answer()
    {
        var answer = now?.Answer;
        Leave();
        answer?.Invoke();
    }
}
