using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody who could live here but doesn't: he has a look at the fair, and goes again.</summary>
public sealed class AgentLodgerNPCData : AgentLodgerData
{
    /// <summary>Seconds until he has seen enough.</summary>
    int _timer = 60;

    public AgentLodgerNPCData(GameData game, CfgLodger row) : base(game, row)
    {
        ComeIn();
        SetState(State.NPCSearch);
    }

    public override void Proceed(TimeData passed)
    {
        base.Proceed(passed);
        if ((_timer -= passed.Second) < 1 && state == State.NPCSearch) SetState(State.NPCSearchEnd);
    }
}

[For(AgentData.State.NPCSearch)]
public sealed class StateNPCSearch : StateBase
{
    /// <summary>On the path between two tents, where he hides neither of them.</summary>
    const float Aside = 1.68f, Path = -2.15f;

    protected override void EnterState()
    {
        var fair = new GameMap(ConfigManager.Instance.GetAreaMapData(EnumArea.Playground)!);
        GoNear(EnumArea.Playground, fair.GetMapTileByPosition(new(GameManager.random.Pick([-Aside, Aside]), Path)));
        Duration = NoEnd;
    }
}

partial class ApartmentData
{
    public AgentLodgerNPCData? _npcLodger => game._agents.OfType<AgentLodgerNPCData>().FirstOrDefault();
}
