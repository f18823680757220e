using System.Diagnostics;

namespace Lamplight.Server;

/// <summary>
/// What waits for the server's thread, in the order in which it came. Only who has lately taken more than a tenth of its time
/// stands further back, so that he keeps nobody but himself waiting.
/// </summary>
sealed class Turns
{
    const int MostKnown = 1000, Fair = 10;
    static readonly long Longest = Stopwatch.Frequency;

    readonly Dictionary<string, Queue<Action>> waiting = [];
    readonly PriorityQueue<string, long> row = new();
    /// <summary>When an address that has had its turn may have the next like everybody else.</summary>
    readonly Dictionary<string, long> due = [];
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

    void Join(string address) => row.Enqueue(address, Math.Max(Stopwatch.GetTimestamp(), due.GetValueOrDefault(address)));

    /// <summary>Until there is something to do, and so many milliseconds at most.</summary>
    public void Wait(int most) { lock (row) if (most > 0 && row.Count == 0 && !closed) Monitor.Wait(row, most); }

    /// <summary>Does the next thing, if there is one.</summary>
    /// <returns>Whether another one is due. For the others nobody has to wait.</returns>
    public bool Next()
    {
        string? address;
        Action action;
        lock (row)
        {
            if (!row.TryDequeue(out address, out _)) return false;
            action = waiting[address].Dequeue();
        }
        long began = Stopwatch.GetTimestamp();
        action();
        long now = Stopwatch.GetTimestamp();
        lock (row)
        {
            if (due.Count >= MostKnown) foreach (var (old, until) in due) if (until <= now) due.Remove(old);
            due[address] = Math.Min(now + Longest, Math.Max(began, due.GetValueOrDefault(address)) + Fair * (now - began));
            if (waiting[address].Count > 0) Join(address);
            else waiting.Remove(address);
            return row.TryPeek(out _, out long next) && next <= Stopwatch.GetTimestamp();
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
