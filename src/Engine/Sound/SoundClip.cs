using System.Runtime.InteropServices;
using Lamplight.Engine.Synth;

namespace Lamplight.Engine;

/// <summary>A rendered sound: 16 bits, left and right by turns.</summary>
public sealed class SoundClip(short[] samples)
{
    const int Mark = 0x4C4D5031;

    public short[] Samples => samples;
    public int Length => samples.Length / 2;
    public float Seconds => Length / (float)Clip.Rate;

    public static SoundClip Of(Clip clip)
    {
        var samples = new short[clip.Length * 2];
        for (int i = 0; i < clip.Length; i++)
        {
            samples[2 * i] = (short)MathF.Round(clip.Left[i] * 32767);
            samples[2 * i + 1] = (short)MathF.Round(clip.Right[i] * 32767);
        }
        return new(samples);
    }

    /// <summary>All turns of a sound in one file; null when it is not there or broken.</summary>
    public static SoundClip[]? Read(string file)
    {
        if (!File.Exists(file)) return null;
        try
        {
            using var reader = new BinaryReader(File.OpenRead(file));
            if (reader.ReadInt32() != Mark) return null;
            var clips = new SoundClip[reader.ReadInt32()];
            for (int i = 0; i < clips.Length; i++)
            {
                var samples = new short[reader.ReadInt32()];
                reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(samples.AsSpan()));
                clips[i] = new(samples);
            }
            return reader.BaseStream.Position == reader.BaseStream.Length && clips.Length > 0 ? clips : null;
        }
        catch (Exception e) when (e is IOException or OverflowException or OutOfMemoryException) { return null; }
    }

    public static void Write(string file, SoundClip[] clips)
    {
        using var memory = new MemoryStream();
        using var writer = new BinaryWriter(memory);
        writer.Write(Mark);
        writer.Write(clips.Length);
        foreach (var clip in clips)
        {
            writer.Write(clip.Samples.Length);
            writer.Write(MemoryMarshal.AsBytes(clip.Samples.AsSpan()));
        }
        SafeFile.Write(file, memory.ToArray());
    }
}
