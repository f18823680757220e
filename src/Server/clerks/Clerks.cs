using Lamplight.Rules;

namespace Lamplight.Server;

public sealed class Clerks : Topic
{
    const int Stamina = 100, LongestName = 12;

    List<ClerkData> All => State<List<ClerkData>>("clerks");

    public int Kinds => All.DistinctBy(c => c.cid).Count();
    public int BestLevel => All.Select(c => c.lv).DefaultIfEmpty().Max();

    public ClerkData? Find(string gid) => All.Find(c => c.gid == gid);

    /// <summary>Somebody new comes to work here. Of a rare kind there is only one.</summary>
    /// <returns>False when he is here already.</returns>
    public bool Join(CfgClerk kind)
    {
        if (kind.IsRare && All.Exists(c => c.cid == kind.id)) return false;
        int number = 1;
        while (Find($"{kind.id}-{number}") != null) number++;
        var clerk = new ClerkData { gid = $"{kind.id}-{number}", cid = kind.id, lv = 1, sp = Stamina, msp = Stamina, sex = kind.sex, isRare = kind.IsRare ? 1 : 0 };
        All.Add(clerk);
        Send("CLERK_ADD", clerk);
        return true;
    }

    [Request("CLERK_SET_NAME")]
    void Rename(CLERK_SET_NAME_Data d)
    {
        var clerk = Find(d.gid);
        Demand(clerk != null, "no such clerk");
        Demand(d.name.Trim() != "" && d.name.Length <= LongestName, "no name for a clerk");
        (clerk.nm, clerk.mnm) = (d.name, 1);
        Send("CLERK_NAME", new CLERK_NAME_Data { gid = clerk.gid, nm = clerk.nm });
    }

    [Login(LoginStage.Clerks)]
    void SendAll()
    {
        foreach (var clerk in All) clerk.msp = Math.Max(clerk.msp, Stamina);
        Send("CLERK_ALL", new AllClerkData { clerks = All });
    }
}
