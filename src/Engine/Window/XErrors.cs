using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Lamplight.Engine;

/// <summary>Where nobody hears it, the first thing that an X server refuses ends the program, such as OpenGL on a card whose driver is broken.</summary>
static unsafe partial class XErrors
{
    [StructLayout(LayoutKind.Sequential)]
    struct Refusal { public int Type; public nint Display; public nuint Resource, Serial; public byte Error, Request, Part; }

    static string told = "";

    public static void Hear() => SetHandler(&Note);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Note(nint display, Refusal* what)
    {
        var now = $"the X server refuses request {what->Request}.{what->Part}: error {what->Error}";
        // What is refused in every frame would fill the log.
        if (now != told) Log.Warning(told = now);
        return 0;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XSetErrorHandler")]
    private static partial nint SetHandler(delegate* unmanaged[Cdecl]<nint, Refusal*, int> handler);
}
