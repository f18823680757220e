using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>Comes at night and frightens whoever is near. Each time that one of its bars is empty it is suddenly somewhere else.</summary>
public sealed class AgentGhostData : AgentMischiefData
{
    internal enum Deed { Move, Idle, Flash, Die }

    internal Deed Does { get; private set; }

    public AgentGhostData(GameData game, CfgNegativeNPC cfg, NpcData npc) : base(game, cfg, npc)
    {
        (Walks, Stands) = ("xingzou", "daiji");
        SetState(State.Ghost);
    }

    public override AgentType agentType => AgentType.Ghost;
    internal override string Harm => "让人心里发闷";
    protected override string Mocks => "你打不到我~\n（鬼脸）";

    internal void Do(Deed deed)
    {
        Does = deed;
        SetState(State.Ghost);
    }

    protected override void OnHit(bool lostBar)
    {
        if (lostBar && Does != Deed.Flash) Do(Deed.Flash);
        else if (Does is Deed.Move or Deed.Idle && Acts == null) Act("shouji", 0.6f);
    }

    protected override void Fall() => Do(Deed.Die);

    /// <summary>It makes faces at whoever is in the place; those around it get a fright.</summary>
    internal void Scare()
    {
        if (House._lodgers.Values.Any(l => l._areaCurrent == _areaCurrent)) Act("konghe", 1.5f);
        bool IsNear(AgentData other) => other._areaCurrent == _areaCurrent
            && Math.Abs(other._positionCurrent.Row - _positionCurrent.Row) <= Reach && Math.Abs(other._positionCurrent.Column - _positionCurrent.Column) <= Reach;
        var lodgers = House.GetAllLiveInLodgers().Where(IsNear).ToList();
        var clerks = House._clerks.Values.Where(IsNear).ToList();
        if (lodgers.Count + clerks.Count == 0) return;
        foreach (var lodger in lodgers) lodger._ghostTicks = 5;
        if (IsOwn) GameManager.network.NpcActionBegin(gid, lodgers.Select(l => l.template), clerks.Select(c => c.gID));
    }
}

[For(State.Ghost)]
public sealed class StateGhost : IntruderState
{
    AgentGhostData ghost => (AgentGhostData)agent;

    protected override void EnterState()
    {
        StayHere();
        switch (ghost.Does)
        {
            case AgentGhostData.Deed.Move: Wander(); break;
            case AgentGhostData.Deed.Idle:
                ghost.Scare();
                Duration = 5;
                break;
            case AgentGhostData.Deed.Flash:
                ghost.Act("shanxian", 1);
                Duration = 1;
                break;
            case AgentGhostData.Deed.Die:
                ghost.Act("xiaoshi", 2);
                Duration = 1;
                break;
        }
    }

    protected internal override void FinishState()
    {
        switch (ghost.Does)
        {
            case AgentGhostData.Deed.Die: agent.Destory(); break;
            case AgentGhostData.Deed.Flash:
                Wander();
                agent.Jump();
                ghost.Do(AgentGhostData.Deed.Move);
                EventController.Invoke(EnumEvent.OnMischiefChange);
                break;
            case AgentGhostData.Deed.Idle: ghost.Do(AgentGhostData.Deed.Move); break;
            default: ghost.Do(AgentGhostData.Deed.Idle); break;
        }
    }
}
