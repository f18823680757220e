using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Lamplight.Engine;

/// <summary>What a window is drawn with.</summary>
abstract unsafe class Screen : IDisposable
{
    /// <summary>A canvas of the window's size, for one frame.</summary>
    public abstract SKCanvas Begin(int width, int height);
    public abstract void Show();
    public abstract void Dispose();

    /// <summary>OpenGL, or plain pixels where there is none.</summary>
    public static Screen For(SDL_Window* window)
    {
        try { return new GlScreen(window); }
        catch (Exception e) { Log.Warning($"drawing without OpenGL: {e.Message}"); return new PlainScreen(window); }
    }
}

sealed unsafe class GlScreen : Screen
{
    const uint Rgba8 = 0x8058;
    /// <summary>What Skia may keep on the graphics card.</summary>
    const long CardBytes = 256 << 20;

    readonly SDL_Window* window;
    readonly SDL_GLContextState* gl;
    readonly GRContext context;
    SKSurface? surface;
    (int, int) size;

    public GlScreen(SDL_Window* window)
    {
        this.window = window;
        gl = SDL_GL_CreateContext(window);
        if (gl == null) throw new PlatformNotSupportedException(SDL_GetError());
        // Asked for an "egl" function, some loaders give one that crashes.
        using var functions = GRGlInterface.CreateOpenGl(name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name));
        context = GRContext.CreateGl(functions) ?? throw new PlatformNotSupportedException("this OpenGL cannot be used");
        context.SetResourceCacheLimit(CardBytes);
        SDL_GL_SetSwapInterval(0);
    }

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

    public override void Show()
    {
        context.Flush();
        SDL_GL_SwapWindow(window);
    }

    public override void Dispose()
    {
        surface?.Dispose();
        context.Dispose();
        SDL_GL_DestroyContext(gl);
    }
}

sealed unsafe class PlainScreen(SDL_Window* window) : Screen
{
    SKSurface? surface;

    public override SKCanvas Begin(int width, int height)
    {
        var pixels = SDL_GetWindowSurface(window);
        surface?.Dispose();
        surface = SKSurface.Create(new SKImageInfo(pixels->w, pixels->h, SKColorType.Bgra8888, SKAlphaType.Opaque), pixels->pixels, pixels->pitch);
        return surface.Canvas;
    }

    public override void Show()
    {
        surface!.Flush();
        SDL_UpdateWindowSurface(window);
    }

    public override void Dispose() => surface?.Dispose();
}
