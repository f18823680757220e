using System.Globalization;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>For operators who have to know how old their players are. Of an identity number only the birthday is kept.</summary>
sealed class Identities(ServerCore server)
{
    const int Adult = 18, Opens = 20, NumberLength = 18, Most = 10_000;
    const long Every = 60_000;

    /// <summary>Who was asked, and where: a stranger can't say anything about him.</summary>
    readonly Dictionary<string, string> asked = [];
    long looked;

    HttpHotUpdateData.Data? Said => server.Patches.For("") is { identity: 1 } said ? said : null;

    /// <summary>Why he can't play now; null when he can.</summary>
    public LoginFailEnum? Refuses(string uid, string address) => Said is { } said ? Refuses(uid, address, said) : null;

    LoginFailEnum? Refuses(string uid, string address, HttpHotUpdateData.Data said)
    {
        var born = server.Accounts.BirthdayOf(uid);
        if (born != null && IsOpenFor(born.Value, said)) return null;
        if (asked.Count >= Most) asked.Clear();
        asked[uid] = address;
        return born == null ? LoginFailEnum.NO_IDENTITY : LoginFailEnum.MINOR_HOURS;
    }

    bool IsOpenFor(int birthday, HttpHotUpdateData.Data said)
    {
        var now = server.Time;
        if (int.Parse(now.ToString("yyyyMMdd", CultureInfo.InvariantCulture)) - birthday >= Adult * 10_000) return true;
        return now.Hour == Opens && (now.DayOfWeek is DayOfWeek.Friday or DayOfWeek.Saturday or DayOfWeek.Sunday || said.holidays.Contains(now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture)));
    }

    /// <summary>Whose hour is over goes home.</summary>
    public void Tick()
    {
        if (server.Now - looked < Every) return;
        looked = server.Now;
        if (Said is not { } said) return;
        foreach (var session in server.Playing)
            if (Refuses(session.Player!.Uid, session.Address, said) is { } why) session.End(why == LoginFailEnum.MINOR_HOURS ? CloseCode.Minor : CloseCode.Identity, "");
    }

    /// <summary>False for what is no identity.</summary>
    public bool Prove(string name, string number, string uid, string address)
    {
        if (name.Trim() == "" || BirthdayIn(number) is not { } birthday) return false;
        if (asked.TryGetValue(uid, out var from) && from == address) server.Accounts.SetBirthday(uid, birthday);
        return true;
    }

    /// <summary>An identity number is 17 digits, the birthday among them, and one that proves them.</summary>
    static int? BirthdayIn(string number)
    {
        if (number.Length != NumberLength || !number[..17].All(char.IsAsciiDigit)) return null;
        int sum = 0;
        for (int i = 0; i < 17; i++) sum += (number[i] - '0') * ((1 << (17 - i)) % 11);
        var day = number[6..14];
        return "10X98765432"[sum % 11] == char.ToUpperInvariant(number[17]) && DateTime.TryParseExact(day, "yyyyMMdd", CultureInfo.InvariantCulture, DateTimeStyles.None, out _) ? int.Parse(day) : null;
    }
}
