using Lamplight.Engine;

[assembly: AssemblyFixture(typeof(Lamplight.Tests.Engine.Folders.Broom))]

namespace Lamplight.Tests.Engine;

/// <summary>A game without window, sound and contents of its own, stepped by hand.</summary>
public abstract class EngineTest : IDisposable
{
    protected App App { get; } = new(new AppOptions(Folders.Content, Folders.Fresh()));
    protected Fingers Fingers => field ??= new(App);

    /// <summary>Steps frames of a sixtieth of a second.</summary>
    protected void Run(float seconds) { for (int i = 0; i < MathF.Round(seconds * 60); i++) App.Step(1 / 60f); }

    public void Dispose() { App.Dispose(); GC.SuppressFinalize(this); }
}

public static class Folders
{
    /// <summary>The folder of the solution.</summary>
    public static string Top { get; } = Above(AppContext.BaseDirectory);
    public static string Content => Path.Combine(Top, "content");
    public static string Artifacts => Directory.CreateDirectory(Path.Combine(Top, "artifacts")).FullName;

    static readonly string all = Directory.CreateTempSubdirectory("lamplight-").FullName;
    static int made;

    /// <summary>An empty folder for one test; all of them go when the tests end.</summary>
    public static string Fresh() => Directory.CreateDirectory(Path.Combine(all, $"{Interlocked.Increment(ref made)}")).FullName;

    /// <summary>Sweeps while the tests still run: a process that takes longer than ten seconds to end counts as failed.</summary>
    public sealed class Broom : IDisposable { public void Dispose() => Directory.Delete(all, true); }

    static string Above(string folder) => File.Exists(Path.Combine(folder, "Lamplight.slnx")) ? folder : Above(Path.GetDirectoryName(folder.TrimEnd('/', '\\'))!);
}
