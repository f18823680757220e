using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What the player has opened: ids by kind.</summary>
public sealed class Switches : Topic
{
    internal Dictionary<string, List<string>> Open => State<Dictionary<string, List<string>>>("switches");

    public bool IsOpen(string type, string id) => Open.TryGetValue(type, out var ids) && ids.Contains(id);

    public int Count(string type) => Open.GetValueOrDefault(type)?.Count ?? 0;
    public bool IsOpen(string id) => Open.Values.Any(ids => ids.Contains(id));

    /// <summary>Whether the player may know of what a row shows only with a switch: "kind,id", or "" for all.</summary>
    public bool IsShown(string with) => with == "" || with.Split(',') is [var type, var id] && IsOpen(type, id);

    /// <summary>A place that was open before somebody asked for it counts too.</summary>
    [Counts(Deed.Places)]
    int Places(string only) => only == "" ? Count(Opens.Place) : IsOpen(only) ? 1 : 0;

    /// <summary>Opens what is not open yet and tells the client of it.</summary>
    public void Unlock(params IEnumerable<(string Type, string Id)> wanted)
    {
        var fresh = new Dictionary<string, List<string>>();
        // A place brings its people.
        foreach (var (type, id) in wanted.SelectMany(w => Townsfolk.At(w.Id).Select(who => (Opens.Met, who)).Prepend(w)))
        {
            if (IsOpen(type, id)) continue;
            Of(Open, type).Add(id);
            Of(fresh, type).Add(id);
            if (type is Opens.Feature or Opens.Place) Get<Tasks>().Count(Deed.Places, 1, id);
        }
        if (fresh.Count > 0) Send("SWITCH_UPDATE_INFO", fresh);
    }

    /// <summary>Shuts all of a kind.</summary>
    internal void Close(string type)
    {
        if (Open.Remove(type)) Send("SWITCH_INFO", new Dictionary<string, List<string>> { [type] = [] });
    }

    [Takes(CfgReward.Opening)]
    void Take(CfgReward part)
    {
        if (Server.Tables.GetCfgSwitch(part.item) is { } row) Unlock((row.switchType, row.unlockId));
        else if (part.item.Split(',', 2) is [var type, var id]) Unlock((type, id));
    }

    static List<string> Of(Dictionary<string, List<string>> all, string type) => all.TryGetValue(type, out var ids) ? ids : all[type] = [];

    [Login(LoginStage.Switches)]
    void SendAll()
    {
        Open[Opens.Met] = [.. Of(Open, Opens.Met).Union(Townsfolk.KnownBy(IsOpen))];
        Send("SWITCH_INFO", Open);
    }

    /// <summary>The client may only report what the player has seen somebody do; all else is earned here.</summary>
    [Request("SWITCH_UNLOCK_BY_CLIENT")]
    void Report(SWITCH_UNLOCK_BY_CLIENT_Data d) => Unlock(
        from id in d.cfgIds.Distinct()
        let row = Server.Tables.GetCfgSwitch(id) ?? Server.Tables.GetCfgSwitch(Opens.SeenAction, id)
        where row?.switchType == Opens.SeenAction
        select (row.switchType, row.unlockId));

    [Request("SWITCH_GET_INFO")]
    void SendSome(SWITCH_GET_INFO_Data d) =>
        Send("SWITCH_INFO", d.switchTypes.Distinct().ToDictionary(type => type, type => Open.GetValueOrDefault(type) ?? []));
}
