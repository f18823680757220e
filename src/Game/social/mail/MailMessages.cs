using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameData
{
    /// <summary>The letter box as the server last told it; asked for whenever the player opens it.</summary>
    public MailAllData _mails = new();
    /// <summary>Letters that nobody has opened.</summary>
    public List<string> _unreadMail = [];
}

public sealed class MAIL_ALL_Handler : NetworkHandler<MailAllData>
{
    protected override void Handle(MailAllData d)
    {
        GameManager.selfGame._mails = d;
        EventController.Invoke(EnumEvent.OnMailRefresh);
    }
}

public sealed class MAIL_DEL_Handler : NetworkHandler<MAIL_DEL_Data>
{
    protected override void Handle(MAIL_DEL_Data d)
    {
        var all = GameManager.selfGame._mails.all;
        foreach (var mid in d.mids)
            if (all.Find(m => m.mid == mid) is { } mail) all.Remove(mail);
        EventController.Invoke(EnumEvent.OnMailRefresh);
    }
}

public sealed class MAIL_STATUS_Handler : NetworkHandler<MAIL_STATUS_Data>
{
    protected override void Handle(MAIL_STATUS_Data d)
    {
        foreach (var (mid, status) in d.sts)
            if (GameManager.selfGame._mails.all.Find(m => m.mid == mid) is { } mail) mail.st = status;
        EventController.Invoke(EnumEvent.OnMailRefresh);
    }
}

public sealed class MAIL_FINAL_Handler : NetworkHandler<MAIL_FINAL_Data>
{
    protected override void Handle(MAIL_FINAL_Data d)
    {
        if (d.mid != "" && d.mid != GameManager.storage.mid) GameManager.storage.AddMail(d.mid);
        GameManager.selfGame._unreadMail = d.unread ?? [];
        if (d.unread != null) EventController.Invoke(EnumEvent.OnRedChange);
    }
}

/// <summary>Just come from a friend. With the others it is told when the box is opened.</summary>
public sealed class MAIL_ADD_Handler : NetworkHandler<MailData>
{
    protected override void Handle(MailData d) => FriendNews.Tell(d);
}

partial class NetworkManager
{
    /// <param name="mark">That of the last answer.</param>
    public void MailGetAll(string mark, Action? done = null) => Request("MAIL_GET_ALL", mark == "" ? null : new MAIL_Data { mid = mark }, done);
    public void MailRead(string mid, Action? done = null) => Request("MAIL_READ", new MAIL_Data { mid = mid }, done);
    public void MailGetReward(string mid, Action? done = null) => Request("MAIL_GET_REWARD", new MAIL_Data { mid = mid }, done);
    public void MailGetAllReward(Action? done = null) => Request("MAIL_GET_ALL_REWARD", done: done);
    public void MailDel(string mid, Action? done = null) => Request("MAIL_DEL", new MAIL_Data { mid = mid }, done);
    public void MailDelAll(Action? done = null) => Request("MAIL_DEL_ALL", done: done);
}
