using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Somebody who lives in the house or comes there. He is in the list of his house from the beginning until <see cref="Destory"/>.
/// Where he is stands here; what he is about, in the classes of the folder "states". Nothing of this needs a picture.
/// </summary>
public abstract partial class AgentData
{
    /// <summary>The house that he belongs to: the player's own or that of a friend.</summary>
    public readonly GameData game;
    public readonly StateManager _stateMachine;

    /// <summary>Id in the tables, and the number in it.</summary>
    public string template = "";
    public int templateID;

    protected AgentData(GameData game)
    {
        this.game = game;
        _stateMachine = new(this);
        Way = new(Here, []);
        game._agents.Add(this);
    }

    public virtual AgentType agentType => AgentType.NPC;
    /// <summary>His own id, where several have the same template.</summary>
    public virtual string UniqueID => template;
    public virtual string Name { get; set; } = "";
    public virtual AgentEmotion Emotion => _ghostTicks > 0 ? AgentEmotion.Sad : AgentEmotion.Normal;

    /// <summary>In units of the world, from foot to hair.</summary>
    internal virtual float Height => 2.3f;

    /// <summary>What hangs over somebody's head reaches so much higher.</summary>
    const float Sign = 0.9f;
    /// <summary>So many columns beside each other two people don't touch.</summary>
    const int Apart = 3;

    /// <summary>On these two squares one of them would stand before the other's face, which is his upper half.</summary>
    internal bool Hides(Square at, AgentData other, Square there)
    {
        // Who sits at something has moved from his square.
        if (MathF.Abs(at.Column - there.Column - 2 * other.OffsetX) >= Apart) return false;
        var (before, behind) = at.Row <= there.Row ? (this, other) : (other, this);
        return before.Height + (before.IsHint != HintType.None ? Sign : 0) > Math.Abs(at.Row - there.Row) * 0.5f + behind.Height / 2;
    }

    /// <summary>How he is drawn; null for somebody whom nobody sees.</summary>
    internal virtual Look? NewLook() => null;

    /// <summary>The player's own people may send requests; those of a friend live only on this screen.</summary>
    public bool IsOwn => game == GameManager.selfGame;
    protected ApartmentData House => game.Apartment;

    /// <summary>
    /// The same one in the house as it is now. After a broken line the server tells of everybody anew: whatever an answer brings to somebody has to reach him, and not the one who was asked about.
    /// </summary>
    internal AgentData Present => IsOwn || game._host != null ? this : GameManager.selfGame._agents.Find(IsSame) ?? this;

    // ---- place ------------------------------------------------------------------------------------

    public EnumArea _areaCurrent = EnumArea.Outside;
    public Square _positionCurrent;
    /// <summary>Where he wants to be.</summary>
    public EnumArea _areaTo = EnumArea.Outside;
    public Square _positionTo;
    /// <summary>The lodger whose room he visits, 0 for none; the storey and the room where he is.</summary>
    public int visitParam, Floor, RoomCurrent;

    /// <summary>The way that he is on, or has gone last.</summary>
    public Route Way { get; private set; }
    public PathPosition Here => new(_areaCurrent, _positionCurrent, Floor, RoomCurrent);
    public bool Arriving => _areaCurrent == _areaTo && _positionCurrent == _positionTo;

    /// <summary>What he uses. A point knows that it is taken as long as he holds it.</summary>
    public ApartmentDataFacilityData? _actionFacility;
    public ActionPoint? _actionPoint;
    public CfgPropRoomFURN? Furniture => _actionFacility?.config as CfgPropRoomFURN;

    /// <summary>How he stands there: 1 or -1 is the side he looks to, 0 as he came; moved to the side, up, and nearer to the player.</summary>
    public int _flip;
    public float OffsetX, OffsetY, OffsetZ;

    /// <summary>Sets out for where he wants to be. If no way leads there, he makes do with where it ends.</summary>
    internal void SetOut()
    {
        Way = new(Here, game._map.GetPath(this, _areaTo, _positionTo));
        var end = Way.End;
        if (end.area == _areaTo && end.position == _positionTo) return;
        (_areaTo, _positionTo) = (end.area, end.position);
        (OffsetX, OffsetY, OffsetZ) = (0, 0, 0);
    }

    internal void Step()
    {
        var step = Way.Take();
        var before = _areaCurrent;
        (_areaCurrent, _positionCurrent, RoomCurrent) = (step.area, step.position, step.room);
        if (step.area == EnumArea.Floor) Floor = step.floor;
        if (before == step.area) return;
        EventController.Invoke(EnumEvent.OnAgentAreaChange, new AreaChange(before, step.area, this));
        OnAreaChange();
    }

    /// <summary>Puts him where he wants to be, as if he had walked.</summary>
    internal void Jump()
    {
        var end = Way.End;
        (_areaCurrent, _positionCurrent, RoomCurrent) = (_areaTo, _positionTo, end.room);
        if (end.area == EnumArea.Floor) Floor = end.floor;
        Way = new(Here, []);
    }

    /// <summary>The row of the hall where the bars of the screen hide nobody.</summary>
    const int FirstSeen = 7;

    /// <summary>He has just come in by the door of the house, and is noticed when he can be seen.</summary>
    protected internal void ComeIn()
    {
        var door = ConfigManager.Instance.GetAreaMapData(EnumArea.Hall)!.GetAccessPosition(EnumArea.Outside);
        (_areaCurrent, _positionCurrent) = (EnumArea.Hall, game._map.GetNearestTile(EnumArea.Hall, (FirstSeen, door.y)) ?? door);
    }

    protected virtual void OnAreaChange() { }

    // ---- state ------------------------------------------------------------------------------------

    public State state { get; private set; }

    /// <summary>Begins something else, or the same anew.</summary>
    /// <param name="finalState">Nobody has seen him get there: he is at the place, and done with what passes.</param>
    public virtual void SetState(State state, bool finalState = false)
    {
        this.state = state;
        _stateMachine.ChangeState(finalState);
    }

    /// <summary>One step of what he is doing; there are three in a second.</summary>
    public virtual void ProceedAction(int ticks)
    {
        if (state != State.Drag) _stateMachine.UpdateState(ticks);
    }

    /// <summary>Once in a second of the house: his clocks, then what he makes of his situation.</summary>
    public virtual void Proceed(TimeData passed)
    {
        if (_ghostTicks > 0) _ghostTicks -= passed.Second;
        ProceedBubbles();
    }

    public virtual void ProceedState(TimeData passed) { }

    /// <summary>Puts him where he would be by now, when nobody has seen him get there.</summary>
    public virtual void ProceedFinal() => ClearCustomBubble();

    /// <summary>He does not belong to the house any more.</summary>
    public bool dead { get; private set; }

    public virtual void Destory()
    {
        dead = true;
        _stateMachine.Release();
        game._agents.Remove(this);
    }

    // ---- touch ------------------------------------------------------------------------------------

    /// <summary>Seconds for which a fright lasts.</summary>
    public int _ghostTicks;

    public virtual HintType IsHint => _ghostTicks > 0 ? HintType.Emotion_Fear : HintType.None;
    /// <summary>Nothing keeps the player from dealing with him in another way.</summary>
    public bool IsFreeHint => IsHint is HintType.None or HintType.Purchase or HintType.Eat or HintType.Emotion_Fear or HintType.Sick or HintType.SickBed;

    /// <summary>The player touches the hint. False when it has no answer.</summary>
    public virtual bool DoHint() => true;
}

/// <summary>Somebody goes from one area into another.</summary>
public sealed record AreaChange(EnumArea From, EnumArea To, AgentData Agent);
