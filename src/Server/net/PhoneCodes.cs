using System.Security.Cryptography;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>
/// The codes that telephones were sent. They belong to the number, whichever connection asks or answers: nobody gets more tries by coming again.
/// There is no telephone here, so the code is written into the server's log.
/// </summary>
sealed class PhoneCodes(ServerCore server)
{
    const long Minute = 60_000, Lasts = 10 * Minute, Every = Minute;
    const int MostADay = 10, MostTries = 5, MostOfAddress = 20;

    sealed class Sent
    {
        public string code = "";
        public long at;
        public int tries;
    }

    readonly Dictionary<string, Sent> all = [];

    static string Of(int zone, string phone) => $"{zone} {phone}";

    public SmsSendRetEnum Send(int zone, string phone, string address)
    {
        if (phone.Length is < 5 or > 15 || !phone.All(char.IsAsciiDigit)) return SmsSendRetEnum.PHONE_INVALID;
        foreach (var old in all.Where(a => server.Now - a.Value.at >= Lasts).Select(a => a.Key).ToList()) all.Remove(old);
        var number = Of(zone, phone);
        // Who has guessed wrongly for too long waits until the code is over.
        if (all.TryGetValue(number, out var last) && (server.Now - last.at < Every || last.tries >= MostTries)) return SmsSendRetEnum.TOO_OFTEN;
        if (!server.Tally.Allows("codes for " + number, MostADay, Tally.Day) || !server.Tally.Allows("codes from " + address, MostOfAddress, Tally.Hour)) return SmsSendRetEnum.OVER_LIMIT;
        all[number] = new() { code = RandomNumberGenerator.GetInt32(1000000).ToString("D6"), at = server.Now, tries = last?.tries ?? 0 };
        server.Log($"code for {number}: {all[number].code}");
        return SmsSendRetEnum.SUCCESS;
    }

    /// <summary>The name of the account when the code is right. It works once.</summary>
    public string? Check(int zone, string phone, string code)
    {
        var number = Of(zone, phone);
        if (!all.TryGetValue(number, out var sent) || server.Now - sent.at >= Lasts || sent.tries++ >= MostTries || sent.code != code) return null;
        all.Remove(number);
        return "phone " + number;
    }
}
