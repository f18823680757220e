using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <param name="Area">Its place on the map.</param>
/// <param name="Sign">A picture of what waits there.</param>
/// <param name="Go">The way right to it.</param>
public sealed record Call(EnumArea Area, string Sign, Action Go)
{
    /// <summary>Who waits there; his face stands in place of the sign.</summary>
    public AgentLodgerData? Who { get; init; }

    /// <summary>The room behind one of the many doors.</summary>
    public int? Room { get; init; }

    /// <summary>Nothing in the place itself shows it.</summary>
    public bool Unseen { get; init; }
}

/// <summary>What calls the player to other places. On the map each stands at its place, beside the way to the map the first of them.</summary>
public static class Calls
{
    const float TreesAt = 10.2f, WishTreeAt = 17.5f, FairyAt = 36;

    /// <summary>Where the clerks build.</summary>
    static readonly Dictionary<string, float> sites = new() { ["tub"] = 6.476f, ["toilet"] = 4.708f, ["slide"] = 14.773f, ["scarecrow"] = 19.221f };

    static GameData Game => GameManager.selfGame;

    /// <summary>The most urgent first, without what the player stands before. A new one is a line here.</summary>
    public static IEnumerable<Call> Now
    {
        get
        {
            if (!Game.IsBaseTutorialDone) yield break;
            foreach (var lodger in Game.Apartment.GetAllLiveInLodgers().Where(l => l.TellsStory && l._areaCurrent != EnumArea.Outside && People.Find(l)?.IsInSight != true))
                yield return new(StaticData.IsRoom(lodger._areaCurrent) ? EnumArea.Floor : lodger._areaCurrent, "signs/storybook", () => lodger.Locate()) { Who = lodger, Room = StaticData.IsRoom(lodger._areaCurrent) ? lodger.RoomCurrent : null };
            if (WeddingTalks.Next is { } wedding) yield return wedding;
            if (Game._wishTreePos.Count > 0 && Game._wishTreeData.Count >= Game._wishTreePos.Count && Game._wishTreeData.Exists(s => s.ems <= Game._serverTimestamp)) yield return new(EnumArea.Roof, "signs/wish-tree", () => GoTo(EnumArea.Roof, WishTreeAt));
            if (Game.Apartment.IsAreaUnlocked(EnumArea.CatBoat) && Game.catBoat.IsAppear) yield return new(EnumArea.CatBoat, "signs/boat", GoToPier);
            if (Game._exploreData._carrierMap.Values.FirstOrDefault(car => car.IsOver) is { } home) yield return new(EnumArea.Station, "signs/car", () =>
            {
                GameRenderManager.Instance.ShowArea(EnumArea.Station);
                UIExploreMapList.Show();
                UIExploreReport.Show(home.carId);
            });
            if (Game.DormBuilds.Find(b => b.bs == 1 && b.ems <= Game._serverTimestamp) is { } site)
                yield return new(EnumArea.CatHouse, "signs/dorm", () => GoTo(EnumArea.CatHouse, sites.GetValueOrDefault(site.bt)));
            if (Game._expressData.WaitsForPlayer && GameRenderManager.Instance.CurrentAreaType != EnumArea.Express) yield return new(EnumArea.Supermarket, "signs/parcel", () => GoTo(EnumArea.Express, 0));
            if (Game._visitGifts.Count > 0 && Game._visitGiftOpenNum > 0) yield return new(EnumArea.Hall, "signs/guest-book", () => GoTo(EnumArea.Hall, FairyAt));
            if (Game._visitEgg != "" && Game._visitEggMs <= Game._serverTimestamp) yield return new(EnumArea.Visit, "signs/egg", () => GoTo(EnumArea.Visit, 0));
            if (Ripe(PlantData.Beds) is { } bed) yield return new(EnumArea.Garden, bed, () => GoTo(EnumArea.Garden, 0));
            if (Ripe(PlantData.Trees) is { } tree) yield return new(EnumArea.Garden, tree, () => GoTo(EnumArea.Garden, TreesAt));
        }
    }

    public static void Show(this Wish bubble, Call? call)
    {
        var who = call?.Who;
        bubble.Icon = who == null ? call?.Sign ?? "" : "";
        if (bubble.Portrait?.Name != who?.template) bubble.Portrait = who == null ? null : new Avatar(who.Face) { Name = who.template, Touchable = false };
    }

    public static void GoTo(EnumArea area, float camera)
    {
        GameRenderManager.Instance.ShowArea(area);
        GameRenderManager.Instance.ResetCamera(camera);
    }

    public static void GoToPier()
    {
        GoTo(EnumArea.WorldMap, 0);
        UICatBoat.Board();
    }

    static string? Ripe(string kind) => Game._plantData.All(kind).FirstOrDefault(p => p.IsRipe)?.Seed is { } seed ? "icons/" + seed.product : null;
}
