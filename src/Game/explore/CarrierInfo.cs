using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A car on its way through an area, with its team and what they have met.</summary>
public sealed class CarrierInfo
{
    public string carId = "";
    /// <summary>In the order in which they have happened.</summary>
    public readonly List<AdvEvent> events = [];
    public readonly AdvMap mapInfo = new();
    /// <summary>Who sits in the car, by seat.</summary>
    public List<string> clerks = [];
    /// <summary>Those of them who have not got lost.</summary>
    public List<AgentClerkData> Team => [.. clerks.Select(id => GameManager.selfGame.Apartment.ClerkGet(id)).OfType<AgentClerkData>().Where(c => !c.IsLost)];
    public List<string> items = [];
    public int status;
    /// <summary>Fights that wait, by the point where they do.</summary>
    public OrderedDictionary<string, string> bosses = [];
    /// <summary>Events that wait to be looked at or answered.</summary>
    public OrderedDictionary<string, string> ses = [];
    public RewardReport totalRewards = new();
    /// <summary>A chest waits on this car for an advert.</summary>
    public bool _chest;

    /// <summary>Fights that wait, people who want an answer, and discoveries that nobody has looked at.</summary>
    public IEnumerable<CfgExploreEvent> Waiting
    {
        get
        {
            var tables = ConfigManager.Instance;
            return bosses.Keys.Select(point => tables._cfgExploreEvents.Find(e => e.pointId == point && e.bossId != "" && e.bossId == tables.GetCfgAdvPoint(point)?.boss))
                .Concat(ses.Keys.Select(tables.GetCfgExploreEvent)).OfType<CfgExploreEvent>();
        }
    }

    public bool IsOver => status == ADV_OUT_Data.Home;
    public bool HaveItem(string item) => items.Contains(item);

    /// <summary>The team is called after the first of them.</summary>
    public string Name => NameOf(clerks);
    public static string NameOf(List<string> team) => team.Select(id => GameManager.selfGame.Apartment.ClerkGet(id)).FirstOrDefault(c => c != null) is { } first ? $"{first.Name}小队" : "";
}

/// <summary>Where a car is. Its way is counted in steps, each of which takes it the same time; going home it goes them backwards.</summary>
public sealed class AdvMap
{
    public string mapId = "", areaId = "";
    /// <summary>Steps in all, and those gone at the time <see cref="ms"/>; a step takes <see cref="speed"/> milliseconds, less than 0 on the way home.</summary>
    public int td, pass;
    public long ms, speed;

    internal void Set(ADV_LOCATE at) => (td, pass, ms, speed) = (at.td, at.tp, at.fms, at.sd == 0 ? 0 : at.sms / at.sd);

    static long Now => GameManager.selfGame._serverTimestamp;

    /// <summary>Seconds until the car is home.</summary>
    public float Timer => Math.Max(0, (speed < 0 ? ms - speed * pass : ms + speed * (td - pass)) - Now) / 1000f;

    /// <summary>How much of the way lies behind it, 0 to 1.</summary>
    public float Share => td <= 0 ? 0 : Math.Clamp((pass + (speed == 0 ? 0 : (Now - ms) / (float)speed)) / td, 0, 1);
}

public sealed class AdvEvent
{
    public int index;
    public OrderedDictionary<string, CatChanged> catChanged = [];
    public string eventId = "", task = "";
    /// <summary>1 it went well, 0 it did not, -1 a fight that waits for the player.</summary>
    public int isSuccess;
    /// <summary>A fight that has not waited for the player.</summary>
    public bool auto;
    public RewardReport normalRewards = new();

    public CfgExploreEvent? Row => ConfigManager.Instance.GetCfgExploreEvent(eventId);
    public bool Waits => isSuccess < 0;

    /// <summary>Money first, then things and what they have learnt to make.</summary>
    public List<PropData> Rewards => normalRewards.Props;

    internal void Set(ADV_OUT_EVENT_Data d) => (index, eventId, catChanged, isSuccess, auto, normalRewards, task) = (d.idx, d.eid, d.dif, d.ret, d.af == 1, d.nr, d.tid);
}

static class RewardReports
{
    extension(RewardReport report)
    {
        public List<PropData> Props =>
        [
            .. report.T1.Select(c => new PropData(ConfigManager.Instance.GetCurrencyProp(c.Key), c.Value)),
            .. report.T2.Select(i => new PropData(i.Key, i.Value)),
            .. report.MATERIAL_RECIPE.Keys.Select(ConfigManager.Instance.GetCfgRecipe).OfType<CfgRecipe>().Select(r => new PropData(r.rewardId, 1, recipe: true)),
        ];
    }
}
