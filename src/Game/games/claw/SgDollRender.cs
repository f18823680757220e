using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The machine: its dolls, and the claw above them.</summary>
public sealed partial class SgDollRender : Element
{
    /// <summary>So far the fingers stand apart when they are open, in degrees from where they hang down.</summary>
    const float Apart = 37, OpenTime = 0.25f, CloseTime = 1;
    const float Speed = 4, Unit = 100, Floor = 1490, Wall = 6, Follows = 3600, Glides = 2;
    static readonly Vector2 pin = new(44, 42);
    /// <summary>The carriage goes from the left to the right one, and from the upper to the lower one.</summary>
    static readonly Vector2 _borderH = new(105, 975), _borderV = new(345, 1226);
    /// <summary>The middle of the funnel's opening.</summary>
    public static readonly Vector2 Mouth = new(945, 625);
    /// <summary>Half its breadth; how far above it a doll may hang in the tips of a claw that is all the way up; and where below it is won.</summary>
    const float MouthHalf = 100, Hangs = 35, Swallows = 60;

    readonly PhysicalBody _control, _zhuaL, _zhuaR;
    readonly List<SgDollItem> _balls = [], _others = [];
    readonly bool loose;
    Vector2 asked;
    /// <summary>Degrees from open, and so many more a second.</summary>
    float closed, turning;
    bool _zhuaClick, _catched;

    public Arena Arena { get; } = new(Unit) { ByHand = true, Gravity = new(0, 1800) };
    /// <summary>Led by the knob; otherwise by touches at the sides of the screen.</summary>
    public bool _rocker = true;
    public int _level;
    /// <summary>How far the claw closes, in degrees.</summary>
    public float _zhuaValue = 25;
    /// <summary>Lodgers that have been won, and those of this level who still lie here.</summary>
    public int Score { get; private set; }
    public int _counter { get; private set; }
    public event Action<SgDollItem>? Won;

    public IEnumerable<SgDollItem> Dolls => _balls.Concat(_others).Where(d => d.Active);
    /// <summary>The middle of the claw's carriage.</summary>
    public Vector2 Claw => _carriage.Position;

    /// <summary>A place inside, in its own units from the middle, y up.</summary>
    public static Vector2 At(float x, float y) => new(540 + x * Unit, 960 - y * Unit);

    // ---- dolls ------------------------------------------------------------------------------------

    /// <summary>One lodger and one clerk, and with each level one more of both.</summary>
    public void Reload()
    {
        foreach (var doll in _balls.Concat(_others))
        {
            doll.Recycle();
            // One that was over the funnel comes down from there no more.
            _dolls.Add(doll);
        }
        var ids = ConfigManager.Instance._cfgLodgers.Select(l => l.id).ToList();
        _counter = 0;
        for (int i = 0; i <= _level && ids.Count > 0; i++)
        {
            int drawn = GameManager.random.Next(ids.Count);
            GetBall(ids[drawn]).Spwan(ids[drawn]);
            ids.RemoveAt(drawn);
            _counter++;
        }
        for (int i = 0; i <= _level; i++) GetOther().Spwan($"{GameManager.random.Next(15) + 1:00}");
    }

    SgDollItem GetBall(string lodger) => _balls.Find(b => b.Name == lodger) ?? Make(_balls, AgentType.Lodger, lodger);
    SgDollItem GetOther() => _others.Find(o => !o.Active) ?? Make(_others, AgentType.Clerk, "");

    SgDollItem Make(List<SgDollItem> all, AgentType type, string name)
    {
        var doll = new SgDollItem(type, Arena) { Name = name };
        all.Add(doll);
        _dolls.Add(doll);
        return doll;
    }

    void Collect(SgDollItem doll)
    {
        doll.Recycle();
        ShowPrize(doll);
        if (doll._type == AgentType.Lodger) { Score++; _counter--; }
        Won?.Invoke(doll);
        if (_counter > 0) return;
        _level++;
        Reload();
    }
}
