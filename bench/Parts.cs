namespace Lamplight.Bench;

static class Parts
{
    static readonly Goals small = new(540, 960, Frame: 4.2, Late: 7.5, Lamplight: 4.5, Memory: 380), wide = new(1920, 1080, Frame: 6.5, Late: 10, Lamplight: 8, Memory: 400);

    /// <summary>What is measured, and what the process is told for it. Without a name it is the game in both windows, drawn as for whoever plays on this machine.</summary>
    public static readonly (string Name, (string Key, string Value)[] Told, Action Run)[] All =
    [
        ("game", [], new Hall(small).Run),
        ("wide", [], new Hall(wide).Run),
        ("OpenGL", [("LIBGL_ALWAYS_SOFTWARE", "1")], new Hall(small).Run),
        ("months", [], Months.Run),
    ];
}

/// <summary>One line of the table, told to the process that prints it.</summary>
static class Row
{
    const char Mark = '\u001e';

    public static bool IsOne(string line) => line.StartsWith(Mark);
    public static void Say(string line) => Console.WriteLine(Mark + line);
    public static void Write(string what, string value, string goal = "") => Say($"{what,-52}{value,12}   {goal}");
    public static void Milliseconds(string what, double value, string goal = "") => Write(what, value < 0.1 ? $"{value:0.000} ms" : $"{value:0.0} ms", goal);
}
