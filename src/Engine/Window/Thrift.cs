using System.Runtime.InteropServices;

namespace Lamplight.Engine;

/// <summary>Gives memory back to the system that the game needs no longer. By themselves both allocators would keep it for later.</summary>
static partial class Thrift
{
    const int MapFrom = -3, Large = 128 << 10;
    /// <summary>Frames between two looks, and bytes from which on a look is worth a collection beside the game.</summary>
    const int Every = 600;
    const long Full = 90 << 20;

    static int frames;

    /// <summary>Images come and go: each gets pages of its own, so that no holes are left.</summary>
    public static void Begin()
    {
        if (!OperatingSystem.IsLinux()) return;
        try { Tune(MapFrom, Large); }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException) { }
    }

    public static void Look()
    {
        if (++frames % Every == 0 && GC.GetTotalMemory(false) > Full) GC.Collect(2, GCCollectionMode.Forced, blocking: false);
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int Tune(int what, int value);
}
