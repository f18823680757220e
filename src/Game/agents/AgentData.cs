using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody who lives in the house or comes there. He is in the list of his house from the beginning until <see cref="Destory"/>.</summary>
public abstract partial class AgentData
{
    public enum State { None, NewCome = 1, CheckIn = 200, Normal = 202, Leave = 203 }

    /// <summary>The house that he belongs to: the player's own or that of a friend.</summary>
    protected readonly GameData game;

    /// <summary>Id in the tables, and the number in it.</summary>
    public string template = "";
    public int templateID;

    public EnumArea _areaCurrent = EnumArea.Outside;
    public Cell _positionCurrent;
    /// <summary>The lodger whose room he visits, 0 for none; the storey and the room where he is.</summary>
    public int visitParam, Floor, RoomCurrent;

    /// <summary>What he uses.</summary>
    public ApartmentDataFacilityData? _actionFacility;

    protected AgentData(GameData game)
    {
        this.game = game;
        game._agents.Add(this);
    }

    public State state { get; private set; }
    public virtual void SetState(State state, bool finalState = false) => this.state = state;

    /// <summary>One step of what he is doing; there are three in a second.</summary>
    public virtual void ProceedAction(int ticks) { }

    /// <summary>Once in a second of the house: his clocks, then what he makes of his situation.</summary>
    public virtual void Proceed(TimeData passed) { }
    public virtual void ProceedState(TimeData passed) { }

    /// <summary>Puts him where he would be by now, when nobody has seen him get there.</summary>
    public virtual void ProceedFinal() { }

    public virtual void Destory() => game._agents.Remove(this);
}
