using System.Runtime.InteropServices;
using Lamplight.Server;

// Runs the server by itself: Lamplight.Server [data folder] [content folder] [host:port]
string Given(int at, string otherwise) => args.Length > at ? args[at] : otherwise;

using var server = GameServer.Start(Given(0, "data"), Given(1, "content"), Given(2, "127.0.0.1:9100"));
server.Logged += text => Console.WriteLine($"{DateTime.Now:HH:mm:ss} {text}");
Console.WriteLine($"open at {server.Address}, ends with Ctrl+C");

using var end = new ManualResetEventSlim();
void Stop(PosixSignalContext signal) { signal.Cancel = true; end.Set(); }
using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
end.Wait();
