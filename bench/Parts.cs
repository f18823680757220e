namespace Lamplight.Bench;

static class Parts
{
    /// <summary>What is measured, and the kind of window for it: "offscreen" draws with OpenGL, "dummy" without.</summary>
    public static readonly (string Name, string Driver, Action Run)[] All =
    [
        ("OpenGL", "offscreen", () => new Hall("software OpenGL").Run()),
        ("raster", "dummy", () => new Hall("no OpenGL", rules: true).Run()),
    ];
}

/// <summary>One line of the table, told to the process that prints it.</summary>
static class Row
{
    const char Mark = '\u001e';

    public static bool IsOne(string line) => line.StartsWith(Mark);
    public static void Write(string what, string value, string goal = "") => Console.WriteLine($"{Mark}{what,-52}{value,12}   {goal}");
    public static void Milliseconds(string what, double value, string goal = "") => Write(what, value < 0.1 ? $"{value:0.000} ms" : $"{value:0.0} ms", goal);
}
