using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// Nothing in the game gives lodgers such plans now. Code patches may, so they go on working.

/// <summary>What a lodger has on for some time, besides what he does at the moment.</summary>
public sealed class AgentLodgerScheduleData
{
    public enum Kind { Story = 3, Quest, MultiStory, Questing, Buying, Eating }

    /// <param name="Seconds">Below 0 it has no end.</param>
    public sealed record StateData(Kind Type, int Seconds) { internal int Left = Seconds; }

    public readonly List<StateData> _state = [];

    public bool Have(params ReadOnlySpan<Kind> kinds)
    {
        foreach (var entry in _state)
            if (kinds.Contains(entry.Type)) return true;
        return false;
    }

    /// <summary>One ends at a time; what is over as well waits for the next second.</summary>
    public void Continue(int seconds)
    {
        for (int i = _state.Count - 1; i >= 0; i--)
            if (_state[i].Left >= 0 && (_state[i].Left -= seconds) < 1) { _state.RemoveAt(i); return; }
    }
}

/// <summary>A spot of a place to which errands lead. One lodger at a time holds it, and may leave something there.</summary>
public sealed class ApartmentSchedulePos(int group, EnumArea area, Square at, Node? attach = null)
{
    public int Group => group;
    public EnumArea Area => area;
    public Square At => at;
    /// <summary>Who holds it, 0 while it is free, and who was there last.</summary>
    public int Using, Lodger;
    public bool IsFree => Using == 0;

    /// <summary>He has been here, and what he leaves stays in sight until he lets go of the spot.</summary>
    public void Attach(AgentLodgerData lodger)
    {
        Using = lodger.templateID;
        if (attach == null) return;
        (Lodger, attach.Active) = (lodger.templateID, true);
    }

    public void Release()
    {
        Using = 0;
        attach?.Active = false;
    }
}

partial class ApartmentData
{
    public readonly List<ApartmentSchedulePos> _scheduleMap = [];

    /// <summary>A free spot of a group, of those in rooms only one that is like his own.</summary>
    public ApartmentSchedulePos? GetScheduleMapPosition(AgentLodgerData lodger, int group)
    {
        var own = GetLodgerRoom(lodger.templateID)?.Area ?? EnumArea.Room1;
        var free = _scheduleMap.FindAll(p => p.Group == group && p.IsFree && (!StaticData.IsRoom(p.Area) || p.Area == own));
        return free.Count > 0 ? GameManager.random.Pick(free) : null;
    }

    public void ReleaseScheduleMapPosition(int lodger) => _scheduleMap.Find(p => p.Using == lodger)?.Release();
}
