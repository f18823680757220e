namespace Lamplight.Rules;

public abstract class CfgSmallGame : ConfigData
{
    public string id = "", res = "", icon = "";
    /// <summary>Rewards from the first place on; alone by the grade from the lowest.</summary>
    public List<OrderedDictionary<string, int>> coins = [], friendCoins = [];
    /// <summary>What it costs to bring the game into the hall, in minutes too, and what each round costs.</summary>
    public OrderedDictionary<string, int> devCostMap = [], currencyMap = [];
    public double devCostDur;

    public int DevNum => devCostMap.FirstOrDefault().Value;
}

/// <summary>A game for one. The grade of a score is 0 up to the end of the first range and 2 from the start of the third.</summary>
public sealed class CfgSgSingle : CfgSmallGame
{
    /// <summary>The one that stands at the fair from the beginning.</summary>
    public const string Cards = "GAME004";

    public int[] require1 = [], require2 = [], require3 = [];
    public string text1 = "", text2 = "", text3 = "";
    /// <summary>The best score that anybody can reach.</summary>
    public int most;
    /// <summary>How many seconds a point takes at least.</summary>
    public double takes;

    public int GradeOf(int score) => score <= require1[1] ? 0 : score < require3[0] ? 1 : 2;
}

/// <summary>A game for two (1) or four (2).</summary>
public sealed class CfgSmallGameMulti : CfgSmallGame
{
    public const string Football = "GAME301", FiveInARow = "GAME302", AeroplaneChess = "GAME601";

    public int type, limitTm;
    /// <summary>How long a round takes, where that is longer than one would think.</summary>
    public int minutes;
    /// <summary>With so many friends it can begin, and so many have room.</summary>
    public int[] range = [];

    public int Seats => range[1];

    /// <summary>Two players could agree on who wins, and have the day's coins in a second. A game of theirs that is over sooner was none.</summary>
    public const int Shortest = 20;
}

/// <summary>A field of the board game: where a piece goes from it, whose colour may enter, what it may jump over or throw out.</summary>
public sealed class CfgSgFlight : ConfigData
{
    public string id = "", next = "", selfNext = "", speedUp = "", beat = "";
    public int index, color;
    public FlightCell type;
}

/// <summary>The notes of the rhythm game, as its editor writes them.</summary>
public sealed class RGChart
{
    /// <summary>Beats are three numbers: whole ones, and the two parts of a fraction. Without an end it is a tap.</summary>
    public sealed class RGNote { public float[] beat = []; public float[]? endbeat; public int column; }

    public List<RGNote> note = [];
}

public enum FlightCell { Jump, Fly, Final, End, Normal }

partial class ConfigManager
{
    [Table("client/cfgSmallGames")] public List<CfgSgSingle> _cfgSgSingle = [];
    [Table("client/cfgSmallGameMutli")] public List<CfgSmallGameMulti> _cfgSgMulti = [];
    [Table("client/cfgSgFlight")] public List<CfgSgFlight> _cfgSgFlight = [];
    [Table("games/RGChart")] public RGChart _rgChart = new();

    public CfgSmallGame? GetCfgSmallGame(string id) => _cfgSgSingle.Find(g => g.id == id) ?? (CfgSmallGame?)_cfgSgMulti.Find(g => g.id == id);
    /// <summary>By the name under which the game itself is known.</summary>
    public CfgSmallGame? GetCfgSmallGameByRes(string res) => _cfgSgSingle.Find(g => g.res == res) ?? (CfgSmallGame?)_cfgSgMulti.Find(g => g.res == res);
}
