using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Who lives round about, and a few further away whom the player has to meet first. Nobody plays them, their houses stay as they are, and they like everybody.</summary>
sealed class Neighbours
{
    const long Hour = 60 * 60 * 1000;

    readonly List<VISIT_DATA_Data<RoomData>> houses;
    readonly int near;
    long seen;

    public NeighbourTalk Talk { get; }

    public Neighbours(string content, ConfigManager tables)
    {
        Talk = NeighbourTalk.Read(content, tables);
        houses = Read("neighbours");
        near = houses.Count;
        houses.AddRange(Read("strangers"));
        foreach (var house in houses)
        {
            var later = tables._cfgApartmentLevel.Where(l => l.lv > house.info.hl).SelectMany(l => l.unlock).ToHashSet();
            house.switches = tables._cfgSwitches.Where(s => s.switchType is Opens.Feature or Opens.Place && !later.Contains(s.unlockId))
                .GroupBy(s => s.switchType, s => s.unlockId).ToDictionary(g => g.Key, g => g.ToList());
            // Their clerks have been everywhere.
            house.switches[Opens.Land] = [.. tables._cfgExploreAreas.Where(a => a.aptLevel <= house.info.hl).Select(a => a.id)];
        }

        List<VISIT_DATA_Data<RoomData>> Read(string file) => Json.Read<List<VISIT_DATA_Data<RoomData>>>(File.ReadAllText(Path.Combine(content, "server", file + ".json")));
    }

    /// <summary>Those whom everybody knows from the beginning.</summary>
    public IEnumerable<string> All => houses.Take(near).Select(h => h.info.fid);
    public IEnumerable<string> Strangers => houses.Skip(near).Select(h => h.info.fid);
    public bool Has(string fid) => houses.Exists(h => h.info.fid == fid);

    /// <summary>Each has his own hours to be out.</summary>
    static bool IsIn(int neighbour, long now) => (now / Hour + 3 * neighbour) % 8 < 5;

    /// <summary>The next moment at which somebody is at home.</summary>
    public long HomeFrom(string fid, long now)
    {
        int at = houses.FindIndex(h => h.info.fid == fid);
        while (!IsIn(at, now)) now = (now / Hour + 1) * Hour;
        return now;
    }

    public IEnumerable<InfoFriend> Everybody(long now) => All.ToList().Select(fid => Find(fid, now)!.info);
    /// <summary>Who can sit down at a table: there are more of them than places, so that nobody has to who is out.</summary>
    public IEnumerable<InfoFriend> Players(long now) => houses.ConvertAll(h => Find(h.info.fid, now)!.info);

    public VISIT_DATA_Data<RoomData>? Find(string fid, long now)
    {
        int at = houses.FindIndex(h => h.info.fid == fid);
        if (at < 0) return null;
        houses[at].info.ol = IsIn(at, now) ? 1 : 0;
        // Their plants are always as far as they are written down.
        foreach (var plot in houses.SelectMany(h => h.plant.all).SelectMany(l => l.land)) plot.rms += now - seen;
        seen = now;
        return houses[at];
    }
}
