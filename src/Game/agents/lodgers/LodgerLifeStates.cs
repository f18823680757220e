using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>Stands in the hall, with his luggage if he wants to leave, until the player takes notice of him.</summary>
[For(State.CheckOut, State.Renewal)]
public sealed class StateLodgerCheckOut : LodgerState
{
    protected override void EnterState()
    {
        Enter(EnumArea.Hall);
        if (!GoToPoint(StateNewcome.Luggage)) Stroll(EnumArea.Hall);
        Duration = NoEnd;
    }
}

/// <summary>Leaves the house for good.</summary>
[For(State.Leave)]
public sealed class StateLodgerLeave : LodgerState
{
    protected override void EnterState()
    {
        Enter(EnumArea.Outside);
        GoNear(EnumArea.Outside, default);
        Duration = 1;
    }

    protected internal override void FinishState() => House.LodgerOut(lodger.templateID);
}

/// <summary>Waits in the hall for his journey, or to be welcomed home; in between he is away.</summary>
[For(State.Travel)]
public sealed class StateLodgerTravel : LodgerState
{
    static readonly Square door = (10, 65);

    protected override void EnterState()
    {
        bool away = lodger.TravelState == TravelStateEnum.TRAVEL;
        Enter(EnumArea.Outside);
        if (away) GoNear(EnumArea.Outside, default);
        else
        {
            GoNear(EnumArea.Hall, door);
            KeepApart();
        }
        Duration = NoEnd;
    }
}

/// <summary>Stands where his wish can be heard, and after a while tries again later. The sign over his head stays.</summary>
[For(State.Purpose)]
public sealed class StateLodgerPurpose : LodgerState
{
    const int Asks = 90, Pause = 180;

    protected override void EnterState()
    {
        if (lodger.lodgerPurpose == null || !Perform(lodger.lodgerPurpose)) Wander(0);
        Duration = Asks;
    }

    protected internal override void FinishState()
    {
        lodger.AskAgainIn(Pause);
        lodger.SetState(State.Normal);
        House.RandLodgerAct(lodger);
    }
}

/// <summary>Goes somewhere and waits there, or looks in for a while and goes on with his day.</summary>
[For(State.CheckIn, State.Visit, State.RoofApp, State.Coffee, State.RoomTest)]
public sealed class StateLodgerErrand : LodgerState
{
    const int Beside = 4;

    protected override void EnterState()
    {
        int host = agent.state == State.Visit ? lodger.visitParam : lodger.templateID;
        var room = House.GetLodgerRoom(host)?.Area ?? EnumArea.Living;
        (var area, Duration) = agent.state switch
        {
            State.RoofApp => (EnumArea.Roof, 600),
            State.Coffee => (EnumArea.Coffee, NoEnd),
            State.RoomTest => (room, NoEnd),
            _ => (room, 1),
        };
        lodger.visitParam = StaticData.IsRoom(area) ? host : 0;
        if (agent.state == State.RoofApp && House.LodgerGet(lodger._roofAppParam) is { state: State.RoofApp, _areaTo: EnumArea.Roof } other && other != lodger) StandBeside(other);
        else Stroll(area);
    }

    void StandBeside(AgentLodgerData other)
    {
        GoNear(EnumArea.Roof, (other._positionTo.Row, other._positionTo.Column + Beside));
        (lodger._flip, other._flip) = agent._positionTo.Column < other._positionTo.Column ? (-1, 1) : (1, -1);
    }

    /// <summary>Whoever is called away lets nobody chat with himself.</summary>
    protected override void Stay()
    {
        if (agent.state == State.RoofApp && lodger._roofAppParam != 0 && House.LodgerGet(lodger._roofAppParam)?.state != State.RoofApp) FinishState();
    }

    protected override void OnArrive()
    {
        if (agent.state == State.Visit && House.LodgerGet(lodger.visitParam) is { IsSickBed: true }) UIAgentBubblePool.ShowBubble(lodger, "好点了吗？你躺着，我就看一眼~", 4);
    }

    protected internal override void FinishState()
    {
        lodger._roofAppParam = 0;
        lodger.SetState(State.Normal);
        House.RandLodgerAct(lodger);
    }
}

