using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Flowers in the house: how many petals of the sun and of the moon each carries.</summary>
public sealed class PickPointData
{
    readonly OrderedDictionary<string, PickPoint> points = [];

    public PickPoint? GetPickData(EnumArea area, int index) => ConfigManager.Instance.GetCfgPickPoint(area, index) is { } row ? points.GetValueOrDefault(row.id) : null;

    internal void Set(IEnumerable<PickPoint> all)
    {
        points.Clear();
        foreach (var point in all) points[point.pid] = point;
        EventController.Invoke(EnumEvent.OnPickPointChange);
    }

    internal void ResetPickData(PickPoint point)
    {
        points[point.pid] = point;
        EventController.Invoke(EnumEvent.OnPickPointChange);
    }
}

partial class GameData
{
    public readonly PickPointData _pickPoint = new();
}

public sealed class PICK_INFO_Handler : NetworkHandler<PICK_INFO_Data>
{
    protected override void Handle(PICK_INFO_Data d) => GameManager.selfGame._pickPoint.Set(d.all);
}

public sealed class PICK_POINT_Handler : NetworkHandler<PickPoint>
{
    protected override void Handle(PickPoint d) => GameManager.selfGame._pickPoint.ResetPickData(d);
}

partial class NetworkManager
{
    /// <summary>Picks a petal: by day one of the sun, at night one of the moon.</summary>
    public void PickGet(string point, bool night, Action? done = null) => Request(night ? "PICK_GET_MOON" : "PICK_GET_SUN", new PICK_GET_Data { pid = point }, done);
}
