using System.Security.Cryptography;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The requests that a client may send before anybody is logged in.</summary>
sealed class Logins(ServerCore server, Session session)
{
    const int ShortestKey = 16, LongestKey = 256;
    const int GuestSystem = 3;
    const long CodeLasts = 10 * 60 * 1000, CodeEvery = 60 * 1000;
    const int MostCodes = 10, MostTries = 5, MostCreated = 5;

    string phone = "", code = "";
    long codeSent = long.MinValue / 2;
    int codes, tries, created;

    /// <summary>Tells of the player's machine. All that counts is which run of the game it is.</summary>
    [Request("BRINMAR_SDK_LOGIN")]
    void Machine(LOGIN_BY_BRINMAR_Data.Device d) => session.Run = d.deviceid.Length <= LongestKey ? d.deviceid : "";

    /// <summary>The account of a machine: who comes first with its name sets the key.</summary>
    [Request("LOGIN_BY_BRINMAR")]
    void ByMachine(LOGIN_BY_BRINMAR_Data d)
    {
        if (d.userId is "" or { Length: > LongestKey } || d.token.Length is < ShortestKey or > LongestKey) { Fail(LoginFailEnum.ACCOUNT_UNDEFINED); return; }
        Enter("machine " + d.userId, d.token, d.clear == 1);
    }

    [Request("LOGIN_BY_KEY")]
    void ByKey(LOGIN_BY_KEY_Data d)
    {
        if (d.os == GuestSystem && d.uid == "")
        {
            if (d.key.Length is < ShortestKey or > LongestKey) { Fail(LoginFailEnum.ACCOUNT_UNDEFINED); return; }
            var name = "guest " + Convert.ToHexStringLower(SHA256.HashData(System.Text.Encoding.UTF8.GetBytes("guest " + d.key)));
            Enter(name, d.key, false);
        }
        else if (server.Accounts.Numbered(d.uid) is { } account) Enter(account, d.key, false);
        else Fail(LoginFailEnum.VERIFY_SESSION_KEY_FAIL);
    }

    /// <summary>There is no telephone here: the code is written into the server's log.</summary>
    [Request("LOGIN_SEND_SMS")]
    void SendCode(LOGIN_SEND_SMS_Data d)
    {
        var ret = d.phone.Length is < 5 or > 15 || !d.phone.All(char.IsAsciiDigit) ? SmsSendRetEnum.PHONE_INVALID
            : server.Now - codeSent < CodeEvery ? SmsSendRetEnum.TOO_OFTEN
            : codes >= MostCodes ? SmsSendRetEnum.OVER_LIMIT
            : SmsSendRetEnum.SUCCESS;
        if (ret == SmsSendRetEnum.SUCCESS)
        {
            (phone, code, codeSent, tries) = ($"{d.zone} {d.phone}", RandomNumberGenerator.GetInt32(1000000).ToString("D6"), server.Now, 0);
            codes++;
            server.Log($"code for {phone}: {code}");
        }
        session.Give(Frame.Event("SMS_SEND_RET", new SMS_SEND_RET_Data { ret = ret }));
    }

    [Request("LOGIN_BY_PHONE")]
    void ByPhone(LOGIN_BY_PHONE_Data d)
    {
        bool right = code != "" && tries++ < MostTries && server.Now - codeSent < CodeLasts && d.code == code && $"{d.zone} {d.phone}" == phone;
        if (!right) { Fail(LoginFailEnum.SMS_VERIFY_FAIL); return; }
        code = "";
        var key = Accounts.NewKey();
        server.Enter(session, server.Accounts.Named("phone " + phone) ?? server.Create("phone " + phone, key), key, d.clear == 1);
    }

    void Enter(string name, string key, bool afresh)
    {
        var account = server.Accounts.Named(name);
        if (account == null && created++ < MostCreated) account = server.Create(name, key);
        if (account != null) Enter(account, key, afresh);
        else Fail(LoginFailEnum.CREATE_ACCOUNT_FAIL);
    }

    void Enter(Accounts.Account account, string key, bool afresh)
    {
        if (Accounts.Fits(account, key)) server.Enter(session, account, key, afresh);
        else Fail(LoginFailEnum.VERIFY_SESSION_KEY_FAIL);
    }

    internal void Fail(LoginFailEnum why) => session.Give(Frame.Event("LOGIN_FAIL", new LOGIN_FAIL_Data { ret = why }));
}
