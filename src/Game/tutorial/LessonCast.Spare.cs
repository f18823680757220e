using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

// No lesson has these deeds now. A table may name them any day, so they go on working.
partial class LessonCast
{
    /// <summary>Whoever moved in first comes from outside, and goes to her room.</summary>
    public static void SummonCookLodger1()
    {
        if (First is not { state: not State.Tutorial2_1 } first) return;
        (first._areaCurrent, first._positionCurrent) = (EnumArea.Outside, default);
        first.SetState(State.Tutorial2_1);
    }

    public static void SummonCookLodger2() => First?.SetState(State.Tutorial2_2);
    static AgentLodgerData? First => OwnHouse.GetAllLiveInLodgers().MinBy(lodger => lodger.templateID);
    public static void SummonCookLodger3() => Summon(OwnHouse, State.Tutorial2_3, false);
    public static void SummonGiftLodger() => Summon(OwnHouse, State.TutorialGift, false);
    public static void SummonRoomLodger() => Summon(OwnHouse, State.TutorialRoom, false);
    public static void SummonLodgerPickpoint() => Summon(OwnHouse, State.TutorialPickpoint, true);

    /// <summary>He goes up to his room, and the kitten leaves.</summary>
    public static void SummonMove()
    {
        AgentNPCData.Find(Game, CfgNPC.Kitten)?.SetState(State.Out);
        Summon(House, State.TutorialRoom, false);
    }

    /// <summary>The first who waits with his luggage gets his room.</summary>
    public static void LodgerCheckIn()
    {
        if (OwnHouse._lodgers.Values.FirstOrDefault(l => !l._checked) is { } waits) OwnHouse.CheckIn(waits);
    }
    public static void ReleaseLodgerForce(int id) => Release(id, final: true);

    public static void ForceResetLodger(int id)
    {
        if (OwnHouse.LodgerGet(id) is not { } lodger) return;
        lodger.Jump();
        lodger.SetState(lodger.state);
    }

    public static void PauseLodger(string lodger) => OwnHouse.LodgerGet(lodger, true)?._stateMachine.MovePause(double.PositiveInfinity);

    public static void SummonLodgerRoomActionPos(string lodger)
    {
        if (OwnHouse.LodgerGet(lodger, true) is not { } who) return;
        (who.visitParam, who._areaCurrent, who._positionCurrent) = (who.templateID, EnumArea.Room1, (5, 5));
        who._stateMachine.RefreshPath();
    }

    /// <param name="what">Lodger and action: "L004,AL004003".</param>
    public static void SummonLodgerAction(string what) { if (Parts(OwnHouse, what) is var (lodger, action)) lodger.SetAction(action, ignoreTutorial: true); }

    public static void ShowLodgerBubble(string what) { if (Parts(OwnHouse, what) is var (lodger, words)) UIAgentBubblePool.ShowBubble(lodger, words, 2); }

    public static void ForceResetWorker(string post) { if (At(post) is { } clerk) clerk.SetState(clerk.state, true); }

    public static void SummonSeed(string npc) => AgentNPCData.Bring(GameManager.selfGame, npc, State.TutorialNPC_Seed, final: true);
    public static void SummonNPC(string npc) => AgentNPCData.Bring(GameManager.selfGame, npc, State.TutorialNPC);
}
