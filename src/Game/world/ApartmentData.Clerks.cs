using Lamplight.Rules;

namespace Lamplight.Game;

// The clerks of the house, by their own ids, and the posts that they hold.
partial class ApartmentData
{
    public readonly OrderedDictionary<string, AgentClerkData> _clerks = [];
    /// <summary>Who holds each post, "" for nobody.</summary>
    public OrderedDictionary<WorkType, string> _works = [];

    /// <summary>Where something has been dropped in the hall. Only a house with a cleaner knows it: nobody else shall have work with it.</summary>
    public readonly List<Square> Garbage = [];

    public AgentClerkData? ClerkGet(string gid) => _clerks.GetValueOrDefault(gid);
    /// <summary>The first of his kind.</summary>
    public AgentClerkData? ClerkOfKind(string template) => _clerks.Values.FirstOrDefault(c => c.template == template);
    public string? GetCurrentWorker(WorkType work) => game._work.HolderOf(work)?.gID;

    public AgentClerkData ClerkAdd(string template, string gid, bool final, AgentData.State state)
    {
        ClerkRemove(gid);
        var clerk = _clerks[gid] = new AgentClerkData(game, template, gid);
        clerk.SetState(state, final);
        clerk.SetWork(_works.FirstOrDefault(post => post.Value == gid).Key);
        return clerk;
    }

    public void ClerkRemove(string gid)
    {
        if (_clerks.Remove(gid, out var clerk)) clerk.Destory();
    }
}
