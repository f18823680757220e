using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The tree on the roof: seeds that lodgers leave in their rooms ripen on it into wishes, which the player grants.</summary>
[Tells(Deed.TreeWishes)]
public sealed partial class WishTree : Topic
{
    public sealed class Branches
    {
        public List<WishTreeSlotData> seeds = [];
        /// <summary>Places that were paid for; the others come with the tree.</summary>
        public List<int> bought = [];
        public List<WishTaskData> wishes = [];
        /// <summary>When somebody who brings a present is back, by his wish.</summary>
        public Dictionary<string, long> walks = [];
    }

    public Branches Mine => State<Branches>("wishtree");

    bool IsOpen => Get<Switches>().IsOpen(Opens.Feature, Opens.WishTree);

    internal WISH_TREE_Data All => new() { tree = Mine.seeds, pos = [.. Server.Tables._cfgTree.Where(t => t.costCurMap.Count == 0).Select(t => t.slot).Union(Mine.bought)] };

    [Request("WISH_TREE_UNLOCK")]
    void Grow(WishPlaceData d)
    {
        var row = Server.Tables._cfgTree.Find(t => t.slot == d.pos);
        Demand(IsOpen && row != null && !All.pos.Contains(d.pos), $"{d.pos} cannot be opened");
        Demand(Get<Level>().Reached >= row.aptLevel, $"needs level {row.aptLevel}");
        Get<Purse>().Pay(row.costCurMap);
        Mine.bought.Add(d.pos);
        Send("WISH_TREE_UNLOCK", d);
    }

    [Request("WISH_SEED_ADD")]
    void Plant(WISH_SEED_ADD_Data d)
    {
        var seed = Server.Tables.GetCfgPropWishSeed(d.wish);
        Demand(IsOpen && seed != null, $"{d.wish} does not grow on a tree");
        Demand(All.pos.Contains(d.pos) && !Mine.seeds.Exists(s => s.pos == d.pos), $"nothing can hang at {d.pos}");
        Get<Bag>().Take(d.wish, 1);
        var hung = new WishTreeSlotData { pos = d.pos, wish = d.wish, ems = Now + seed.plantSecs * 1000L };
        Mine.seeds.Add(hung);
        Send("WISH_SEED_ADD", hung);
    }

    /// <summary>A ripe seed opens: somebody wishes for something.</summary>
    [Request("WISH_TASK_ADD")]
    void Pick(WishPlaceData d)
    {
        var seed = Mine.seeds.Find(s => s.pos == d.pos);
        Demand(seed != null && seed.ems <= Now, $"nothing is ripe at {d.pos}");
        Demand(Mine.wishes.Count < Server.Tables._cfgConstant.wishTaskMaxNum, "there are enough wishes");
        var wish = Draw(Server.Tables.GetCfgPropWishSeed(seed.wish)!.wishType);
        Demand(wish != null, "nobody wishes for anything that can be had now");
        wish.bms = Math.Max(Now, Mine.wishes.Select(w => w.bms + 1).DefaultIfEmpty().Max());
        Mine.wishes.Add(wish);
        Mine.seeds.Remove(seed);
        Send("WISH_TASK_ADD", wish);
        Send("WISH_SEED_DEL", d);
    }

    [Login(LoginStage.Rest)]
    void SendAll()
    {
        // A newer game may not know them any more.
        Mine.wishes.RemoveAll(w => Server.Tables.GetCfgLodgerWish(w.wid) == null);
        Mine.seeds.RemoveAll(s => Server.Tables.GetCfgPropWishSeed(s.wish) == null);
        Send("WISH_TREE", All);
        Send("WISH_TASK_ALL", new WISH_TASK_ALL_Data { task = Mine.wishes });
    }
}
