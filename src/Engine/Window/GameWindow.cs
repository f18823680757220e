using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Lamplight.Engine;

/// <summary>The window of a game: gives it time, input and a screen, sixty times a second.</summary>
public sealed unsafe partial class GameWindow : IDisposable
{
    const double Frame = 1 / 60.0;

    readonly App app;
    readonly Screen screen;
    readonly string title;
    /// <summary>What stands over the window now.</summary>
    string named = "";
    readonly SDL_Window* window;
    readonly bool wayland, x11;
    readonly GCHandle self;
    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly Beat beat = new(Frame);
    /// <summary>When the last frame began, in seconds.</summary>
    double last;
    bool open = true, minimised, full, shown, remembers;
    string? picture;

    /// <summary>Called after each frame with its cost in seconds, without the wait for the next one.</summary>
    public Action<double>? Measured;

    /// <param name="size">Null: as large and where it was last time.</param>
    /// <param name="icon">An SVG file.</param>
    public GameWindow(App app, string title, (int Width, int Height)? size = null, string? icon = null)
    {
        (this.app, this.title) = (app, title);
        // It holds for the whole process, and tests share theirs.
        if (app.Options.Live) Thrift.MapImages();
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        // Whoever comes back from another window means what he clicks on.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        // The text fields show themselves what an input method has not finished.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        SDL_SetAppMetadata(title, null, "lamplight");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw new PlatformNotSupportedException("no window can be opened: " + SDL_GetError());
        (wayland, x11) = (SDL_GetCurrentVideoDriver() == "wayland", SDL_GetCurrentVideoDriver() == "x11");
        SingleClicks.Watch();
        if (x11) XErrors.Hear();
        var place = WindowPlace.Find(app.Settings, size);
        screen = Screen.Open(title, place.Rect.w, place.Rect.h);
        window = screen.Window;
        app.Graphics = screen.Card;
        app.Figures.Press = (screen as PlainScreen)?.Press;
        place.Apply(window);
        full = app.FullScreen = place.Full;
        if (remembers = size == null) app.Quitting += Remember;
        if (icon != null) Icon(icon);
        app.Clipboard = (() => SDL_GetClipboardText() ?? "", text => SDL_SetClipboardText(text));
        Resize();
        SDL_AddEventWatch(&Pull, GCHandle.ToIntPtr(self = GCHandle.Alloc(this)));
    }

    void Remember() => WindowPlace.Keep(app.Settings, window);

    void Icon(string file)
    {
        var info = new SKImageInfo(128, 128, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var bitmap = new SKBitmap(info);
        using (var canvas = new SKCanvas(bitmap)) SvgPainter.Draw(canvas, File.ReadAllText(file));
        var surface = SDL_CreateSurfaceFrom(info.Width, info.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, bitmap.GetPixels(), info.RowBytes);
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }

    void Resize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        app.Resize(width, height);
        app.Dpi = (int)(SDL_GetWindowDisplayScale(window) * 96);
    }

    /// <summary>Plays until the window is closed.</summary>
    public void Run()
    {
        // Shown only now, it never shows itself empty.
        SDL_ShowWindow(window);
        clock.Restart();
        last = -Frame;
        double due = 0;
        while (true)
        {
            Listen();
            if (!open || app.HasQuit) break;
            if (minimised)
            {
                SDL_WaitEventTimeout(null, 250);
                Remind();
                last = clock.Elapsed.TotalSeconds - Frame;
                continue;
            }
            Name(title);
            Play();
            double done = clock.Elapsed.TotalSeconds;
            Measured?.Invoke(done - last);
            due += Frame;
            // A display that keeps the time itself is at most a little early.
            if (due - done > (screen.KeepsTime ? Frame / 8 : 0)) SDL_DelayPrecise((ulong)((due - done) * 1e9));
            else if (screen.KeepsTime || done - due > Frame) due = done;
        }
        app.Quit();
    }

    void Play()
    {
        double now = clock.Elapsed.TotalSeconds;
        app.Step((float)beat.Step(now - last));
        last = now;
        Draw();
        Thrift.Look();
    }

    /// <summary>While the player holds the window's edge or title, Windows and the Mac let the game do nothing but this.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Pull(nint self, SDL_Event* e)
    {
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 == 1 && GCHandle.FromIntPtr(self).Target is GameWindow { shown: true } pulled)
            App.Guard(() =>
            {
                pulled.Resize();
                pulled.Play();
            });
        return true;
    }

    /// <summary>In the player's script.</summary>
    void Name(string text)
    {
        text = Fonts.Spell(text);
        if (text != named) SDL_SetWindowTitle(window, named = text);
    }

    /// <summary>The newest word stands in the task bar, whose button blinks, until the player comes back.</summary>
    void Remind()
    {
        foreach (var due in app.Reminders.Where(r => r.At <= app.Clock.UtcNow).OrderBy(r => r.At).ToList())
        {
            app.Reminders.Remove(due);
            Name($"{due.Text} · {title}");
            SDL_FlashWindow(window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
            Log.Info($"reminded: {due.Text}");
        }
    }

    void Draw()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        app.Draw(screen.Begin(width, height), screen as PlainScreen);
        if (picture != null)
        {
            using var image = screen.Picture();
            SafeFile.Write(picture, Pictures.ToPng(image));
            picture = null;
        }
        screen.Show(whole: Measured != null);
        if (shown) return;
        shown = true;
        Log.Info($"first picture after {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.00} s");
    }

    /// <summary>Saves what the window shows in this frame.</summary>
    public void Save(string file) => picture = file;

    /// <summary>Ends the game as the window's own button does. May be called from any thread.</summary>
    public void Close()
    {
        SDL_Event e = default;
        e.type = (uint)SDL_EventType.SDL_EVENT_QUIT;
        SDL_PushEvent(&e);
    }

    /// <summary>For words that a window of the game can't show, because what it is drawn with is missing.</summary>
    public static void Tell(string title, string text) => SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);

    public void Dispose()
    {
        app.Quitting -= Remember;
        SDL_RemoveEventWatch(&Pull, GCHandle.ToIntPtr(self));
        self.Free();
        screen.Dispose();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
