using Lamplight.Rules;

namespace Lamplight.Game;

// What a lodger does with his day.
partial class AgentLodgerData
{
    /// <summary>The first lodgers of a new house. As long as it is small they stay where the player can see them.</summary>
    static readonly HashSet<string> first = ["L002", "L004", "L031", "L037"];
    const int SmallHouse = 7;
    const double WaitsWithStory = 0.35;
    const int MostOnTheWay = 4;

    /// <summary>What he is doing, its animation where it has one, and how he walks meanwhile.</summary>
    public CfgAction? lodgerAction;
    public string lodgerActionAnim = "", _actionMoveAnim = "";
    /// <summary>What he eats or gives, depending on the state.</summary>
    public string _actionParam = "";

    /// <summary>Steps until he would like to wear something else.</summary>
    int _changeClothTicks;
    /// <summary>His next action is one that he has been at for a while.</summary>
    bool inTheMidst;

    public bool StaysInSight => first.Contains(template) && game.HouseLevel < SmallHouse;
    public CfgActionSleepCheck? SleepCheck => ConfigManager.Instance.GetCfgActionSleepCheck(LodgerConfig.sleep_act);
    /// <summary>Fast asleep, not on his way to bed any more.</summary>
    public bool IsSleep => _stateMachine.Current is StateLodgerSleep { IsLast: true } && Arriving;
    /// <summary>Free for something else: no story waits, and no lesson has told him to stay.</summary>
    public bool ActionAvaliable => state == State.Normal && _lodgerStory == "" && _stateMachine.Current?.StaysOn != true;
    public ApartmentRoomData? Room => House.GetLodgerRoom(templateID);

    public AgentLodgerScheduleData Schedule { get; } = new();

    // ---- states -----------------------------------------------------------------------------------

    static bool IsStateInTutorial(State state) => (int)state is >= 700 and < 800;
    public bool InTutorial => IsStateInTutorial(state);

    /// <summary>A lesson that needs him lets him do nothing else.</summary>
    public override void SetState(State state, bool finalState = false)
    {
        if (InTutorial && !IsStateInTutorial(state)) return;
        House.ReleaseScheduleMapPosition(templateID);
        // Whoever has been ill or away gets up before the player's eyes.
        inTheMidst = false;
        base.SetState(state, finalState);
    }

    /// <summary>Begins something with somebody, or for him. First he drops what he is about, which forgets whom and what that was for.</summary>
    internal void SetState(State state, string about, int visits)
    {
        _stateMachine.Release();
        (_actionParam, visitParam) = (about, visits);
        SetState(state);
    }

    /// <summary>Does the same at another place.</summary>
    internal void StartOver() => SetState(state, _actionParam, visitParam);

    /// <summary>The lesson does not need him any more.</summary>
    public void ReleaseTutorial() => base.SetState(State.Normal);

    // ---- actions ----------------------------------------------------------------------------------

    /// <summary>Begins one of the actions of the table; "" leaves him without. While something else keeps him he does it afterwards.</summary>
    public void SetAction(string action, bool ignoreTutorial = false)
    {
        if (InTutorial && !ignoreTutorial) return;
        // Who has a story to tell comes to the front desk now and then.
        if (_lodgerStory != "" && GameManager.random.Happens(WaitsWithStory)) action = "";
        lodgerAction = ConfigManager.Instance.GetCfgAction(action);
        ChooseWords();
        if (state is not (State.Normal or State.Food or State.FoodWait or State.FoodOrder)) return;
        base.SetState(State.Normal);
        if (!inTheMidst) return;
        inTheMidst = false;
        Jump();
        _stateMachine.Current?.BeInTheMidst(GameManager.random);
    }

    /// <summary>A lesson lets him do something at once, whatever else he is about.</summary>
    internal void Play(CfgAction action)
    {
        (lodgerAction, OnStage) = (action, true);
        base.SetState(State.Normal);
        OnStage = false;
    }

