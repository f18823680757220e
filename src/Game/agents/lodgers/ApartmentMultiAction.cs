using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>
/// Several lodgers who spend some time together: they meet somewhere, or one calls at the other's door. The first one has the say.
/// It ends for all as soon as one of them has something else to do.
/// </summary>
public sealed class ApartmentMultiAction
{
    enum Phase { Door, Greeting, Coming, Acting, Leaving, Farewell, Over }

    ApartmentData house;
    readonly CfgActionMulti row;
    readonly List<AgentLodgerData> members;
    readonly Queue<CfgActionMultiDetail> details = [];
    readonly Queue<CfgActionMultiEffect> effects = [];
    Phase phase;
    int left, waited;
    bool reported;

    /// <summary>Seconds after which the others don't wait any longer.</summary>
    const int Patience = 180;

    AgentLodgerData Host => members[0];

    public ApartmentMultiAction(ApartmentData house, CfgActionMulti row, AgentLodgerData host, IEnumerable<AgentLodgerData> guests)
    {
        (this.house, this.row, members) = (house, row, [host, .. guests]);
        int number = row.detail_num is [var least, var end] ? GameManager.random.Next(least, end) : 0;
        var choice = house.FreshDetails(row).ToArray();
        GameManager.random.Shuffle(choice);
        foreach (var detail in choice.Take(number)) details.Enqueue(detail);
        foreach (var member in members) member.SetState(State.Multi);
        if (row.IsChuanmen) GoToDoor();
        else Next();
    }

    /// <summary>After a broken line others stand for them. Nobody waits for one who has moved out meanwhile.</summary>
    internal void GoOn(ApartmentData house)
    {
        this.house = house;
        for (int i = 0; i < members.Count; i++)
        {
            var now = (AgentLodgerData)members[i].Present;
            if (now == members[i]) now.Destory();
            members[i] = now;
        }
    }

    static StateLodgerMulti? Of(AgentLodgerData member) => member._stateMachine.Current as StateLodgerMulti;

    void GoToDoor()
    {
        phase = Phase.Door;
        Of(Host)!.Await();
        foreach (var guest in members.Skip(1)) Of(guest)!.Call(Host, row.anim_trigger2);
    }

    /// <summary>On to the next place, or to the end.</summary>
    void Next()
    {
        while (details.TryDequeue(out var detail))
        {
            if (detail.FindTarget(house.GetSurroundings(Host)) is not { } target || target.Area == EnumArea.NONE || Of(Host)!.IsStoodOn(target)) continue;
            for (int i = 0; i < members.Count; i++) Of(members[i])!.Meet(target, detail, i, Host);
            foreach (var effect in ConfigManager.Instance.GetCfgActionMultiEffects(detail.effect)) effects.Enqueue(effect);
            phase = Phase.Coming;
            return;
        }
        phase = row.IsChuanmen ? Phase.Leaving : Phase.Over;
        if (phase == Phase.Leaving)
            foreach (var member in members) Of(member)!.SeeOff(member == Host);
    }

    /// <summary>They say the lines of one of these talks. Returns how long that takes.</summary>
    /// <param name="throughDoor">One stands before it and one behind, and each side hears the other.</param>
    int Talk(List<string> talks, bool throughDoor = false)
    {
        if (talks.Count == 0) return 0;
        var lines = ConfigManager.Instance.GetCfgMultiBubbleTexts(GameManager.random.Pick(talks));
        for (int i = 0; i < lines.Count; i++)
        {
            bool host = lines[i].lodger == 1;
            var heard = !throughDoor ? EnumEvent.None : host ? EnumEvent.OnActionMultiTalkDoor : EnumEvent.OnActionMultiTalkDoorIn;
            members[host ? 0 : 1].AddCustomBubble(lines[i].Text("text"), row.talkInterval * i, row.talkTime, heard);
        }
        return row.talkInterval * lines.Count;
    }

    void Act()
    {
        if (!effects.TryDequeue(out var effect)) { Next(); return; }
        Report();
        (phase, left) = (Phase.Acting, effect.duration);
        for (int i = 0; i < members.Count; i++)
            if ((i == 0 ? effect.anim1 : effect.anim2) is not "" and var animation) members[i].lodgerActionAnim = animation;
        Say(Host, effect.Text("bubble1"));
        if (members.Count > 1) Say(members[1], effect.Text("bubble2"));

        void Say(AgentLodgerData speaker, string words)
        {
            if (words == "") return;
            house.Note(words);
            // On the side where nobody listens.
            UIAgentBubblePool.ShowBubble(speaker, GameTexts.GetPatternText(words, speaker.template), effect.duration, -speaker._flip);
        }
    }

