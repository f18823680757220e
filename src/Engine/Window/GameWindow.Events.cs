using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lamplight.Engine;

unsafe partial class GameWindow
{
    readonly List<SDL_FingerID> fingers = [];
    SkiaSharp.SKRect? writing;
    readonly Dictionary<Cursor, nint> cursors = [];
    Cursor cursor;

    void Listen()
    {
        Write();
        Point();
        SDL_Event e;
        while (SDL_PollEvent(&e))
        {
            Date(e.common.timestamp);
            Take(e);
        }
        Date(SDL_GetTicksNS());
        if (full == app.FullScreen) return;
        // Afterwards nobody knows how large it was.
        if (!full && remembers) Remember();
        SDL_SetWindowFullscreen(window, full = app.FullScreen);
    }

    /// <summary>Under X11 events carry only the time at which they are read: after a stutter the same for all.</summary>
    void Date(ulong time) => app.Input.Time = x11 ? null : time * 1e-9;

    void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED: open = false; break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                Resize();
                // Something else lies under the hand now.
                app.Input.Lose();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED or SDL_EventType.SDL_EVENT_DISPLAY_CURRENT_MODE_CHANGED: screen.Follow(); break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED: Pause(true); break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED: Pause(false); break;
            // Who minimises a window under Wayland tells it no more than that nobody sees it.
            case SDL_EventType.SDL_EVENT_WINDOW_OCCLUDED when wayland: Pause(true); break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED when wayland: Pause(false); break;

            case SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN: full = app.FullScreen = true; break;
            case SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN: full = app.FullScreen = false; break;

            case SDL_EventType.SDL_EVENT_MOUSE_MOTION: app.Input.Move(InView(e.motion.x, e.motion.y)); break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE when app.Input.Touches.Count == 0: app.Input.Move(new(-1000, -1000)); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT: app.Input.Down(InView(e.button.x, e.button.y)); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT: app.Input.Up(InView(e.button.x, e.button.y)); break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: app.Input.Wheel(InView(e.wheel.mouse_x, e.wheel.mouse_y), new(e.wheel.x, e.wheel.y)); break;

            case SDL_EventType.SDL_EVENT_FINGER_DOWN: app.Input.Down(Finger(e.tfinger), Id(e.tfinger.fingerID)); break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: app.Input.Move(Finger(e.tfinger), Id(e.tfinger.fingerID)); break;
            case SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                int id = Id(e.tfinger.fingerID);
                if (e.Type == SDL_EventType.SDL_EVENT_FINGER_UP) app.Input.Up(Finger(e.tfinger), id);
                else app.Input.Lose(id);
                fingers[id - 1] = default;
                break;

