using System.Diagnostics;
using Lamplight.Bench;

// Prints how quick and how large the game is. Each part runs in a process of its own, without a screen.
if (args is ["run", var part])
{
    Parts.All.First(p => p.Name == part).Run();
    return;
}
Console.WriteLine($"{Environment.ProcessorCount} cores");
foreach (var (name, told, _) in args.Length > 0 ? Parts.All.Where(p => args.Contains(p.Name)) : Parts.All.Take(2))
{
    var start = new ProcessStartInfo(Environment.ProcessPath!, ["run", name]) { RedirectStandardOutput = true, RedirectStandardError = true };
    foreach (var (key, value) in told.Append(("SDL_VIDEO_DRIVER", "offscreen")).Append(("SDL_AUDIO_DRIVER", "dummy"))) start.Environment[key] = value;
    using var process = Process.Start(start)!;
    var errors = process.StandardError.ReadToEndAsync();
    while (process.StandardOutput.ReadLine() is { } line)
        if (Row.IsOne(line)) Console.WriteLine(line[1..]);
    process.WaitForExit();
    if (process.ExitCode != 0) Console.WriteLine($"{name} failed: {await errors}");
}
