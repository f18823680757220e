namespace Lamplight.Rules;

/// <summary>A pond: its fish by depth, how often it may still be filled anew, and when it fills by itself.</summary>
public sealed class FishAreaData
{
    public string aid = "";
    public OrderedDictionary<string, int> h1 = [], h2 = [], h3 = [];
    public int free, refreshRemain;
    public long ems;

    public OrderedDictionary<string, int>[] Depths => [h1, h2, h3];
    public int Count => Depths.Sum(depth => depth.Values.Sum());
}

public sealed class FISH_AREA_LIST_Data { public List<FishAreaData> all = []; }
public sealed class FISH_GET_AREA_LIST_Data { public List<string> aids = []; }
public sealed class FISH_AREA_Data { public string aid = ""; }
/// <summary><see cref="hier"/>: the depth from 1 where the fish was caught; 0 when it got away with the bait.</summary>
public sealed class FISH_RESULT_Data { public string aid = "", bait = "", fish = ""; public int hier; }
