using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>Rain, sparks or petals in the scene. Starts afresh whenever it is shown.</summary>
public class Particles(Spray spray) : Visual
{
    readonly Swarm swarm = new(spray);

    /// <summary>Only part of the scenery: it stands still for players who want less movement.</summary>
    public bool Idles;

    public int Count => swarm.Count;

    public override SKRect Bounds => swarm.Bounds;
    protected override void Draw(SKCanvas canvas) => swarm.Draw(canvas, Colour, 1);

    protected override void OnActivated()
    {
        swarm.Clear();
        swarm.Play();
    }

    protected override void Animate(float seconds) { if (!Idles || !App.Current.Calm) swarm.Step(seconds); }
}
