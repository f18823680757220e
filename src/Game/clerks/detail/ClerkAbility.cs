using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The power and the seven abilities of a clerk, and what a higher level would add to them.</summary>
public sealed class ClerkAbility : Element
{
    /// <summary>No clerk passes them.</summary>
    const float Most = 460, MostLife = 3000;

    static readonly (string Sign, string Name)[] abilities =
    [
        ("attack", "攻击"), ("luck", "技能"), ("hit", "命中"), ("defence", "防御"), ("speed", "敏捷"), ("crit", "暴击"), ("life", "生命"),
    ];

    readonly Number power = new Number(0, Ink.Title).At(134, 12);
    readonly Tag gain = new("", Pal.Leaf);
    readonly Line[] lines;

    public ClerkAbility()
    {
        Add(new Paper { Radius = 30 }.Fill());
        Add(new Label("战斗力", Ink.Body, true).Box(30, 24, 100, 44));
        Add(power);
        Add(gain.Pin(Place.TopRight, -28, 22));
        lines = [.. abilities.Select((a, i) => new Line("signs/fight-" + a.Sign, a.Name, CfgFighter.Abilities[i]).Box(24, 88 + i * 60, 402, 52))];
        foreach (var line in lines) Add(line);
    }

    public static string SignOf(string attr) => Array.IndexOf(CfgFighter.Abilities, attr) is >= 0 and var i ? "signs/fight-" + abilities[i].Sign : "";
    public static string NameOf(string attr) => Array.IndexOf(CfgFighter.Abilities, attr) is >= 0 and var i ? abilities[i].Name : "";

    /// <param name="level">What he would have at this level is shown beside what he has.</param>
    public void Show(AgentClerkData clerk, int level)
    {
        int more = 0;
        foreach (var line in lines)
        {
            int now = clerk.GetAbility(line.Attr), then = level > clerk._level ? Math.Max(now, clerk.ClerkConfig!.GetLevelAbility(line.Attr, level, clerk._fgr)) : now;
            line.Show(now, then - now, line.Attr == "a7" ? MostLife : Most);
            double ratio = ConfigManager.Instance._cfgConstant.ceAttrRatio.GetValueOrDefault(line.Attr);
            more += (int)(ratio * then) - (int)(ratio * now);
        }
        power.Value = clerk.Power;
        (gain.Active, gain.Text) = (more > 0, Numbers.Gain(more));
    }

    sealed class Line : Element
    {
        readonly GrowthBar bar = new GrowthBar().Box(128, 17, 110, 18);
        readonly Number value = new(0, Ink.Body);
        readonly Label gain = new Label("", Ink.Note, true) { Colour = Pal.Good }.Pin(Place.Right);

        public Line(string sign, string name, string attr)
        {
            Attr = attr;
            Add(new Picture(sign).Pin(Place.Left).Sized(42, 42));
            Add(new Label(name, Ink.Body).Box(54, 0, 70, 52));
            Add(bar);
            Add(value.Pin(Place.Right, -74));
            Add(gain);
        }

        public string Attr { get; }

        public void Show(int now, int more, float most)
        {
            bar.Set(now / most, (now + more) / most, Pal.Leaf);
            value.Value = now;
            gain.Text = more > 0 ? Numbers.Gain(more) : "";
        }
    }
}
