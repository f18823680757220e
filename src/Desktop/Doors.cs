using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Lamplight.Desktop;

static class Doors
{
    /// <summary>What friends may write to come to a place: where it is open to all, each address that this computer has for others.</summary>
    public static string Of(Socket place) => Of((IPEndPoint)place.LocalEndPoint!);

    public static string Of(IPEndPoint at)
    {
        if (!at.Address.Equals(IPAddress.Any) && !at.Address.Equals(IPAddress.IPv6Any)) return at.ToString();
        var own = from card in NetworkInterface.GetAllNetworkInterfaces()
                  where card.OperationalStatus == OperationalStatus.Up
                  from address in card.GetIPProperties().UnicastAddresses
                  where address.Address.AddressFamily == AddressFamily.InterNetwork
                  where !IPAddress.IsLoopback(address.Address)
                  select $"{address.Address}:{at.Port}";
        return string.Join(", ", own.DefaultIfEmpty($"localhost:{at.Port}"));
    }
}
