using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>What always hovers about somebody: notes, steam, a little light. In bed he has his peace from it.</summary>
sealed class Hovers(AgentRender figure, string around, string bone) : Node
{
    readonly Figure picture = new(around) { Shadow = 0, Depth = -0.01f };

    protected override void OnCreated()
    {
        picture.Player?.Play(0, "daiji");
        Add(picture);
    }

    protected override void LateTick()
    {
        if (picture.Active = !figure.Lies) picture.Position = figure.PointOf(bone);
    }
}
