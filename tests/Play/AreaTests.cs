using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Play;

public sealed class AreaTests : EngineTest
{
    public static IEnumerable<TheoryDataRow<EnumArea>> Areas() =>
        Directory.GetFiles(Path.Combine(Folders.Content, "Json", "scenes")).Order().Select(f => new TheoryDataRow<EnumArea>(Enum.Parse<EnumArea>(Path.GetFileNameWithoutExtension(f))));

    /// <summary>Draws every area whole to artifacts/areas, to be looked at.</summary>
    [Theory, MemberData(nameof(Areas))]
    public void Every_area_is_built_from_its_description(EnumArea area)
    {
        int errors = 0;
        ConfigManager.Init(Folders.Content);
        App.Logged += e => errors += e.Kind == LogKind.Info ? 0 : 1;
        var scene = new AreaScene(area);
        App.World.Add(scene);
        int width = (int)((scene.File.right - scene.File.left) * World.Unit);
        App.World.Camera.Position = new((scene.File.left + scene.File.right) / 2, 0);
        App.Step(0);
        Artifact.Save($"areas/{area}", width, (int)View.Height, canvas => App.World.Draw(canvas, App.World.Camera, new(0, 0, width, View.Height)));
        Assert.Equal(0, errors);
    }
}
