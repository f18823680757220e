using System.Collections.Concurrent;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

/// <summary>
/// Somebody else at his own computer, on the server of the first player. Only one of both moves at a time.
/// <code>using var other = new Meanwhile(player.Server); other.Does(she => she.Tap("好友"));</code>
/// </summary>
public sealed class Meanwhile : IDisposable
{
    readonly BlockingCollection<Action> work = [];
    readonly Thread thread;
    Player? who;

    public Meanwhile(ServerCore server)
    {
        thread = new(() => { foreach (var next in work.GetConsumingEnumerable()) next(); }) { IsBackground = true };
        thread.Start();
        Run(() => who = new Player(at: server));
    }

    public void Does(Action<Player> what) => Run(() => what(who!));

    public T Tells<T>(Func<T> what)
    {
        T told = default!;
        Run(() => told = what());
        return told;
    }

    void Run(Action what)
    {
        Exception? failed = null;
        using var done = new ManualResetEventSlim();
        work.Add(() =>
        {
            try { what(); }
            catch (Exception e) { failed = e; }
            done.Set();
        });
        done.Wait();
        if (failed != null) throw new InvalidOperationException($"the other player: {failed}", failed);
    }

    public void Dispose()
    {
        Run(() => who?.Dispose());
        work.CompleteAdding();
        thread.Join();
    }
}
