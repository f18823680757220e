using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>What people do in the lessons. The steps call each method by its name; nobody who is not there is missed.</summary>
public static partial class LessonCast
{
    /// <summary>The first lodger.</summary>
    const int Pupil = 37;
    const string BoarKind = "BN201";

    static GameData Game => GameManager.game;
    static ApartmentData House => Game.Apartment;
    static ApartmentData OwnHouse => GameManager.selfGame.Apartment;

    // ---- the first lodger -------------------------------------------------------------------------

    public static void SummonCheckInLodger() => Summon(OwnHouse, State.Tutorial2_1, true);

    public static void SummonWishLodger() => Summon(OwnHouse, State.Tutorial15_1, true);
    public static void SummonLodgerMission() => Summon(House, State.TutorialMission, true);

    static void Summon(ApartmentData house, State state, bool final) => house.LodgerGet(Pupil)?.SetState(state, final);

    /// <summary>The piano stands there. Both come to have a look at it.</summary>
    public static void SummonMoveReset()
    {
        if (AgentNPCData.Bring(Game, CfgNPC.Kitten, State.None) is { } guide) Walk(guide, (18, 71), ByPiano(-2, 5));
        if (House.LodgerGet(Pupil) is not { } pupil) return;
        pupil.ReleaseTutorial();
        Walk(pupil, (7, 68), ByPiano(-1, 1));
        LessonScene.SlideTo(pupil);
        pupil.AddCustomBubble("哇，这台钢琴真好看。", 0, 3);
        pupil.AddCustomBubble("我一直想在一个有音乐氛围的公寓居住。", 3, 5);
        pupil.AddCustomBubble("随便弹些什么吧…", 8, 3);
    }

    /// <summary>The player has put it where he wanted.</summary>
    static Square ByPiano(int rows, int columns)
    {
        var piano = OwnHouse.GetFacilities(EnumArea.Hall).FirstOrDefault(f => f.id == "AF4006");
        Square at = ((piano?.posX ?? 17) + rows, (piano?.posY ?? 46) + columns);
        return GameManager.map.GetMap(EnumArea.Hall)?.GetNearestTile(at) ?? at;
    }

    /// <summary>From one place of the hall to another, and there he stays.</summary>
    static void Walk(AgentData who, Square from, Square to)
    {
        (who._areaCurrent, who._positionCurrent, who._areaTo, who._positionTo) = (EnumArea.Hall, from, EnumArea.Hall, to);
        who._stateMachine.RefreshPath();
        who._stateMachine.Current?.StayOn();
    }

    public static void SummonLodgerPiano()
    {
        if (House.LodgerGet(Pupil) is not { } pupil) return;
        foreach (var facility in House.AllFacilities) facility._isUsing = false;
        pupil.AddCustomBubble("嗯，舒缓的音符…", 0, 3);
        pupil.AddCustomBubble("虽然我记不住乐谱，不过还是能弹出些旋律的…", 3, 3);
        pupil.AddCustomBubble("优美的音符转瞬即逝，就像气泡一样…", 6, 3);
        ApplyLodgerAction("L037,AL037001");
        pupil._stateMachine.Current?.StayOn();
    }

    // ---- lodgers ----------------------------------------------------------------------------------

    /// <param name="id">0 for all who are in a lesson.</param>
    public static void ReleaseLodger(int id) => Release(id, final: false);

    static void Release(int id, bool final)
    {
        foreach (var lodger in OwnHouse._lodgers.Values.Where(l => id < 1 || l.templateID == id).ToList())
        {
            if (!lodger._checked || id < 1 && !lodger.InTutorial) continue;
            lodger.ReleaseTutorial();
            if (final) lodger.SetState(State.Normal, true);
            else if (id > 0) OwnHouse.RandLodgerAct(lodger);
        }
    }

    /// <summary>Somebody in the hall has a bubble over his head.</summary>
    internal static AgentLodgerData? Wisher => OwnHouse._lodgers.Values.FirstOrDefault(l => l is { purposeData: not null, _areaCurrent: EnumArea.Hall, Arriving: true });
    public static void ShowWisher() => Wisher?.Locate();

    /// <summary>He does it at once, whatever else he has in mind.</summary>
    public static void ApplyLodgerAction(string what)
    {
        if (Parts(House, what) is var (lodger, id) && ConfigManager.Instance.GetCfgAction(id) is { } action) lodger.Play(action);
    }

    static (AgentLodgerData Lodger, string What)? Parts(ApartmentData house, string text) =>
        text.Split(',', 2) is [var id, var what] && house.LodgerGet(id, true) is { } lodger ? (lodger, what) : null;

    // ---- clerks -----------------------------------------------------------------------------------

    static AgentClerkData? At(string post) => Enum.TryParse<WorkType>(post, out var work) ? GameManager.selfGame._work.At(work) : null;

    /// <summary>Whoever has the post comes to the front desk.</summary>
    public static void SummonWorkerTutorial(string post) => At(post)?.SetState(State.TutorialWork, true);

    /// <summary>He has explained what he is for, and sets to work.</summary>
    public static void ReleaseWorker(string post) => At(post)?.BeginWork();

    /// <summary>Whoever has no watchman yet is shown where he gets one.</summary>
    public static void UnlockPatrol()
    {
        if (GameManager.selfGame._work.GetWorkLevel(WorkType.patrol) > 0) return;
        UIWork.Show();
        EventController.Invoke(EnumEvent.OnTutorialQuestHint, "work_patrol");
    }

    /// <summary>Coins fly from who collects them into the purse.</summary>
    public static void DoWorkCollectEffect()
    {
        if (At("collect") is { } collector && People.Find(collector) is { } figure) UIManager.ShowMoneyEffectWorld(true, figure.TopViewPosition, count: 5);
    }

    // ---- visitors ---------------------------------------------------------------------------------

    public static void SummonNPCImmediately(string npc) => AgentNPCData.Bring(GameManager.selfGame, npc, State.TutorialNPC, final: true);
    public static void ReleaseNPC(string npc) => AgentNPCData.Find(GameManager.selfGame, npc)?.SetState(State.NPCEnd);
    public static void RemoveNpc(string npc) => AgentNPCData.Find(Game, npc)?.Destory();

    // ---- a boar -----------------------------------------------------------------------------------

    /// <summary>It comes for something soft in the hall. The server knows nothing of it.</summary>
    public static void AddMischiefBoar()
    {
        if (OwnHouse._mischief.Any(m => m is AgentBoarData { IsHere: true })) return;
        if (ConfigManager.Instance.GetCfgNegativeNPC(BoarKind) is { } row
            && OwnHouse.AddNegativeNPC(new() { cid = BoarKind, gid = AgentMischiefData.Actor, hp = AgentMischiefData.ActorBears * row.delHp }) is AgentBoarData boar
                && OwnHouse.GetFacilities(EnumArea.Hall) is [var seat, ..]) boar.SetTarget(seat);
    }

    public static void RemoveMischiefBoar()
    {
        if (OwnHouse.GetMischief(AgentMischiefData.Actor) is not { IsHere: true } boar) return;
        boar.SetState(State.MischiefOut);
        EventController.Invoke(EnumEvent.OnMischiefChange);
    }
}
