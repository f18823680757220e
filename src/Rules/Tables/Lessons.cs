namespace Lamplight.Rules;

/// <summary>Chapters of the lessons.</summary>
public enum EnumTutorial
{
    Op = 1, Begin, Facility, Lease, Rest, Explore, Can, Food, Plant, SeedStore,
    Gift = 12, CatBoat, Story, CatHouse, Tuto16, Tuto17, Fish, Furniture, Playground, Cloth, WorkPlant, WorkCollect, Activity, Tree, WishTree,
    WishRoom, Wish, Tuto29, Patrol, Purpose, Mission, Postal, Tuto34, Tuto35, Tuto36, Tuto37, BaseFinish, Tuto39, Visit,
    FoodSell = 101,
}

/// <summary>A step of a lesson.</summary>
public sealed class CfgTutorial : ConfigData
{
    /// <summary>The lesson and the step within it.</summary>
    public int tutorial, id;
    /// <summary>Where it counts in the statistics.</summary>
    public int group, index;
    /// <summary>Who speaks: 0 the guide, 1 a clerk, 2 a lodger, 3 a visitor, below 0 nobody.</summary>
    public int roleType;
    public string roleID = "";
    /// <summary>The template of what the player has to do.</summary>
    public string ui = "";
    /// <summary>Empty for a line of dialogue, else the kind and place of a hint.</summary>
    public string style = "";
    /// <summary>1 shows the dialogue without a cover; 1 ends the lesson.</summary>
    public int hide, finish;
    /// <summary>The step that follows, or those behind two answers.</summary>
    public int next, jump1, jump2;

    public bool Selectable => jump1 > 0;
}

/// <summary>A small goal: a kind of condition, and a number or an id for it.</summary>
public sealed class CfgTutorialQuest : ConfigData
{
    public string id = "", param = "";
    public int type;
}

/// <summary>What happens in a step besides the words, and what the player has to do. How to write one: docs/add-a-lesson.md.</summary>
public sealed class LessonTask
{
    /// <summary>What it waits for; without one for the words, or for a touch of the thing.</summary>
    public string kind = "";
    /// <summary>The thing to touch, or one to carry and what it is carried over.</summary>
    public string at = "";
    public string[] drag = [];
    /// <summary>The player uses the thing himself, and the step waits for what comes of it.</summary>
    public bool through;
    /// <summary>It goes on when both the words and this are over, and not with the first of them.</summary>
    public bool both;
    /// <summary>Deeds: at the beginning, after the touch (without any the thing does what it always does), every moment until one succeeds, at the end.</summary>
    public string[] start = [], tap = [], tick = [], end = [];

    /// <summary>A deed that has to succeed, or the step is left out.</summary>
    public string when = "";
    /// <summary>The player has bought, made or given something, or has seen what comes only once: whoever leaves later goes on behind it.</summary>
    public bool once;
    /// <summary>A deed by which the house tells that this has been done, in whatever way.</summary>
    public string done = "";

    /// <summary>Of the view: where it has to go, and from where on it goes by itself.</summary>
    public float to, near;
    /// <summary>What there is to see is not darkened.</summary>
    public bool bright;
    /// <summary>Whoever speaks stands so much higher, where he would hide what he speaks of.</summary>
    public float up;
    /// <summary>A picture, an item, a figure and its move, or a car.</summary>
    public string show = "";
    /// <summary>A text of the language tables.</summary>
    public string words = "";
    public float time;
    public string @event = "", panel = "";
    public bool open;
    public int times;
    public List<int> pages = [];
}

partial class ConfigManager
{
    [Table("client/cfgTutorial")] public List<CfgTutorial> _cfgTutorials = [];
    [Table("client/cfgTutorialQuest")] public List<CfgTutorialQuest> _cfgTutorialQuest = [];
    [Table("tutorial/templates")] public Dictionary<string, LessonTask> _lessonTasks = [];

    public CfgTutorial? GetCfgTutorial(int tutorial, int id) => _cfgTutorials.Find(t => t.tutorial == tutorial && t.id == id);
}
