namespace Lamplight.Game;

/// <summary>Chapters of the lessons.</summary>
public enum EnumTutorial
{
    Op = 1, Begin, Facility, Lease, Rest, Explore, Can, Food, Plant, SeedStore,
    Gift = 12, CatBoat, Story, CatHouse, Tuto16, Tuto17, Fish, Furniture, Playground, Cloth, WorkPlant, WorkCollect, Activity, Tree, WishTree,
    WishRoom, Wish, Tuto29, Patrol, Purpose, Mission, Postal, Tuto34, Tuto35, Tuto36, Tuto37, BaseFinish, Tuto39, Visit,
    FoodSell = 101,
}

// Which lessons the player has finished.
partial class GameData
{
    readonly List<int> _tutorialsDone = [];

    public bool IsTutorialDone(int tutorial) => tutorial == 0 || _tutorialsDone.Contains(tutorial);
    public bool IsTutorialDone(EnumTutorial tutorial) => IsTutorialDone((int)tutorial);
    public bool IsBaseTutorialDone => IsTutorialDone(EnumTutorial.BaseFinish);

    /// <summary>The progress as the server keeps it: a 1 for each finished chapter, from the first one on.</summary>
    public string GetTutorialStr() => string.Concat(Enumerable.Range(1, Math.Max(1, _tutorialsDone.DefaultIfEmpty().Max())).Select(i => _tutorialsDone.Contains(i) ? '1' : '0'));

    public void ResetTutorial(string data)
    {
        _tutorialsDone.Clear();
        for (int i = 0; i < data.Length; i++)
            if (data[i] == '1') _tutorialsDone.Add(i + 1);
    }
}
