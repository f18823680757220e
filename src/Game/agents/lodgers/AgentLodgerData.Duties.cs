using Lamplight.Rules;

namespace Lamplight.Game;

// What a lodger has to do in the house. He is asked whenever he is free, so nothing that calls him away makes him forget it.
partial class AgentLodgerData
{
    /// <summary>The talk that he can't go on with before the player has helped.</summary>
    internal WishTaskData? Question => game._wishTasks.Find(w => w is { st: WishTaskData.UnderWay, IsQuiz: true } && (w.lid == template || w.tid == template));

    /// <summary>The most urgent thing; null leaves him his day. Whoever marries does nothing else.</summary>
    internal State? Duty => House.PartOf(this) switch
    {
        State.WeddingMain => State.WeddingMain,
        _ when TravelState != TravelStateEnum.NONE => State.Travel,
        _ when House._leaving.Contains(template) => State.CheckOut,
        _ when IsSickBed => State.SickBed,
        { } part => part,
        _ when Question != null => State.LoveQuestions,
        _ => null,
    };

    /// <summary>What somebody says to everything else while he is about to travel, or has just come back.</summary>
    internal string OnTheRoad => TravelState == TravelStateEnum.BACK ? "我刚到家，放下行李就来找你" : "我打算出远门了，回来再说吧";

    static bool IsDuty(State state) => state is State.Travel or State.CheckOut or State.SickBed or State.LoveQuestions or State.ProposePrepare or State.Propose or State.WeddingMain or State.WeddingJoin;

    /// <summary>Begins it unless he is busy, and goes on with his day when it is done.</summary>
    internal void ProceedDuty()
    {
        if (!_checked || !IsDuty(state) && state is not (State.Normal or State.Sleep or State.Purpose or State.Multi or State.RoofApp or State.Visit) || Duty is var duty && duty == state) return;
        if (duty == null && !IsDuty(state)) return;
        // He still says that he will bring the present first.
        if (duty == State.LoveQuestions && UIDialog.Shown != null) return;
        SetState(duty ?? State.Normal);
        if (duty == null) House.RandLodgerAct(this);
    }
}