    internal bool OnStage { get; private set; }

    /// <summary>Eats if he is hungry, has something at home and no reason not to.</summary>
    public bool TryToEat() =>
        ActionAvaliable && Satiety < 100 && lodgerAction is not ({ eat: 1 } or { sleep: > 0 }) && Room?.foodCount > 0 && House.RandLodgerAct(this, forceEat: true);

    protected override void OnAreaChange()
    {
        if (_areaCurrent == EnumArea.Activity && state != State.Activity) SetState(State.Activity);
        // Nobody sees him change on the way from door to door.
        else if (_changeClothTicks < 0) ChangeClothes();
    }

    void ChangeClothes()
    {
        ResetClothTicks();
        House.ChangeLodgerCloth(this);
    }

    public void ResetClothTicks() =>
        _changeClothTicks = ConfigManager.Instance._cfgConstant.lodgerChangeClothTime is [var from, var to] ? GameManager.random.Next(from, to) : int.MaxValue;

    // ---- sleep ------------------------------------------------------------------------------------

    /// <summary>Of all who have a story to tell the last one who is awake stays up for it: so the player finds somebody at any hour.</summary>
    bool StaysUpForStory => HasStory && !House._lodgers.Values.Any(l => l != this && l.HasStory && l.state is State.Normal or State.Multi);

    /// <summary>Goes to bed if it is time. Asked once in a minute of the house.</summary>
    public bool ProceedSleep(bool final = false)
    {
        if (state == State.Sleep && StaysUpForStory)
        {
            // Whoever was up for it has fallen ill or moved out.
            lodgerAction = null;
            SetState(State.Normal);
            return false;
        }
        // Who is in company gets tired, too.
        if (state is not (State.Normal or State.Multi) || StaysUpForStory || StaysInSight || SleepCheck?.IsActive(game._time.Minute) != true) return false;
        SetState(State.Sleep, final);
        return true;
    }

    // ---- time -------------------------------------------------------------------------------------

    public override void Proceed(TimeData passed)
    {
        base.Proceed(passed);
        _changeClothTicks -= passed.Second;
        Schedule.Continue(passed.Second);
        ProceedWords(passed.Second);
    }

    public override void ProceedState(TimeData passed)
    {
        if (silent > 0) silent -= passed.Second;
        else if (ActionAvaliable && purposeData != null && lodgerPurpose?.type == 1) SetState(State.Purpose);
    }

    /// <summary>After a login he is in bed, or somewhere in the house and mostly busy.</summary>
    public override void ProceedFinal()
    {
        base.ProceedFinal();
        if (Duty is { } duty) { SetState(duty, true); return; }
        if (game._switchData.IsTargetSwitchUnlocked(Opens.Feature, "M0022") && ProceedSleep(true)) return;
        // However many live here, only a few are just setting out.
        inTheMidst = GameManager.random.Happens(0.7) || House._lodgers.Values.Count(l => l != this && !l.Arriving) >= MostOnTheWay;
        (visitParam, RoomCurrent) = (0, 0);
        (_areaTo, _positionTo) = (_areaCurrent, _positionCurrent) = (EnumArea.Hall, Front());
    }

    /// <summary>Some place near the desk: whoever comes into the house sees a few people on their way.</summary>
    internal Square Front()
    {
        Square at = default;
        for (int tries = 0; tries < 80; tries++)
        {
            at = game._map.GetPassablePosition(EnumArea.Hall, this);
            if (Math.Abs(at.Column - StateBase.Desk) < 20 && at.Row > 10 && !StateBase.IsBeforeDesk(at)
                && !game._agents.Exists(other => other != this && other._areaCurrent == EnumArea.Hall && (Hides(at, other, other._positionCurrent) || Hides(at, other, other._positionTo)))) break;
        }
        return at;
    }

    // ---- words ------------------------------------------------------------------------------------

