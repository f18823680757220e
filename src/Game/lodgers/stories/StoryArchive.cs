using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The stories of one lodger in his file: those that have been read can be read again, the others say what they wait for.</summary>
sealed class StoryArchive : Column
{
    /// <summary>As much as stays free above the neighbours.</summary>
    const float High = 720;

    readonly Heading head = new("故事");
    /// <summary>The title of his book, and what it is about.</summary>
    readonly Note book = new();
    readonly GridView<StoryEntry> list;
    readonly Button keepsakes;
    AgentLodgerData lodger = null!;
    List<CfgLodgerStoryProperty> _stories = [];

    public StoryArchive()
    {
        Add(new Row(20) { head, new Button("故事集", () => UIStoryAlbum.Show(), icon: "signs/storybook").Sized(0, 68), (keepsakes = new Button("珍藏", () => UILodgerCollection.Show(lodger.template), icon: "signs/collection").Sized(0, 68)) });
        Add(book);
        Add(list = new GridView<StoryEntry>(1) { OnFill = (entry, i) => entry.Show(_stories[i], lodger) }.Sized(0, High));
    }

    public void Show(AgentLodgerData lodger)
    {
        // After a broken line another record tells of him.
        bool other = this.lodger?.template != lodger.template;
        this.lodger = lodger;
        _stories = [.. Of(lodger).OrderBy(s => !IsRead(s)).ThenBy(s => s.index)];
        head.Note = $"读过 {_stories.Count(IsRead)}/{_stories.Count}";
        var package = ConfigManager.Instance.GetCfgLodgerStoryPackage(lodger.LodgerConfig.packageId.FirstOrDefault(""));
        (book.Active, book.Text) = (_stories.Exists(IsRead), $"《{package?.Name}》{package?.Desc}");
        keepsakes.Dot = GameManager.storage.IsLodgerCollectionOccored(lodger.template);
        list.Reload(_stories.Count);
        if (other) list.ScrollTo(0);
    }

    static IEnumerable<CfgLodgerStoryProperty> Of(AgentLodgerData lodger) => lodger.LodgerConfig.packageId.SelectMany(id => ConfigManager.Instance.GetCfgLodgerStoryPackage(id)?.storiesId ?? [])
        .Select(ConfigManager.Instance.GetLodgerStoryProperty).OfType<CfgLodgerStoryProperty>().Where(s => !s.IsCollection);

    internal static (int Done, int Needed)[] CourseOf(CfgLodgerStoryProperty story, AgentLodgerData lodger) =>
        story.Course(lodger.LiveInDays, lodger._foodCount, lodger._giftCount, lodger._schemeCount, lodger._relation.Values);

    /// <summary>How much his next story still waits for; the most for who has told them all.</summary>
    internal static int Ahead(AgentLodgerData lodger) =>
        Of(lodger).Where(s => !IsRead(s)).MinBy(s => s.index) is { } next ? CourseOf(next, lodger).Sum(c => Math.Max(0, c.Needed - c.Done)) : int.MaxValue;

    /// <summary>Developers may look into all of them.</summary>
    public static bool IsRead(CfgLodgerStoryProperty story) => GameManager._cheatMode || GameManager.game.Apartment.GetStoryData(story.storyId) != null;
}

sealed class StoryEntry : Plate
{
    static readonly SKColor told = SKColor.Parse("4C938A"), untold = SKColor.Parse("7A7979");
    static readonly string[] needs = ["入住天数", "吃喜欢食物", "收到喜欢礼物", "参加活动"];

    readonly Picture kind = new Picture().Box(28, 20, 88, 88);
    readonly Strong name = new();
    readonly Note about = new() { Wrap = true, Align = Place.TopLeft };
    readonly Row reward = new Row(20).Pin(Place.TopRight, -28, 20);
    CfgLodgerStoryProperty story = new();

    public StoryEntry()
    {
        Add(kind);
        Add(name.At(144, 20));
        Add(about.Box(144, 70, 820, 40));
        Add(reward);
        Tapped = Read;
    }

    public override string Says => story.Name;
    protected override System.Numerics.Vector2 Natural => new(0, 128);

    public void Show(CfgLodgerStoryProperty story, AgentLodgerData lodger)
    {
        this.story = story;
        bool read = StoryArchive.IsRead(story);
        kind.Source = !read ? "signs/lock" : story.type switch { CfgLodgerStory.Letter => "signs/mail", CfgLodgerStory.Posted => CardOf(story), CfgLodgerStory.Newspaper => "signs/newspaper", _ => "signs/storybook" };
        kind.Alpha = read ? 1 : 0.4f;
        name.Text = read ? $"<color=#DB6969>{story.index}</color>　{story.Name}" : $"{story.index}　???";
        name.Colour = read ? told : untold;
        Enabled = read;
        about.Text = read ? story.desc : LockedString(story, lodger);
        reward.Refill(read ? [] : story.giveCurMap.Select(give => new Price(give.Key, give.Value)));
    }

    /// <summary>The postcard that came with it.</summary>
    static string CardOf(CfgLodgerStoryProperty story) => ConfigManager.Instance.GetCfgProp(ConfigManager.Instance.GetCfgLodgerStoryDetail(story.storyId)?.card ?? "")?.iconRes ?? "signs/mail";

    /// <summary>What has to happen before, and whether it may come any day.</summary>
    static string LockedString(CfgLodgerStoryProperty story, AgentLodgerData lodger)
    {
        var tables = ConfigManager.Instance;
        if (tables.GetLodgerStoryProperty(story.prepose) is { } before && !StoryArchive.IsRead(before)) return $"需要先解锁故事<color=red>{before.index}</color>";
        string friends = tables._cfgRelation.Find(r => r.Id == story.relation.Split(',')[0])?.Name + "数量";
        var course = StoryArchive.CourseOf(story, lodger);
        var lines = course.Zip([.. needs, friends]).Where(n => n.First.Needed > 0).Select(n => $"{n.Second} <color=red>{n.First.Done}/{n.First.Needed}</color>");
        if (course.All(c => c.Done >= c.Needed)) lines = lines.Append(GameManager.game.Apartment.IsStoryOccured(story.storyId) ? "正等着你" : "就快有下文了");
        return string.Join("　", lines);
    }

    void Read()
    {
        if (story.type is CfgLodgerStory.Letter or CfgLodgerStory.Posted) UIWishLetter.Show(story.storyId);
        else if (story.type == CfgLodgerStory.Newspaper) UINewspaper.Show(story.storyId);
        else UIConversation.Show((story.storyId, null));
    }
}
