using Lamplight.Rules;

namespace Lamplight.Game;

// What the player has looked at already; the rest carries a mark.
partial class StorageData
{
    public List<string> _furnitureSeen = [], _recipesSeen = [];
    /// <summary>Cars of which something is to be seen.</summary>
    public List<string> _exploreEvents = [];
    /// <summary>Stories of expeditions: unlocked and not looked at yet, and those read in a report.</summary>
    public List<string> _exploreStories = [], _exploreStoryRead = [];
    /// <summary>Talks that taught the player a recipe, and the number of the lodger who taught each.</summary>
    public List<string> _chatRecipes = [];
    public List<int> _chatRecipeLodgers = [];
    /// <summary>New keepsakes by lodger, each as "lodger,item".</summary>
    public Dictionary<string, List<string>> _lodgerCollections = [];

    /// <summary>The story that the player hears for the first time, until its card has come.</summary>
    public string _heard = "";
    public void Hear(string story)
    {
        _heard = story;
        Save();
    }

    /// <summary>Barriers that were dug away while the player looked on.</summary>
    public List<string> _dug = [];
    public void SeeDug(string barrier) => Note(_dug, barrier);

    /// <summary>Clerks who have come and whose page has not been opened yet.</summary>
    public List<string> _clerksNew = [];

    public bool ClerkNew(string gid) => _clerksNew.Contains(gid);
    public void AddNewClerk(string gid) => Note(_clerksNew, gid);
    public void MeetClerk(string gid) => Forget(_clerksNew, gid);

    public bool FurnitureNew(string recipeId) => !_furnitureSeen.Contains(recipeId);
    /// <summary>True when it was new.</summary>
    public bool AddFurnitureRecipe(string recipeId) => Note(_furnitureSeen, recipeId);
    public bool RecipeNew(string recipeId) => !_recipesSeen.Contains(recipeId);
    public void AddSeenRecipe(string recipeId) => Note(_recipesSeen, recipeId);

    public bool IsExploreEventTrigger(string car) => _exploreEvents.Contains(car);
    public void RecordExploreEvent(string car) => Note(_exploreEvents, car);
    public bool ClearExploreEvent(string car) => Forget(_exploreEvents, car);

    /// <param name="story">Alone or, as in a switch, behind a kind and a comma.</param>
    public void RecordExploreStory(string story) => Note(_exploreStories, story[(story.IndexOf(',') + 1)..]);
    public void ClearExploreStory(string story)
    {
        if (Forget(_exploreStories, story)) EventController.Invoke(EnumEvent.OnCollectRedChange);
    }

    public bool IsExploreStoryRead(string story) => _exploreStoryRead.Contains(story);
    public void SetExploreStoryRead(string story) => Note(_exploreStoryRead, story);
    public void ClearExploreStoryRead(string story) => Forget(_exploreStoryRead, story);

    public void RecordChatRecipe(int lodger, string chat)
    {
        if (_chatRecipes.Contains(chat)) return;
        _chatRecipeLodgers.Add(lodger);
        Note(_chatRecipes, chat);
    }

    /// <summary>The player has come upon something hidden. The server counts, and has a gift for who does so often enough.</summary>
    public void RecordEasterEgg(string redeem)
    {
        if (!GameManager.selfGame.IsRedeemed(redeem)) GameManager.network.RedeemFound(redeem);
    }

    /// <summary>Asks for the gift when something has been done so many times, which the server knows.</summary>
    public void CheckEasterEgg(string redeem, int value)
    {
        if (ConfigManager.Instance.GetCfgRedeem(redeem) is { } row && value >= row.count) RecordEasterEgg(redeem);
    }

    static string LodgerOf(string item) => item.Split(',')[0];

    public bool IsLodgerCollectionOccored(string lodger) => _lodgerCollections.ContainsKey(lodger);
    public bool IsLodgerCollectionItemOccored(string item) => _lodgerCollections.GetValueOrDefault(LodgerOf(item))?.Contains(item) == true;

    public void RecordLodgerCollection(string item)
    {
        if (!_lodgerCollections.TryGetValue(LodgerOf(item), out var items)) _lodgerCollections[LodgerOf(item)] = items = [];
        Note(items, item);
        EventController.Invoke(EnumEvent.OnCollectRedChange);
    }

    public void DeleteLodgerCollection(string item)
    {
        if (!_lodgerCollections.TryGetValue(LodgerOf(item), out var items)) return;
        items.Remove(item);
        if (items.Count == 0) _lodgerCollections.Remove(LodgerOf(item));
        Save();
        EventController.Invoke(EnumEvent.OnCollectRedChange);
    }

    bool Forget(List<string> list, string entry)
    {
        if (!list.Remove(entry)) return false;
        Save();
        return true;
    }
}
