using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

// Some outings lead no further than the hall: tables are put up there, and what has stood in that place is out of the way so long.
partial class ApartmentData
{
    List<ApartmentDataFacilityData> putUp = [];

    /// <summary>Where they are while an outing runs.</summary>
    public EnumArea OutingArea => putUp is [var first, ..] ? first.area : EnumArea.Activity;
    /// <summary>Between all of them.</summary>
    public float OutingMiddle
    {
        get
        {
            double column = _lodgers.Values.Where(l => l.state == State.Activity).Select(l => l._positionTo.Column).DefaultIfEmpty().Average();
            return GameMap.GetMapPosition(ConfigManager.Instance.GetAreaMapData(OutingArea)!, (0, (int)column)).X;
        }
    }

    public bool IsPutUp(ApartmentDataFacilityData facility) => putUp.Contains(facility);
    public bool IsCovered(ApartmentDataFacilityData facility) => IsOutingOn && ConfigManager.Instance.IsCovered(Outing.actId, facility.area, facility.posX, facility.posY);

    /// <summary>All that can be seen in an area now.</summary>
    public IEnumerable<ApartmentDataFacilityData> GetStanding(EnumArea area) => GetFacilities(area).Where(f => !IsCovered(f)).Concat(putUp.Where(f => f.area == area));

    /// <summary>Changes the furniture for the outing that runs now.</summary>
    void PutUp()
    {
        var areas = putUp.ConvertAll(f => f.area).ToHashSet();
        foreach (var piece in putUp) Stamp(piece, free: true);
        foreach (var own in areas.SelectMany(GetFacilities)) Stamp(own, free: false);
        var suit = IsOutingOn ? ConfigManager.Instance._cfgFacilitySuits.GetValueOrDefault(OutingRow?.facility ?? "") ?? [] : [];
        putUp = suit.ConvertAll(p => new ApartmentDataFacilityData(p.fc, $"{p.w},{p.h}", p.area, ConfigManager.Instance.GetCfgFacilityBase(p.fc)?.buildHp ?? 0));
        foreach (var own in AllFacilities.Where(IsCovered).ToList())
        {
            Stamp(own, free: true);
            foreach (var lodger in _lodgers.Values.Where(l => l._actionFacility == own).ToList()) lodger.SetState(State.Normal);
        }
        foreach (var piece in putUp) Stamp(piece, free: false);
        foreach (var area in areas.Union(putUp.ConvertAll(f => f.area)))
        {
            MakeWay(area);
            EventController.Invoke(EnumEvent.OnAreaModuleChange, (int)area);
        }
    }
}

/// <summary>On an outing: out of doors all stand in rows on the meadow, indoors each has his place at the tables.</summary>
[For(State.Activity)]
public sealed class StateLodgerActivity : LodgerState
{
    const string Chats = "SP00040";

    protected override void EnterState()
    {
        Duration = NoEnd;
        Enter(House.OutingArea);
        if (House.OutingRow is { InDoor: true } outing)
        {
            var free = House.ActionPoints.Where(p => p.data.group == outing.actionGroup && !p.IsUsing).ToList();
            if (free.Count > 0) GoTo(GameManager.random.Pick(free));
            else Stroll(House.OutingArea);
        }
        else
        {
            GoNear(EnumArea.Activity, (lodger.templateID / 10, lodger.templateID % 10 * 3));
            KeepApart();
        }
        string effect = House.OutingRow is { anim.Count: > 0 } row ? GameManager.random.Pick(row.anim) : Chats;
        lodger.lodgerActionAnim = ConfigManager.Instance.GetCfgSkelResourceByID(lodger.template, effect)?.Anim ?? "";
    }
}
