using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What stands where in one area ("Json/scenes"). Lengths in units of the world; x, y of a thing is the middle of its lower edge.</summary>
public sealed class SceneFile
{
    /// <summary>Ends of the place, and the line where wall and floor meet.</summary>
    public float left, right, floor;
    /// <summary>Without a roof it has the weather and the season, and darker nights.</summary>
    public bool roof = true;
    /// <summary>Under a roof: what stands west of the first or east of the second lies in the open.</summary>
    public float[]? walls;
    /// <summary>Where the way out leads.</summary>
    public string back = nameof(EnumArea.WorldMap);
    /// <summary>Its own piece of music.</summary>
    public string music = "";
    /// <summary>Its picture in lists of places.</summary>
    public string sign = "signs/building";
    /// <summary>Where its walls lie in the folder of a style.</summary>
    public string style = "tiantai";
    /// <summary>Begins when the player has opened it.</summary>
    public string lesson = "";
    /// <summary>What he learns while he stands here: the first that is due.</summary>
    public List<SceneLesson> lessons = [];
    /// <summary>The part of it that the map shows.</summary>
    public MapView? map;
    /// <summary>The place to which he is taken then, to see what has opened; without one he stays where he is.</summary>
    public string seenFrom = "";
    public float seenAt;
    public CameraWay camera = new();
    public List<SceneStop> stops = [];
    public List<SceneThing> layers = [], fixtures = [];
    public List<SceneLock> locks = [];
    public List<SceneLamp> lamps = [];
    public List<SceneSeat> seats = [];
    public List<SceneMark> marks = [], picks = [];
    public SceneCards? cards;
    public float[][] drops = [];
    /// <summary>Glass that is painted into the backdrop: the middle of its upper edge, width and height; with a depth, into what stands there.</summary>
    public float[][] panes = [];
    /// <summary>From here up there is nothing but sky: a cloud passes, and stars fall.</summary>
    public float? sky;
    /// <summary>Edges from which the rain drips: middle, height, width, how deep it falls, and the depth.</summary>
    public float[][] drips = [];
    /// <summary>Where wishes hang on the tree, for each of its levels.</summary>
    public List<float[][]> slots = [];
    public float[]? door;
}

/// <summary>Due after another lesson, and as soon as a place or a switch is open.</summary>
public sealed class SceneLesson { public string lesson = "", after = "", area = "", @switch = ""; }

/// <summary>The name may differ from that of the place: on the map the corridor stands for the rooms.</summary>
public sealed class MapView { public string name = ""; public float x, y; }

public sealed class CameraWay
{
    public float start;
    /// <summary>So far the view goes beyond the ends: what stands there comes out from under the buttons.</summary>
    public float beyond;
}

/// <summary>The view ends here while a part is closed, or a named view.</summary>
public sealed class SceneStop { public string locked = "", name = ""; public float? from, to, at; }

public sealed record SceneThing
{
    public string name = "", picture = "", figure = "", skin = "default", animation = "", part = "", text = "";
    /// <summary>What a touch leads to: a place, a panel, or the operation that decides.</summary>
    public string area = "", panel = "", call = "";
    /// <summary>The gift for whoever touches it often enough.</summary>
    public string redeem = "";
    /// <summary>Looks by name: a picture, "figure skin", or null for nothing.</summary>
    public Dictionary<string, string?>? states;
    public string state = "";
    public float x, y, scale = 1, turns;
    /// <summary>Degrees by which it swings to and fro under its upper edge.</summary>
    public float sway;
    public float? depth;
    public bool flip, window, wall;
    /// <summary>Grass or leaves belong to it, which follow the season.</summary>
    public bool grows;
    /// <summary>Snow along a wall, which grows while it falls.</summary>
    public bool heaps;
    /// <summary>Without a word figures have one, pictures none.</summary>
    public bool? shadow;
    /// <summary>A touch is meant for it, whoever stands before it. Doors and plants are so by themselves.</summary>
    public bool first;
    public float[]? tap, origin, plant, size;
    /// <summary>Middle of the <see cref="text"/> above x, y, the size of its characters in pixels, and how wide it may be.</summary>
    public float[]? write;
}

public sealed class SceneLock
{
    public string name = "", area = "", @switch = "", closed = "", digging = "", done = "", cover = "";
    /// <summary>One in which the player looks on while it is dug away.</summary>
    public string lesson = "";
    public float x, y, left, right;
    public float[] tap = [];
}

public sealed class SceneLamp
{
    public string light = "", of = "";
    public float x, y, scale = 1;
    /// <summary>Its glow lies behind whoever stands before this; without it, over all.</summary>
    public float? depth;
}

public sealed class SceneSeat { public int row, column, face; public bool sits = true; public float up; public float[]? plate; }
public sealed class SceneMark { public string name = ""; public int index; public float x, y; }

/// <summary>Ten doors of a storey, each made of the same parts.</summary>
public sealed class SceneCards
{
    public Dictionary<string, Dictionary<string, string>> looks = [];
    public float[][] at = [];
    public List<SceneThing> parts = [];
}
