using System.Diagnostics.CodeAnalysis;

namespace Lamplight.Server;

/// <summary>What waits for the server's thread. Each address has its turn after the other, so that who asks for much keeps only himself waiting.</summary>
sealed class Turns
{
    readonly Dictionary<string, Queue<Action>> waiting = [];
    readonly Queue<string> row = [];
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
                row.Enqueue(address);
            }
            own.Enqueue(action);
            Monitor.Pulse(row);
        }
    }

    public bool TryTake(TimeSpan patience, [MaybeNullWhen(false)] out Action action)
    {
        lock (row)
        {
            if (row.Count == 0 && !closed) Monitor.Wait(row, patience);
            action = null;
            if (!row.TryDequeue(out var address)) return false;
            var own = waiting[address];
            action = own.Dequeue();
            if (own.Count > 0) row.Enqueue(address);
            else waiting.Remove(address);
            return true;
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