    /// <summary>Now that they are together they like each other better, and the player sees it where they are.</summary>
    void Report()
    {
        if (reported || members.Count < 2 || !Host.IsOwn) return;
        reported = true;
        var guests = members.Skip(1).ToList();
        int before = Liking();
        GameManager.network.LodgerAction(Host.template, [.. guests.Select(g => g.template)], () =>
        {
            if (Liking() - before is > 0 and var closer && People.Find(Host) is { IsInSight: true } figure) UIManager.ShowCloser(figure, closer);
        });

        int Liking() => guests.Max(g => Host.GetRelation(g.template));
    }

    /// <summary>A second passes. False when it is over.</summary>
    public bool Continue(int seconds)
    {
        if (members.TrueForAll(m => m.state == State.Multi && Of(m) != null))
            switch (phase)
            {
                case Phase.Door when AllThere: (phase, left) = (Phase.Greeting, Talk(row.bubble_trigger, throughDoor: true)); break;
                case Phase.Greeting when (left -= seconds) <= 0: Next(); break;
                case Phase.Coming when AllThere: Act(); break;
                case Phase.Acting when (left -= seconds) <= 0: Act(); break;
                case Phase.Leaving when AllThere: (phase, left) = (Phase.Farewell, Talk(row.bubble_end)); break;
                case Phase.Farewell when (left -= seconds) <= 0: phase = Phase.Over; break;
            }
        else phase = Phase.Over;
        waited = phase is Phase.Door or Phase.Coming or Phase.Leaving ? waited + seconds : 0;
        if (phase != Phase.Over && waited < Patience) return true;
        foreach (var member in members.Where(m => m is { dead: false, state: State.Multi }))
        {
            member.SetState(State.Normal);
            house.RandLodgerAct(member);
        }
        return false;
    }

    bool AllThere => members.TrueForAll(m => m.Arriving);
}

/// <summary>In company: the others decide where he goes and what he does.</summary>
[For(State.Multi)]
public sealed class StateLodgerMulti : LodgerState
{
    protected override void EnterState()
    {
        Duration = NoEnd;
        lodger.lodgerActionAnim = "";
    }

    /// <summary>At home, with what he likes to do there, until there is a knock.</summary>
    internal void Await()
    {
        if (ConfigManager.Instance.GetCfgAction(lodger.LodgerConfig.base_act) is not { actGroup: "" } pastime || !Perform(pastime))
        {
            Enter(agent._areaCurrent);
            Stroll(agent._areaCurrent);
        }
        agent.SetOut();
    }

    /// <summary>To somebody's door, on the corridor.</summary>
    internal void Call(AgentLodgerData host, string greeting)
    {
        lodger.visitParam = host.templateID;
        GoTo(EnumArea.Floor, MapManager.GetFloorDoorPos(host.Room!.id));
        lodger.lodgerActionAnim = greeting;
        agent.SetOut();
    }

    /// <summary>What he had still to say was for the others.</summary>
    protected internal override void ExitState()
    {
        base.ExitState();
        lodger.ClearCustomBubble();
    }

    const int RoomDoor = 20512;

    /// <summary>To the door of the room; the host stays a step behind.</summary>
    internal void SeeOff(bool isHost)
    {
        Release();
        if (House.ActionPoints.FirstOrDefault(p => p.data._actionID == RoomDoor && p.data.area == agent._areaCurrent) is { } door)
        {
            GoNear(agent._areaCurrent, (door.row, door.column + (isHost ? 2 : 0)));
            KeepApart();
        }
        else StayHere();
        (lodger._flip, lodger.lodgerActionAnim, lodger._actionMoveAnim) = (0, "", "");
        (lodger.OffsetX, lodger.OffsetY, lodger.OffsetZ) = (0, 0, 0);
        agent.SetOut();
    }

