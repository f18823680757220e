using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>Where snow lies, feet leave prints in it. New snow soon covers them.</summary>
sealed class Tracks : Node
{
    const float Ground = 60.5f, Fresh = 4, Fades = 5;
    /// <summary>So far from the middle each foot comes down.</summary>
    const float Beside = 0.05f;

    bool left;

    public void Step(AgentRender who)
    {
        if (!Sky.Now(GameManager.game).IsWinter || !who.Walks || !who.IsInSight) return;
        left = !left;
        var print = new Sprite(who._data is AgentClerkData ? "snow/paw" : "snow/sole") { Depth = Ground, Flip = who.LooksRight };
        Add(print.At(who.Position.X, who.Position.Y + (left ? Beside : -Beside)));
        print.FadeTo(0, Fades).After(Fresh).Then(print.Destroy);
    }
}
