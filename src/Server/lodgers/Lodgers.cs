using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Who lives here, and how they feel. What the player does for them stands in Lodgers.Care.cs, what time does in Lodgers.Life.cs.</summary>
[Tells(Deed.Cures, Deed.Gifts, Deed.LikedGifts)]
public sealed partial class Lodgers : Topic
{
    const int FirstFeeling = 40, FirstSatiety = 60, Happiness = 80;

    internal List<LodgerData> All => State<List<LodgerData>>("lodgers");

    /// <summary>Those who can be met.</summary>
    internal List<LodgerData> Present => All.FindAll(l => l.ts != Travels && !Get<FrontDesk>().IsLeaving(l.lid));

    /// <summary>At home, on his feet, and not about to move out.</summary>
    internal bool HasTime(LodgerData lodger) => IsUp(lodger) && !Get<FrontDesk>().IsLeaving(lodger.lid);
    bool IsUp(LodgerData lodger) => lodger.ts == AtHome && StatesOf(lodger, ByIllness).Count == 0;

    /// <summary>He is out, sits at a table, stands before the arch or brings a present: whatever else wants him has to wait.</summary>
    internal bool IsTaken(string lodger) => Get<Outings>().Takes(lodger) || Get<Kitchen>().Feeds(lodger) || Get<Weddings>().Weds(lodger) || Get<WishTree>().Walks(lodger);

    /// <summary>Whether he follows an invitation; a good meal may still keep somebody who has packed his boxes.</summary>
    internal bool CanCome(string id) => IsUp(Lodger(id)) && !IsTaken(id);

    public LodgerData? Find(string id) => id == "" ? null : All.Find(l => l.lid == id);
    public int Count => All.Count;

    [Counts(Deed.Lodgers)]
    int LivingHere(string only) => only == "" ? All.Count : Find(only) != null ? 1 : 0;
    [Counts(Deed.HappyLodgers)]
    int Happy(string only) => All.Count(l => l.fam >= Happiness);

    LodgerData Lodger(string id)
    {
        var lodger = Find(id);
        Demand(lodger != null, $"{id} does not live here");
        return lodger;
    }

    internal void MoveIn(CfgLodger row, string room = "")
    {
        var clothes = Get<Rooms>().OwnClothes(row.id).Select(Server.Tables.GetCfgPropLodgerCloth).OfType<CfgPropLodgerCloth>();
        var lodger = new LodgerData
        {
            lid = row.id,
            fam = FirstFeeling,
            sat = FirstSatiety,
            bms = Get<GameClock>().ToldMs,
            slo = new(clothes.DistinctBy(c => c.slot).ToDictionary(c => c.slot, c => c.Id))
        };
        // Who has lived here before finds his friends again, and they him.
        if (Parted.Remove(row.id, out var known)) lodger.rel = known;
        foreach (var friend in All.FindAll(l => l.rel.ContainsKey(row.id))) lodger.rel[friend.lid] = friend.rel[row.id];
        Get<Rooms>().MoveIn(lodger, room);
        All.Add(lodger);
        SendOne(lodger);
    }

    /// <summary>What those who have moved out feel for the others.</summary>
    Dictionary<string, OrderedDictionary<string, int>> Parted => State<Dictionary<string, OrderedDictionary<string, int>>>("parted");

    internal void MoveOut(string id)
    {
        Parted[id] = Lodger(id).rel;
        All.Remove(Lodger(id));
        Get<Rooms>().MoveOut(id);
        Get<Outings>().LetGo(id);
        Get<Stories>().Drop(id);
    }

    void SendOne(LodgerData lodger) => Send("LODGER_ADD", lodger);

    internal void Please(string id, int by) { if (Find(id) is { } lodger) Feel(lodger, by); }

    void Feel(LodgerData lodger, int change)
    {
        int feeling = Math.Clamp(lodger.fam + change, 0, Server.Tables._cfgConstant.maxFamiliar);
        if (feeling == lodger.fam) return;
        if (feeling > lodger.fam) Get<FrontDesk>().Stay(lodger.lid);
        lodger.fam = feeling;
        Send("LODGER_FAMILIAR", new LODGER_FAMILIAR_Data { lodgerId = lodger.lid, familiar = feeling });
    }

    void SendCount(string name, LodgerData lodger, int count) => Send(name, new LodgerCountData { lodgerId = lodger.lid, count = count });

    [Login(LoginStage.Lodgers)]
    void SendAll() => Send("LODGER_ALL", new SEND_ALL_LODGERS_Data { lodgers = All });
}
