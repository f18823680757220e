using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lamplight.Engine;

/// <summary>
/// Under X11 each press and release is told twice, by the mouse and by the pointer that it moves. A click so short that it has ended
/// before the window hears of it would count as two; the time that both carry shows that they are one.
/// While another window has the keyboard the mouse is not heard: the pointer alone tells what was clicked on, and what was let go.
/// </summary>
static unsafe class SingleClicks
{
    const int GenericEvent = 35, ButtonPress = 4, ButtonRelease = 5;

    [StructLayout(LayoutKind.Sequential)]
    struct Cookie { public int Type; public nuint Serial; public int Sent; public nint Display; public int Extension, Kind, Number; public DeviceEvent* Data; }

    [StructLayout(LayoutKind.Sequential)]
    struct DeviceEvent { public int Type; public nuint Serial; public int Sent; public nint Display; public int Extension, Kind; public nuint Time; public int Device, Source, Button; }

    static (nuint Time, int Button) pressed, released;

    public static void Watch() => SDL_SetX11EventHook(&Pass, 0);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Pass(nint _, nint xEvent)
    {
        var cookie = (Cookie*)xEvent;
        if (cookie->Type != GenericEvent || cookie->Kind is not (ButtonPress or ButtonRelease) || cookie->Data == null) return true;
        if (SDL_GetKeyboardFocus() == null) return true;
        var told = cookie->Data;
        ref var last = ref cookie->Kind == ButtonPress ? ref pressed : ref released;
        if (told->Device != told->Source && last == (told->Time, told->Button)) return false;
        last = (told->Time, told->Button);
        return true;
    }
}
