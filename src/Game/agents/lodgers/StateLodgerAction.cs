using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>Does what he has in mind, or strolls about until something comes to it.</summary>
[For(State.Normal)]
public sealed partial class StateLodgerAction : LodgerState
{
    /// <summary>In the first lessons he stands where they need him.</summary>
    bool waits;

    protected override void EnterState()
    {
        waits = !lodger.OnStage && UIManager.InTutorial && !game.IsTutorialDone(EnumTutorial.Lease) && lodger.IsOwn;
        if (waits)
        {
            StayHere();
            (lodger.lodgerAction, lodger.lodgerActionAnim, Duration) = (null, "", NoEnd);
            return;
        }
        if (lodger._lodgerStory != "" && lodger.lodgerAction == null) { WaitWithStory(); return; }
        if (lodger.lodgerAction is { } action && Perform(action))
        {
            if (action.IsEating) lodger._actionParam = lodger.Room?.food.Values.FirstOrDefault(food => food != "") ?? "";
            if (action.dayLimit > 0 && lodger.IsOwn) GameManager.storage.AddLodgerActTime(action.id);
            if (lodger.purposeData == null) lodger.lodgerPurpose = ConfigManager.Instance.GetCfgLodgerPurpose(action.mission);
            return;
        }
        lodger.lodgerAction = ConfigManager.Instance.GetCfgAction(lodger.LodgerConfig.base_act);
        if (lodger.lodgerAction == null || !Perform(lodger.lodgerAction)) Wander(Short);
    }

    protected override void Stay()
    {
        base.Stay();
        if (waits && game.IsTutorialDone(EnumTutorial.Lease)) FinishState();
    }

    protected internal override void FinishState()
    {
        if (lodger.lodgerAction is { nextAct: not "" } done) lodger.SetAction(done.nextAct);
        else if (!lodger.QueueForFood()) House.RandLodgerAct(lodger);
    }
}
