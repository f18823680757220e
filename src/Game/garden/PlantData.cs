using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The garden of one player: which grounds he has, and what grows there. How far it has grown follows from the time.</summary>
public sealed class PlantData
{
    public const string Beds = CfgSeed.Beds, Trees = CfgSeed.Trees;

    readonly Dictionary<(string Kind, int Pos), Plot> plots = [];

    public Plot? Find(string kind, int pos) => plots.GetValueOrDefault((kind, pos));
    public IEnumerable<Plot> All(string kind) => plots.Values.Where(p => p.pst == kind);

    public static int SizeOf(string kind) => kind == Trees ? ConfigManager.Instance._cfgPlantSt2Num : ConfigManager.Instance._cfgPlantSt1Num;

    /// <summary>The ground that can be dug up next; 0 when all are there.</summary>
    public int NextPos(string kind) => Enumerable.Range(1, SizeOf(kind)).FirstOrDefault(pos => Find(kind, pos) == null);

    public bool CanHarvest => plots.Values.Any(p => p.IsRipe);

    /// <summary>Seconds until the next plant is ripe; 0 when none grows.</summary>
    public double NextRipe => plots.Values.Where(p => p.IsGrowing).Select(p => p.RemainTime).DefaultIfEmpty().Min();

    /// <summary>Takes in all that is ripe, beds and trees.</summary>
    public void HarvestAll()
    {
        AudioManager.PlayAudioEffect(AudioNameEnum.Plant_Get);
        foreach (var ripe in plots.Values.Where(p => p.IsRipe).GroupBy(p => p.pst)) GameManager.network.PlantGetProduct(ripe.Key, ripe.Select(p => p.pos), all: true);
    }

    bool _tutorialMode;

    /// <summary>While a lesson needs it so, what grows is shown as it was sown.</summary>
    internal void SetTutorial(bool on)
    {
        _tutorialMode = on;
        EventController.Invoke(EnumEvent.OnPlantChange);
    }

    /// <summary>The number of the picture of a plant, from 1; 0 for nothing.</summary>
    public int StageOf(Plot plot) => _tutorialMode && plot.IsGrowing ? 1 : plot.Stage;

    internal void Reset(PLANT_ALL_Data all)
    {
        plots.Clear();
        foreach (var plot in all.all.SelectMany(l => l.land)) plots[(plot.pst, plot.pos)] = plot;
        EventController.Invoke(EnumEvent.OnPlantInit);
    }

    public void Refresh(Plot plot)
    {
        plots[(plot.pst, plot.pos)] = plot;
        EventController.Invoke(EnumEvent.OnPlantChange);
    }

    /// <summary>The first ground that can be made better. Null when nothing is left to do.</summary>
    public Upgrade? NextUpgrade(string kind)
    {
        int pos = All(kind).Where(p => p.lv == 1).Select(p => p.pos).DefaultIfEmpty().Min();
        if (ConfigManager.Instance.GetCfgPlant(pos, kind, 2) is not { } row) return null;
        bool tree = kind == Trees;
        return new("地块升级", tree ? "garden/tree-pit" : "garden/soil-bed-2", done => GameManager.network.PlantUnlock(pos, kind, done))
        {
            Desc = row.Text("descLv"),
            AptLevel = row.aptLevel,
            Cost = row.costCurMap,
            Fanfare = false,
        };
    }
}

/// <summary>How far a plant is, by the time of the server.</summary>
public static class Growth
{
    static long Now => GameManager.game._serverTimestamp;

    extension(Plot plot)
    {
        public CfgSeed? Seed => plot.sid == "" ? null : ConfigManager.Instance.GetCfgSeed(plot.sid);
        public bool IsRipe => plot.sid != "" && Now >= plot.rms;
        public bool IsGrowing => plot.sid != "" && Now < plot.rms;
        /// <summary>A tree that has been harvested and will bear again.</summary>
        public bool IsBare => plot.IsGrowing && plot.fms > 0;
        /// <summary>Seconds until it is ripe.</summary>
        public double RemainTime => Math.Max(0, (plot.rms - Now) / 1000.0);

        /// <summary>The number of its picture, from 1: the stages of its growth, the last one ripe, then the bare tree.</summary>
        public int Stage
        {
            get
            {
                if (plot.Seed is not { } seed) return 0;
                if (plot.IsRipe) return seed.seedStage;
                if (plot.IsBare) return seed.seedStage + 1;
                double grown = 1 - (double)(plot.rms - Now) / seed.DurationMs;
                return Math.Clamp((int)Math.Ceiling(grown * (seed.seedStage - 1)), 1, Math.Max(1, seed.seedStage - 1));
            }
        }
    }
}
