using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>The same on a panel, thrown out from the middle of the element.</summary>
public class UiParticles(Spray spray) : Element
{
    readonly Swarm swarm = new(spray);
    Vector2 last;

    /// <summary>Emits as soon as it is shown.</summary>
    public bool PlaysAtOnce = true;
    public SKColor Colour = SKColors.White;
    public int Count => swarm.Count;
    public bool IsPlaying => swarm.Emitting;

    public void Play() => swarm.Play();
    /// <summary>No new ones come; those in the air live on.</summary>
    public void Stop() => swarm.Stop();
    public void Clear() => swarm.Clear();
    public void Emit(int number) => swarm.Emit(number);

    protected override float Spill
    {
        get
        {
            var b = swarm.Bounds;
            return Math.Max(Math.Max(-b.Left, b.Right), Math.Max(-b.Top, b.Bottom));
        }
    }

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        var middle = Size / 2;
        canvas.Translate(middle.X, middle.Y);
        swarm.Draw(canvas, Colour, alpha);
        canvas.Translate(-middle.X, -middle.Y);
    }

    protected override void OnActivated()
    {
        swarm.Clear();
        last = WorldPosition;
        if (PlaysAtOnce) swarm.Play();
    }

    protected override void Animate(float seconds)
    {
        if (spray.Trails && last != WorldPosition)
        {
            swarm.Shift(last - WorldPosition);
            last = WorldPosition;
        }
        swarm.Step(seconds);
    }
}
