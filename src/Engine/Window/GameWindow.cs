using System.Diagnostics;
using System.Globalization;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Lamplight.Engine;

/// <summary>The window of a game: gives it time, input and a screen, sixty times a second.</summary>
public sealed unsafe partial class GameWindow : IDisposable
{
    const double Frame = 1 / 60.0;
    const int MinWidth = 540, MinHeight = 960;

    readonly App app;
    readonly SDL_Window* window;
    readonly Screen screen;
    bool open = true, minimised, full;

    /// <summary>Called after each frame with its cost in seconds, without the wait for the next one.</summary>
    public Action<double>? Measured;

    /// <param name="size">Null: as large as last time.</param>
    public GameWindow(App app, string title, (int Width, int Height)? size = null)
    {
        this.app = app;
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw new PlatformNotSupportedException("no window can be opened: " + SDL_GetError());
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);

        var kept = app.Settings.Get("window").Split(' ').Select(n => int.TryParse(n, NumberStyles.Integer, CultureInfo.InvariantCulture, out int v) ? v : 0).ToArray();
        var (width, height) = size ?? (kept.Length == 4 ? (kept[2], kept[3]) : Fitting());
        var flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        window = SDL_CreateWindow(title, Math.Max(width, MinWidth), Math.Max(height, MinHeight), flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
        if (window == null) window = SDL_CreateWindow(title, Math.Max(width, MinWidth), Math.Max(height, MinHeight), flags);
        if (window == null) throw new PlatformNotSupportedException("no window can be opened: " + SDL_GetError());
        SDL_SetWindowMinimumSize(window, MinWidth, MinHeight);
        if (size == null && kept.Length == 4) SDL_SetWindowPosition(window, kept[0], kept[1]);
        SDL_DisableScreenSaver();
        app.FullScreen = app.Settings.Get("fullscreen", 0) == 1;
        screen = Screen.For(window);
        app.Clipboard = (() => SDL_GetClipboardText() ?? "", text => SDL_SetClipboardText(text));
        Resize();
    }

    /// <summary>Nine tenths of the height of the screen.</summary>
    static (int, int) Fitting()
    {
        SDL_Rect free;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free)) return (MinWidth, MinHeight);
        int height = Math.Clamp(free.h * 9 / 10, MinHeight, 1920);
        return (height * 9 / 16, height);
    }

    void Resize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        app.Resize(width, height);
    }

    /// <summary>Plays until the window is closed.</summary>
    public void Run()
    {
        var clock = Stopwatch.StartNew();
        double last = 0, due = 0;
        while (open && !app.HasQuit)
        {
            Listen();
            if (minimised)
            {
                SDL_WaitEventTimeout(null, 250);
                last = due = clock.Elapsed.TotalSeconds;
                continue;
            }
            double now = clock.Elapsed.TotalSeconds;
            // Steps are even although the frames of a busy machine are not; only a real delay is passed on.
            double passed = now - last;
            last = now;
            app.Step((float)(Math.Abs(passed - Frame) < Frame / 4 ? Frame : passed));
            Draw();
            Measured?.Invoke(clock.Elapsed.TotalSeconds - now);
            due = Math.Max(due + Frame, clock.Elapsed.TotalSeconds - Frame);
            double wait = due - clock.Elapsed.TotalSeconds;
            if (wait > 0) SDL_DelayPrecise((ulong)(wait * 1e9));
        }
        Remember();
        app.Quit();
    }

    void Draw()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        app.Draw(screen.Begin(width, height));
        screen.Show();
    }

    void Remember()
    {
        app.Settings.Set("fullscreen", full ? 1 : 0);
        if (full) return;
        int x, y, width, height;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &width, &height);
        app.Settings.Set("window", string.Create(CultureInfo.InvariantCulture, $"{x} {y} {width} {height}"));
    }

    public void Dispose()
    {
        screen.Dispose();
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
