using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>Eats what he has just been given, right where he stands.</summary>
[For(State.Food)]
public sealed class StateLodgerFood : LodgerState
{
    protected override void EnterState()
    {
        StayHere();
        lodger.lodgerActionAnim = "jichu/chi";
        Duration = ConfigManager.Instance._cfgConstant.lodgerFoodAnimTime;
    }

    protected internal override void FinishState() => lodger.SetState(State.Normal);
}
