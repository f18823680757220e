using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>A small scene of its own in a panel, seen by its own camera.</summary>
public sealed class SceneView : Element
{
    public World Scene { get; } = new();
    public Camera Camera => Scene.Camera;

    public SceneView()
    {
        Clips = true;
        Add(Scene);
    }

    protected override void Draw(SKCanvas canvas, float alpha) => Scene.Draw(canvas, Camera, Rect);
}