    /// <summary>To his place beside the others.</summary>
    internal void Meet(ActionTarget target, CfgActionMultiDetail detail, int index, AgentLodgerData host)
    {
        Release();
        lodger.visitParam = StaticData.IsRoom(target.Area) ? host.templateID : 0;
        var (row, column) = target.Square ?? (agent._positionCurrent.Row, agent._positionCurrent.Column);
        if (index > 0) (row, column) = (host._positionTo.Row + detail.deltaY * index, host._positionTo.Column + detail.deltaX * index);
        GoNear(target.Area, (row, column));
        KeepApart();
        (lodger._flip, lodger.lodgerActionAnim) = (detail.Flip(index == 0), "");
        // He may have found room on the other side only.
        if (index > 0 && detail.dir == 1) (host._flip, lodger._flip) = agent._positionTo.Column < host._positionTo.Column ? (1, -1) : (-1, 1);
        lodger._actionMoveAnim = ConfigManager.Instance.GetCfgSkelResourceByID(lodger.template, index == 0 ? detail.walk1 : detail.walk2)?.Anim ?? "";
        if (index == 0 && target.Point != null) Take(target.Point);
        (lodger.OffsetX, lodger.OffsetY, lodger.OffsetZ) = (0, 0, 0);
        if (index == 0 && target.Facility != null)
        {
            Take(target.Facility);
            (lodger.OffsetX, lodger.OffsetY, lodger.OffsetZ, _) = target.Stand(lodger._positionTo.Row, lodger._positionTo.Column);
            StayOutOfClosedWings(target.Facility);
        }
        agent.SetOut();
    }
}

partial class ApartmentData
{
    readonly List<ApartmentMultiAction> _multiActions = [];

    /// <summary>Lets those who keep company go on, and now and then brings others together.</summary>
    void ProceedCompany(TimeData passed)
    {
        _multiActions.RemoveAll(together => !together.Continue(passed.Second));
        if (passed.Minute == 0 || !game.IsTutorialDone(EnumTutorial.Plant)) return;
        if (_multiActions.Count < ConfigManager.Instance._cfgConstant.fsmPairNumRange.LastOrDefault()) ProceedMultiAction();
    }

    /// <summary>Draws something that some lodgers would like to do together now. False when there is nothing.</summary>
    bool ProceedMultiAction()
    {
        var built = AllFacilities.Select(f => f.id).ToHashSet();
        var lodgers = GetAllLiveInLodgers().Select(AsCompanion).ToList();
        var hosts = new List<string>();
        var possible = new List<(CfgActionMulti Row, Companion Host, Companion[] Guests)>();
        foreach (var row in ConfigManager.Instance._cfgActionsMulti)
        {
            if (row.weight <= 0 || !FreshDetails(row).Any() || !row.CheckBase(game._time.Minute, built) || row.Gather(lodgers, hosts, GameManager.random) is not var (host, guests)) continue;
            hosts.Add(host.Row.id);
            possible.Add((row, host, guests));
        }
        if (possible.Count == 0) return false;
        var (chosen, first, others) = GameManager.random.ByWeight(possible, p => p.Row.weight);
        _multiActions.Add(new(this, chosen, LodgerGet(first.Row.id)!, others.Select(o => LodgerGet(o.Row.id)!)));
        return true;
    }

    /// <summary>What they can do in a place that is open, without a talk that somebody has just had.</summary>
    internal IEnumerable<CfgActionMultiDetail> FreshDetails(CfgActionMulti row) =>
        row.detail_list.Select(ConfigManager.Instance.GetCfgActionMultiDetail).OfType<CfgActionMultiDetail>()
            .Where(detail => detail.group == "" || ActionPoints.Any(p => p.data.group == detail.group && IsOpen(p)))
            .Where(detail => ConfigManager.Instance.GetCfgActionMultiEffects(detail.effect).TrueForAll(e => IsNews(e.Text("bubble1")) && IsNews(e.Text("bubble2"))));

    static Companion AsCompanion(AgentLodgerData lodger) => new(lodger.LodgerConfig)
    {
        IsFree = lodger.ActionAvaliable && lodger.purposeData == null && !lodger._stateMachine.movePause && lodger.lodgerAction is not { eat: 1 },
        IsHome = lodger.Room is { } home && StaticData.IsRoom(lodger._areaCurrent) && lodger.RoomCurrent == home.id,
        Room = lodger.Room?.id ?? -1,
        RoomLevel = lodger.Room?.lv ?? 0,
        Furniture = lodger.Room is { } room ? room.furs.Values : [],
        Feeling = lodger.GetRelation,
    };
}
