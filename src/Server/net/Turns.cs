using System.Diagnostics;

namespace Lamplight.Server;

/// <summary>
/// What waits for the server's thread. First comes the address that has taken least of its time lately, so that who asks for much
/// keeps only himself waiting.
/// </summary>
sealed class Turns
{
    const int MostKnown = 1000;

    readonly Dictionary<string, Queue<Action>> waiting = [];
    readonly PriorityQueue<string, long> row = new();
    /// <summary>The time that those who have just had their turn are ahead of the others.</summary>
    readonly Dictionary<string, long> spent = [];
    long present;
    bool closed;

    public bool IsOver { get { lock (row) return closed && row.Count == 0; } }
    public bool IsClosed { get { lock (row) return closed; } }

    public void Add(string address, Action action)
    {
        lock (row)
        {
            if (closed) throw new InvalidOperationException("the server ends");
            if (!waiting.TryGetValue(address, out var own))
            {
                waiting[address] = own = [];
                Join(address);
            }
            own.Enqueue(action);
            Monitor.Pulse(row);
        }
    }

    void Join(string address) => row.Enqueue(address, Math.Max(present, spent.GetValueOrDefault(address)));

    /// <summary>Until there is something to do.</summary>
    public void Wait(TimeSpan patience) { lock (row) if (row.Count == 0 && !closed) Monitor.Wait(row, patience); }

    /// <summary>Does the next thing, if there is one.</summary>
    public void Next()
    {
        string? address;
        Action action;
        lock (row)
        {
            if (!row.TryDequeue(out address, out long turn)) return;
            present = turn;
            action = waiting[address].Dequeue();
        }
        long began = Stopwatch.GetTimestamp();
        action();
        lock (row)
        {
            if (spent.Count >= MostKnown) foreach (var (old, until) in spent) if (until <= present) spent.Remove(old);
            spent[address] = present + Stopwatch.GetTimestamp() - began;
            if (waiting[address].Count > 0) Join(address);
            else waiting.Remove(address);
        }
    }

    /// <summary>What waits is still done.</summary>
    public void Close()
    {
        lock (row)
        {
            closed = true;
            Monitor.Pulse(row);
        }
    }
}
