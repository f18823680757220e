using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// A lodger: what the server tells of him stands here, what he does with his day in the other parts of the class.
/// Attributes, relations and states are the server's alone; nothing of them is counted here.
/// </summary>
public partial class AgentLodgerData : AgentData
{
    public const string FIELD_HEALTH = "health", FIELD_MOOD = "mood", FIELD_SATIETY = "satiety", FIELD_SATISFACTION = "satisfaction";

    readonly Dictionary<string, int> _field = new() { [FIELD_HEALTH] = 100, [FIELD_MOOD] = 100, [FIELD_SATIETY] = 0, [FIELD_SATISFACTION] = 0 };

    public readonly CfgLodger LodgerConfig;
    /// <summary>He has moved in.</summary>
    public bool _checked;
    /// <summary>Foods that the player has given him today, favourite dishes eaten, favourite gifts got, outings joined.</summary>
    public int _giveFoodCount, _foodCount, _giftCount, _schemeCount;
    /// <summary>When he moved in and when he leaves, on the clock of the game.</summary>
    public long _beginTime, _leaveTime;
    public OrderedDictionary<string, int> _relation = [];
    /// <summary>What he wears, by slot.</summary>
    public OrderedDictionary<string, string> clothes = [];

    public AgentLodgerData(GameData game, CfgLodger row) : base(game)
    {
        LodgerConfig = row;
        (template, templateID) = (row.id, row.ID);
        ResetClothTicks();
    }

    public override AgentType agentType => AgentType.Lodger;
    public override string Name => LodgerConfig.Name;
    internal override float Height => 2.7f;
    internal override Look NewLook() => new LodgerLook(this);

    /// <summary>Takes over all that the server tells of him.</summary>
    public void Set(LodgerData told)
    {
        (Satisfaction, Satiety) = (told.fam, told.sat);
        (_giveFoodCount, _foodCount, _giftCount, _schemeCount) = (told.gfc, told.fc, told.gc, told.sc);
        (_diary, _beginTime) = (told.diary, told.bms);
        _relation = new(told.rel.Select(r => KeyValuePair.Create(r.Key, Bounded(r.Key, r.Value))));
        ResetStatusState(told.sts);
        LeaveState = (LeaveStateEnum)told.ls;
        TravelState = (TravelStateEnum)told.ts;
    }

    // ---- how he is --------------------------------------------------------------------------------

    public int GetAttribute(string key) => _field.GetValueOrDefault(key);

    public void SetAttribute(string key, int value)
    {
        _field[key] = value;
        EventController.Invoke(EnumEvent.OnLodgerAttributeChange, templateID);
    }

    /// <summary>How well he knows the house.</summary>
    public int Satisfaction { get => GetAttribute(FIELD_SATISFACTION); set => SetAttribute(FIELD_SATISFACTION, value); }
    public int Satiety { get => GetAttribute(FIELD_SATIETY); set => SetAttribute(FIELD_SATIETY, value); }
    public int Mood { get => GetAttribute(FIELD_MOOD); set => SetAttribute(FIELD_MOOD, value); }
    public int Health { get => GetAttribute(FIELD_HEALTH); set => SetAttribute(FIELD_HEALTH, value); }

    /// <summary>0 to 3.</summary>
    public int SatisfactionStatus
    {
        get
        {
            var tuned = ConfigManager.Instance._cfgConstant;
            return Math.Max(0, Array.FindIndex([tuned.satis0, tuned.satis1, tuned.satis2, tuned.satis3], range => range is [var from, var to] && Satisfaction >= from && Satisfaction <= to));
        }
    }

    // ---- states that come and go ------------------------------------------------------------------

    OrderedDictionary<string, LodgerStateData> _statusState = [];
    List<CfgStateBuff> buffs = [];

    /// <summary>Ids of the states that he is in, ill ones among them, in the order of their ids.</summary>
    public List<string> StatusState { get; private set; } = [];
    public LodgerStateData? GetStatusData(string id) => _statusState.GetValueOrDefault(id);
    /// <summary>When a state ends, on the server's clock; 0 when it does not.</summary>
    public long GetStatusTime(string id) => GetStatusData(id)?.e ?? 0;

