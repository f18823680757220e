using System.Globalization;
using Lamplight.Game;

namespace Lamplight.Desktop;

/// <summary>What the program was started with.</summary>
sealed class Options
{
    public const string Text = """
        ./play                    plays
          --lived-in              begins with a house that is lived in, without the opening and its lessons
          --size 1280x720         size of the window
          --data DIR              keeps all files there
          --open PORT             plays, and lets friends in
          --server HOST:PORT      plays on another server
          --serve [HOST:]PORT     only runs the server; without a host for this machine alone, with 0.0.0.0 for everybody
          --picture FILE          saves a picture of the game and ends
          --after SECONDS         … after so long
          --developer             brings the tools for developers: ten taps in the settings just under the title, right and left by turns
        """;

    public string Data { get; private set; } = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Lamplight");
    public string? Server { get; private set; }
    public string? Serve { get; private set; }
    public string? Open { get; private set; }
    public string? Picture { get; private set; }
    public double After { get; private set; } = 8;
    public bool LivedIn { get; private set; }
    public bool Help { get; private set; }
    public bool Developer { get; private set; }
    public (int, int)? Size { get; private set; }

    public static Options Read(string[] args)
    {
        var options = new Options();
        var left = new Queue<string>(args);
        while (left.TryDequeue(out var name))
        {
            switch (name)
            {
                case "--help" or "-h": options.Help = true; break;
                case "--lived-in": options.LivedIn = true; break;
                case "--developer": options.Developer = true; break;
                case "--data": options.Data = Path.GetFullPath(Value()); break;
                case "--server": options.Server = Value() is var url && KnownServer.AddressOf(url) is { } server ? server : throw new ArgumentException($"{url} is no address such as 192.168.1.5:9100"); break;
                case "--serve": options.Serve = At("127.0.0.1"); break;
                case "--open": options.Open = At("0.0.0.0"); break;
                case "--picture": options.Picture = Path.GetFullPath(Value()); break;
                case "--after": options.After = double.Parse(Value(), CultureInfo.InvariantCulture); break;
                case "--size": options.Size = Value().Split('x') is [var w, var h] ? (int.Parse(w), int.Parse(h)) : throw new ArgumentException("a size looks like 540x960"); break;
                default: throw new ArgumentException($"{name} is unknown\n{Text}");
            }
            string At(string host) => Value() is var at && at.Contains(':') ? at : $"{host}:{at}";
            string Value() => left.TryDequeue(out var value) ? value : throw new ArgumentException($"{name} needs a value\n{Text}");
        }
        return options;
    }
}
