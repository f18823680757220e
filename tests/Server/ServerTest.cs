using Lamplight.Server;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Server;

/// <summary>A server in memory whose time stands still until a test moves it.</summary>
public abstract class ServerTest : IDisposable
{
    protected const long Noon = 1_767_268_800_000;

    protected List<string> Log { get; } = [];
    protected ServerCore Core { get; }

    protected ServerTest(string? file = null, bool empty = true)
    {
        Core = new ServerCore(Folders.Content, file, Noon, empty: empty) { Zone = TimeZoneInfo.Utc };
        Core.Logged += Log.Add;
    }

    protected Player Account(RawClient of) => Core.Find((string)of.Last("LOGIN_DONE")!["uid"]!)!;

    public void Dispose() { Core.Dispose(); GC.SuppressFinalize(this); }
}
