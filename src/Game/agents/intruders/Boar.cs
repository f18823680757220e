using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>Looks for something soft to sit on, and wears it down. The server chooses what.</summary>
public sealed class AgentBoarData : AgentMischiefData
{
    internal enum Deed { Search, Idle, Find, Attack, Finish, PreDie, Die }

    internal Deed Does { get; private set; }
    /// <summary>What it runs to or sits on.</summary>
    public ApartmentDataFacilityData? target { get; private set; }

    public AgentBoarData(GameData game, CfgNegativeNPC cfg, NpcData npc) : base(game, cfg, npc) => Do(Deed.Search);

    public override AgentType agentType => AgentType.Boar;
    internal override string Harm => "会把沙发坐坏";
    protected override string Mocks => "你打不到我 哼~";

    internal void Do(Deed deed)
    {
        Does = deed;
        (Walks, Stands) = deed switch
        {
            Deed.Search => ("yezhu-jinchang", "yezhu-daiji"),
            Deed.Attack => ("yezhu-pao", target?.config?.tag == 1 ? "yezhu-paidi1" : "yezhu-pohuai1"),
            Deed.Finish => ("yezhu-pao2", "yezhu-daiji"),
            Deed.PreDie => ("yezhu-yunxuan", "yezhu-yunxuan"),
            Deed.Die => ("yezhu-siwang", "yezhu-siwang"),
            _ => ("yezhu-pao", "yezhu-daiji"),
        };
        SetState(State.Boar);
    }

    public void SetTarget(ApartmentDataFacilityData facility)
    {
        if (!IsHere) return;
        target = facility;
        Do(Deed.Find);
    }

    public override void Proceed(TimeData passed)
    {
        base.Proceed(passed);
        if (!IsHere || target == null || target.hp > 0 && House.GetFacilityData(target.area, target.pos) == target) return;
        target = null;
        Do(Deed.Finish);
    }

    protected override void Fall()
    {
        target = null;
        Do(Deed.PreDie);
    }
}

[For(State.Boar)]
public sealed class StateBoar : IntruderState
{
    AgentBoarData boar => (AgentBoarData)agent;

    protected override void EnterState()
    {
        StayHere();
        switch (boar.Does)
        {
            case AgentBoarData.Deed.Search or AgentBoarData.Deed.Finish: Wander(); break;
            case AgentBoarData.Deed.Idle: Duration = GameManager.random.Next(2, 5); break;
            case AgentBoarData.Deed.Find:
                // Before it, or behind it where the bars of the screen would hide him.
                int seen = game._map.GetMap(boar.target!.area)!.GetMapTileByPosition(new(0, Lowest)).Row + 1;
                GoNear(boar.target.area, (Math.Max(boar.target.posX - 2, seen), boar.target.posY));
                TilesPerStep = 2;
                break;
            case AgentBoarData.Deed.Attack:
                Duration = NoEnd;
                if (boar.target is not { } thing) break;
                // Seen before it also where he had to go behind it.
                var map = game._map.GetMap(thing.area)!;
                agent.OffsetZ = Math.Min(0, map.GetPositionByMapTile((thing.posX, thing.posY)).Y - map.GetPositionByMapTile(agent._positionCurrent).Y) - 1;
                break;
            case AgentBoarData.Deed.PreDie: Duration = 5; break;
            case AgentBoarData.Deed.Die: Duration = 2; break;
        }
    }

    protected internal override void FinishState()
    {
        if (boar.Does == AgentBoarData.Deed.Die) { agent.Destory(); return; }
        boar.Do(boar.Does switch
        {
            AgentBoarData.Deed.Find => AgentBoarData.Deed.Attack,
            AgentBoarData.Deed.PreDie => AgentBoarData.Deed.Die,
            AgentBoarData.Deed.Idle or AgentBoarData.Deed.Finish => AgentBoarData.Deed.Search,
            _ => AgentBoarData.Deed.Idle,
        });
    }
}
