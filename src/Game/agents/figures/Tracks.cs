using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>Where snow lies, who walks leaves prints in it. New snow soon covers them.</summary>
sealed class Tracks(AgentRender who) : Node
{
    const float Ground = 60.5f, Fresh = 4, Fades = 5;
    const float Stride = 0.4f;
    /// <summary>So far from the middle each foot comes down.</summary>
    const float Beside = 0.05f;

    Vector2 last;
    bool left;

    protected override void Tick()
    {
        if (!who.Walks || Vector2.Distance(last, who.Position) < Stride || !Sky.Now(GameManager.game).IsWinter || !who.IsInSight) return;
        (last, left) = (who.Position, !left);
        var print = new Sprite(who._data is AgentClerkData ? "snow/paw" : "snow/sole") { Depth = Ground, Flip = who.LooksRight };
        who.Parent!.Add(print.At(last.X, last.Y + (left ? Beside : -Beside)));
        print.FadeTo(0, Fades).After(Fresh).Then(print.Destroy);
    }
}
