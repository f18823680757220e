using System.Diagnostics;
using Lamplight.Bench;

// Prints how quick and how large the game is. Each part runs in a process of its own, without a screen.
if (args is [var part])
{
    Parts.All.First(p => p.Name == part).Run();
    return;
}
Console.WriteLine($"{Environment.ProcessorCount} cores, window of {Hall.Width} x {Hall.Height}\n");
foreach (var (name, driver, _) in Parts.All)
{
    var start = new ProcessStartInfo(Environment.ProcessPath!, name) { RedirectStandardOutput = true, RedirectStandardError = true };
    // Numbers of one graphics card say nothing about another.
    foreach (var (key, value) in new[] { ("SDL_VIDEO_DRIVER", driver), ("SDL_AUDIO_DRIVER", "dummy"), ("LIBGL_ALWAYS_SOFTWARE", "1") }) start.Environment[key] = value;
    using var process = Process.Start(start)!;
    var errors = process.StandardError.ReadToEndAsync();
    while (process.StandardOutput.ReadLine() is { } line)
        if (Row.IsOne(line)) Console.WriteLine(line[1..]);
    process.WaitForExit();
    if (process.ExitCode != 0) Console.WriteLine($"{name} failed: {await errors}");
}
