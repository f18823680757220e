namespace Lamplight.Engine.Synth;

static class Gain
{
    public static double Linear(double decibels) => Math.Pow(10, decibels / 20);
}

static class Pitch
{
    static readonly string[] names = ["C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"];
    public static double Hertz(double key) => 440 * Math.Pow(2, (key - 69) / 12);
    public static string Name(int key) => names[key % 12] + (key / 12 - 1);

    /// <summary>A note name such as C4, F#3 or Bb5, or a number of hertz such as 320.</summary>
    public static double Parse(string text)
    {
        if (char.IsDigit(text[0])) return 69 + 12 * Math.Log2(double.Parse(text) / 440);
        int key = Array.IndexOf(names, text[..1]), i = 1;
        while (text[i] is '#' or 'b') key += text[i++] == '#' ? 1 : -1;
        return key + 12 * (int.Parse(text[i..]) + 1);
    }
}
