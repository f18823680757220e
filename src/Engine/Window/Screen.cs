using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Lamplight.Engine;

/// <summary>A window and what it is drawn with.</summary>
abstract unsafe class Screen(SDL_Window* window) : IDisposable
{
    public SDL_Window* Window => window;
    /// <summary>Showing a frame waits for the display, so that sixty in a second or somewhat less are shown, each for the same time.</summary>
    public bool KeepsTime { get; protected set; }
    /// <summary>The window lies on another display, or that shows another number of frames.</summary>
    public virtual void Follow() { }

    public virtual (string Name, string Maker, string Version) Card => ("", "", "");

    /// <summary>A canvas of the window's size, for one frame.</summary>
    public abstract SKCanvas Begin(int width, int height);
    /// <summary>The frame that is being drawn.</summary>
    public abstract SKImage Picture();
    /// <param name="whole">Comes back only when the last dot is drawn, so that a clock can tell what the frame cost.</param>
    public abstract void Show(bool whole);
    public virtual void Dispose() => SDL_DestroyWindow(window);

    // Without a card OpenGL paints on the processor too, and keeps a second copy of every picture. Who names software OpenGL gets it.
    static bool WantsSoftware => Environment.GetEnvironmentVariable("LIBGL_ALWAYS_SOFTWARE") != null;
    static bool HasCard => !OperatingSystem.IsLinux() || WantsSoftware || Directory.Exists("/dev/dri") || File.Exists("/dev/nvidiactl") || File.Exists("/dev/dxg");

    /// <summary>OpenGL, or plain pixels where there is none.</summary>
    public static Screen Open(string title, int width, int height)
    {
        if (HasCard && OpenGl() is { } screen) return screen;
        // Otherwise SDL brings the picture to the window by way of OpenGL.
        if (OperatingSystem.IsLinux()) SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        return new PlainScreen(Make(0));

        Screen? OpenGl()
        {
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
            SDL_Window* window = null;
            try
            {
                var made = new GlScreen(window = Make(SDL_WindowFlags.SDL_WINDOW_OPENGL));
                if (WantsSoftware || !made.IsSoftware) return made;
                Log.Info($"the graphics card has no driver, only {made.Card.Name}");
                made.Dispose();
            }
            catch (Exception e)
            {
                Log.Warning($"drawing without OpenGL: {e.Message}");
                if (window != null) SDL_DestroyWindow(window);
            }
            return null;
        }

        SDL_Window* Make(SDL_WindowFlags flags)
        {
            flags |= SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
            var made = SDL_CreateWindow(title, width, height, flags);
            return made != null ? made : throw new PlatformNotSupportedException("no window can be opened: " + SDL_GetError());
        }
    }
}

sealed unsafe class GlScreen : Screen
{
    const uint Rgba8 = 0x8058, Maker = 0x1F00, Renderer = 0x1F01, Version = 0x1F02;
    /// <summary>What Skia may keep on the graphics card.</summary>
    const long CardBytes = 256 << 20;
    /// <summary>Milliseconds after which it gives up what nobody draws.</summary>
    const long Unseen = 2000;

    readonly SDL_GLContextState* gl;
    readonly GRContext context;
    SKSurface? surface;
    (int, int) size;
    int frames;

    public GlScreen(SDL_Window* window) : base(window)
    {
        gl = SDL_GL_CreateContext(window);
        if (gl == null) throw new PlatformNotSupportedException(SDL_GetError());
        try
        {
            // Asked for an "egl" function, some loaders give one that crashes.
            using var functions = GRGlInterface.CreateOpenGl(name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name));
            context = GRContext.CreateGl(functions) ?? throw new PlatformNotSupportedException("this OpenGL is too old");
        }
        catch { SDL_GL_DestroyContext(gl); throw; }
        context.SetResourceCacheLimit(CardBytes);
        Follow();
    }

    public override void Follow()
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(Window));
        float rate = mode != null ? mode->refresh_rate : 0;
        // One of 120 a second shows each frame twice.
        int times = (int)MathF.Round(rate / 60);
        KeepsTime = rate / times is > 47 and < 61 && SDL_GL_SetSwapInterval(times);
        if (!KeepsTime) SDL_GL_SetSwapInterval(0);
    }

    public override (string Name, string Maker, string Version) Card
    {
        get
        {
            var tell = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString");
            return (Of(Renderer), Of(Maker), Of(Version));

            string Of(uint what) => Marshal.PtrToStringUTF8(tell(what)) ?? "";
        }
    }

    public bool IsSoftware => Card.Name.Contains("llvmpipe") || Card.Name.Contains("softpipe");

    public override SKCanvas Begin(int width, int height)
    {
        if (surface == null || size != (width, height))
        {
            surface?.Dispose();
            using var target = new GRBackendRenderTarget(width, height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
            surface = SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
            size = (width, height);
        }
        return surface.Canvas;
    }

    public override SKImage Picture()
    {
        using var shown = surface!.Snapshot();
        return shown.ToRasterImage(true);
    }

    public override void Show(bool whole)
    {
        context.Flush();
        if (whole) context.Submit(true);
        SDL_GL_SwapWindow(Window);
        if (++frames % 60 == 0) context.PurgeUnusedResources(Unseen);
    }

    public override void Dispose()
    {
        surface?.Dispose();
        context.Dispose();
        SDL_GL_DestroyContext(gl);
        base.Dispose();
    }
}

