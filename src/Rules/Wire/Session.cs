namespace Lamplight.Rules;

// Logging in, and the few events that frame it.

/// <summary>Why the server ends a connection.</summary>
public static class CloseCode
{
    public const int Normal = 1000, WrongPassword = 4001, Minor = 4004, Identity = 4005,
        OtherDevice = 4100, Replaced = 4101, Maintenance = 4102, OldVersion = 4103, Shutdown = 4104, Asleep = 4105;
}

public enum LoginFailEnum
{
    UNKNOWN = 1, SMS_VERIFY_FAIL, CREATE_ACCOUNT_FAIL, LOCK_USER_FAIL, GEN_SESSION_KEY_FAIL, VERIFY_SESSION_KEY_FAIL, ACCOUNT_UNDEFINED,
    // These reach the player as numbers.
    MINOR_HOURS = 8, NO_IDENTITY = 9, IDENTITY_FAIL = 10, SERVER_FULL = 14, PHONE_INVALID = 15, EXPIRED = 17, LOGIN_AGAIN = 20,
}

public enum SmsSendRetEnum { SUCCESS, TOO_OFTEN, OVER_LIMIT, UNKNOWN, PHONE_INVALID }

public sealed class LOGIN_BY_BRINMAR_Data
{
    public string _v = "";
    public int _p;
    public string _r = "";
    public int clear;
    public string userId = "", token = "", channelId = "";
    public Device sdk = new();

    public sealed class Device { public string regionalid = "", cpsid = "", device = "", os = "", deviceid = ""; }
}

/// <summary>For <see cref="os"/> 3, a guest, the key alone names the account.</summary>
public sealed class LOGIN_BY_KEY_Data { public string _v = "", key = "", uid = ""; public int os; }

public sealed class LOGIN_BY_PHONE_Data
{
    public string _v = "", code = "", phone = "";
    public int zone, os;
    public string channel = "";
    public int clear;
}

public sealed class LOGIN_SEND_SMS_Data { public string phone = ""; public int zone; }
public sealed class SMS_SEND_RET_Data { public SmsSendRetEnum ret; }
public enum SmsVerifyRet { WRONG, OK, TAKEN }
/// <summary>Whether the code was right, and whether the number is free.</summary>
public sealed class SMS_VERIFY_RET_Data { public SmsVerifyRet ok; }
/// <summary>The number by which the house is to be found, and the code that was sent to it.</summary>
public sealed class ACCOUNT_BIND_Data { public string phone = "", code = ""; public int zone; }
public sealed class LOGIN_BY_TEST_Data { public string _v = "", _r = "", uid = ""; public int clear; }

public sealed class LOGIN_QUEUE_Data { public int num, sec; }

public sealed class LOGIN_BEGIN_Data
{
    public string uid = "";
    public int aasStatus, birthday;
    public bool aasOpen;
    public string key = "";
}

/// <summary>Times in Unix milliseconds: <see cref="cms"/> when the account was made, <see cref="llms"/> the login before this one, 0 for a new account.</summary>
public sealed class LoginDoneData { public string uid = "", key = ""; public int costMs; public long cms, llms; }

public sealed class LOGIN_FAIL_Data { public LoginFailEnum ret; public string uid = "", key = ""; }

public sealed class SENS_WORD_Data { public string origin = "", change = ""; public bool pass; }

public sealed class CLIENT_LOG_Data { public string msg = "", err = ""; }
public sealed class FEEDBACK_POST_Data { public string post = ""; }
public sealed class CLIENT_STAT_EVENT_Data { public List<ClientEventData> evs = []; }
public sealed class ClientEventData { public string ev = "", itemType = "", areaId = ""; public int num; }

public sealed class AAS_AUTH_Data { public string idNum = "", name = ""; }
/// <summary>A message that says all by its name.</summary>
public sealed class Nothing;
