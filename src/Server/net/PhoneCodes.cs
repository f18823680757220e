using System.Security.Cryptography;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>
/// The codes for telephones. Each belongs to a number and to the address that has asked for it, whichever connection answers:
/// nobody gets more tries by coming again, and no stranger spoils the owner's code.
/// There is no telephone here, so the code is written into the server's log.
/// </summary>
sealed class PhoneCodes(ServerCore server)
{
    const long Minute = 60_000, Lasts = 10 * Minute, Every = Minute;
    const int MostADay = 10, MostTries = 5, MostOfAddress = 20, MostOfNumber = 200;

    sealed class Sent
    {
        public string code = "";
        public long at;
        public int tries;
    }

    readonly Dictionary<(string Number, string Address), Sent> all = [];
    /// <summary>Those that have worked, and for which run of the game.</summary>
    readonly Dictionary<(string Number, string Code, string Run), long> used = [];

    /// <summary>Where the owners of numbers have played. However many strangers ask for a code, these get theirs.</summary>
    readonly HashSet<(string Name, string Address)> homes = [];

    public void Came(string name, string address) => homes.Add((name, address));

    static string Of(int zone, string phone) => $"{zone} {phone}";
    /// <summary>By which the accounts know it.</summary>
    public static string NameOf(int zone, string phone) => "phone " + Of(zone, phone);

    public SmsSendRetEnum Send(int zone, string phone, string address)
    {
        if (phone.Length is < 5 or > 15 || !phone.All(char.IsAsciiDigit)) return SmsSendRetEnum.PHONE_INVALID;
        foreach (var (old, sent) in all) if (server.Now - sent.at >= Lasts) all.Remove(old);
        foreach (var (old, at) in used) if (server.Now - at >= Lasts) used.Remove(old);
        var (number, place) = (Of(zone, phone), (Of(zone, phone), address));
        // Who has guessed wrongly for too long waits until the code is over.
        if (all.TryGetValue(place, out var last) && (server.Now - last.at < Every || last.tries >= MostTries)) return SmsSendRetEnum.TOO_OFTEN;
        // The address first: the numbers are made up by whoever asks.
        if (!server.Tally.Allows("codes from " + address, MostOfAddress, Tally.Hour) || !server.Tally.Allows($"codes for {number} from {address}", MostADay, Tally.Day)) return SmsSendRetEnum.OVER_LIMIT;
        // Thousands of addresses could guess long enough.
        if (!homes.Contains((NameOf(zone, phone), address)) && !server.Tally.Allows("codes for " + number, MostOfNumber, Tally.Day)) return SmsSendRetEnum.OVER_LIMIT;
        all[place] = new() { code = RandomNumberGenerator.GetInt32(1000000).ToString("D6"), at = server.Now, tries = last?.tries ?? 0 };
        server.Log($"code for {number}{(address == "" ? "" : " from " + address)}: {all[place].code}");
        return SmsSendRetEnum.SUCCESS;
    }

    /// <summary>The name of the account when the code is right. It works once, but for a run of the game that had not heard so before its line broke.</summary>
    public string? Check(int zone, string phone, string code, string address, string run = "")
    {
        var number = Of(zone, phone);
        if (used.TryGetValue((number, code, run), out long at) && server.Now - at < Lasts) return NameOf(zone, phone);
        if (!all.TryGetValue((number, address), out var sent) || server.Now - sent.at >= Lasts || sent.tries++ >= MostTries || sent.code != code) return null;
        all.Remove((number, address));
        if (run != "") used[(number, code, run)] = sent.at;
        return NameOf(zone, phone);
    }
}