            case SDL_EventType.SDL_EVENT_KEY_DOWN when e.key.key == SDL_Keycode.SDLK_F11 && !e.key.repeat: app.FullScreen = !app.FullScreen; break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN: app.Input.KeyDown(Keys.Of(e.key.key), Keys.Mods(e.key.mod), e.key.repeat); break;
            case SDL_EventType.SDL_EVENT_KEY_UP: app.Input.KeyUp(Keys.Of(e.key.key)); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                // What is let go in another window, nobody tells here.
                app.Input.KeyUp(Key.None);
                app.Input.Lose();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED: app.Input.Return(); break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: app.Input.Write(Marshal.PtrToStringUTF8((nint)e.text.text) ?? ""); break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING: app.Input.Compose(Marshal.PtrToStringUTF8((nint)e.edit.text) ?? "", Math.Max(0, e.edit.start)); break;
        }
    }

    /// <summary>Only a window that cannot be seen stands still; one that merely lost the keyboard plays on.</summary>
    void Pause(bool away)
    {
        if (minimised == away) return;
        minimised = away;
        if (away) SDL_EnableScreenSaver();
        else SDL_DisableScreenSaver();
        if (away)
        {
            // Nobody tells of the end of a touch whose window has gone.
            app.Input.Lose();
            fingers.Clear();
        }
        app.SetFocus(!away);
    }

    Vector2 InView(float x, float y)
    {
        float density = SDL_GetWindowPixelDensity(window);
        return new((x * density - app.ViewRect.Left) / app.PixelScale, (y * density - app.ViewRect.Top) / app.PixelScale);
    }

    Vector2 Finger(in SDL_TouchFingerEvent touch)
    {
        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        return InView(touch.x * width, touch.y * height);
    }

    /// <summary>Fingers get the smallest free number; 0 is the mouse, which stays where it was let go.</summary>
    int Id(SDL_FingerID finger)
    {
        int at = fingers.IndexOf(finger);
        if (at < 0) at = fingers.IndexOf(default);
        if (at < 0) { at = fingers.Count; fingers.Add(finger); }
        fingers[at] = finger;
        return at + 1;
    }

    /// <summary>The mouse shows what can be pressed and where one can write.</summary>
    void Point()
    {
        var now = app.Input.Cursor;
        if (cursor == now) return;
        cursor = now;
        if (!cursors.TryGetValue(cursor, out var shape))
            cursors[cursor] = shape = (nint)SDL_CreateSystemCursor(cursor switch
            {
                Cursor.Hand => SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER,
                Cursor.Text => SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT,
                _ => SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT,
            });
        SDL_SetCursor((SDL_Cursor*)shape);
    }

    /// <summary>Input methods run only while there is a field to write in, and put their list beside it.</summary>
    void Write()
    {
        if (app.Input.Afresh && writing != null)
        {
            SDL_StopTextInput(window);
            writing = null;
        }
        app.Input.Afresh = false;
        if (writing == app.Input.TextArea) return;
        if (app.Input.TextArea is { } area)
        {
            if (writing == null) SDL_StartTextInput(window);
            float scale = app.PixelScale / SDL_GetWindowPixelDensity(window);
            var rect = new SDL_Rect
            {
                x = (int)((app.ViewRect.Left / app.PixelScale + area.Left) * scale),
                y = (int)((app.ViewRect.Top / app.PixelScale + area.Top) * scale),
                w = (int)(area.Width * scale),
                h = (int)(area.Height * scale)
            };
            // X11 tells one point alone. Where the list has no room below, it would end there and hide the line.
            if (x11 && RoomBelow(rect) < 3 * rect.h) rect.h = 0;
            SDL_SetTextInputArea(window, &rect, 0);
        }
        else SDL_StopTextInput(window);
        writing = app.Input.TextArea;
    }

    /// <summary>How much of the display there is under a part of the window.</summary>
    int RoomBelow(in SDL_Rect part)
    {
        int x, y;
        SDL_Rect display;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetDisplayBounds(SDL_GetDisplayForWindow(window), &display);
        return display.y + display.h - (y + part.y + part.h);
    }
}

static class Keys
{
    static readonly Dictionary<SDL_Keycode, Key> known = new()
    {
        [SDL_Keycode.SDLK_ESCAPE] = Key.Escape,
        [SDL_Keycode.SDLK_AC_BACK] = Key.Escape,
        [SDL_Keycode.SDLK_RETURN] = Key.Enter,
        [SDL_Keycode.SDLK_KP_ENTER] = Key.Enter,
        [SDL_Keycode.SDLK_TAB] = Key.Tab,
        [SDL_Keycode.SDLK_SPACE] = Key.Space,
        [SDL_Keycode.SDLK_BACKSPACE] = Key.Backspace,
        [SDL_Keycode.SDLK_DELETE] = Key.Delete,
        [SDL_Keycode.SDLK_LEFT] = Key.Left,
        [SDL_Keycode.SDLK_RIGHT] = Key.Right,
        [SDL_Keycode.SDLK_UP] = Key.Up,
        [SDL_Keycode.SDLK_DOWN] = Key.Down,
        [SDL_Keycode.SDLK_HOME] = Key.Home,
        [SDL_Keycode.SDLK_END] = Key.End,
        [SDL_Keycode.SDLK_PAGEUP] = Key.PageUp,
        [SDL_Keycode.SDLK_PAGEDOWN] = Key.PageDown,
    };

    static Keys()
    {
        // Letters and digits carry their own character as code.
        for (var key = Key.D0; key <= Key.D9; key++) known[(SDL_Keycode)('0' + (key - Key.D0))] = key;
        for (var key = Key.A; key <= Key.Z; key++) known[(SDL_Keycode)('a' + (key - Key.A))] = key;
        for (var key = Key.F1; key <= Key.F12; key++) known[(SDL_Keycode)((uint)SDL_Keycode.SDLK_F1 + (uint)(key - Key.F1))] = key;
    }

    public static Key Of(SDL_Keycode code) => known.GetValueOrDefault(code);

    public static KeyMods Mods(SDL_Keymod mods) =>
        (mods.HasFlag(SDL_Keymod.SDL_KMOD_LSHIFT) || mods.HasFlag(SDL_Keymod.SDL_KMOD_RSHIFT) ? KeyMods.Shift : 0)
        | (mods.HasFlag(SDL_Keymod.SDL_KMOD_LCTRL) || mods.HasFlag(SDL_Keymod.SDL_KMOD_RCTRL) || mods.HasFlag(SDL_Keymod.SDL_KMOD_LGUI) ? KeyMods.Control : 0)
        | (mods.HasFlag(SDL_Keymod.SDL_KMOD_LALT) ? KeyMods.Alt : 0);
}
