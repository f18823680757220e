namespace Lamplight.Rules;

/// <summary>A lodger who may take part in something.</summary>
public sealed class Companion(CfgLodger row)
{
    public readonly CfgLodger Row = row;
    public bool IsFree, IsHome;
    /// <summary>Index, level and furniture of his room; -1 without one. A floor has five rooms.</summary>
    public int Room = -1, RoomLevel;
    public IReadOnlyCollection<string> Furniture = [];
    /// <summary>What he feels for another one, by id.</summary>
    public Func<string, int> Feeling = _ => 0;

    public bool IsNeighbour(Companion other) => Room >= 0 && other.Room >= 0 && Room / 5 == other.Room / 5 && Math.Abs(Room - other.Room) == 1;
}

partial class CfgActionMulti
{
    /// <summary>Draws who begins it and who joins in; null when nobody would.</summary>
    /// <param name="others">Ids of lodgers who begin something else.</param>
    public (Companion first, Companion[] partners)? Gather(IReadOnlyCollection<Companion> lodgers, IReadOnlyCollection<string> others, Random random)
    {
        Companion[] Partners(Companion first) => [.. lodgers.Where(l => l != first && l.IsFree && IsFriend(first, l))];

        var hosts = lodgers.Where(l => !others.Contains(l.Row.id) && CanBegin(l, lodgers) && Partners(l).Length >= extro_num).ToList();
        if (hosts.Count == 0) return null;
        var host = random.Pick(hosts);
        var partners = Partners(host);
        random.Shuffle(partners);
        return (host, partners[..extro_num]);
    }

    bool CanBegin(Companion lodger, IEnumerable<Companion> all) =>
        lodger.IsFree
        && (lodger1 == "" || lodger.Row.id == lodger1)
        && (!IsChuanmen || lodger.IsHome)
        && (roomLv < 1 || lodger.RoomLevel == roomLv)
        && (furniture == "" || lodger.Furniture.Contains(furniture))
        && (neighbour < 1 || all.Any(l => l.IsFree && l.IsNeighbour(lodger)))
        && (lodger1_tag.Count == 0 || lodger1_tag.Exists(lodger.Row.tag.Contains));

    bool IsFriend(Companion one, Companion other) =>
        relation.Count == 0 || ConfigManager.Instance.GetLodgerRelation(one.Row, other.Row, one.Feeling(other.Row.id)) is { } kind && relation.Contains(kind.Id);
}
