using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>A clerk who has come home hungry eats, as long as there is something in the bowl and he is not in bed.</summary>
sealed class Snack(AgentRender figure) : Node
{
    const float Size = 0.6f, OverBar = 0.4f;

    Figure? fish;

    protected override void LateTick()
    {
        bool eats = figure._data is { IsHint: HintType.LowSp, _actionPoint: null } clerk && clerk.game._dorms.GetValueOrDefault(CfgDorm.Main) is { foodNum: > 0 };
        // Words would cover half of it.
        fish?.Active = eats && !figure.IsSpeaking;
        if (!eats) return;
        if (fish == null)
        {
            Add(fish = new Figure("eating") { Shadow = 0, Scale = new(Size), Layer = RenderLayer.NightVisible });
            fish.Player?.Play(0, "daiji");
        }
        fish.Position = figure.PointOf("qipao") + new Vector2(0, OverBar);
    }
}
