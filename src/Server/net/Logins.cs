using System.Security.Cryptography;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The requests that a client may send before anybody is logged in.</summary>
sealed class Logins(ServerCore server, Session session)
{
    const int ShortestKey = 16, LongestKey = 256;
    const int GuestSystem = 3;
    /// <summary>New accounts that one address may have in an hour.</summary>
    const int MostCreated = 20;

    /// <summary>Tells of the player's machine. All that counts is which run of the game it is.</summary>
    [Request("BRINMAR_SDK_LOGIN")]
    void Machine(LOGIN_BY_BRINMAR_Data.Device d) => session.Run = d.deviceid.Length <= LongestKey ? d.deviceid : "";

    /// <summary>The account of a machine: who comes first with its name sets the key.</summary>
    [Request("LOGIN_BY_BRINMAR")]
    void ByMachine(LOGIN_BY_BRINMAR_Data d)
    {
        if (d.userId is "" or { Length: > LongestKey } || d.token.Length is < ShortestKey or > LongestKey) { Fail(LoginFailEnum.ACCOUNT_UNDEFINED); return; }
        Enter("machine " + d.userId, d.token, d.clear == 1, d._v);
    }

    [Request("LOGIN_BY_KEY")]
    void ByKey(LOGIN_BY_KEY_Data d)
    {
        if (d.os == GuestSystem && d.uid == "")
        {
            if (d.key.Length is < ShortestKey or > LongestKey) { Fail(LoginFailEnum.ACCOUNT_UNDEFINED); return; }
            Enter("guest " + Convert.ToHexStringLower(SHA256.HashData(System.Text.Encoding.UTF8.GetBytes("guest " + d.key))), d.key, false, d._v);
        }
        else if (server.Accounts.Numbered(d.uid) is { } account) { if (IsOpen(account, d._v)) Enter(account, d.key, false); }
        else Fail(LoginFailEnum.VERIFY_SESSION_KEY_FAIL);
    }

    [Request("LOGIN_SEND_SMS")]
    void SendCode(LOGIN_SEND_SMS_Data d) =>
        session.Give(Frame.Event("SMS_SEND_RET", new SMS_SEND_RET_Data { ret = server.Codes.Send(d.zone, d.phone, session.Address) }));

    [Request("LOGIN_BY_PHONE")]
    void ByPhone(LOGIN_BY_PHONE_Data d)
    {
        if (server.Codes.Check(d.zone, d.phone, d.code, session.Address, session.Run) is not { } name) { Fail(LoginFailEnum.SMS_VERIFY_FAIL); return; }
        var account = server.Accounts.Named(name);
        if (!IsOpen(account, d._v)) return;
        var key = Accounts.NewKey();
        Admit(account ?? server.Create(name, key), key, d.clear == 1);
    }

    /// <summary>Developers look into any house of their own computer.</summary>
    [Request("LOGIN_BY_TEST")]
    void ByNumber(LOGIN_BY_TEST_Data d)
    {
        var house = server.Developer && session.Address == "" ? server.LostKeys.Make(d.uid).FirstOrDefault() : null;
        if (house != null) Admit(server.Accounts.Numbered(d.uid)!, house.Key, d.clear == 1);
        else Fail(LoginFailEnum.ACCOUNT_UNDEFINED);
    }

    /// <summary>The operator may turn away old versions, or everybody for a while but those with a permission. Whoever says that he tries out packs is no exception.</summary>
    bool IsOpen(Accounts.Account? account, string version)
    {
        if (server.Patches.For("") is not { } said) return true;
        if (said.obsolete.Contains(version)) session.End(CloseCode.OldVersion, "");
        else if (said.is_shutdown > said.PermissionOf(account?.Uid ?? "")) session.End(CloseCode.Shutdown, said.shutdown_msg);
        return session.IsOpen;
    }

    void Enter(string name, string key, bool afresh, string version)
    {
        var account = server.Accounts.Named(name);
        if (!IsOpen(account, version)) return;
        if (account == null && server.Tally.Allows("accounts from " + session.Address, MostCreated, Tally.Hour)) account = server.Create(name, key);
        if (account != null) Enter(account, key, afresh);
        else Fail(LoginFailEnum.CREATE_ACCOUNT_FAIL);
    }

    void Enter(Accounts.Account account, string key, bool afresh)
    {
        if (server.Accounts.Fits(account, key)) Admit(account, key, afresh);
        else Fail(LoginFailEnum.VERIFY_SESSION_KEY_FAIL);
    }

    /// <summary>It is the player's own house. Who first has to tell his age comes again with this key.</summary>
    void Admit(Accounts.Account account, string key, bool afresh)
    {
        if (server.Identities.Refuses(account.Uid, session.Address) is not { } why) { server.Enter(session, account, key, afresh); return; }
        server.Accounts.Enter(account, key, account.Seen);
        Fail(why, account.Uid, key);
    }

    internal void Fail(LoginFailEnum why, string uid = "", string key = "") => session.Give(Frame.Event("LOGIN_FAIL", new LOGIN_FAIL_Data { ret = why, uid = uid, key = key }));
}
