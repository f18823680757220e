namespace Lamplight.Rules;

/// <summary>Where somebody goes to act. Without a square any one of the area will do.</summary>
public sealed record ActionTarget(EnumArea Area, (int row, int column)? Square, string Animation)
{
    public ApartmentDataFacilityData? Facility { get; init; }
    public ActionPoint? Point { get; init; }

    /// <summary>How he stands there when he has come to a square: moved by x and y, nearer by depth, and turned by flip; 0 is as he came.</summary>
    public (float x, float y, float depth, int flip) Stand(int row, int column)
    {
        if (Point is { data: var point }) return (point._offsetX, point._offsetY, 0, point._dir);
        if (Facility == null || ConfigManager.Instance.GetCfgAreaFacility(Facility.id) is not { } kind) return default;
        var (x, y) = kind.playoffset is [[var px, var py], ..]
            ? ((float)px / 100 * Facility.flip - 0.5f * (column - Facility.posY), (float)py / 100 - 0.5f * (row - Facility.posX)) : (0, 0);
        // He lies on the bed, which stands on the lower edge of its square.
        float depth = Facility.config is CfgPropRoomFURN { action: 1 } ? (Facility.posX - row) * 0.5f - 0.35f : 0;
        return (x, y, depth, kind.playFlip is [var flip, ..] ? Facility.flip * flip : 0);
    }
}

partial class CfgActionBase
{
    /// <summary>Chooses among the places that are free; null when there is none.</summary>
    public ActionTarget? FindTarget(Surroundings now)
    {
        var tables = ConfigManager.Instance;
        if (tag != "")
            return At(now.Draw(now.FreeFacilities(tables.GetCfgLodgerTag(tag)?.effect ?? []))) is { } place ? place with { Animation = Suiting(place.Facility!, now) } : null;
        if (targetPos is [var kind, var action, ..])
            return kind == 2 ? At(now.Draw(now.FreeFacilities(action))) : kind == 1 ? At(now.Draw(now.OwnFurniture(action))) : null;
        if (group != "") return At(now.FindPoint(group));
        if (scenePos.Length > 0)
        {
            var area = now.Enter(tables.GetCfgAreaEnum(scenePos[0]));
            if (area == EnumArea.NONE) return null;
            return scenePos.Length > 1 ? At(now.FindPoint(int.Parse(scenePos[1]), area)) : new(area, null, animation);
        }
        return tables.GetCfgActArea(scene) is { } squares && now.Enter(tables.GetCfgAreaEnum(squares.area)) is not EnumArea.NONE and var where
            ? new(where, squares.Pick(now.Random), animation) : null;

        ActionTarget? At(object? thing) => thing switch
        {
            ApartmentDataFacilityData f => new(now.Enter(f.area), (f.posX, f.posY), animation) { Facility = f },
            ActionPoint p => new(p.data.area, (p.row, p.column), animation) { Point = p },
            _ => null,
        };
    }

    string Suiting(ApartmentDataFacilityData facility, Surroundings now) =>
        tagAnim == "" ? animation
        : facility.config!.anim != "" ? facility.config.anim
        : now.Draw(ConfigManager.Instance.GetAvaliableActionAnimByFacTag(tagAnim, (int)facility.config.type))?.ID ?? animation;
}

partial class CfgAction
{
    /// <summary>Whether somebody may begin it now. One who is given food eats at any hour.</summary>
    public bool Check(Surroundings now, bool forceEat = false) =>
        (forceEat || IsWanted(now)) && HasPlace(now) && (!IsEating || now.HasFood) && now.IsAllowed(id)
        && (chance <= 0 || now.IsUnlocked("M0025") && now.Random.Happens(chance));

    bool IsWanted(Surroundings now) =>
        (time is not [var from, var to] || now.Minute >= from && now.Minute < to)
        && (health is not [var least, var most] || now.Health >= least && now.Health <= most)
        && (dayLimit <= 0 || now.DoneToday(id) < dayLimit)
        && (status == "" || now.States.Contains(status))
        && (season <= 0 || season == now.Month)
        && (weather == "" || weather == now.Weather)
        && unlockID.All(now.IsUnlocked);

    bool HasPlace(Surroundings now)
    {
        var tables = ConfigManager.Instance;
        return (scene == "" || tables.GetCfgActArea(scene) is { } squares
                && (tables.GetCfgAreaEnum(squares.area) == EnumArea.Living ? now.Room != EnumArea.NONE : now.IsUnlocked(squares.area)))
            && (group == "" || now.HasPoint(group, isMulti ? 2 : 1))
            && (tag == "" || now.FreeFacilities(tables.GetCfgLodgerTag(tag)?.effect ?? []).Any())
            && (scenePos.Length == 0 || now.IsUnlocked(scenePos[0]))
            && (targetPos.Length == 0 || targetPos is [1, var own, ..] && now.OwnFurniture(own).Any() || targetPos is [2, var built, ..] && now.FreeFacilities(built).Any());
    }
}