/// <summary>Two sit together in the serve room, or stand where one has just brought the other a present. One wants to tell something, and needs the player's help.</summary>
[For(State.LoveQuestions)]
public sealed class StateLodgerLoveQuestions : LodgerState
{
    protected override void EnterState()
    {
        Duration = NoEnd;
        if (lodger._actionParam == "") lodger._actionParam = lodger.Question?.Key ?? "";
        var wish = game._wishTasks.Find(w => w.Key == lodger._actionParam);
        bool begins = wish?.lid == lodger.template;
        // Whoever has been called away, or was not seen for a while, comes back to the same place.
        if (wish is { IsMeal: false } && House.LodgerGet(wish.tid, true) is { Room: { } room } other)
        {
            lodger.visitParam = other.templateID;
            GoToPoint(begins ? StateLodgerGift.Giver : StateLodgerGift.Receiver, room.Area);
        }
        else
        {
            lodger.visitParam = 0;
            GoNear(EnumArea.ServeRoom, (8, begins ? 2 : 6));
        }
        lodger._flip = begins ? -1 : 1;
    }
}

/// <summary>
/// One gives the other a present, in the room of the one who gets it. Both know of the other by the same <see cref="AgentLodgerData._actionParam"/>:
/// key and id of the wish.
/// </summary>
[For(State.GiftSend, State.GiftReceive)]
public sealed class StateLodgerGift : LodgerState
{
    internal const int Giver = -201, Receiver = -202;
    string wish = "";

    protected override void EnterState()
    {
        wish = lodger._actionParam;
        if (House.GetLodgerRoom(lodger.visitParam) is { } room) GoToPoint(agent.state == State.GiftSend ? Giver : Receiver, room.Area);
        Duration = NoEnd;
    }

    AgentLodgerData? Other => House._lodgers.Values.FirstOrDefault(l => l != lodger && l._stateMachine.Current is StateLodgerGift { wish: not "" and var his } && his == wish);

    /// <summary>Whoever is called away or moves out lets nobody wait for him.</summary>
    protected override void Stay() { if (Other == null) lodger.SetState(State.Normal); }

    protected override void OnArrive()
    {
        if (Other is not { Arriving: true } other) return;
        var (giver, receiver) = lodger.visitParam == lodger.templateID ? (other, lodger) : (lodger, other);
        if (wish.Split(',') is [_, var id, ..] && ConfigManager.Instance.GetCfgLodgerWish(id) is { } row)
            UIAgentBubblePool.BubbleDialog(giver, receiver, ConfigManager.Instance.GetCfgDialog(row.dialog, GameManager.random));
        foreach (var one in new[] { giver, receiver }) one.SetState(State.GiftChat, wish, receiver.templateID);
    }
}

[For(State.GiftChat)]
public sealed class StateLodgerGiftChat : LodgerState
{
    protected override void EnterState()
    {
        StayHere();
        Duration = 10;
    }

    /// <summary>With some presents comes a question.</summary>
    protected internal override void FinishState()
    {
        if (lodger._actionParam.Split(',') is [var key, var id, ..] && ConfigManager.Instance.GetCfgLodgerWish(id) is { taskType: EnumWishTaskType.GiftQuest })
            lodger.SetState(State.LoveQuestions, key, lodger.visitParam);
        else lodger.SetState(State.Normal);
    }
}

/// <summary>Wants to marry: looks for advice in the hall, then asks.</summary>
[For(State.ProposePrepare, State.Propose)]
public sealed class StateLodgerPropose : LodgerState
{
    const int Adviser = -798, Asks = -203, IsAsked = -204;

    protected override void EnterState()
    {
        if (agent.state == State.ProposePrepare)
        {
            Enter(EnumArea.Hall);
            GoToPoint(Adviser);
        }
        else if (House.LodgerGet(game._curWedding?.lodger2 ?? "", true) is { Room: { } room } other)
        {
            lodger.visitParam = other.templateID;
            GoToPoint(lodger == other ? IsAsked : Asks, room.Area);
        }
        Duration = NoEnd;
    }
}
