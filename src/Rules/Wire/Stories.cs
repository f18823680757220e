namespace Lamplight.Rules;

/// <summary>A story that has happened and that the player has not read yet.</summary>
public sealed class StoryOccurData
{
    /// <summary>When it happened, on the clock of the server.</summary>
    public long ms;
    public string sid = "";
    /// <summary>Lodgers who take part, besides the one whose story it is.</summary>
    public List<string> ps = [];
    public int st = 1;

    /// <summary>The post takes its time with some letters.</summary>
    public bool IsDue(long now) => now >= ms + (ConfigManager.Instance.GetLodgerStoryProperty(sid)?.sendSecs ?? 0) * 1000L;
}

/// <summary>A story that the player has read, and who took part in it.</summary>
public sealed class StoryData
{
    public string sid = "";
    public List<string> ps = [];
}

public sealed class STORY_OCCUR_ALL_Data { public List<StoryOccurData> stories = []; }
public sealed class STORY_OCCUR_DEL_Data { public string sid = ""; }
public sealed class STORY_READ_Data { public List<StoryData> stories = []; }
public sealed class StoryRequestData { public string storyId = ""; }
