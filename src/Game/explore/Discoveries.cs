using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What teams find on the way: how it is marked on the map, and what opens when the player touches it.</summary>
static class Discoveries
{
    extension(CfgExploreEvent row)
    {
        /// <summary>The id of what has opened, without its kind.</summary>
        public string Opened => row.successReward[(row.successReward.IndexOf(',') + 1)..];

        public bool IsFight => row.eventType == TripEvent.Fight;
        /// <summary>A story, a place, a shop, a pond, or news of somebody.</summary>
        public bool IsDiscovery => row.eventType == TripEvent.Discovery;
        public bool IsErrand => row.showType == TripFind.Errand && row.task != "";

        /// <summary>Said wherever the player is, when it happens.</summary>
        public string? News(int result) => (row.eventType, row.showType) switch
        {
            (TripEvent.Fight, _) when result < ADV_OUT_EVENT_Data.Lost => "探险过程中出现[战斗]",
            (TripEvent.Discovery, TripFind.Lodger) => "探险中获得[住客情报]",
            (TripEvent.Discovery, TripFind.Story) => "探险中触发新的[剧情]",
            (TripEvent.Discovery, TripFind.Area) => "探险中发现新的[区域]",
            (TripEvent.Discovery, TripFind.Pond) => "探险中发现新的[鱼塘]",
            (TripEvent.Discovery, TripFind.Intruder) => "探险中遇见一位[熟人]",
            _ => null,
        };

        public string Pin => "explore/pin-" + (row.IsFight ? ConfigManager.Instance.GetCfgEnemy(row.bossId)?.IsBoss == true ? "boss" : "fight" : row.Kind);
        /// <summary>It lies open on a map, for whoever touches it first.</summary>
        public string Sign => "explore/open-" + row.Kind;

        string Kind => row.showType switch
        {
            TripFind.Errand => "task",
            TripFind.Lodger => "lodger",
            TripFind.Story => "story",
            TripFind.Shop => "shop",
            TripFind.Area => "area",
            TripFind.Intruder => "intruder",
            TripFind.Pond => "pond",
            _ => "treasure",
        };

        /// <summary>Whom it is about: a lodger, or somebody who has been in the house uninvited.</summary>
        public Portrait? Somebody => row.showType switch { TripFind.Lodger => Portrait.Of(AgentType.Lodger, row.successReward), TripFind.Intruder => Portrait.Of(AgentType.Boar, row.Opened), _ => null };

        /// <summary>A story of the place, or a letter that lay there.</summary>
        public CfgCollection? Reading => row.showType == TripFind.Story ? ConfigManager.Instance.GetCfgCollection(row.Opened) : null;

        /// <summary>Its picture and name, and the way to it.</summary>
        public (string Picture, string Title, string Name, string Way, Action Go) Found => row.showType switch
        {
            TripFind.Lodger => ("explore/find-lodger", "住客情报", row.Somebody?.Name ?? "", "", () => { }),
            TripFind.Intruder => ("explore/find-intruder", "远处的熟人", row.Somebody?.Name ?? "", "", () => { }),
            TripFind.Shop when ConfigManager.Instance.GetCfgExploreMap(row.mapId) is { } map => ("explore/find-shop", "路边小店", $"{map.Name}的小店", "去逛逛", () => UIExploreStore.Show(map.shopId)),
            TripFind.Pond => ("explore/find-pond", "新的鱼塘", ConfigManager.Instance.GetCfgFishArea(row.Opened)?.Name ?? "", "去看看", () => UIFishArea.Show()),
            _ => ("explore/find-area", "新的地方", ConfigManager.Instance.GetCfgExploreArea(row.Opened)?.Name ?? "", "去看看", () => UIExploreMapAreaDetail.Show(row.Opened)),
        };
    }

    extension(CarrierInfo car)
    {
        /// <summary>It is home, or something on its way waits for the player.</summary>
        public bool Calls => car.IsOver || car.Waiting.Any() || UIAdExploreChest.Opens(car);
        /// <summary>What it has found so far can be fetched already.</summary>
        public bool HasFinds => car.totalRewards.T1.Count + car.totalRewards.T2.Count > 0;
        public bool HasNews => car.Calls || car.HasFinds;
    }

    /// <summary>Shows a discovery, lets somebody ask his question, or leads to a fight.</summary>
    public static void Open(CarrierInfo car, CfgExploreEvent row)
    {
        if (row.IsFight) { UIExploreBattleStart.Show((car.carId, row.id)); return; }
        if (row.IsErrand) { UIExploreTask.Show((car.carId, row.id)); return; }
        if (car.ses.ContainsKey(row.id)) GameManager.network.AdvOutInteract(car.carId, row.id, true);
        Look(row, car.clerks.FirstOrDefault() ?? "");
    }

    /// <param name="clerk">Who has found it.</param>
    public static void Look(CfgExploreEvent row, string clerk = "")
    {
        if (row.Reading is not { } text) UIExploreEventPanel.Show((row.id, clerk));
        else Read(text);
    }

    public static void Read(CfgCollection text)
    {
        if (text.dialog == "") UICollectionLetter.Show(text.id);
        else UIExploreStory.Show(text.id);
    }
}
