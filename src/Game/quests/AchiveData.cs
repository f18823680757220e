using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Tasks of all kinds as the server has told them. A kind is there once somebody has asked for it.</summary>
public sealed partial class AchiveData
{
    sealed record Kind(OrderedDictionary<string, AchiveStatus> Tasks, OrderedDictionary<string, int> Counters);

    readonly OrderedDictionary<string, Kind> kinds = [];

    static string Name(AchiveType type) => ((int)type).ToString();

    public bool IsAchiveTypeInited(AchiveType type) => kinds.ContainsKey(Name(type));

    /// <summary>What the server has not named is open, but of the daily tasks not on offer.</summary>
    public AchiveStatus GetAchiveStatus(string id, AchiveType type) =>
        kinds.TryGetValue(Name(type), out var kind) && kind.Tasks.TryGetValue(id, out var status) ? status
        : type == AchiveType.DailyTask ? AchiveStatus.INACTIVE : AchiveStatus.UNREADY;

    /// <summary>The server has told of it: it can be done now.</summary>
    public bool IsNamed(string id, AchiveType type) => kinds.GetValueOrDefault(Name(type))?.Tasks.GetValueOrDefault(id, AchiveStatus.INACTIVE) > AchiveStatus.INACTIVE;

    /// <summary>How far a task has come.</summary>
    public int GetAchiveStat(string counter, AchiveType type) => kinds.GetValueOrDefault(Name(type))?.Counters.GetValueOrDefault(counter) ?? 0;

    /// <summary>Whether a reward waits.</summary>
    public bool IsTargetAchiveFinished(AchiveType type) => kinds.GetValueOrDefault(Name(type))?.Tasks.ContainsValue(AchiveStatus.FINISHED) == true;

    // ---- what the server tells --------------------------------------------------------------------

    internal void Apply(StatAchvData told)
    {
        if (told.aid == "" || !kinds.TryGetValue(told.achvType, out var known)) { kinds[told.achvType] = new(told.achvMap, told.statMap); return; }
        foreach (var (id, status) in told.achvMap) known.Tasks[id] = status;
        foreach (var (counter, value) in told.statMap) known.Counters[counter] = value;
    }

    internal void RefreshAchive(string id, AchiveStatus status)
    {
        var kind = kinds.Values.FirstOrDefault(k => k.Tasks.ContainsKey(id)) ?? kinds.GetValueOrDefault(ConfigManager.Instance.GetCfgAchive(id)?.achvType ?? "");
        kind?.Tasks[id] = status;
    }

    internal void RefreshStat(string counter, int value)
    {
        var kind = kinds.Values.FirstOrDefault(k => k.Counters.ContainsKey(counter)) ?? kinds.GetValueOrDefault(ConfigManager.Instance.GetCfgAchiveStat(counter.Split('_')[0])?.achvType ?? "");
        kind?.Counters[counter] = value;
    }
}

partial class GameData
{
    public AchiveData _achive { get; private set; } = new();
    /// <summary>The bonus for all tasks of this day has been taken.</summary>
    public bool _dailyTaskFlag;
}
