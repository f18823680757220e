using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Tests.Engine;

/// <summary>
/// What a real hand does to screen, mouse and touchpad: they tell of its way many times a frame, also in the one in which it presses,
/// it slips a little on what it taps, and a wheel turns in small parts.
/// </summary>
public sealed class Fingers(App app)
{
    const int PerFrame = 8;
    static readonly Vector2 slip = new(10, -8);

    readonly Dictionary<int, Vector2> places = [];

    public void Down(Vector2 at, int id = 0)
    {
        // A mouse comes from somewhere, a finger from above.
        if (id == 0) Move(at);
        app.Input.Down(at, id);
        places[id] = at;
        for (int i = 1; i < PerFrame; i++) app.Input.Move(at + new Vector2(i % 3 - 1, i % 2), id);
        app.Input.Move(at, id);
    }

    public void Move(Vector2 to, int id = 0)
    {
        var from = places.GetValueOrDefault(id, to);
        for (int i = 1; i <= PerFrame; i++) app.Input.Move(Vector2.Lerp(from, to, i / (float)PerFrame), id);
        places[id] = to;
    }

    public void Up(Vector2 at, int id = 0)
    {
        if (places.GetValueOrDefault(id, at) != at) Move(at, id);
        app.Input.Up(at, id);
        // The mouse goes on.
        if (id == 0) Move(at + slip);
    }

    /// <summary>The end of a tap: the finger is not quite where it was.</summary>
    public void Slip(Vector2 at, int id = 0) => Up(at + slip, id);

    /// <summary>The system takes its touches back; without a number all of them.</summary>
    public void Lose(int? id = null) => app.Input.Lose(id);

    public void Wheel(Vector2 at, Vector2 notches)
    {
        const int parts = 20;
        for (int i = 0; i < parts; i++) app.Input.Wheel(at, notches / parts);
    }
}
