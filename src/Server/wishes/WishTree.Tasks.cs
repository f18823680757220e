using Lamplight.Rules;

namespace Lamplight.Server;

// What comes out of a seed, and what becomes of it: a thing for oneself, one for the clerks, or something that brings two lodgers closer.
partial class WishTree
{
    const int ForOneself = 1, ForTwo = 2;
    /// <summary>The way to a neighbour, and the talk there.</summary>
    const long Walk = 60_000;
    const int MostQuestions = 3;

    /// <summary>Steps from one relation to the next, and the relation that each leads to.</summary>
    static readonly Dictionary<string, string> steps = new() { ["TW2001"] = CfgRelation.Friends, ["TW2002"] = "R3", ["TW2003"] = "R4", ["TW2004"] = "R5", [CfgLodgerWish.Confession] = Lovers };
    const string Lovers = CfgRelation.Lovers;

    // ---- which wish -------------------------------------------------------------------------------

    /// <summary>Somebody who is at home wishes for something that can be had. Who has no wish yet comes first.</summary>
    WishTaskData? Draw(int kind)
    {
        var possible = Get<Lodgers>().Present.SelectMany(l => Server.Tables._cfgLodgerWishes.Where(w => w.wishType == kind && Get<Wishes>().CanHave(w.require))
            .SelectMany(w => kind == ForTwo ? WithSomebody(l, w) : [new WishTaskData { lid = l.lid, wid = w.id }])).ToList();
        foreach (Func<WishTaskData, bool> rather in (Func<WishTaskData, bool>[])[w => kind != ForTwo || BringsCloser(w), w => !Mine.wishes.Exists(o => o.lid == w.lid),
            w => !Mine.wishes.Exists(o => o.wid == w.wid), w => steps.ContainsKey(w.wid)])
            if (possible.FindAll(w => rather(w)) is { Count: > 0 } better) possible = better;
        return possible.Count == 0 ? null : Server.Random.Pick(possible);
    }

    IEnumerable<WishTaskData> WithSomebody(LodgerData lodger, CfgLodgerWish row)
    {
        string dish = "";
        if (row.taskType is EnumWishTaskType.Food or EnumWishTaskType.FoodQuest)
        {
            var dishes = Get<Kitchen>().DishesForGuests;
            if (dishes.Count == 0) yield break;
            dish = Server.Random.Pick(dishes).recipeId;
        }
        foreach (var other in Get<Lodgers>().Present)
        {
            if (other == lodger || Mine.wishes.Exists(w => w.lid == lodger.lid && w.tid == other.lid || w.lid == other.lid && w.tid == lodger.lid)) continue;
            int questions = IsQuiz(row) ? Math.Min(MostQuestions, Server.Tables._cfgRelationQAs.Count(q => q.lodger == other.lid)) : 0;
            // Who can't feel more for each other yet has nothing of it.
            bool helps = row.isBreak == 1 ? IsNextStep(lodger, other, row)
                : lodger.rel.GetValueOrDefault(other.lid) + row.addFavour <= Get<Lodgers>().MostFor(lodger, other, inLove: false);
            if (IsQuiz(row) && questions == 0 || !helps) continue;
            yield return new WishTaskData { lid = lodger.lid, wid = row.id, tid = other.lid, rid = dish, qn = questions };
        }
    }

    /// <summary>By all that the wish says; some can't come closer as long as one of them loves somebody else.</summary>
    bool BringsCloser(WishTaskData wish)
    {
        var (one, other) = (Get<Lodgers>().Find(wish.lid)!, Get<Lodgers>().Find(wish.tid)!);
        return steps.ContainsKey(wish.wid) || one.rel.GetValueOrDefault(other.lid) + Server.Tables.GetCfgLodgerWish(wish.wid)!.addFavour <= Get<Lodgers>().MostFor(one, other, false);
    }

    static bool IsQuiz(CfgLodgerWish row) => row.taskType is EnumWishTaskType.FoodQuest or EnumWishTaskType.GiftQuest;

    /// <summary>They are not there yet, but this would be enough.</summary>
    bool IsNextStep(LodgerData one, LodgerData other, CfgLodgerWish row)
    {
        int now = one.rel.GetValueOrDefault(other.lid);
        return steps.TryGetValue(row.id, out var next) && Relation(now) != next && Relation(Math.Min(now + row.addFavour, Get<Lodgers>().MostFor(one, other, next == Lovers))) == next;

        string? Relation(int feeling) => Server.Tables.GetLodgerRelation(one.lid, other.lid, feeling)?.Id;
    }

    // ---- granting it ------------------------------------------------------------------------------

    WishTaskData Wish(string key)
    {
        var wish = Mine.wishes.Find(w => w.Key == key);
        Demand(wish != null, $"there is no wish {key}");
        return wish;
    }

