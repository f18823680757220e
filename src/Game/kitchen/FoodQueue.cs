using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

// Who is hungry and has nothing at home stands in line at the kitchen's counter, as long as there are enough dishes on it.
partial class ApartmentData
{
    /// <summary>Who stands in line, the first one at the counter.</summary>
    public List<AgentLodgerData> FoodWaitingLodgers { get; } = [];

    internal bool ServesFood => game._cookMoney < EAT_DROP_Data.Full && game._bag.GetTypeProps(PropType.LodgerSnack).Exists(dish => dish.itemNum > COOK_TAKING_FOOD_Data.Kept);
}

partial class AgentLodgerData
{
    bool EatsOut => IsOwn && ActionAvaliable && purposeData == null && Satiety < COOK_TAKING_FOOD_Data.Hungry && Room?.foodCount == 0 && game.IsTutorialDone(EnumTutorial.Food) && House.ServesFood;

    /// <summary>False when he has no reason to.</summary>
    internal bool QueueForFood()
    {
        if (!EatsOut) return false;
        SetState(State.FoodWait);
        return true;
    }
}

/// <summary>Waits until nobody stands before him and there is a place at the counter.</summary>
[For(State.FoodWait)]
public sealed class StateLodgerFoodWait : LodgerState
{
    const string Counter = "Group01";
    const int Apart = 3;

    int place;

    List<AgentLodgerData> Queue => House.FoodWaitingLodgers;

    internal static ActionPoint? FreePlace(ApartmentData house) => house.ActionPoints.FirstOrDefault(p => p.data.group == Counter && !p.IsUsing);

    protected override void EnterState()
    {
        Queue.Add(lodger);
        Enter(EnumArea.Hall);
        LineUp();
        lodger._flip = -1;
        Duration = 30;
    }

    void LineUp()
    {
        place = Queue.IndexOf(lodger);
        var first = House.ActionPoints.First(p => p.data.group == Counter);
        GoNear(EnumArea.Hall, (first.row, first.column - Apart * (place + 1)));
    }

    protected override void Stay()
    {
        // Somebody has filled his fridge, and he may have eaten from it already.
        if (lodger.Room?.foodCount > 0 || lodger.Satiety >= COOK_TAKING_FOOD_Data.Hungry) GiveUp(lodger);
        else if (place != Queue.IndexOf(lodger))
        {
            LineUp();
            Restart();
            agent.SetOut();
        }
        // Who is still on his way is overtaken. While the player serves, nobody helps himself.
        else if (UICookSend.Shown == null && House.ServesFood && FreePlace(House) != null && !Queue.TakeWhile(other => other != lodger).Any(other => other.Arriving)) lodger.SetState(State.FoodOrder);
    }

    protected internal override void FinishState() => GiveUp(lodger);

    /// <summary>He eats at home if he can by now, and does something else otherwise.</summary>
    internal static void GiveUp(AgentLodgerData lodger)
    {
        if (lodger.IsOwn) GameManager.network.FsmClientActEvs(lodger.template, FSM_CLIENT_ACT_EVS_Data.End);
        lodger.SetState(State.Normal);
        var house = lodger.game.Apartment;
        if (!house.RandLodgerAct(lodger, forceEat: true)) house.RandLodgerAct(lodger);
    }

    protected internal override void ExitState()
    {
        base.ExitState();
        Queue.Remove(lodger);
    }
}

/// <summary>Steps up to the counter and asks for a dish. He eats as soon as the server gives him one.</summary>
[For(State.FoodOrder)]
public sealed class StateLodgerFoodOrder : LodgerState
{
    protected override void EnterState()
    {
        if (StateLodgerFoodWait.FreePlace(House) is { } place) GoTo(place);
        else StayHere();
        Duration = 60;
    }

    protected override void OnArrive() => GameManager.network.FsmClientActEvs(lodger.template, FSM_CLIENT_ACT_EVS_Data.TakeFood);

    /// <summary>Nobody sells him anything while there is something in his fridge.</summary>
    protected override void Stay() { if (lodger.Room?.foodCount > 0) FinishState(); }

    protected internal override void FinishState() => StateLodgerFoodWait.GiveUp(lodger);
}

public sealed class COOK_TAKING_FOOD_Handler() : LodgerHandler<COOK_TAKING_FOOD_Data>(d => d.lodgerId)
{
    protected override void Handle(AgentLodgerData lodger, COOK_TAKING_FOOD_Data d)
    {
        if (lodger.state is not (State.FoodOrder or State.FoodWait)) return;
        StateLodgerFood.Serve(lodger, d.food);
        UIAgentBubblePool.ShowBubble(lodger, "家里的冰箱空了，买一份！", 2);
    }
}
