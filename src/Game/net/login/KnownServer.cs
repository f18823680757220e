using System.Net;
using System.Net.NetworkInformation;
using System.Text.Json;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// The servers on which this player has been, the last one first. Each has a number of its own, for its address may change:
/// what this computer remembers, the keys above all, is kept for the server and not for an address.
/// The names of the fields stand in the players' settings.
/// </summary>
public sealed class KnownServer
{
    const string All = "servers", Home = "home";

    /// <summary>Its number, its last address, and what stands before all that is kept for it; at home mostly nothing.</summary>
    public string Number = "", Address = "", Place = "";
    /// <summary>Other addresses by which it has been reached, and where it had not gone away when it was found at a new one.</summary>
    public List<string> Others = [];

    public List<LocalAccount> Houses => LocalAccounts.Of(Place);

    public static List<KnownServer> Read()
    {
        try { return Json.Read<List<KnownServer>>(App.Current.Settings.Get(All, "[]")); }
        catch (JsonException) { return []; }
    }

    /// <summary>At once: without it nobody finds the keys.</summary>
    static void Write(IEnumerable<KnownServer> all)
    {
        App.Current.Settings.Set(All, Json.Write(all.ToList()));
        App.Current.Settings.Save();
    }

    public bool IsAt(string address) => Address == address || Others.Contains(address);

    /// <summary>The address is one of this computer, such as its own server tells the player for his friends.</summary>
    public static bool IsHere(string address) => new Uri(address) is var uri && (uri.IsLoopback || IPAddress.TryParse(uri.DnsSafeHost, out var ip)
        && NetworkInterface.GetAllNetworkInterfaces().Any(card => card.GetIPProperties().UnicastAddresses.Any(own => own.Address.Equals(ip))));

    /// <summary>Where all is kept for an address until its server has said who it is.</summary>
    public static string PlaceOf(string address) => Read().Find(s => s.IsAt(address))?.Place ?? NameOf(address) + "/";

    static string NameOf(string address) => $"at-{string.Concat(address.ToLowerInvariant().Split("://")[^1].Select(c => char.IsAsciiLetterOrDigit(c) || c is '.' or '-' ? c : '_'))}";

    /// <summary>One that nobody here has been to, with a place for its keys.</summary>
    public static KnownServer New(string address, string number)
    {
        var place = NameOf(address);
        // Another server was there before.
        if (Read().Exists(s => s.Place == place + "/")) place += "-" + LocalAccounts.NewKey()[..8];
        return new() { Number = number, Address = address, Place = place + "/" };
    }

    /// <summary>The player is there now.</summary>
    public void Enter(string address)
    {
        if (Address != "" && !Others.Contains(Address)) Others.Add(Address);
        Others.Remove(Address = address);
        Write([this, .. Read().Where(s => s.Place != Place)]);
        GameManager.Instance.Place = Place;
    }

    /// <summary>Where all is kept for the player's own server, unless its accounts are others than last time.</summary>
    public static string HomePlace { get => App.Current.Settings.Get(Home); private set => App.Current.Settings.Set(Home, value); }

    /// <summary>The player's own server is up. Its accounts may have come from elsewhere, or he has been there by an address: his keys go by its number here, too.</summary>
    /// <returns>Whether other houses are his than he has seen until now.</returns>
    public static bool EnterHome(string number)
    {
        var all = Read();
        var home = all.Where(s => s.Number == number).MaxBy(s => (s.Houses.Count > 0, s.Place == HomePlace));
        if (home == null) Write([.. all, home = all.Exists(s => s.Place == "") ? New("", number) : new() { Number = number }]);
        if (home.Place == HomePlace) return false;
        GameManager.Instance.Place = HomePlace = home.Place;
        return true;
    }

    /// <summary>As the player reads and writes an address.</summary>
    public static string Plain(string address) => address.Replace("ws://", "");

    /// <summary>As the player writes it: "192.168.1.5:9100" will do. Null when it is none.</summary>
    public static string? AddressOf(string text)
    {
        text = text.Trim().TrimEnd('/');
        if (!text.Contains("://")) text = "ws://" + text;
        if (text.StartsWith("http", StringComparison.OrdinalIgnoreCase)) text = "ws" + text[4..];
        return Uri.TryCreate(text, UriKind.Absolute, out var uri) && uri is { Scheme: "ws" or "wss", Host: not "", Query: "", Fragment: "" } ? text : null;
    }
}
