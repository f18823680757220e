using System.Net;
using Microsoft.AspNetCore.Connections;

namespace Lamplight.Server;

/// <summary>
/// Connections that have not become a line yet. The system allows so many files and no more, so when too many say nothing, the oldest make room;
/// first those of the address that has most.
/// </summary>
sealed class Newcomers
{
    const int Most = 1000, MostOfAddress = 200;

    readonly LinkedList<ConnectionContext> all = [];
    readonly Dictionary<string, LinkedListNode<ConnectionContext>> places = [];
    readonly Dictionary<IPAddress, int> counts = [];

    public async Task Watch(ConnectionContext connection, ConnectionDelegate next)
    {
        Add(connection);
        try { await next(connection); }
        finally { Remove(connection.ConnectionId); }
    }

    static IPAddress AddressOf(ConnectionContext connection) => (connection.RemoteEndPoint as IPEndPoint)?.Address ?? IPAddress.None;

    void Add(ConnectionContext connection)
    {
        ConnectionContext? last = null;
        lock (all)
        {
            var address = AddressOf(connection);
            // A proxy on this machine stands for everybody, and comes only with those who have spoken.
            if (counts.GetValueOrDefault(address) >= MostOfAddress && !IPAddress.IsLoopback(address)) last = all.First(c => AddressOf(c).Equals(address));
            else if (all.Count >= Most) last = all.First!.Value;
            if (last != null) Forget(last.ConnectionId);
            places[connection.ConnectionId] = all.AddLast(connection);
            counts[address] = counts.GetValueOrDefault(address) + 1;
        }
        last?.Abort();
    }

    /// <summary>It has become a line, or is over.</summary>
    public void Remove(string id) { lock (all) Forget(id); }

    void Forget(string id)
    {
        if (!places.Remove(id, out var place)) return;
        all.Remove(place);
        var address = AddressOf(place.Value);
        if (--counts[address] == 0) counts.Remove(address);
    }
}
