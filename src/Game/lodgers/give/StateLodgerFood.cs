using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>Eats what he has just been given, right where he is: on his chair, or standing.</summary>
[For(State.Food)]
public sealed class StateLodgerFood : LodgerState
{
    const string Seated = "jichu/zuozi", EatsSeated = "jichu/chi", EatsStanding = "jichu/chizhan";

    /// <summary>What he goes on with: to bed, or to wait beside his luggage.</summary>
    State after = State.Normal;

    /// <summary>He begins to eat and keeps his place. Whoever lies in bed gets up for it.</summary>
    public static void Serve(AgentLodgerData lodger, string food)
    {
        var after = lodger.state is State.Sleep or State.CheckOut ? lodger.state : State.Normal;
        bool there = lodger is { Arriving: true, Furniture: not { action: 1 } }, sits = there && lodger.lodgerActionAnim is Seated or EatsSeated;
        var (thing, point, stand) = (lodger._actionFacility, lodger._actionPoint, (lodger._flip, lodger.OffsetX, lodger.OffsetY, lodger.OffsetZ));
        lodger.SetState(State.Food);
        lodger._actionParam = food;
        if (lodger._stateMachine.Current is not StateLodgerFood meal) return;
        meal.after = after;
        if (!there) return;
        if (thing != null) meal.Take(thing);
        if (point != null) meal.Take(point);
        (lodger._flip, lodger.OffsetX, lodger.OffsetY, lodger.OffsetZ) = stand;
        if (sits) lodger.lodgerActionAnim = EatsSeated;
    }

    protected override void EnterState()
    {
        StayHere();
        lodger.lodgerActionAnim = EatsStanding;
        Duration = ConfigManager.Instance._cfgConstant.lodgerFoodAnimTime;
    }

    protected internal override void FinishState() => lodger.SetState(after);
}
