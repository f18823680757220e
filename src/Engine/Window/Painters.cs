namespace Lamplight.Engine;

/// <summary>
/// All cores at one picture. They have threads of their own, woken together: those of the runtime wake each other one by one,
/// which takes longer than the painting.
/// </summary>
sealed class Painters : IDisposable
{
    readonly SemaphoreSlim begin = new(0);
    readonly ManualResetEventSlim ended = new();
    readonly int helpers = Environment.ProcessorCount - 1;
    Action<int> paint = _ => { };
    Exception? fault;
    int parts, next, busy;
    volatile bool closed;

    public Painters()
    {
        for (int i = 0; i < helpers; i++) new Thread(Help) { IsBackground = true, Name = "painter" }.Start();
    }

    /// <summary>Paints the parts from 0 on, and returns when the last is done.</summary>
    public void Paint(int parts, Action<int> paint)
    {
        (this.parts, this.paint, next, busy, fault) = (parts, paint, -1, helpers, null);
        ended.Reset();
        if (helpers > 0) begin.Release(helpers);
        Work();
        if (helpers > 0) ended.Wait();
        if (fault != null) throw new InvalidOperationException("the window cannot be painted", fault);
    }

    void Work()
    {
        try { for (int i; (i = Interlocked.Increment(ref next)) < parts;) paint(i); }
        catch (Exception e) { fault = e; }
    }

    void Help()
    {
        while (true)
        {
            begin.Wait();
            if (closed) return;
            Work();
            if (Interlocked.Decrement(ref busy) == 0) ended.Set();
        }
    }

    public void Dispose()
    {
        closed = true;
        if (helpers > 0) begin.Release(helpers);
    }
}
