using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>Walks about, and now and then throws his rope at the player's purse.</summary>
public sealed class AgentThiefData : AgentMischiefData
{
    internal enum Deed { Move, Action, Out }

    int wait;

    internal Deed Does { get; private set; }

    public AgentThiefData(GameData game, CfgNegativeNPC cfg, NpcData npc) : base(game, cfg, npc)
    {
        wait = Gap;
        Do(Deed.Move);
    }

    public override AgentType agentType => AgentType.Thief;
    internal override string Harm => "会套走一点零钱";
    protected override string Mocks => "还轮不到你~";

    internal void Do(Deed deed)
    {
        Does = deed;
        (Walks, Stands) = (deed == Deed.Out ? "pao" : "xingzou", "daiji");
        SetState(State.Thief);
    }

    public override void Proceed(TimeData passed)
    {
        base.Proceed(passed);
        if (!IsHere || Does != Deed.Move || (wait -= passed.Second) > 0) return;
        wait = Gap;
        Do(Deed.Action);
    }

    protected override void Fall()
    {
        UIAgentBubblePool.ShowBubble(this, "风紧扯呼~~~", 2);
        Do(Deed.Out);
    }
}

[For(State.Thief)]
public sealed class StateThief : IntruderState
{
    /// <summary>Steps after which he swings his rope, after which it flies, and after which it has caught something.</summary>
    const int Swings = 3, Throws = 6, Catches = 7;

    int steps;
    Lasso? rope;

    AgentThiefData thief => (AgentThiefData)agent;

    protected override void EnterState()
    {
        switch (thief.Does)
        {
            case AgentThiefData.Deed.Move: Wander(); break;
            case AgentThiefData.Deed.Action:
                StayHere();
                // The purse is on the left.
                thief._flip = 1;
                Duration = thief.DeedTakes;
                break;
            case AgentThiefData.Deed.Out:
                GoNear(EnumArea.Outside, default);
                TilesPerStep = 2;
                break;
        }
    }

    protected override void Stay()
    {
        if (thief.Does != AgentThiefData.Deed.Action || !thief.Alive) return;
        steps++;
        if (steps == Swings) thief.Act("shuaisheng", 2);
        if (steps == Throws && People.Find(agent) is { } figure) figure.Add(rope = new Lasso(figure));
        if (steps != Catches) return;
        int money = agent.game.Money;
        if (agent.IsOwn && GameManager.network.NpcActionBegin(thief.gid, [], [], () => rope?.Bring(GameManager.selfGame.Money < money))) agent.game._history.ApartmentStealCount_History++;
        else rope?.Bring(false);
    }

    protected internal override void FinishState()
    {
        if (thief.Does == AgentThiefData.Deed.Out) agent.Destory();
        else thief.Do(AgentThiefData.Deed.Move);
    }

    protected internal override void ExitState()
    {
        base.ExitState();
        rope?.Bring(false);
    }
}
