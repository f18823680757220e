using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Tests.Engine;

public sealed class FigureTests : EngineTest
{
    public static IEnumerable<TheoryDataRow<string>> Names() =>
        Directory.GetFiles(Path.Combine(Folders.Content, "art", "figures"), "*.json").Order().Select(f => new TheoryDataRow<string>(Path.GetFileNameWithoutExtension(f)));

    /// <summary>Draws every figure in all its animations, dressed by turns, to artifacts/figures.</summary>
    [Theory, MemberData(nameof(Names))]
    public void Every_figure_moves(string name)
    {
        var data = App.Figures.Get(name)!;
        string[] people = [.. data.Skins.Where(s => s.Length == 4 && s[0] == 'L' || s.StartsWith("job/") || s.StartsWith("NPC")).DefaultIfEmpty("default")];
        const int Side = 160, Moments = 8;
        int row = 0;
        Artifact.Save("figures/" + name, Side * Moments, Side * data.Animations.Count, canvas =>
        {
            canvas.Clear(SKColor.Parse("F3E3C6"));
            foreach (var move in data.Animations.Values)
            {
                var player = new FigurePlayer(data, people[row % people.Length]);
                player.Play(0, move.Name);
                player.Advance(1);
                player.Current(0)!.Time = 0;
                for (int i = 0; i < Moments; i++)
                {
                    canvas.Save();
                    canvas.Translate((i + 0.5f) * Side, row * Side + Side * 0.94f);
                    canvas.Scale(Side * 0.9f / data.Height);
                    player.Draw(canvas);
                    canvas.Restore();
                    player.Advance(move.Length / Moments);
                }
                row++;
            }
        });
    }
}
