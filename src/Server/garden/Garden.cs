using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Beds and pits for trees. What was sown grows by the clock, whether the player is there or not.</summary>
[Tells(Deed.Sowing, Deed.Harvest)]
public sealed class Garden : Topic
{
    const string Beds = CfgSeed.Beds, Trees = CfgSeed.Trees;
    const int Minute = 60_000;

    public sealed class Land
    {
        public List<Plot> plots = [];
        /// <summary>When pests or weeds come next.</summary>
        public long visit;
    }

    List<Plot> Plots
    {
        get
        {
            var all = State<Land>("garden").plots;
            // What costs nothing belongs to everybody.
            if (all.Count == 0) all.AddRange(Server.Tables._cfgPlants.Where(p => p.level == 1 && p.costCurMap.Count == 0).Select(p => new Plot { pos = p.pos, pst = p.type }));
            return all;
        }
    }

    const long Between = 180 * Minute, Slow = 30 * Minute, Thanks = 10 * Minute;

    /// <summary>Now and then a caterpillar or some weeds come to a bed where something grows for long.</summary>
    protected internal override void Tick()
    {
        var land = State<Land>("garden");
        if (Now < land.visit) return;
        bool first = land.visit == 0;
        land.visit = Now + Between;
        if (first || land.plots.FindAll(p => p.pst == Beds && p.sid != "" && p.ill == 0 && p.rms - Now > Slow) is not { Count: > 0 } growing) return;
        var plot = Server.Random.Pick(growing);
        plot.ill = Server.Random.Next(Plot.Pests, Plot.Weeds + 1);
        Send("PLANT_POS", plot);
    }

    /// <summary>A plant that is rid of them grows the better.</summary>
    [Request("PLANT_DISINFEST")]
    void Clean(PLANT_DISINFEST_Data d)
    {
        var plot = Find(d.pos, Beds);
        Demand(plot.ill > 0, $"nothing is wrong with {d.pos}");
        (plot.ill, plot.rms) = (0, plot.rms - Thanks);
        Send("PLANT_POS", plot);
    }

    internal PLANT_ALL_Data All => new() { all = [.. new[] { Beds, Trees }.Select(kind => new PLANT_LAND_Data { pst = kind, land = Plots.FindAll(g => g.pst == kind) })] };

    [Login(LoginStage.Rest), Request("PLANT_GET_ALL")]
    void SendAll() => Send("PLANT_ALL", All);

    [Request("PLANT_GET_LAND")]
    void SendLand() { foreach (var land in All.all) Send("PLANT_LAND", land); }

    Plot Find(int pos, string kind)
    {
        var ground = Plots.Find(g => g.pos == pos && g.pst == kind);
        Demand(ground != null && IsOpen(kind), $"there is no ground {pos} of {kind}");
        return ground;
    }

    bool IsOpen(string kind) => Get<Switches>().IsOpen(Opens.Garden) && (kind == Beds || Get<Switches>().IsOpen(Opens.Orchard));

    /// <summary>Whether something can be sown now that brings this, or a tree bears it already.</summary>
    internal bool Grows(string product) => Server.Tables._cfgSeeds.Exists(s => s.product == product && IsOpen(s.seedType)
        && (Plots.Exists(p => p.pst == Trees && p.sid == s.id) || s.GrowsIn(Get<GameClock>().Season + 1) && HasSeeds(s.id)));

    /// <summary>Some are sold only in a larger shop than the player's, long after there is ground for them.</summary>
    bool HasSeeds(string seed) => Get<Bag>()[seed] > 0 || Get<Shop>().Sells(seed) || Get<SeedFetcher>().Finds(seed);

    /// <summary>Whether it can be had at this time of the year, or need not be sown.</summary>
    internal bool IsInSeason(string material) => !Server.Tables._cfgSeeds.Exists(s => s.product == material) || Grows(material);

    [Request("PLANT_ADD_SEED")]
    void Sow(PLANT_ADD_SEED_Data d)
    {
        var ground = Find(d.pos, d.pst);
        var seed = Server.Tables.GetCfgSeed(d.seed);
        Demand(seed != null && seed.seedType == d.pst, $"{d.seed} does not grow there");
        Demand(ground.sid == "", $"something grows on {d.pos} already");
        Demand(seed.GrowsIn(Get<GameClock>().Season + 1), $"{d.seed} does not grow in this season");
        Get<Bag>().Take(d.seed, 1);
        Clear(ground);
        (ground.sid, ground.rms) = (d.seed, Now + Server.Tables.GrowthMs(seed, Get<Posts>()[WorkType.plant], Get<Posts>().Gain(WorkType.plant)));
        Send("PLANT_POS", ground);
        Get<Tasks>().Count(Deed.Sowing, 1, d.seed);
    }

