using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>One colour in three steps: shade, face and light.</summary>
public sealed record Tone(SKColor Dark, SKColor Base, SKColor Light)
{
    internal static Tone Of(string dark, string face, string light) => new(SKColor.Parse(dark), SKColor.Parse(face), SKColor.Parse(light));
}

/// <summary>All colours of the panels. Each has a meaning: honey acts, leaf is good, coral calls, brick is danger, sand is off.</summary>
public static class Pal
{
    public static readonly Tone
        Cocoa = Tone.Of("443327", "5B4636", "78634E"),
        Cream = Tone.Of("F3E3C6", "FFF6E5", "FFFCF5"),
        Sand = Tone.Of("DCC49C", "F3E3C6", "FAF0DD"),
        Honey = Tone.Of("DFA246", "F6C667", "FCDF9F"),
        Coral = Tone.Of("D86F51", "F28B6C", "F9B9A3"),
        Rose = Tone.Of("CF8585", "E9A6A6", "F6D3D0"),
        Leaf = Tone.Of("6A9F5A", "8CBF7A", "BDDDB0"),
        Mint = Tone.Of("95C4A4", "BFE0C8", "E0F1E4"),
        Sky = Tone.Of("6CAEC5", "9CCFE0", "CDE8F0"),
        Dusk = Tone.Of("526389", "6D7FA8", "A6B3CF"),
        Plum = Tone.Of("6E5090", "8C6BAE", "C3ADDA"),
        Brick = Tone.Of("A85842", "C9735B", "E5A896");

    /// <summary>Outlines and running text.</summary>
    public static readonly SKColor Ink = Cocoa.Base;
    /// <summary>Notes and limits.</summary>
    public static readonly SKColor Muted = Cocoa.Light;
    /// <summary>Words and numbers that please. Leaf itself would be too pale for them.</summary>
    public static readonly SKColor Good = SKColor.Parse("567B49");
    /// <summary>Lies over all that is behind a window: dusk, not black, so that the house stays warm.</summary>
    public static readonly SKColor Veil = SKColor.Parse("7C4F3038");
    /// <summary>The same under something rare, so that no word behind it can be read.</summary>
    public static readonly SKColor Night = SKColor.Parse("D8543527");

    /// <summary>As the tables have it: red, green, blue, alpha.</summary>
    public static SKColor Of(uint colour) => new((byte)(colour >> 24), (byte)(colour >> 16), (byte)(colour >> 8), (byte)colour);

    public static SKColor Mix(SKColor a, SKColor b, float part)
    {
        byte Between(byte from, byte to) => (byte)MathF.Round(from + (to - from) * part);
        return new(Between(a.Red, b.Red), Between(a.Green, b.Green), Between(a.Blue, b.Blue), Between(a.Alpha, b.Alpha));
    }
}