    public void ResetStatusState(OrderedDictionary<string, LodgerStateData>? states)
    {
        _statusState = states ?? [];
        var before = buffs;
        StatusState = [.. _statusState.Keys.Where(id => id != "").Order(StringComparer.Ordinal)];
        buffs = [.. StatusState.Select(ConfigManager.Instance.GetCfgStateBuff).OfType<CfgStateBuff>().OrderByDescending(b => b.type)];
        Ailments = buffs.FindAll(b => b is not { type: 1, id: not CfgStateBuff.Starving });
        // Who has eaten or is well again does not complain any more.
        if (!buffs.SequenceEqual(before)) ChooseWords();
        ProceedDuty();
        EventController.Invoke(EnumEvent.OnLodgerStatusStateChange, template);
    }

    /// <summary>What he needs help with, the worst first. To be content or full is a state as well, but none of these.</summary>
    public List<CfgStateBuff> Ailments { get; private set; } = [];
    public bool IsSick => Ailments.Count > 0;
    /// <summary>Something helps against it; who is only starving needs to eat.</summary>
    public bool HasCure => Ailments.Exists(b => b.id != CfgStateBuff.Starving);
    /// <summary>What there is to see of how he is, the worst first.</summary>
    public List<CfgStateBuff> Feelings => buffs.FindAll(b => b.rsrc != "");
    /// <summary>The illness that keeps him in bed.</summary>
    public CfgStateBuff? GetSickBed => buffs.Find(b => b.type == 3);
    /// <summary>Who is hungry or tired walks in his own way.</summary>
    public string? Drags => buffs.Find(b => b.move != "")?.move;
    public bool IsSickBed => GetSickBed != null;
    /// <summary>What others should know of him: a mood, or that he starves.</summary>
    public CfgStateBuff? GetHintBuff => Ailments.Find(b => b.type < 3);
    /// <summary>Before the arch everything else is forgotten.</summary>
    public override AgentEmotion Emotion => base.Emotion is not AgentEmotion.Normal and var own ? own
        : state == State.WeddingMain ? AgentEmotion.Normal : (AgentEmotion)(buffs.Find(b => b.skin > 0)?.skin ?? 0);

    // ---- others -----------------------------------------------------------------------------------

    /// <summary>What he feels for another lodger.</summary>
    public int GetRelation(string lodger) => _relation.GetValueOrDefault(lodger);
    /// <summary>Those whose new relation to him has brought the house gifts that are still to be shown.</summary>
    internal readonly HashSet<string> _newBonds = [];
    public void ChangeRelation(string lodger, int value) => _relation[lodger] = Bounded(lodger, value);

    // ---- time -------------------------------------------------------------------------------------

    public int LiveInDays => (int)((game._serverGameTimestamp - _beginTime) / 1000 / StaticData.ONE_DAY_SECONDS);
    public LeaveStateEnum LeaveState;

    /// <summary>A journey that he has packed for, is on, or comes back from.</summary>
    public TravelStateEnum TravelState
    {
        get;
        set
        {
            field = value;
            // Each part of the journey begins somewhere else.
            if (value != TravelStateEnum.NONE && state == State.Travel) SetState(State.Travel);
            else ProceedDuty();
        }
    }

    // ---- diary ------------------------------------------------------------------------------------

    public List<LodgerDiary> _diary = [];
    public bool HaveNewDiary => _diary.Exists(page => page.read == 0);

    public void AddDiary(LodgerDiary page)
    {
        _diary.Add(page);
        EventController.Invoke(EnumEvent.OnCollectRedChange);
    }

    /// <summary>The player has turned to a page. The server's answer marks it as read.</summary>
    public void ReadDiary(int index)
    {
        if (_diary.ElementAtOrDefault(index) is { read: 0 } page)
            GameManager.network.LodgerReadDiary(template, page.gms, () => EventController.Invoke(EnumEvent.OnCollectRedChange));
    }
}
