using Lamplight.Rules;

namespace Lamplight.Game;

public enum ClerkSpecialStatusEnum { NONE, ADVT, BUILD }

/// <summary>A clerk: one of the round cats who run the house. Of what the server tells only the power is counted here.</summary>
public partial class AgentClerkData : AgentData
{
    /// <summary>His own id.</summary>
    public readonly string gID;
    public CfgClerk? ClerkConfig { get; }

    public int _starLv, _level, _exp, _fgr, _sp, _spMax;
    public long _lostTime;
    public OrderedDictionary<string, int> _ability = [], Skill = [];
    /// <summary>Clothes and marks of his figure.</summary>
    public List<string> Slots = [];
    public ClerkStatusEnum _status { get; private set; }
    public ClerkSpecialStatusEnum _specialStatus { get; private set; }

    public AgentClerkData(GameData game, string template, string gid) : base(game)
    {
        (this.template, gID) = (template, gid);
        ClerkConfig = ConfigManager.Instance.GetCfgClerk(template);
        templateID = ClerkConfig?.ID ?? 0;
    }

    public override AgentType agentType => AgentType.Clerk;
    internal override float Height => 1.6f;
    internal override Look NewLook() => new ClerkLook(this);
    public override string UniqueID => gID;

    /// <summary>Takes over all that the server tells of him.</summary>
    public void Set(ClerkData told)
    {
        (Name, _starLv, _level, _exp, _fgr) = (told.nm, told.slv, told.lv, told.exp, told.fgr);
        (_sp, _spMax, _lostTime) = (told.sp, told.msp, told.lt);
        (_ability, Skill, Slots) = (told.att, told.skl, told.slo.Count > 0 ? [.. told.slo.Values] : ClerkConfig?.defaultslot ?? []);
        _status = (ClerkStatusEnum)told.st;
        SetClerkSpecialStatus(told.sst);
    }

    // ---- abilities --------------------------------------------------------------------------------

    /// <summary>"a1" to "a7"; the last is his life.</summary>
    public int GetAbility(string attr) => _ability.GetValueOrDefault(attr);
    public void SetAbility(string attr, int value) => _ability[attr] = value;
    /// <summary>How strong he is on a trip. Each ability counts in whole points.</summary>
    public int Power => ConfigManager.Instance._cfgConstant.ceAttrRatio.Sum(ratio => (int)(ratio.Value * GetAbility(ratio.Key)));
    /// <summary>How much better than its apprentice he does the work of a post, in percent.</summary>
    public int GainAt(WorkType work) => ClerkConfig is { } kind ? ConfigManager.Instance.GetWorkGain(work, kind, _level) : 0;
    /// <summary>-1 for what he has not learned.</summary>
    public int GetSkillLevel(string skill) => Skill.GetValueOrDefault(skill, -1);
    public int MaxLevel => _starLv == 0 ? ConfigManager.Instance._cfgConstant.clerkInitLvLimit : ConfigManager.Instance.GetCfgClerkStar(_starLv)?.maxLv ?? 0;

    // ---- how he is --------------------------------------------------------------------------------

    /// <summary>3 rested, 1 awake, 2 tired.</summary>
    public int _staminaLevel => _sp >= 0.9f * _spMax ? 3 : _sp <= 0.2f * _spMax ? 2 : 1;
    public bool IsHungry => ConfigManager.Instance._cfgConstant.spLow * _spMax > _sp;
    /// <summary>Nobody slacks while an outing waits for him.</summary>
    public bool IsLazy => _status == ClerkStatusEnum.LOAF && Organises == SchemeStatus.NONE;
    public bool IsInDorm => _areaCurrent == EnumArea.CatHouse;
    /// <summary>Could be sent on a trip.</summary>
    public bool IsFree => _work == WorkType.None && state != State.ExploreWait && _status == ClerkStatusEnum.IDLE && _specialStatus == ClerkSpecialStatusEnum.NONE;
    /// <summary>He has run off on a trip, and comes home by himself one day.</summary>
    public bool IsLost => _lostTime > 0;
    public string BusyStr => IsLost ? "走丢了" : _specialStatus == ClerkSpecialStatusEnum.ADVT ? "探险中" : _specialStatus == ClerkSpecialStatusEnum.BUILD ? "建造中" : _work != WorkType.None ? "工作中" : "";

    public void SetClerkName(string name)
    {
        Name = name;
        EventController.Invoke(EnumEvent.OnClerkNameChange);
        EventController.Invoke(EnumEvent.OnClerkAttributeChange, gID);
    }

    public void SetClerkSp(int sp)
    {
        _sp = sp;
        EventController.Invoke(EnumEvent.OnClerkAttributeChange, gID);
    }

    public void SetClerkSatus(ClerkStatusEnum status)
    {
        _status = status;
        EventController.Invoke(EnumEvent.OnClerkStatusChange, gID);
    }

    /// <summary>He goes on a trip, or comes back from it.</summary>
    public void SetClerkSpecialStatus(int status)
    {
        _specialStatus = (ClerkSpecialStatusEnum)status;
        if (_specialStatus == ClerkSpecialStatusEnum.ADVT)
        {
            _work = WorkType.Explore;
            SetState(State.Explore, true);
        }
        else if (_work == WorkType.Explore) _work = WorkType.None;
        EventController.Invoke(EnumEvent.OnClerkStatusChange, gID);
    }
}
