namespace Lamplight.Engine;

/// <summary>
/// All cores at one picture. They have threads of their own, woken together: those of the runtime wake each other one by one,
/// which takes longer than the painting.
/// </summary>
sealed class Painters : IDisposable
{
    /// <summary>Some of the work, in parts that anybody takes as they come.</summary>
    public sealed class Step(int parts, Action<int> paint)
    {
        int next = -1, done;

        public Exception? Fault { get; private set; }

        /// <summary>Returns when all parts are done, also those that others have taken.</summary>
        public void Work()
        {
            for (int i; (i = Interlocked.Increment(ref next)) < parts;)
            {
                try { paint(i); }
                catch (Exception e) { Fault = e; }
                Interlocked.Increment(ref done);
            }
            var wait = new SpinWait();
            while (Volatile.Read(ref done) < parts) wait.SpinOnce(sleep1Threshold: -1);
        }
    }

    readonly SemaphoreSlim begin = new(0);
    readonly int helpers = Environment.ProcessorCount - 1;
    volatile Step[] steps = [];
    volatile bool closed;

    public Painters()
    {
        for (int i = 0; i < helpers; i++) new Thread(Help) { IsBackground = true, Name = "painter" }.Start();
    }

    /// <summary>Takes one step after the other. Nobody waits for a helper that wakes when all is done.</summary>
    public void Paint(params Step[] steps)
    {
        this.steps = steps;
        if (helpers > 0) begin.Release(helpers);
        foreach (var step in steps) step.Work();
        if (Array.Find(steps, static s => s.Fault != null) is { } failed) throw new InvalidOperationException("the window cannot be painted", failed.Fault);
    }

    void Help()
    {
        while (true)
        {
            begin.Wait();
            if (closed) return;
            foreach (var step in steps) step.Work();
        }
    }

    public void Dispose()
    {
        closed = true;
        if (helpers > 0) begin.Release(helpers);
    }
}
