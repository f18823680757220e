namespace Lamplight.Desktop;

/// <summary>What the program was started with.</summary>
sealed class Options
{
    public const string Help = """
        ./play                    plays
          --new                   begins, as a new player does, with an empty house
          --size 540x960          size of the window
          --data DIR              keeps all files there
          --server ws://HOST:PORT plays on another server
          --serve HOST:PORT       only runs the server; without a host for this machine alone
          --picture FILE          saves a picture of the game and ends
          --after SECONDS         … after so long
        """;

    public string Data { get; private set; } = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Lamplight");
    public string? Server { get; private set; }
    public string? Serve { get; private set; }
    public string? Picture { get; private set; }
    public double After { get; private set; } = 8;
    public bool New { get; private set; }
    public (int, int)? Size { get; private set; }

    public static Options Read(string[] args)
    {
        var options = new Options();
        for (int i = 0; i < args.Length; i += 2)
        {
            if (args[i] == "--new") { options.New = true; i--; continue; }
            var value = i + 1 < args.Length ? args[i + 1] : throw new ArgumentException(args[i] is "--help" or "-h" ? Help : $"{args[i]} needs a value\n{Help}");
            switch (args[i])
            {
                case "--data": options.Data = Path.GetFullPath(value); break;
                case "--server": options.Server = value; break;
                case "--serve": options.Serve = value.Contains(':') ? value : "127.0.0.1:" + value; break;
                case "--picture": options.Picture = Path.GetFullPath(value); break;
                case "--after": options.After = double.Parse(value); break;
                case "--size": options.Size = value.Split('x') is [var w, var h] ? (int.Parse(w), int.Parse(h)) : throw new ArgumentException($"{value} is no size"); break;
                default: throw new ArgumentException($"{args[i]} is unknown\n{Help}");
            }
        }
        return options;
    }
}
