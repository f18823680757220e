using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameData
{
    /// <summary>Wishes of lodgers that the player has not answered.</summary>
    public List<MissionOccuredData> _missionData = [];
}

public sealed class MISSION_OCCURRED_ALL_Handler : HouseHandler<MISSION_OCCURRED_ALL_Data>
{
    protected override void Handle(MISSION_OCCURRED_ALL_Data d)
    {
        GameManager.selfGame._missionData = d.all;
        foreach (var wish in d.all) House.LodgerGet(wish.id1, true)?.StartPurpose(wish);
    }
}

public sealed class MISSION_OCCURRED_ADD_Handler : HouseHandler<MissionOccuredData>
{
    protected override void Handle(MissionOccuredData d)
    {
        var known = GameManager.selfGame._missionData;
        if (known.Exists(w => w.key == d.key) || House.LodgerGet(d.id1, true) is not { } lodger) return;
        known.Add(d);
        lodger.StartPurpose(d);
    }
}

public sealed class MISSION_OCCURRED_DEL_Handler : HouseHandler<MISSION_OCCURRED_DEL_Data>
{
    protected override void Handle(MISSION_OCCURRED_DEL_Data d)
    {
        var left = GameManager.selfGame._missionData;
        left.RemoveAll(w => w.key == d.key);
        foreach (var lodger in House.GetAllLiveInLodgers().Where(l => l.purposeData?.key == d.key).ToList())
        {
            lodger.EndPurpose();
            if (left.Find(w => w.id1 == lodger.template) is { } next) lodger.StartPurpose(next);
        }
    }
}
