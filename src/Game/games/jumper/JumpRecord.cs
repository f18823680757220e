using System.Buffers.Binary;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>The highest jump on this computer, in a file of its own: a mark and one number.</summary>
public static class JumpRecord
{
    const uint Mark = 0x504D554A;
    const int Size = 8;

    static string File => Path.Combine(App.Current.Options.Data, "leveldata.dat");

    public static int Load()
    {
        try
        {
            byte[] data = System.IO.File.Exists(File) ? System.IO.File.ReadAllBytes(File) : [];
            return data.Length == Size && BinaryPrimitives.ReadUInt32LittleEndian(data) == Mark ? BinaryPrimitives.ReadInt32LittleEndian(data.AsSpan(4)) : 0;
        }
        catch (IOException) { return 0; }
    }

    /// <returns>The record, whoever holds it.</returns>
    public static int Save(int score)
    {
        int best = Load();
        if (best >= score) return best;
        byte[] data = new byte[Size];
        BinaryPrimitives.WriteUInt32LittleEndian(data, Mark);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(4), score);
        SafeFile.TryWrite(File, data);
        return score;
    }
}
