using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody who belongs to a post and works there as long as no clerk of the player does.</summary>
public sealed class AgentWorkData(GameData game, WorkType post) : AgentClerkData(game, post.ToString(), post.ToString())
{
    public WorkType Post => post;
    public override string Name => WorkerConfig?.Name ?? "";
    public CfgWork? WorkerConfig => ConfigManager.Instance.GetCfgWork(post, Math.Max(1, game._work.GetWorkLevel(post)));
}

/// <summary>The posts of a house: how well each is fitted out, and who belongs to it.</summary>
public sealed class WorkData(GameData game)
{
    public readonly OrderedDictionary<WorkType, AgentWorkData> _workers = [];
    readonly OrderedDictionary<WorkType, int> _levels = [];

    /// <summary>Bananas that the collector carries.</summary>
    public int _collect { get; internal set; }
    public int _collectMax => ConfigManager.Instance.GetBananaLimit(GetWorkLevel(WorkType.collect), Gain(WorkType.collect));
    public bool IsCollectFull => _collect >= _collectMax;

    public AgentWorkData? GetWorkData(WorkType work) => _workers.GetValueOrDefault(work);
    public int GetWorkLevel(WorkType work) => _levels.GetValueOrDefault(work);

    /// <summary>Whoever works there: a clerk of the player's, or the one who belongs to it.</summary>
    public AgentClerkData? At(WorkType work) => HolderOf(work) ?? GetWorkData(work);
    public AgentClerkData? HolderOf(WorkType work) => game.Apartment._clerks.Values.FirstOrDefault(c => c._work == work);

    /// <summary>What the player's clerk adds to the work of his post, in percent.</summary>
    public int Gain(WorkType work) => HolderOf(work)?.GainAt(work) ?? 0;

    public void Init(OrderedDictionary<string, int> posts, int collect)
    {
        foreach (var (name, level) in posts)
            if (Enum.TryParse<WorkType>(name, out var post)) SetLevel(post, level, isNew: false);
        _collect = collect;
    }

    /// <summary>The player has built a post or fitted it out better.</summary>
    public void WorkChange(string post, int level)
    {
        if (!Enum.TryParse<WorkType>(post, out var work)) return;
        SetLevel(work, level, isNew: true);
        EventController.Invoke(EnumEvent.OnWorkLevelChange);
    }

    /// <param name="isNew">Who belongs to it comes in by the door; otherwise he has been there all the time.</param>
    void SetLevel(WorkType post, int level, bool isNew)
    {
        _levels[post] = level;
        if (_workers.ContainsKey(post)) return;
        var worker = _workers[post] = new AgentWorkData(game, post);
        worker.SetWork(post);
        if (isNew) worker.SetState(AgentData.State.NewCome);
        else worker.SetState(worker.state, true);
    }

    /// <summary>Lets those step back whose post a clerk of the player has taken, and the others return.</summary>
    public void Assign(OrderedDictionary<WorkType, string> holders)
    {
        foreach (var (post, worker) in _workers) worker.SetWork(holders.GetValueOrDefault(post, worker.gID) == worker.gID ? post : WorkType.None);
        foreach (var clerk in game.Apartment._clerks.Values)
            if (clerk._work != WorkType.Explore) clerk.SetWork(holders.FirstOrDefault(post => post.Value == clerk.gID).Key);
    }
}

partial class GameData
{
    public WorkData _work => field ??= new(this);
}
