using System.Runtime.InteropServices;

namespace Lamplight.Engine;

/// <summary>Samples outside .NET's memory, which would keep the room of a piece of music for long after its end: the system has this back at once.</summary>
sealed unsafe class Samples<T>(int length) : IDisposable where T : unmanaged
{
    T* first = (T*)NativeMemory.AllocZeroed((nuint)length, (nuint)sizeof(T));

    /// <summary>Nothing when they are given back. Whoever reads them has to hold what they belong to.</summary>
    public Span<T> All => first == null ? [] : new(first, length);

    public void Dispose()
    {
        Free();
        GC.SuppressFinalize(this);
    }

    ~Samples() => Free();

    void Free()
    {
        NativeMemory.Free(first);
        first = null;
    }
}
