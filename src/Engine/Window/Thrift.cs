using System.Runtime.InteropServices;

namespace Lamplight.Engine;

/// <summary>Gives memory back to the system that the game needs no longer. By themselves both allocators would keep it for later.</summary>
static partial class Thrift
{
    const int MapFrom = -3, ArenasAtMost = -8;
    /// <summary>Frames between two looks, and bytes from which on a look is worth a collection beside the game.</summary>
    const int Every = 600;
    const long Full = 90 << 20;

    static int frames;

    /// <summary>Threads that begin from now on share their stores, or each would keep one for all that it ever needed.</summary>
    public static void ShareStores() => Tune(ArenasAtMost, 4);

    /// <summary>Images come and go: each gets pages of its own from now on, so that no holes are left.</summary>
    public static void MapImages() => Tune(MapFrom, 128 << 10);

    public static void Look()
    {
        if (++frames % Every == 0 && GC.GetTotalMemory(false) > Full) GC.Collect(2, GCCollectionMode.Forced, blocking: false);
    }

    static void Tune(int what, int value)
    {
        if (!OperatingSystem.IsLinux()) return;
        try { _ = SetOption(what, value); }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException) { }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int what, int value);
}
