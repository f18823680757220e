namespace Lamplight.Rules;

/// <summary>Something that a lodger does somewhere for a while. How the place is chosen stands in ActionChoice.cs.</summary>
public abstract partial class CfgActionBase : ConfigData
{
    public string id = "", animation = "";
    public int weight;
    /// <summary>Where: at a point of a group, at a point or anywhere in an area (area, module), within a rectangle of squares, at his own furniture (1) or
    /// a facility (2) that serves an action, or at a facility that suits a taste.</summary>
    public string group = "", scene = "", tag = "";
    public string[] scenePos = [];
    public int[] targetPos = [];
    /// <summary>Animations of which one suits the facility found by <see cref="tag"/>.</summary>
    public string tagAnim = "";
    /// <summary>Animations in turn instead of the one; within a rectangle each of them at a new place.</summary>
    public string actGroup = "";
    /// <summary>The switch that opens when the player sees it.</summary>
    public string unlock = "";
    public int[] duration = [];

    /// <summary>Seconds of the game.</summary>
    public int Duration => duration is [_, > 0 and var longest, ..] ? longest : duration is [>= 1 and var only, ..] ? only : 30;
}

public partial class CfgAction : CfgActionBase
{
    public string lodger = "", nextAct = "", mission = "";
    /// <summary>Seconds between two speech bubbles and of each of them, and what they say.</summary>
    public double talkInterval, talkTime;
    public List<string> talkMap = [];
    /// <summary>Conditions: minutes of the day, health, starts a day, state, season, weather, open switches, chance.</summary>
    public int[] time = [], health = [];
    public int dayLimit, season;
    public string status = "", weather = "";
    public List<string> unlockID = [];
    public double chance;
    /// <summary>Marks: a meal, work, sleep, company, and whether nobody may interrupt it.</summary>
    public int eat, work, sleep, lockGift;
    public bool isMulti;

    public bool IsEating => eat == 1;
}

/// <summary>A step on the way to bed.</summary>
public sealed class CfgActionSleep : CfgAction
{
    public string sleepId = "";
    /// <summary>Only after this story.</summary>
    public string story = "";
    public int index;
    /// <summary>In percent.</summary>
    public int probability;
}

/// <summary>When those with a habit of sleep go to bed and get up, and from when on they skip the steps before.</summary>
public sealed class CfgActionSleepCheck : ConfigData
{
    public string id = "";
    public int start, end, sleep;

    public bool IsActive(int minute) => minute.IsWithin(start, end);
    public bool IsForce(int minute) => minute.IsWithin(sleep, end);
}

/// <summary>An animation of a group: one of those that share a step is played some times, then comes the next step.</summary>
public sealed class CfgActGroup : ConfigData
{
    public string id = "", ani = "";
    /// <summary>1 for the way of walking in between.</summary>
    public int ismove;
    public int weight, step;
    public int[] times = [];
}

/// <summary>A rectangle of squares; the rows lie between the third and the first number, the columns between the second and the fourth.</summary>
public sealed class CfgActArea : ConfigData
{
    public string id = "", area = "";
    public int[] pos = [];

    public (int row, int column) Pick(Random random) => (random.Next(pos[2], pos[0] + 1), random.Next(pos[1], pos[3] + 1));
}

public sealed class CfgActionAnim : ConfigData
{
    public string ID = "", path = "", tag = "";
    /// <summary>The kind of facility that it suits; 0 for any.</summary>
    public int facType;
}

/// <summary>A place where somebody can act, in units of the scene.</summary>
public sealed class ActionPointData
{
    public EnumArea area;
    public string group = "", name = "";
    public int _actionID, _dir, _ingore;
    public float x, y, _offsetX, _offsetY;
}

/// <summary>Something that several lodgers do together, in steps of their own choice.</summary>
public sealed partial class CfgActionMulti : ConfigData
{
    public string id = "";
    /// <summary>1 is a visit in the first one's room.</summary>
    public int type;
    public int weight, extro_num;
    public int[] time = [], detail_num = [];
    public List<string> detail_list = [];
    /// <summary>Conditions: a facility in the house; for the one who begins it who he is, his room, what stands there, a neighbour, his tastes;
    /// how he stands to the others.</summary>
    public string facility = "", lodger1 = "", furniture = "";
    public int roomLv, neighbour;
    public List<string> lodger1_tag = [], relation = [];
    /// <summary>How a visitor greets, and what is said first and last.</summary>
    public string anim_trigger2 = "";
    public List<string> bubble_trigger = [], bubble_end = [];
    public int talkInterval, talkTime;

