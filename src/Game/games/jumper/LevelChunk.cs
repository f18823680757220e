using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>A piece of the tower, drawn with signs in a text: 20 lines from above, of 12 signs each.</summary>
public sealed class LevelChunk
{
    public const int WIDTH = 12, HEIGHT = 20;

    static readonly (string File, float Weight)[] kinds =
    [
        ("01-balconies", 3), ("02-winding-stairs", 3), ("03-bookshelves", 3), ("04-clothes-line", 2), ("05-two-towers", 2), ("06-steam", 2),
        ("07-pendulum", 1.5f), ("08-half-a-beat", 1.5f), ("09-broken-ladder", 1), ("10-attic-hatch", 1), ("11-high-windows", 1), ("12-clockwork", 0.7f),
    ];

    readonly char[,] signs = new char[HEIGHT, WIDTH];

    /// <summary>What stands in a column at a height above the foot of the piece: 'a' to 'c', or anything for nothing.</summary>
    public char this[int column, int height] => signs[HEIGHT - 1 - height, column];

    public LevelChunk(string text)
    {
        foreach (var (row, line) in text.ReplaceLineEndings("\n").Split('\n').Take(HEIGHT).Index())
            foreach (var (column, sign) in line.Split(' ').Take(WIDTH).Index())
                if (sign != "") signs[row, column] = char.ToLowerInvariant(sign[0]);
    }

    public static LevelChunk[] LoadAll() =>
        [.. kinds.Select(k => new LevelChunk(File.ReadAllText(Path.Combine(App.Current.Options.Content, "texts", "games", "jump", k.File + ".txt"))))];

    /// <summary>Which piece comes next, the heavier the more often.</summary>
    public static int GetWeightAdjustedIndex(Random random)
    {
        float left = random.NextSingle() * kinds.Sum(k => k.Weight);
        int index = Array.FindIndex(kinds, k => (left -= k.Weight) <= 0);
        return index < 0 ? kinds.Length - 1 : index;
    }
}
