using Lamplight.Rules;
using static Lamplight.Game.AgentData;
using Step = Lamplight.Game.WeddingData.Step;

namespace Lamplight.Game;

// Everybody is where the wedding needs him, whenever the player looks.
partial class ApartmentData
{
    public bool IsWeddingTime => game.WeddingState == Step.OnGoing;

    /// <summary>What somebody has to do with the wedding now.</summary>
    internal State? PartOf(AgentLodgerData lodger) => game._curWedding is { } wedding ? (wedding.State, wedding.IsCouple(lodger)) switch
    {
        (Step.Prepare, _) when lodger.template == wedding.lodger1 => State.ProposePrepare,
        (Step.Propose, true) when wedding.Proposal.st == WishTaskData.UnderWay => State.Propose,
        (Step.OnGoing, true) => State.WeddingMain,
        (Step.OnGoing, _) => State.WeddingJoin,
        _ => null,
    } : null;

    /// <summary>Everybody who is free does his part. The first ring is sold in the hall.</summary>
    internal void ProceedWedding()
    {
        foreach (var lodger in _lodgers.Values.ToList()) lodger.ProceedDuty();
        if (game != GameManager.selfGame) return;
        var seller = game._agents.OfType<AgentNPCData>().FirstOrDefault(v => v.template == WeddingData.WEDDING_NPC_RING);
        if (SellsRings) { if (seller == null) new AgentNPCData(game, ConfigManager.Instance.GetCfgNPC(WeddingData.WEDDING_NPC_RING)!).SetState(State.WeddingRing); }
        else if (seller?.state == State.WeddingRing) seller.SetState(State.NPCEnd);
    }

    /// <summary>Later couples find him in the workshop.</summary>
    internal bool SellsRings => game.WeddingState == Step.Ring && game._weddings.Count == 0;

    /// <summary>The guests have come, and the couple walks up the aisle. Only who is out, ill in bed or about to leave does not.</summary>
    /// <param name="final">It has begun before the player came: all are in their places.</param>
    public void StartWedding(bool final)
    {
        foreach (var lodger in GetAllLiveInLodgers().Where(l => l is { Duty: State.WeddingMain or State.WeddingJoin, InTutorial: false, state: not State.Activity }).ToList())
        {
            bool couple = game._curWedding!.IsCouple(lodger);
            lodger._stateMachine.Release();
            (lodger.visitParam, lodger.RoomCurrent, lodger._areaCurrent) = (0, 0, EnumArea.Wedding);
            lodger._positionCurrent = StateWeddingMain.Foot(lodger);
            lodger.SetState(couple ? State.WeddingMain : State.WeddingJoin);
            if (final || !couple) lodger.Jump();
        }
    }

    /// <summary>The two step together until their hands meet, and the guests rise.</summary>
    internal void CelebrateWedding()
    {
        game._curWedding!.IsCelebrated = true;
        foreach (var lodger in _lodgers.Values.Where(l => l.state is State.WeddingMain or State.WeddingJoin).ToList()) lodger.SetState(lodger.state);
    }
}

/// <summary>A guest has a chair, as long as there are some. The others stroll from one to the other, and leave the aisle to the couple.</summary>
[For(State.WeddingJoin)]
public sealed class StateWeddingJoin : LodgerState
{
    const int Aisle = 30, Wide = 7;

    void TakeSeat(SceneSeat seat)
    {
        bool rises = game._curWedding!.IsCelebrated;
        GoTo(EnumArea.Wedding, (seat.row, seat.column));
        (lodger._flip, lodger.OffsetY, lodger.lodgerActionAnim) = (seat.face, rises ? 0 : seat.up, rises ? "jichu/kaixin" : "jichu/zuozi");
        Duration = NoEnd;
    }

    /// <summary>On the aisle, or across it.</summary>
    bool IsInTheWay => Math.Sign(agent._positionCurrent.Column - Aisle) * (agent._positionTo.Column - Aisle) < Wide;

    protected override void EnterState()
    {
        Enter(EnumArea.Wedding);
        int place = House._lodgers.Values.Where(l => !game._curWedding!.IsCouple(l)).ToList().IndexOf(lodger);
        if (AreaScene.Read(EnumArea.Wedding)!.seats.ElementAtOrDefault(place) is { } seat) { TakeSeat(seat); return; }
        lodger.lodgerActionAnim = "";
        for (int tries = 0; tries == 0 || tries < 30 && IsInTheWay; tries++) Stroll(EnumArea.Wedding);
        Duration = GameManager.random.Next(10, 50);
    }

    protected internal override void FinishState() => lodger.SetState(State.WeddingJoin);
}

/// <summary>One of the two before the arch.</summary>
[For(State.WeddingMain)]
public sealed class StateWeddingMain : LodgerState
{
    static bool Asked(AgentLodgerData lodger) => lodger.game._curWedding?.lodger1 == lodger.template;

    /// <summary>Where all come in, from one side or the other.</summary>
    internal static Square Foot(AgentLodgerData lodger) => (1, Asked(lodger) || lodger.templateID % 2 == 0 && lodger.game._curWedding?.lodger2 != lodger.template ? 29 : 31);

    protected override void EnterState()
    {
        Enter(EnumArea.Wedding);
        bool left = Asked(lodger), near = game._curWedding?.IsCelebrated == true;
        GoNear(EnumArea.Wedding, (10, (left, near) switch { (true, false) => 27, (true, true) => 28, (false, true) => 31, _ => 32 }));
        (lodger._flip, lodger.lodgerActionAnim) = (left ? -1 : 1, near ? "ronghe/qianshou" : "");
        Duration = NoEnd;
    }
}

/// <summary>Sells rings in the hall.</summary>
[For(State.WeddingRing)]
public sealed class StateWeddingRing : StateBase
{
    internal static readonly Square Stand = (13, 88);

    protected override void EnterState()
    {
        GoNear(EnumArea.Hall, Stand);
        KeepApart();
        Duration = NoEnd;
    }
}
