using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Lamplight.Engine.Synth;

namespace Lamplight.Engine;

/// <summary>A rendered sound of 16 bits.</summary>
public sealed class SoundClip
{
    /// <summary>Frames that stand around the sound, taken from its other end, so that whoever reads between two frames needs no edges.</summary>
    internal const int Before = 1, After = 2;
    const int Mark = 0x324D504C;

    readonly Lazy<Samples<short>> samples;

    SoundClip(Samples<short> samples) : this(samples.All.Length / 2 - Before - After, new(samples)) { }
    SoundClip(int frames, Lazy<Samples<short>> samples) => (Frames, this.samples) = (frames, samples);

    public int Frames { get; }
    public float Seconds => Frames / (float)Clip.Rate;

    /// <summary>Left and right by turns, with the frames around them.</summary>
    internal Span<short> Samples => samples.Value.All;

    public static SoundClip Of(Clip clip) => new(Pack(clip));

    /// <summary>A sound whose length is known and which is rendered when somebody listens.</summary>
    internal static SoundClip Later(int frames, Func<SoundClip> render) => new(frames, new(() => render().samples.Value));

    static Samples<short> Pack(Clip clip)
    {
        Span<float> left = clip.Left, right = clip.Right;
        var packed = new Samples<short>(2 * (Before + left.Length + After));
        var samples = packed.All;
        for (int i = 0; i < samples.Length / 2; i++)
        {
            int from = (i - Before + left.Length) % left.Length;
            samples[2 * i] = (short)MathF.Round(left[from] * 32767);
            samples[2 * i + 1] = (short)MathF.Round(right[from] * 32767);
        }
        return packed;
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
                var samples = new Samples<short>(bytes / 2);
                stream.ReadExactly(MemoryMarshal.AsBytes(samples.All));
                check.AppendData(MemoryMarshal.AsBytes(samples.All));
                clips[i] = new(samples);
            }
            return clips.Length > 0 && check.GetHashAndReset().AsSpan().SequenceEqual(sum) ? clips : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return null; }
    }

    public static void Write(string file, SoundClip[] clips)
    {
        using var sum = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        foreach (var clip in clips) sum.AppendData(MemoryMarshal.AsBytes(clip.Samples));
        SafeFile.Write(file, stream =>
        {
            using var writer = new BinaryWriter(stream, Encoding.UTF8, leaveOpen: true);
            writer.Write(Mark);
            writer.Write(sum.GetHashAndReset());
            writer.Write((byte)clips.Length);
            foreach (var clip in clips)
            {
                writer.Write(clip.Samples.Length * 2);
                writer.Write(MemoryMarshal.AsBytes(clip.Samples));
            }
        });
        GC.KeepAlive(clips);
    }
}