/// <summary>Notes down what is drawn and has all cores paint it in stripes of the window. There are several for each core, since some are fuller than others.</summary>
sealed unsafe class PlainScreen(SDL_Window* window) : Screen(window)
{
    static readonly int stripes = 4 * Environment.ProcessorCount;

    public FigurePress Press { get; } = new();

    readonly Painters painters = new();
    readonly SKPictureRecorder recorder = new();
    readonly List<(SKPicture Drawn, SKImage Light, SKPointI At)> darkened = [];
    SKPicture? frame;
    SKRect size;
    /// <summary>For a window whose colours nobody can paint in, as on a distant screen that has few.</summary>
    SDL_Surface* own;

    public override SKCanvas Begin(int width, int height)
    {
        foreach (var (drawn, _, _) in darkened) drawn.Dispose();
        darkened.Clear();
        // One that could not be shown.
        frame?.Dispose();
        frame = null;
        Press.Clear();
        return Press.Follow(recorder.BeginRecording(size = new(0, 0, width, height), useRTree: true));
    }

    /// <summary>Multiplies a picture into all that has been drawn, and gives the canvas for the rest.</summary>
    public SKCanvas Darken(SKImage light, SKPointI at)
    {
        darkened.Add((recorder.EndRecording(), light, at));
        return Press.Follow(recorder.BeginRecording(size, useRTree: true));
    }

    public override SKImage Picture()
    {
        frame = recorder.EndRecording();
        painters.Paint(new Painters.Step(Press.Count, Press.Fill));
        using var surface = SKSurface.Create(new SKImageInfo((int)size.Width, (int)size.Height));
        Compose(surface, 0);
        return surface.Snapshot();
    }

    /// <summary>Paints what lies from a line of the window down.</summary>
    void Compose(SKSurface surface, int top)
    {
        surface.Canvas.Translate(0, -top);
        foreach (var (drawn, light, at) in darkened)
        {
            surface.Canvas.DrawPicture(drawn);
            using var pixels = surface.PeekPixels();
            Multiplied.Into(pixels, light, at.X, at.Y - top);
        }
        surface.Canvas.DrawPicture(frame);
    }

    public override void Show(bool whole)
    {
        frame ??= recorder.EndRecording();
        // It changes with the size of the window.
        var shown = SDL_GetWindowSurface(Window);
        if (shown == null) throw new PlatformNotSupportedException("the window cannot be drawn: " + SDL_GetError());
        bool swapped = shown->format is SDL_PixelFormat.SDL_PIXELFORMAT_XBGR8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888;
        var colours = swapped ? SKColorType.Rgba8888 : SKColorType.Bgra8888;
        var pixels = swapped || shown->format is SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888 ? shown : Own(shown->w, shown->h);
        var (start, width, height, row) = (pixels->pixels, pixels->w, pixels->h, pixels->pitch);
        // A tiling desktop makes a window lower than many cores need.
        int parts = Math.Min(stripes, height);
        painters.Paint(new(Press.Count, Press.Fill), new(parts, Paint));
        if (pixels != shown)
        {
            // SDL takes a window with very many colours for one that shows films in bright light, and makes them pale.
            SDL_SetSurfaceColorspace(shown, SDL_Colorspace.SDL_COLORSPACE_SRGB);
            SDL_BlitSurface(pixels, null, shown, null);
        }
        SDL_UpdateWindowSurface(Window);
        frame.Dispose();
        frame = null;

        void Paint(int i)
        {
            int top = height * i / parts, bottom = height * (i + 1) / parts;
            using var surface = SKSurface.Create(new SKImageInfo(width, bottom - top, colours, SKAlphaType.Opaque), start + top * row, row);
            Compose(surface, top);
        }
    }

    SDL_Surface* Own(int width, int height)
    {
        if (own != null && (own->w, own->h) == (width, height)) return own;
        SDL_DestroySurface(own);
        return own = SDL_CreateSurface(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
    }

    public override void Dispose()
    {
        painters.Dispose();
        Press.Dispose();
        recorder.Dispose();
        SDL_DestroySurface(own);
        base.Dispose();
    }
}
