using System.Runtime.InteropServices;
using System.Security.Cryptography;
using Lamplight.Engine.Synth;

namespace Lamplight.Engine;

/// <summary>A rendered sound of 16 bits.</summary>
public sealed class SoundClip
{
    /// <summary>Frames that stand around the sound, taken from its other end, so that whoever reads between two frames needs no edges.</summary>
    internal const int Before = 1, After = 2;
    const int Mark = 0x324D504C;

    readonly Lazy<short[]> samples;

    SoundClip(short[] samples) : this(samples.Length / 2 - Before - After, new Lazy<short[]>(samples)) { }
    SoundClip(int frames, Lazy<short[]> samples) => (Frames, this.samples) = (frames, samples);

    public int Frames { get; }
    public float Seconds => Frames / (float)Clip.Rate;

    /// <summary>Left and right by turns, with the frames around them.</summary>
    internal short[] Samples => samples.Value;

    public static SoundClip Of(Clip clip) => new(Pack(clip));

    /// <summary>A sound whose length is known and which is rendered when somebody listens.</summary>
    internal static SoundClip Later(int frames, Func<Clip> render) => new(frames, new(() => Pack(render())));

    static short[] Pack(Clip clip)
    {
        var samples = new short[2 * (Before + clip.Length + After)];
        for (int i = 0; i < samples.Length / 2; i++)
        {
            int from = (i - Before + clip.Length) % clip.Length;
            samples[2 * i] = (short)MathF.Round(clip.Left[from] * 32767);
            samples[2 * i + 1] = (short)MathF.Round(clip.Right[from] * 32767);
        }
        return samples;
    }

    /// <summary>All turns of a sound in one file; null when it is not there or broken.</summary>
    public static SoundClip[]? Read(string file)
    {
        try
        {
            if (!File.Exists(file)) return null;
            using var stream = File.OpenRead(file);
            using var reader = new BinaryReader(stream);
            if (reader.ReadInt32() != Mark) return null;
            var sum = reader.ReadBytes(MD5.HashSizeInBytes);
            var clips = new SoundClip[reader.ReadByte()];
            using var check = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
            for (int i = 0; i < clips.Length; i++)
            {
                int bytes = reader.ReadInt32();
                if (bytes <= 0 || bytes > stream.Length - stream.Position) return null;
                var samples = new short[bytes / 2];
                stream.ReadExactly(MemoryMarshal.AsBytes(samples.AsSpan()));
                check.AppendData(MemoryMarshal.AsBytes(samples.AsSpan()));
                clips[i] = new(samples);
            }
            return clips.Length > 0 && check.GetHashAndReset().AsSpan().SequenceEqual(sum) ? clips : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return null; }
    }

    public static void Write(string file, SoundClip[] clips)
    {
        using var sum = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        foreach (var clip in clips) sum.AppendData(MemoryMarshal.AsBytes(clip.Samples.AsSpan()));
        var bytes = new byte[sizeof(int) + MD5.HashSizeInBytes + 1 + clips.Sum(c => sizeof(int) + c.Samples.Length * 2)];
        using var writer = new BinaryWriter(new MemoryStream(bytes));
        writer.Write(Mark);
        writer.Write(sum.GetHashAndReset());
        writer.Write((byte)clips.Length);
        foreach (var clip in clips)
        {
            writer.Write(clip.Samples.Length * 2);
            writer.Write(MemoryMarshal.AsBytes(clip.Samples.AsSpan()));
        }
        SafeFile.Write(file, bytes);
    }
}
