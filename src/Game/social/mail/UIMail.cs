using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The letter box: what the town writes, and what friends do.</summary>
public sealed class UIMail : Panel<UIMail>
{
    static readonly string[] pages = [MailTypeEnum.SYSTEM, MailTypeEnum.FRIEND];

    Tabs _pages = null!;
    ListView<UIMailItem> _svMail = null!;
    Empty _goEmpty = null!;
    Button _btnGetReward = null!, _btnDeletAll = null!;
    List<MailData> _targetMails = [];

    static GameData Own => GameManager.selfGame;

    protected override Element View() => new Window("信箱")
    {
        (_pages = new Tabs("镇上来信", "好友来信") { OnSelect = _ => TurnTo() }),
        (_svMail = new ListView<UIMailItem> { OnFill = (item, i) => item.Show(_targetMails[i]), OnTap = OnItemClick, Gap = 20 }),
        (_goEmpty = new Empty("信箱里很安静")),
        new Foot("letters"),
        (_btnGetReward = new Button("全部领取", OnGetAllRewardClick, Kind.Main, "signs/gift-box").Sized(460, 112).Centred()),
        (_btnDeletAll = new Button("全部删除", OnDeleteAllMailClick).Sized(460, 112).Centred()),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnMailRefresh, RefreshView);
        this.Listen(EnumEvent.OnNetworkReconnectDone, Fetch);
        this.Listen(EnumEvent.OnRedChange, FetchNews);
    }

    /// <summary>A letter has come while the player looks into the box.</summary>
    static void FetchNews() { if (Own._unreadMail.Except(Own._mails.all.Select(m => m.mid)).Any()) Fetch(); }

    /// <summary>Where a friend's parcel lies.</summary>
    internal static void ShowFriends()
    {
        Show();
        if (Shown is not { } box) return;
        box._pages.Selected = 1;
        box.RefreshView();
    }

    protected override void Begin()
    {
        _targetMails = [];
        RefreshView();
        Fetch();
        // Letters of friends show them as they look today.
        GameManager.network.InfoGetFriendList(_svMail.Refresh);
    }

    void TurnTo()
    {
        RefreshView();
        Motion.ComeIn(_svMail, apart: 0.1f, seconds: 0.15f);
    }

    static void Fetch() => GameManager.network.MailGetAll(Own._mails.mid);

    void RefreshView()
    {
        var before = _targetMails;
        // Of equal letters the server's order stays.
        _targetMails = [.. Own._mails.all.Where(m => m.mt == pages[_pages.Selected]).OrderByDescending(m => m.IsPending()).ThenByDescending(m => m.IsRewardPending()).ThenByDescending(m => m.rms)];
        bool any = _targetMails.Count > 0, waits = _targetMails.Exists(m => m.IsPending());
        (_btnGetReward.Active, _btnDeletAll.Active) = (waits, any && !waits);
        (_svMail.Active, _goEmpty.Active) = (any, !any);
        _goEmpty.Hint = _pages.Selected == 0 ? "有信来，信鸽会送到这里" : "朋友寄来的包裹会先放在这里";
        _svMail.Reload(_targetMails.Count);
        // When the line breaks the same ones are told again, and those that he has read meanwhile lie further down.
        if (before.Exists(_targetMails.Contains) || !before.Select(m => m.mid).ToHashSet().SetEquals(_targetMails.Select(m => m.mid))) _svMail.ScrollTo(0);
        RefreshRedDot();
    }

    void RefreshRedDot()
    {
        for (int i = 0; i < pages.Length; i++) _pages[i].Dot = Own._mails.all.Exists(m => m.mt == pages[i] && m.IsPending());
    }

    void OnItemClick(UIMailItem item)
    {
        var mail = item.Mail;
        if (mail.Left < 0) return;
        if (mail.IsUnread())
        {
            mail.st = MailStatusEnum.READ;
            GameManager.network.MailRead(mail.mid);
            Own._unreadMail.Remove(mail.mid);
            EventController.Invoke(EnumEvent.OnRedChange);
        }
        UIMailDetail.Show(mail.mid);
        // It keeps its place until the box is opened again.
        item.Show(mail);
        RefreshRedDot();
    }

    static void OnGetAllRewardClick() => GameManager.network.MailGetAllReward(() =>
    {
        Own._unreadMail.Clear();
        EventController.Invoke(EnumEvent.OnRedChange);
    });

    // The button stands where a moment ago everything was taken.
    static void OnDeleteAllMailClick() => MessageBox.Ask("清空信箱？", "读过的信会全部扔掉。", "全部删除", () => GameManager.network.MailDelAll(), Kind.Danger);
}
