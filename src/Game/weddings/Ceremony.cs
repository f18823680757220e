using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>While two marry nothing lies before them but a way past it: the panels fade, and the view comes closer.</summary>
sealed class Ceremony : FullWindow
{
    const float Seconds = 1.4f, FarHalf = View.Height / 2 / World.Unit;
    /// <summary>Between the two, and so far above them that the words of who marries them are in sight.</summary>
    static readonly Vector2 couple = new(10, -0.5f);

    readonly SceneFile stage;
    readonly Action skip;
    float near;
    bool over;

    public Ceremony(SceneFile stage, Action skip)
    {
        (this.stage, this.skip) = (stage, skip);
        TakesTouch = true;
        Add(Round.ToSkip(skip));
    }

    static Camera Camera => App.Current.World.Camera;

    protected override void OnActivated() => OnBack(skip);

    /// <summary>The panels come back.</summary>
    public void End() => (over, Touchable) = (true, false);

    protected override void OnDeactivated() => Look(0);

    protected override void LateTick()
    {
        near = Motion.Less ? over ? 0 : 1 : Vectors.Towards(near, over ? 0 : 1, App.Current.Clock.Delta / Seconds);
        Alpha = near;
        Look(near * near * (3 - 2 * near));
        if (over && near == 0) Destroy();
    }

    /// <summary>In a wide window the stage reaches from one side to the other.</summary>
    float Near => Math.Clamp(2 * View.Reach.X / (stage.right - stage.left), 1.2f, 1.3f);

    /// <summary>The two, as long as no end of the stage comes into sight; where all of it is seen, its middle.</summary>
    Vector2 Middle()
    {
        float half = View.Reach.X / Near, from = stage.left + half, to = stage.right - half;
        return couple with { X = from > to ? (from + to) / 2 : Math.Clamp(couple.X, from, to) };
    }

    void Look(float part)
    {
        foreach (var panel in App.Current.Canvas(CanvasLayer.Normal).Children)
            if (panel is UIBase shown) shown.Alpha = 1 - part;
        Camera.HalfHeight = FarHalf / (1 + (Near - 1) * part);
        Camera.Position = Vector2.Lerp(GameRenderManager.Instance.Rest, Middle(), part);
    }
}
