using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>Rain, sparks or petals in the scene. Starts afresh whenever it is shown.</summary>
public class Particles(Spray spray) : Visual
{
    readonly Swarm swarm = new(spray);
    Vector2 last;

    /// <summary>Emits as soon as it is shown.</summary>
    public bool PlaysAtOnce = true;
    public int Count => swarm.Count;
    public bool IsPlaying => swarm.Emitting;

    public void Play() => swarm.Play();
    /// <summary>No new ones come; those in the air live on.</summary>
    public void Stop() => swarm.Stop();
    public void Clear() => swarm.Clear();
    public void Emit(int number) => swarm.Emit(number);

    public override SKRect Bounds => swarm.Bounds;
    protected override void Draw(SKCanvas canvas) => swarm.Draw(canvas, Colour, 1);

    protected override void OnActivated()
    {
        swarm.Clear();
        last = WorldPosition;
        if (PlaysAtOnce) swarm.Play();
    }

    protected override void Animate(float seconds)
    {
        if (spray.Trails)
        {
            var moved = (last - WorldPosition) * World.Unit;
            last = WorldPosition;
            if (moved != default) swarm.Shift(moved with { Y = -moved.Y });
        }
        swarm.Step(seconds);
    }
}
