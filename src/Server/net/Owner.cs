using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What makes a house its owner's wherever he comes from.</summary>
public sealed class Owner : Topic
{
    string Address => Player.Session?.Address ?? "";

    [Request("ACCOUNT_BIND")]
    void Bind(ACCOUNT_BIND_Data d) => Send("SMS_VERIFY_RET", new SMS_VERIFY_RET_Data { ok = Try(d) });

    SmsVerifyRet Try(ACCOUNT_BIND_Data d)
    {
        var (phone, bound) = (PhoneCodes.NameOf(d.zone, d.phone), Server.Accounts.PhoneOf(Player.Uid));
        // The first answer was lost with the line.
        if (bound == phone) return SmsVerifyRet.OK;
        Demand(bound == null, "the house has a number");
        if (Server.Codes.Check(d.zone, d.phone, d.code, Address) == null) return SmsVerifyRet.WRONG;
        if (Server.Accounts.Named(phone) != null) return SmsVerifyRet.TAKEN;
        Server.Accounts.Bind(Player.Uid, phone);
        return SmsVerifyRet.OK;
    }

    [Request("ACCOUNT_UNBIND")]
    void Unbind() => Server.Accounts.Unbind(Player.Uid, Player.Session!.Machine);

    [Request("AAS_AUTH")]
    void Identify(AAS_AUTH_Data d) => Demand(Server.Identities.Prove(d.name, d.idNum, Player.Uid, Address), "no identity");
}