    [Request("PLANT_SPEEDUP")]
    void Feed(PLANT_SPEEDUP_Data d)
    {
        var ground = Find(d.pos, d.pst);
        var food = Server.Tables.GetCfgFertilizer(d.itemType);
        Demand(food != null && d.itemNum > 0, $"{d.itemType} makes nothing grow");
        Demand(ground.sid != "" && ground.rms > Now && ground.su == 0, $"nothing on {d.pos} wants {d.itemType}");
        // The lesson has it poured over peas that are nearly ripe.
        bool free = d is { itemType: CfgFertilizer.Precious, itemNum: 1 } && Get<Bag>()[CfgFertilizer.Precious] > 0 && Get<Lessons>().Treats(EnumTutorial.Plant);
        if (!free) Get<Bag>().Take(d.itemType, d.itemNum);
        (ground.su, ground.rms) = (1, ground.rms - (long)food.subMins * d.itemNum * Minute);
        Send("PLANT_POS", ground);
    }

    /// <summary>Everything that grows is some minutes further.</summary>
    [Advert(CfgAd.Garden)]
    void HurryForAdvert(ADVERT_REWARD_Data d, CfgAd ad)
    {
        int minutes = Server.Random.Next(ad.minute[0], ad.minute[1]);
        var growing = Plots.FindAll(p => p.sid != "" && p.rms > Now);
        Demand(growing.Count > 0, "nothing grows");
        foreach (var plot in growing) plot.rms -= (long)minutes * Minute;
        Send("PLANT_POS_LIST", new PLANT_POS_LIST_Data { posList = growing });
    }

    [Request("PLANT_GET_PRODUCT")]
    void Harvest(PLANT_GET_PRODUCT_Data d)
    {
        foreach (int pos in d.posList.Distinct())
        {
            var ground = Find(pos, d.pst);
            Demand(ground.sid != "" && ground.rms <= Now, $"nothing is ripe on {pos}");
            var seed = Server.Tables.GetCfgSeed(ground.sid)!;
            int count = seed.yield + (Server.Tables.GetCfgPlant(pos, d.pst, ground.lv)?.coeff ?? 0);
            // A tree bears again until it is felled.
            if (d.pst == Trees) (ground.su, ground.fms, ground.rms) = (0, Now, Now + Server.Tables.GrowthMs(seed, Get<Posts>()[WorkType.plant], Get<Posts>().Gain(WorkType.plant)));
            else Clear(ground);
            Send("PLANT_POS", ground);
            // One by one, so that the player sees over each what it gave.
            Get<Gifts>().Give([Gifts.Thing(seed.product, count)], RewardReason.PLANT, $$"""{"{{d.pst}}":[{{pos}}]}""");
            Get<Tasks>().Count(Deed.Harvest, count, seed.product);
        }
    }

    /// <summary>Whatever grows there is dug up; the seed is lost.</summary>
    [Request("PLANT_FELL")]
    void Fell(PLANT_FELL_Data d)
    {
        var ground = Find(d.pos, d.pst);
        Demand(ground.sid != "", $"nothing grows on {d.pos}");
        Clear(ground);
        Send("PLANT_POS", ground);
    }

    static void Clear(Plot ground) => (ground.sid, ground.su, ground.ill, ground.rms, ground.fms) = ("", 0, 0, 0, 0);

    /// <summary>Digs up the next ground, or betters one that is there.</summary>
    [Request("PLANT_UNLOCK")]
    void Dig(PLANT_UNLOCK_Data d)
    {
        var ground = Plots.Find(g => g.pos == d.pos && g.pst == d.pst);
        var next = Server.Tables.GetCfgPlant(d.pos, d.pst, (ground?.lv ?? 0) + 1);
        Demand(next != null && IsOpen(d.pst), $"nothing to dig at {d.pos} of {d.pst}");
        Demand(ground != null || d.pos == Plots.Count(g => g.pst == d.pst) + 1, "another one comes first");
        Demand(Get<Level>().Reached >= next.aptLevel, $"needs level {next.aptLevel}");
        Get<Purse>().Pay(next.costCurMap);
        if (ground == null) Plots.Add(ground = new() { pos = d.pos, pst = d.pst });
        ground.lv = next.level;
        Send("PLANT_POS", ground);
    }
}
