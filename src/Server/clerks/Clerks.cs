using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Who works here. How they grow stands in Clerks.Growth.cs.</summary>
[Tells(Deed.Drinks)]
public sealed partial class Clerks : Topic
{
    const int Stamina = 100, LongestName = 12;

    internal List<ClerkData> All => State<List<ClerkData>>("clerks");

    [Counts(Deed.ClerkKinds)]
    int Kinds(string only) => All.DistinctBy(c => c.cid).Count();
    [Counts(Deed.ClerkLevel)]
    int BestLevel(string only) => All.Select(c => c.lv).DefaultIfEmpty().Max();

    internal IReadOnlyList<ClerkData> Everybody => All;
    public ClerkData? Find(string gid) => All.Find(c => c.gid == gid);

    /// <summary>Somebody new comes to work here. Of a rare kind there is only one, of the others as many as find a bed.</summary>
    /// <returns>False when one of his kind is here already.</returns>
    public bool Join(CfgClerk kind)
    {
        if (!CanJoin(kind)) return false;
        int number = 1;
        while (Find($"{kind.id}-{number}") != null) number++;
        var clerk = new ClerkData { gid = $"{kind.id}-{number}", cid = kind.id, lv = 1, sp = Stamina, sex = kind.sex, isRare = kind.IsRare ? 1 : 0 };
        Grow(clerk);
        All.Add(clerk);
        Send("CLERK_ADD", clerk);
        Get<Dorm>().TakeIn(clerk.gid);
        return true;
    }

    internal bool CanJoin(CfgClerk kind) => !kind.IsRare && Get<Dorm>().HasRoom || !All.Exists(c => c.cid == kind.id);

    /// <summary>Who can't stay sends his fluff, and that is what the player is told.</summary>
    internal CfgReward OrFluff(CfgReward part) =>
        part.rewardType == CfgReward.Clerk && Server.Tables.GetCfgClerk(part.item) is { } kind && !CanJoin(kind) ? Gifts.Thing(kind.needItem, kind.needNum) : part;

    [Takes(CfgReward.Clerk)]
    void Take(CfgReward part)
    {
        if (Server.Tables.GetCfgClerk(part.item) is not { } kind) return;
        for (int i = 0; i < part.count; i++) if (!Join(kind)) Get<Bag>().Add(kind.needItem, kind.needNum);
    }

    ClerkData Clerk(string gid)
    {
        var clerk = Find(gid);
        Demand(clerk != null, $"there is no clerk {gid}");
        return clerk;
    }

    /// <summary>Rolled out of his own fluff.</summary>
    [Request("CLERK_ADD")]
    void Compose(CLERK_ADD_Data d)
    {
        var kind = Server.Tables.GetCfgClerk(d.cid);
        Demand(kind != null, $"there are no clerks {d.cid}");
        Demand(Get<Dorm>().HasRoom, "the cats' house is full");
        Get<Bag>().Take(kind.needItem, kind.needNum);
        Demand(Join(kind), $"{d.cid} is here already");
    }

    /// <summary>He leaves some of his fluff behind, and part of what he has cost.</summary>
    [Request("CLERK_FREE")]
    internal void Free(CLERK_FREE_Data d)
    {
        var clerk = Clerk(d.gid);
        Demand(clerk.sst == 0 && !Get<Posts>().Holds(clerk.gid), $"{d.gid} is busy");
        All.Remove(clerk);
        Send("CLERK_DEL", new CLERK_DEL_Data { gid = clerk.gid });
        Get<Dorm>().LetGo(clerk.gid);
        Get<Gifts>().Give(Gifts.Things(Server.Tables.GetClerkReturn(clerk.cid, clerk.lv, clerk.slv)), RewardReason.CLERK_FREE);
    }

    [Request("CLERK_SET_NAME")]
    void Rename(CLERK_SET_NAME_Data d)
    {
        var clerk = Clerk(d.gid);
        Demand(d.name.Trim() != "" && d.name.Length <= LongestName, "no name for a clerk");
        Server.Words.Demand(d.name);
        (clerk.nm, clerk.mnm) = (d.name, 1);
        Send("CLERK_NAME", new CLERK_NAME_Data { gid = clerk.gid, nm = clerk.nm });
    }

    [Login(LoginStage.Clerks)]
    void SendAll()
    {
        foreach (var clerk in All) Grow(clerk);
        Send("CLERK_ALL", new AllClerkData { clerks = All });
    }
}
