using System.Globalization;
using SDL;
using static SDL.SDL3;

namespace Lamplight.Engine;

/// <summary>Where a window lies on the screen and how large it is, kept from one start to the next.</summary>
sealed unsafe class WindowPlace
{
    const string Key = "window";
    const int MinWidth = 400, MinHeight = 480;
    /// <summary>Of width and height, which makes four fifths of the area.</summary>
    const float First = 0.894f;

    /// <summary>The size of the window on the screen as it was before it was made as large as the screen.</summary>
    public SDL_Rect Rect;
    bool known, maximised;

    public bool Full { get; private set; }

    public static WindowPlace Find(Settings settings, (int Width, int Height)? size)
    {
        var place = new WindowPlace();
        var kept = settings.Get(Key).Split(' ');
        if (size is var (width, height)) place.Rect = new() { w = Math.Max(width, MinWidth), h = Math.Max(height, MinHeight) };
        else if (kept is [var x, var y, var w, var h, var state] && Number(x, out place.Rect.x) && Number(y, out place.Rect.y) && Number(w, out place.Rect.w) && Number(h, out place.Rect.h))
        {
            (place.known, place.maximised, place.Full) = (true, state == "maximised", state == "full");
            place.Rect = Hold(place.Rect, FreeAt(place.Rect));
        }
        else
        {
            var free = FreeAt(default);
            place.Rect = new() { w = (int)(free.w * First), h = (int)(free.h * First) };
        }
        return place;
    }

    static bool Number(string text, out int number) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);

    /// <summary>A window that lies inside the screen and is no larger.</summary>
    static SDL_Rect Hold(SDL_Rect window, SDL_Rect free)
    {
        int wide = Math.Min(Math.Max(window.w, MinWidth), free.w), high = Math.Min(Math.Max(window.h, MinHeight), free.h);
        return new() { x = Math.Clamp(window.x, free.x, free.x + free.w - wide), y = Math.Clamp(window.y, free.y, free.y + free.h - high), w = wide, h = high };
    }

    /// <summary>What the system leaves free of the screen on which a window lies, or of the first one.</summary>
    static SDL_Rect FreeAt(SDL_Rect window)
    {
        SDL_Rect free;
        var display = window.w > 0 ? SDL_GetDisplayForRect(&window) : 0;
        return SDL_GetDisplayUsableBounds(display != 0 ? display : SDL_GetPrimaryDisplay(), &free) ? free : new() { w = MinWidth, h = MinHeight };
    }

    public void Apply(SDL_Window* window)
    {
        SDL_SetWindowMinimumSize(window, Math.Min(MinWidth, Rect.w), Math.Min(MinHeight, Rect.h));
        if (known) SDL_SetWindowPosition(window, Rect.x, Rect.y);
        if (maximised) SDL_MaximizeWindow(window);
        if (Full) SDL_SetWindowFullscreen(window, true);
    }

    public static void Keep(Settings settings, SDL_Window* window)
    {
        var flags = SDL_GetWindowFlags(window);
        var state = flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) ? "full" : flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) ? "maximised" : "normal";
        var rect = new SDL_Rect();
        if (state == "normal")
        {
            SDL_GetWindowPosition(window, &rect.x, &rect.y);
            SDL_GetWindowSize(window, &rect.w, &rect.h);
        }
        else rect = Find(settings, null).Rect;
        settings.Set(Key, string.Create(CultureInfo.InvariantCulture, $"{rect.x} {rect.y} {rect.w} {rect.h} {state}"));
    }
}
