using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

// Stories that have happened in the house. Some are acted out by lodgers until the player asks them, others come as a letter, a newspaper or with a visitor.
partial class ApartmentData
{
    /// <summary>Those that wait for the player, the oldest first, and those that he has read.</summary>
    public readonly List<StoryOccurData> _occurStories = [];
    public readonly List<StoryData> _unlockStories = [];

    static string TypeOf(StoryOccurData story) => TypeOf(story.sid);
    static string TypeOf(string story) => ConfigManager.Instance.GetCfgLodgerStoryDetail(story)!.type;

    public bool IsStoryOccured(string story) => _occurStories.Exists(s => s.sid == story);
    public StoryData? GetStoryData(string story) => _unlockStories.Find(s => s.sid == story);
    AgentLodgerData? OwnerOf(string story) => ConfigManager.Instance.GetCfgLodgerbyStoryId(story) is { } row ? LodgerGet(row.id, true) : null;

    /// <param name="proceed">It happens now. Otherwise it goes on since before the login.</param>
    public void AddStoryOccur(StoryOccurData story, bool proceed)
    {
        if (ConfigManager.Instance.GetCfgLodgerStoryDetail(story.sid) is not { } row) return;
        _occurStories.RemoveAll(s => s.sid == story.sid);
        _occurStories.Add(story);
        var owner = OwnerOf(story.sid);
        if (row.type == CfgLodgerStory.Letter) owner?.AddLetterStory(story.sid);
        else if (row.type is CfgLodgerStory.Told or CfgLodgerStory.Found && owner != null && ConfigManager.Instance.GetLodgerStoryProperty(story.sid) is { } property)
        {
            if (!property.IsToldByOthers) owner.TakeStory(story.sid, proceed && !(property.foodCount > 0 && owner.lodgerAction?.IsEating == true));
            foreach (var id in story.ps) LodgerGet(id, true)?.TakeStory(story.sid, proceed);
        }
    }

    /// <summary>The last one that the player has heard of.</summary>
    string told = "";

    /// <summary>The player asks somebody for his story. He hears it with the server's answer; one that a broken line has swallowed is told when it is back.</summary>
    public static void HearStory(string story) => GameManager.network.StoryRead(story, () =>
    {
        var house = GameManager.selfGame.Apartment;
        if (house.told == story || house.GetStoryData(story) is not { } read) return;
        if (TypeOf(story) == CfgLodgerStory.Found) UILodgerCollectionGet.Show(story); else UIConversation.Show((story, read.ps));
    });

    /// <summary>The story has been read, or is over without that.</summary>
    public void DelStoryOccur(string id)
    {
        if (_occurStories.Find(s => s.sid == id) is not { } story) return;
        _occurStories.Remove(story);
        told = id;
        switch (TypeOf(story))
        {
            case CfgLodgerStory.Told or CfgLodgerStory.Visitor:
                UIConversation.Show((id, story.ps));
                LetGo(id);
                break;
            case CfgLodgerStory.Letter when OwnerOf(id) is { } owner:
                owner.RemoveLetterStory(id);
                EventController.Invoke(EnumEvent.OnRoomLetterDel, GetLodgerRoom(owner.templateID)?.id ?? -1);
                break;
            case CfgLodgerStory.Found when _lodgers.Values.FirstOrDefault(l => l._lodgerStory == id) is { } finder:
                UIDialog.Show([new(AgentType.Lodger, finder.template, ConfigManager.Instance.GetCfgContext("PRT" + finder.template))], _ =>
                {
                    LetGo(id);
                    UILodgerCollectionGet.Show(id);
                });
                break;
        }
    }

    /// <summary>All who were in the story go back to what they do.</summary>
    void LetGo(string story)
    {
        foreach (var lodger in _lodgers.Values.Where(l => l._lodgerStory == story).ToList()) lodger.EndStory();
    }

    /// <summary>He moves out: without him his stories don't go on.</summary>
    internal void DropStoriesOf(AgentLodgerData lodger)
    {
        foreach (var story in _occurStories.Where(s => OwnerOf(s.sid) == lodger).ToList())
        {
            _occurStories.Remove(story);
            LetGo(story.sid);
        }
    }

    // ---- who comes with one -----------------------------------------------------------------------

    /// <summary>Letters and newspapers that the postman has with him.</summary>
    public IEnumerable<StoryOccurData> Post => _occurStories.Where(s => TypeOf(s) is CfgLodgerStory.Posted or CfgLodgerStory.Newspaper && s.IsDue(game._serverTimestamp));

    /// <summary>Visitors come when they have something for the player, and go when he has got it.</summary>
    void ProceedVisitors()
    {
        var wanted = _occurStories.Where(s => TypeOf(s) == CfgLodgerStory.Visitor).Select(s => VisitorOf(s.sid)).OfType<string>().Distinct().ToDictionary(id => id, _ => State.NPCStory);
        foreach (var guest in ConfigManager.Instance._cfgNPCs)
            if (WishAbout(guest.id) != null) wanted.TryAdd(guest.id, State.NPCStory);
        if (Post.Any()) wanted[CfgNPC.Pigeon] = State.SendMail;
        if (game._time.IsNight && game.IsTutorialDone(EnumTutorial.Rest)) wanted.TryAdd(AgentNPCData.DRUG_SALER, State.StoreIn);
        foreach (var visitor in game._agents.OfType<AgentNPCData>().ToList())
        {
            if (wanted.Remove(visitor.template, out var errand)) { if (visitor.state is State.NPCEnd or State.StoreOut) visitor.SetState(errand); }
            else if (visitor.state is State.NPCStory or State.SendMail) visitor.SetState(State.NPCEnd);
            // He lies down among his wares.
            else if (visitor.state == State.StoreIn) visitor.SetState(State.StoreOut, finalState: true);
        }
        foreach (var (id, errand) in wanted) new AgentNPCData(game, ConfigManager.Instance.GetCfgNPC(id)!).SetState(errand, errand == State.StoreIn);
    }

    public static string? VisitorOf(string story) =>
        ConfigManager.Instance.GetCfgLodgerStoryDetail(story)?.agents.Keys.FirstOrDefault(id => ConfigManager.Instance.GetCfgNPC(id) != null);
}
