using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What happens in the lives of the lodgers. One story follows the other, a few minutes apart, and waits until the player has read it.</summary>
[Tells(Deed.Stories)]
public sealed class Stories : Topic
{
    /// <summary>From one to the next, on the clock of the game.</summary>
    const long Pause = 6 * 60_000, LookAgain = 60_000;
    /// <summary>So many wait for the player at a time.</summary>
    const int MostOpen = 3;

    public sealed class Shelf
    {
        public List<StoryOccurData> open = [];
        public List<StoryData> read = [];
        /// <summary>When the next one may happen; 0 before the first.</summary>
        public long next;
    }

    Shelf Mine => State<Shelf>("stories");

    internal int ReadSoFar => Mine.read.Count;
    /// <summary>Each is told once.</summary>
    internal int StillToRead => Server.Tables._cfgLodgerStoryProperties.Count(s => !s.IsCollection) - Mine.read.Count(s => Server.Tables.GetLodgerStoryProperty(s.sid) is { IsCollection: false });
    /// <summary>Keepsakes are no stories.</summary>
    internal int ReadOf(string lodger) => Mine.read.Count(s => Server.Tables.GetLodgerStoryProperty(s.sid) is { IsCollection: false } row && row.lodger == lodger);

    protected internal override void Tick()
    {
        long now = Get<GameClock>().GameMs;
        if (Mine.next == 0) Mine.next = now + Pause;
        if (now < Mine.next) return;
        Mine.next = now + LookAgain;
        // In older houses it may still be here without him.
        Mine.open.RemoveAll(s => Get<Lodgers>().Find(OwnerOf(s.sid)) == null);
        if (Mine.open.Count >= MostOpen) return;
        var possible = Server.Tables._cfgLodgerStoryProperties.FindAll(CanHappen);
        if (possible.Count > 0) Begin(Server.Random.Pick(possible));
    }

    /// <summary>Who moves out takes his story along. Should he come back, he has another one.</summary>
    internal void Drop(string lodger) => Mine.open.RemoveAll(s => OwnerOf(s.sid) == lodger);

    string OwnerOf(string story) => Server.Tables.GetLodgerStoryProperty(story)?.lodger ?? "";

    /// <summary>Nobody is in two stories, or in one while he travels.</summary>
    bool IsFree(string lodger) => Get<Lodgers>().Find(lodger) is { ts: 0 } && !Get<FrontDesk>().IsLeaving(lodger) && !Mine.open.Exists(s => OwnerOf(s.sid) == lodger || s.ps.Contains(lodger));
    bool IsRead(string story) => Mine.read.Exists(s => s.sid == story);

    bool CanHappen(CfgLodgerStoryProperty story) =>
        !IsRead(story.storyId) && (story.prepose == "" || IsRead(story.prepose)) && IsFree(story.lodger)
        && Get<Lodgers>().Find(story.lodger)!.fam >= story.familiar && Get<Lodgers>().CourseOf(story).All(c => c.Done >= c.Needed);

    public void Begin(CfgLodgerStoryProperty story)
    {
        var speakers = Server.Tables.GetCfgLodgerStoryDetail(story.storyId)?.agents.Keys ?? Enumerable.Empty<string>();
        var happens = new StoryOccurData { ms = Now, sid = story.storyId, ps = [.. speakers.Where(l => l != story.lodger && IsFree(l))] };
        Mine.open.Add(happens);
        Mine.next = Get<GameClock>().GameMs + Pause;
        Send("STORY_OCCUR_ADD", happens);
    }

    /// <summary>The client may ask twice; only the first time counts.</summary>
    [Request("STORY_READ")]
    void Read(StoryRequestData d)
    {
        if (Mine.open.Find(s => s.sid == d.storyId) is not { } story) return;
        Demand(story.IsDue(Now), "that letter is still on its way");
        var read = new StoryData { sid = story.sid, ps = story.ps };
        Mine.open.Remove(story);
        Mine.read.Add(read);
        Mine.next = Math.Max(Mine.next, Get<GameClock>().GameMs + Pause);
        Send("STORY_READ", new STORY_READ_Data { stories = [read] });
        var row = Server.Tables.GetLodgerStoryProperty(story.sid)!;
        foreach (var (currency, amount) in row.giveCurMap) Get<Purse>().Add(currency, amount);
        if (row.IsCollection) Get<Switches>().Unlock((Opens.Keepsake, story.sid));
        else Get<Tasks>().Count(Deed.Stories);
        foreach (string speaker in story.ps.Prepend(row.lodger)) Get<Wishes>().Spoke(speaker);
        Send("STORY_OCCUR_DEL", new STORY_OCCUR_DEL_Data { sid = story.sid });
    }

    /// <summary>The player knows it without having read it.</summary>
    internal void Remember(string story)
    {
        if (IsRead(story)) return;
        if (Mine.open.RemoveAll(s => s.sid == story) > 0) Send("STORY_OCCUR_DEL", new STORY_OCCUR_DEL_Data { sid = story });
        Mine.read.Add(new() { sid = story });
        Send("STORY_READ", new STORY_READ_Data { stories = [Mine.read[^1]] });
    }

    [Login(LoginStage.Rest)]
    void SendAll()
    {
        Send("STORY_READ", new STORY_READ_Data { stories = Mine.read });
        Send("STORY_OCCUR_ALL", new STORY_OCCUR_ALL_Data { stories = Mine.open });
    }
}

partial class Lodgers
{
    /// <summary>How far the life of its lodger has come for a story.</summary>
    internal (int Done, int Needed)[] CourseOf(CfgLodgerStoryProperty story)
    {
        var lodger = Lodger(story.lodger);
        long lived = (Get<GameClock>().GameMs - lodger.bms) / 1000 / StaticData.ONE_DAY_SECONDS;
        return story.Course((int)lived, lodger.fc, lodger.gc, lodger.sc, lodger.rel.Values);
    }
}