    readonly Queue<string> _bubbleWords = [];
    (List<string> Map, float Time, float Interval) talk = ([], 0, 0);
    float _bubbleTimer;

    /// <summary>Who is hungry or ill speaks of that, the others of what they do.</summary>
    internal void ChooseWords()
    {
        _bubbleWords.Clear();
        _bubbleTimer = 0;
        talk = buffs.OrderByDescending(b => b == GetSickBed).FirstOrDefault(b => b.talkTime >= 1 && b.talkMap.Count > 0) is { } buff ? (buff.talkMap, buff.talkTime, buff.talkInterval)
            : lodgerAction is { talkMap.Count: > 0 } action ? (action.talkMap, (float)action.talkTime, (float)action.talkInterval) : ([], 0, 0);
    }

    /// <summary>What these words speak of is there.</summary>
    internal bool IsTrue(string bubble) => ConfigManager.Instance.GetCfgBubbleTexts(bubble).TrueForAll(text =>
        (!text.clear || game.Sky == CfgWeather.Clear) && (text.thing == "" || Arriving && text.thing == _actionFacility?.config?.Id));

    void ProceedWords(int seconds)
    {
        if (talk.Map.Count == 0 || state is not (State.Normal or State.SickBed) || !Arriving || (_bubbleTimer += seconds) < talk.Interval || People.Find(this) is { } figure && UIAgentBubblePool.IsInterrupting(figure)) return;
        if (_bubbleWords.Count == 0)
        {
            var suits = talk.Map.FindAll(IsTrue);
            List<string> lines = suits.Count == 0 ? [] : ConfigManager.Instance.GetBubbleText(GameManager.random.Pick(suits));
            // What somebody has just said is no news.
            if (lines.Count == 0 || !House.IsNews(lines[0])) { _bubbleTimer = 0; return; }
            foreach (var line in lines) _bubbleWords.Enqueue(line);
        }
        // Said to nobody it would be lost.
        if (!_bubbleWords.TryPeek(out var word) || !UIAgentBubblePool.ShowBubble(this, GameTexts.GetPatternText(word, template), talk.Time)) return;
        House.Note(_bubbleWords.Dequeue());
        _bubbleTimer = 0;
    }
}

partial class ApartmentData
{
    const int Remembered = 60, Talks = 20;
    readonly Queue<string> said = [], talks = [];

    /// <summary>Nobody in the house has said that lately.</summary>
    internal bool IsNews(string words) => !said.Contains(words);
    /// <summary>Nobody has told the player that lately.</summary>
    internal bool IsNews(CfgChat talk) => !talks.Contains(talk.id);
    /// <summary>All of whom it speaks live here.</summary>
    internal bool Knows(CfgChat talk)
    {
        var tables = ConfigManager.Instance;
        return tables._cfgLodgers.TrueForAll(l => LodgerGet(l.id, true) != null
            || !talk.about.Contains(l.id) && !tables.GetChatContent(talk.id).Exists(line => line.Content.Contains(l.Name) || line.Select.Contains(l.Name)));
    }

    internal void Note(string words) => Note(said, words, Remembered);
    internal void Note(CfgChat talk) => Note(talks, talk.id, Talks);

    static void Note(Queue<string> memory, string what, int most)
    {
        memory.Enqueue(what);
        if (memory.Count > most) memory.Dequeue();
    }

    /// <summary>What one of these bubbles says, if possible something that is news; "" when they are empty.</summary>
    internal string Choose(IEnumerable<string> bubbles)
    {
        var lines = bubbles.SelectMany(id => ConfigManager.Instance.GetBubbleText(id).Take(1)).ToList();
        if (lines.Count == 0) return "";
        var fresh = lines.FindAll(IsNews);
        var line = GameManager.random.Pick(fresh.Count > 0 ? fresh : lines);
        Note(line);
        return line;
    }
}
