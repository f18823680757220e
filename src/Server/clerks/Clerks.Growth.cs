using Lamplight.Rules;

namespace Lamplight.Server;

// Clerks learn by eating. Levels go as far as the stars allow; the next star takes them on.
partial class Clerks
{
    /// <summary>Gives a clerk all that his level and his stars bring, and a look of his own.</summary>
    void Grow(ClerkData clerk)
    {
        if (Server.Tables.GetCfgClerk(clerk.cid) is not { } kind) return;
        clerk.msp = Math.Max(clerk.msp, Stamina);
        if (clerk.slo.Count == 0 && Server.Tables.GetCfgSlotByClerk(clerk.cid, Server.Random, [.. All.SelectMany(c => c.slo.Values)]) is { } look) clerk.slo["0"] = look.Id;
        clerk.fgr = Server.Tables._cfgConstant.fgrd + (Server.Tables.GetCfgClerkStar(clerk.slv)?.rateAdd ?? 0);
        // Accounts may tell a level without the experience that led to it.
        clerk.exp = Math.Max(clerk.exp, Server.Tables.GetCfgClerkLevel(clerk.lv)?.expTotal ?? 0);
        // What he has trained beyond his level stays.
        foreach (var attr in CfgFighter.Abilities) clerk.att[attr] = Math.Max(clerk.att.GetValueOrDefault(attr), kind.GetLevelAbility(attr, clerk.lv, clerk.fgr));
        foreach (var (skill, star) in kind.skills)
            if (star <= clerk.slv) clerk.skl.TryAdd(skill, 0);
    }

    [Request("CLERK_ADD_EXP")]
    void Feed(CLERK_ADD_EXP_Data d) => Feed(d.gid, d.itemMap);

    [Request("CLERK_IMPROVE_FEED")]
    void Feed(CLERK_IMPROVE_FEED_Data d) => Feed(d.clerkGid, new() { [d.itemId] = d.num });

    void Feed(string gid, OrderedDictionary<string, int> items)
    {
        var clerk = Clerk(gid);
        Demand(clerk.lv < Server.Tables.GetClerkLimit(clerk.slv), $"{gid} needs a star first");
        Demand(items.Count > 0, "nobody grows by eating nothing");
        foreach (var (id, count) in items)
        {
            var food = Server.Tables.GetCfgClerkFrag(id);
            Demand(food is { notTrain: 0 } && count > 0, $"{id} is no food for clerks");
            Get<Bag>().Take(id, count);
            clerk.exp = checked(clerk.exp + food.clerkImproveExp * count);
        }
        Get<Tasks>().Count(Deed.Drinks, items.Values.Sum());
        Rise(clerk);
    }

    [Request("CLERK_ADD_STAR_LV")]
    void AddStar(CLERK_ADD_STAR_LV_Data d)
    {
        var clerk = Clerk(d.gid);
        var (kind, star) = (Server.Tables.GetCfgClerk(clerk.cid)!, Server.Tables.GetCfgClerkStar(clerk.slv + 1));
        Demand(star != null && star.starLv <= kind.maxStarLv, $"{d.gid} has all stars");
        Demand(clerk.lv >= Server.Tables.GetClerkLimit(clerk.slv), $"{d.gid} has levels to go");
        Get<Purse>().Pay(star.curMap);
        Get<Purse>().Pay(star.itemMap);
        Get<Bag>().Take(kind.needItem, star.extraNum);
        clerk.slv++;
        Rise(clerk);
        Send("CLERK_STAR_LV", new CLERK_STAR_LV_Data { gid = clerk.gid, slv = clerk.slv, fgr = clerk.fgr, msp = clerk.msp });
    }

    /// <summary>The abilities go first: who hears of the level finds them grown.</summary>
    void Rise(ClerkData clerk)
    {
        clerk.lv = Math.Max(clerk.lv, Server.Tables.GetClerkLevel(clerk.exp, clerk.slv));
        Grow(clerk);
        Send("CLERK_ATTRS", new CLERK_ATTRS_Data { gid = clerk.gid, att = clerk.att });
        Send("CLERK_EXP", new CLERK_EXP_Data { gid = clerk.gid, exp = clerk.exp, lv = clerk.lv, msp = clerk.msp });
    }

    [Request("CLERK_ADD_ATTR")]
    internal void Train(CLERK_ADD_ATTR_Data d)
    {
        var clerk = Clerk(d.gid);
        var item = Server.Tables.GetCfgClerkTrainItem(d.itemType);
        Demand(item != null && d.itemNum > 0, $"nobody trains with {d.itemNum} {d.itemType}");
        int now = clerk.att[item.attr];
        Demand(d.itemNum <= Server.Tables.GetClerkTrainings(clerk.cid, clerk.slv, item, now), $"{d.gid} needs a star first");
        int add = d.itemNum * item.add;
        Get<Bag>().Take(d.itemType, d.itemNum);
        Get<Purse>().Pay(Purse.Bananas, Server.Tables.GetClerkAttrCost(item.attr == "a7", now, add));
        clerk.att[item.attr] = now + add;
        Send("CLERK_ATTRS", new CLERK_ATTRS_Data { gid = clerk.gid, att = clerk.att });
    }

    internal void Learn(string gid, string skill)
    {
        var clerk = Clerk(gid);
        if (clerk.skl.TryAdd(skill, 1)) Send("CLERK_SKILL_LV", new CLERK_SKILL_LV_Data { gid = gid, skillId = skill, skillLv = 1 });
    }

    [Request("CLERK_SKILL_UPGRADE")]
    void Practise(CLERK_SKILL_UPGRADE_Data d)
    {
        var clerk = Clerk(d.gid);
        Demand(clerk.skl.TryGetValue(d.skillId, out int level), $"{d.gid} has not learned {d.skillId}");
        var next = Server.Tables.GetCfgClerkSkillLevel(d.skillId, level + 1);
        Demand(next != null && clerk.lv >= next.needClerkLv, $"{d.skillId} can't be practised now");
        Get<Purse>().Pay(next.needCurMap);
        Get<Purse>().Pay(next.needItemMap);
        clerk.skl[d.skillId] = next.lv;
        Send("CLERK_SKILL_LV", new CLERK_SKILL_LV_Data { gid = clerk.gid, skillId = d.skillId, skillLv = next.lv });
    }
}
