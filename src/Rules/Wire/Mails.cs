namespace Lamplight.Rules;

public enum MailStatusEnum { NEW, RECEIVE, READ, GOT }

public static class MailTypeEnum { public const string SYSTEM = "MT1", FRIEND = "MT2"; }

/// <summary>A letter. What it does not say itself stands in the table under its template.</summary>
public sealed class MailData
{
    /// <summary>Its id, type and template.</summary>
    public string mid = "", mt = MailTypeEnum.SYSTEM, t = "";
    /// <summary>Title, text and sender; of a friend also his id, picture and frame.</summary>
    public string h = "", c = "", s = "", sid = "", sa = "", saf = "";
    /// <summary>What lies in it: a reward of the tables, or amounts.</summary>
    public string rid = "";
    public PendingRewardData? rpd;
    public MailStatusEnum st;
    /// <summary>When it came and when it goes, in server milliseconds; 0 for never.</summary>
    public long rms, ems;

    public bool IsUnread() => st is MailStatusEnum.NEW or MailStatusEnum.RECEIVE;
    public bool HaveReward() => rid != "" || rpd?.HaveProps() == true;
    public bool IsRewardPending() => st != MailStatusEnum.GOT && HaveReward();
    public bool IsPending() => IsUnread() || IsRewardPending();
}

/// <summary>The whole box, with a mark that the client sends back when it asks again.</summary>
public sealed class MailAllData { public string mid = ""; public List<MailData> all = []; }

public sealed class MAIL_DEL_Data { public List<string> mids = []; }
public sealed class MAIL_STATUS_Data { public OrderedDictionary<string, MailStatusEnum> sts = []; }
/// <summary>The latest letter, and those that nobody has opened.</summary>
public sealed class MAIL_FINAL_Data { public string mid = ""; public List<string>? unread; }
/// <summary>A request that means one letter, or with the mark of the box all.</summary>
public sealed class MAIL_Data { public string mid = ""; }