    [Request("WISH_TASK_FINISH")]
    void Grant(WISH_TASK_FINISH_Data d)
    {
        Leave();
        var wish = Wish(d.key);
        var row = Server.Tables.GetCfgLodgerWish(wish.wid)!;
        if (wish.st == WishTaskData.UnderWay)
        {
            Demand(IsQuiz(row), "is on his way");
            Get<Wishes>().Spoke(wish.lid);
            ComeCloser(wish, row, (double)Math.Clamp(d.num, 0, wish.qn) / wish.qn);
            return;
        }
        Demand(row.taskType is not (EnumWishTaskType.Food or EnumWishTaskType.FoodQuest), "they want to be invited to a meal");
        Demand(row.wishType != ForTwo || HasTime(wish.lid) && HasTime(wish.tid), "one of them is not at home");
        foreach (var (thing, count) in row.require) Get<Bag>().Take(thing, count);
        if (row.wishType == ForTwo)
        {
            if (!IsQuiz(row)) Mine.walks[wish.Key] = Now + Walk;
            SetOut(wish);
            return;
        }
        if (row.wishType == ForOneself) Get<Lodgers>().Please(wish.lid, row.reward);
        Granted(wish);
        if (row.giveItemMap.Count > 0) Get<Gifts>().Give(Gifts.Things(row.giveItemMap), RewardReason.WISH);
    }

    bool HasTime(string lodger) => Get<Lodgers>().HasTime(Get<Lodgers>().Find(lodger)!) && !Get<Lodgers>().IsTaken(lodger);

    /// <summary>He has something to do for a wish that is being granted.</summary>
    internal bool Needs(string lodger) => Mine.wishes.Exists(w => w.st == WishTaskData.UnderWay && (w.lid == lodger || w.tid == lodger));

    /// <summary>He brings a present, or waits for it.</summary>
    internal bool Walks(string lodger) => Mine.wishes.Exists(w => Mine.walks.ContainsKey(w.Key) && (w.lid == lodger || w.tid == lodger));

    void SetOut(WishTaskData wish)
    {
        wish.st = WishTaskData.UnderWay;
        Send("WISH_TASK_STATUS", new WISH_TASK_STATUS_Data { key = wish.Key, st = wish.st });
    }

    /// <summary>Both feel closer to each other. The client looks at that when the wish is gone.</summary>
    void ComeCloser(WishTaskData wish, CfgLodgerWish row, double share)
    {
        var (one, other) = (Get<Lodgers>().Find(wish.lid)!, Get<Lodgers>().Find(wish.tid)!);
        string next = steps.GetValueOrDefault(wish.wid, "");
        Get<Lodgers>().GetCloser(one, other, (int)Math.Round(row.addFavour * share), inLove: next == Lovers);
        // They may have come further by themselves meanwhile.
        if (next == "" || one.rel.GetValueOrDefault(other.lid) >= Server.Tables._cfgRelation.Where(r => r.Id == next).Min(r => r.range[0])) Granted(wish);
        else Remove(wish);
    }

    void Granted(WishTaskData wish)
    {
        Remove(wish, 1);
        Get<Tasks>().Count(Deed.TreeWishes, 1, wish.lid, wish.wid);
    }

    void Remove(WishTaskData wish, int ret = 0)
    {
        Mine.wishes.Remove(wish);
        Mine.walks.Remove(wish.Key);
        Send("WISH_TASK_DEL", new WISH_TASK_DEL_Data { key = wish.Key, ret = ret, wish = wish });
    }

    [Request("WISH_TASK_DEL")]
    void GiveUp(WISH_TASK_DEL_Data d)
    {
        var wish = Wish(d.key);
        Demand(wish.st == WishTaskData.Open, "it is being granted");
        Remove(wish);
    }

    /// <summary>They have eaten together what they wished for.</summary>
    protected internal override void Did(Deed deed, int times, IReadOnlyCollection<string> about)
    {
        if (deed != Deed.Meals) return;
        Leave();
        foreach (var wish in Mine.wishes.FindAll(w => w is { rid: not "", st: WishTaskData.Open } && about.Contains(w.lid)
            && about.Contains(w.tid) && about.Contains(Server.Tables.GetCfgFoodByRecipe(w.rid)?.foodId ?? "")))
        {
            var row = Server.Tables.GetCfgLodgerWish(wish.wid)!;
            if (IsQuiz(row)) SetOut(wish);
            else ComeCloser(wish, row, 1);
        }
    }

    protected internal override void Tick()
    {
        Leave();
        foreach (var wish in Mine.wishes.FindAll(w => Mine.walks.TryGetValue(w.Key, out var back) && back <= Now)) ComeCloser(wish, Server.Tables.GetCfgLodgerWish(wish.wid)!, 1);
    }

    /// <summary>Who moves out takes his wishes with him, and nobody can come closer to him.</summary>
    void Leave()
    {
        foreach (var wish in Mine.wishes.FindAll(w => Get<Lodgers>().Find(w.lid) == null || w.tid != "" && Get<Lodgers>().Find(w.tid) == null)) Remove(wish);
    }
}
