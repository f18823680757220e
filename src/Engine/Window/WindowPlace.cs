using System.Globalization;
using SDL;
using static SDL.SDL3;

namespace Lamplight.Engine;

/// <summary>Where a window lies on the screen and how large it is, kept from one start to the next.</summary>
sealed unsafe class WindowPlace
{
    const string Key = "window";
    const int MinWidth = 540, MinHeight = 960;

    /// <summary>The size of the window on the screen as it was before it was made as large as the screen.</summary>
    public SDL_Rect Rect;
    bool known, maximised;

    public bool Full { get; private set; }

    public static WindowPlace Find(Settings settings, (int Width, int Height)? size)
    {
        var place = new WindowPlace();
        var kept = settings.Get(Key).Split(' ');
        if (size is var (width, height)) place.Rect = new() { w = width, h = height };
        else if (kept is [var x, var y, var w, var h, var state] && Number(x, out place.Rect.x) && Number(y, out place.Rect.y) && Number(w, out place.Rect.w) && Number(h, out place.Rect.h))
            (place.known, place.maximised, place.Full) = (place.CanBeSeen(), state == "maximised", state == "full");
        else
        {
            int high = Math.Clamp(Free().h * 9 / 10, MinHeight, 1920);
            place.Rect = new() { w = high * 9 / 16, h = high };
        }
        var least = Least();
        (place.Rect.w, place.Rect.h) = (Math.Max(place.Rect.w, least.w), Math.Max(place.Rect.h, least.h));
        return place;
    }

    static bool Number(string text, out int number) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);

    static SDL_Rect Free()
    {
        SDL_Rect free;
        return SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free) ? free : new() { w = MinWidth, h = MinHeight };
    }

    /// <summary>A screen lower than the smallest window gets a window of its own height.</summary>
    static SDL_Rect Least()
    {
        int height = Math.Min(MinHeight, Free().h);
        return new() { w = MinWidth * height / MinHeight, h = height };
    }

    /// <summary>The screen on which it lay may be gone.</summary>
    bool CanBeSeen()
    {
        int count;
        var displays = SDL_GetDisplays(&count);
        bool seen = false;
        for (int i = 0; i < count && !seen; i++)
        {
            SDL_Rect bounds, common, place = Rect;
            seen = SDL_GetDisplayBounds(displays[i], &bounds) && SDL_GetRectIntersection(&bounds, &place, &common) && common.w > 100 && common.h > 100;
        }
        SDL_free(displays);
        return seen;
    }

    public void Apply(SDL_Window* window)
    {
        var least = Least();
        SDL_SetWindowMinimumSize(window, least.w, least.h);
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