    public bool IsChuanmen => type == 1;
    /// <summary>Whether the hour is right and the house has what it takes.</summary>
    /// <param name="built">Ids of the facilities in the house.</param>
    public bool CheckBase(int minute, IReadOnlyCollection<string> built) =>
        (time.Length < 2 || minute.IsWithin(time[0], time[1])) && (facility == "" || built.Contains(facility));
}

public sealed class CfgActionMultiDetail : CfgActionBase
{
    public string effect = "";
    public int time;
    /// <summary>Squares from each to the next.</summary>
    public int deltaX, deltaY;
    /// <summary>1 they look at each other, 2 and 3 all one way, 0 as the place wants it.</summary>
    public int dir;
    /// <summary>How the first one and the others walk there.</summary>
    public string walk1 = "", walk2 = "";

    /// <summary>1 or -1, or 0 to stay as they are.</summary>
    public int Flip(bool first) => dir switch { 1 => deltaX < 0 == first ? 1 : -1, 2 => 1, 3 => -1, _ => 0 };
}

public sealed class CfgActionMultiEffect : ConfigData
{
    public string id = "", anim1 = "", anim2 = "";
    public int step, duration;
}

partial class ConfigManager
{
    [Table("client/cfgAction")] public List<CfgAction> _cfgActions = [];
    [Table("client/cfgActionSleep")] public List<CfgActionSleep> _cfgActionsSleep = [];
    [Table("client/cfgActionSleepCheck")] public List<CfgActionSleepCheck> _cfgActionSleepCheck = [];
    [Table("client/CfgActionAnim")] public List<CfgActionAnim> _cfgActionAnims = [];
    [Table("client/cfgActGroup")] public List<CfgActGroup> _cfgActGroups = [];
    [Table("client/cfgActArea")] public List<CfgActArea> _cfgActArea = [];
    [Table("reform/areaActionPoint")] public List<ActionPointData> _actionPoints = [];
    [Table("client/cfgActionMulti")] public List<CfgActionMulti> _cfgActionsMulti = [];
    [Table("client/cfgActionMultiDetail")] public List<CfgActionMultiDetail> _cfgActionMultiDetail = [];
    [Table("client/cfgActionMultiEffect")] public List<CfgActionMultiEffect> _cfgActionMultiEffect = [];

    public ILookup<string, CfgAction> _lodgerActions = Enumerable.Empty<CfgAction>().ToLookup(a => a.lodger);
    public ILookup<EnumArea, ActionPointData> _areaActionPoints = Enumerable.Empty<ActionPointData>().ToLookup(p => p.area);
    Dictionary<string, CfgAction> actions = [];

    public CfgAction? GetCfgAction(string id) => actions.GetValueOrDefault(id);
    public CfgActArea? GetCfgActArea(string id) => _cfgActArea.Find(a => a.id == id);
    public CfgActionSleepCheck? GetCfgActionSleepCheck(string sleepId) => _cfgActionSleepCheck.Find(s => s.id == sleepId);
    public CfgActionMultiDetail? GetCfgActionMultiDetail(string id) => _cfgActionMultiDetail.Find(d => d.id == id);
    public List<CfgActionMultiEffect> GetCfgActionMultiEffects(string id) => _cfgActionMultiEffect.FindAll(e => e.id == id);
    public List<CfgActionAnim> GetAvaliableActionAnimByFacTag(string tag, int facType) =>
        _cfgActionAnims.FindAll(a => a.tag == tag && (a.facType == 0 || a.facType == facType));

    /// <summary>The way to bed for tonight.</summary>
    public List<CfgActionSleep> GetLodgerActionSleep(string sleepId, Random random) =>
        _cfgActionsSleep.FindAll(s => s.sleepId == sleepId && (s.probability >= 100 || random.Happens(s.probability / 100.0)));

    public CfgActGroup? RandCfgActGroup(string id, int step, Random random)
    {
        var rows = _cfgActGroups.FindAll(g => g.id == id && g.step == step && g.ismove == 0);
        return rows.Count > 0 ? random.ByWeight(rows, g => g.weight) : null;
    }

    public int GetActLastStep(string id) => Math.Max(1, _cfgActGroups.Max(g => g.id == id ? g.step : 0));
    public string? GetActMoveAni(string id) => _cfgActGroups.Find(g => g.id == id && g.ismove == 1)?.ani;

    void PrepareActions()
    {
        actions = First(_cfgActions, a => a.id);
        _lodgerActions = _cfgActions.Where(a => a.lodger != "").ToLookup(a => a.lodger);
        _areaActionPoints = _actionPoints.ToLookup(p => p.area);
    }
}

public static class DayMinutes
{
    extension(int minute)
    {
        /// <summary>Whether a minute of the day lies between two others, both included; the time may go past midnight.</summary>
        public bool IsWithin(int start, int end) => start <= end ? minute >= start && minute <= end : minute >= start || minute <= end;
    }
}
