using Lamplight.Rules;

namespace Lamplight.Game;

// What lodgers do with their time.
partial class ApartmentData
{
    List<ActionPoint>? points;

    /// <summary>All places of the table where somebody can act, each with its square. Lodgers mark the ones that they use.</summary>
    public IReadOnlyList<ActionPoint> ActionPoints => points ??= FindPoints();

    static List<ActionPoint> FindPoints()
    {
        var found = new List<ActionPoint>();
        foreach (var area in ConfigManager.Instance._areaActionPoints)
        {
            if (ConfigManager.Instance.GetAreaMapData(area.Key) is not { } data) continue;
            // Without furniture, so that the points lie the same in every house.
            var map = new GameMap(data);
            foreach (var point in area)
            {
                var under = map.GetMapTileByPosition(new(point.x, point.y));
                var at = map.GetNearestTile(under) ?? under;
                found.Add(new(point, at.Row, at.Column));
            }
        }
        return found;
    }

    /// <summary>What a lodger has to go by when he decides.</summary>
    public Surroundings GetSurroundings(AgentLodgerData lodger)
    {
        var room = GetLodgerRoom(lodger.templateID);
        return new(GameManager.random)
        {
            Minute = game._time.Minute,
            Month = game._time.Month,
            Weather = game.Weather,
            IsUnlocked = game._switchData.IsTargetSwitchUnlocked,
            DoneToday = GameManager.storage.GetLodgerActTime,
            IsAllowed = game.IsLodgerActionAvaliable,
            Health = lodger.Health,
            States = lodger.StatusState,
            Room = room?.Area ?? EnumArea.NONE,
            Furniture = room == null ? [] : [.. room.furnitures.Values.Where(f => !f.IsLifted)],
            HasFood = room?.foodCount > 0,
            Facilities = AllFacilities.Where(f => !f.IsLifted && !IsCovered(f)),
            Points = [.. ActionPoints.Where(IsOpen)],
        };
    }

    /// <summary>Nobody goes behind the walls of what is not built yet.</summary>
    bool IsOpen(ActionPoint point)
    {
        var (from, end) = game._map.GetOpenColumns(point.data.area);
        return point.column >= from && point.column < end && (point.IsInRoom || point.data.area == EnumArea.Hall || IsAreaUnlocked(point.data.area));
    }

    /// <summary>Gives a lodger who has nothing special to do something to do. False when he has, or when he should eat and can't.</summary>
    /// <param name="forceEat">Only a meal will do, at whatever hour.</param>
    public bool RandLodgerAct(AgentLodgerData lodger, bool forceEat = false)
    {
        if (lodger.state != AgentData.State.Normal) return false;
        var now = GetSurroundings(lodger);
        bool settled = game.IsTutorialDone(EnumTutorial.CatBoat);
        var possible = ConfigManager.Instance._lodgerActions[lodger.template]
            .Where(a => (!forceEat || a.IsEating) && (settled || a.work != 1 && a.sleep != 1) && a.Check(now, forceEat)).ToList();
        if (possible.Count == 0 && forceEat) return false;
        lodger.SetAction(possible.Count > 0 ? GameManager.random.ByWeight(possible, a => a.weight).id : "");
        return true;
    }

    /// <summary>Everybody begins something new, after a login or at the beginning of a visit.</summary>
    public void RandAllLdgAct()
    {
        foreach (var lodger in _lodgers.Values.ToList())
        {
            if (lodger.state == AgentData.State.Normal || lodger.state == lodger.Duty) lodger.ProceedFinal();
            RandLodgerAct(lodger);
        }
        EventController.Invoke(EnumEvent.ReloadAgents);
    }

    /// <summary>Whoever comes home finds people before the front desk, unless luck keeps them all elsewhere.</summary>
    public void Enliven()
    {
        const int tries = 10, sight = 8;
        int company = Math.Min(2, _lodgers.Count / 3);
        var desk = game._agents.Find(a => a is AgentWorkData { Post: WorkType.lease });
        for (int i = 0; i < tries && (i == 0 || desk != null && _lodgers.Values.Count(Near) < company); i++) RandAllLdgAct();

        bool Near(AgentLodgerData lodger) => lodger._areaCurrent == desk._areaCurrent && Math.Abs(lodger._positionCurrent.Column - desk._positionCurrent.Column) <= sight;
    }
}
