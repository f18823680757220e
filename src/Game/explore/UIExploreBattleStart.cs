using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Before a fight: who stands against whom, and how they compare.</summary>
public sealed class UIExploreBattleStart : Panel<UIExploreBattleStart, (string Car, string Event)>
{
    const float BarWidth = 556, Comes = 0.3f;
    const float Tall = 420, Ground = 1350, Front = 510, Apart = 205;

    /// <summary>Each side with its names.</summary>
    readonly Element _ours = new Element().Fill(), _theirs = new Element().Fill();
    readonly Element _team = new Element().Fill();
    readonly UIAgentInfo _enemy = new UIAgentInfo().Box(560, 380, 440, Tall);
    readonly Plaque _teamName = new(""), _enemyName = new(""), _teamPower = new(""), _enemyPower = new("");

    CarrierInfo? Car => GameManager.selfGame._exploreData.GetCarByID(What.Car);
    CfgExploreEvent Row => ConfigManager.Instance.GetCfgExploreEvent(What.Event)!;
    CfgEnemy Enemy => ConfigManager.Instance.GetCfgEnemy(Row.bossId)!;
    List<AgentClerkData> Team => Car!.Team;

    protected override Element View()
    {
        var page = new Page("", "explore/versus");
        _enemy.View.Flip = false;
        _enemy.View.Shadow = true;
        foreach (var part in new Element[] { _team, _teamName.At(60, 1390), _teamPower.At(60, 1490) }) _ours.Add(part);
        foreach (var part in new Element[] { _enemy, _enemyName.Pin(Place.TopRight, -60, 190), _enemyPower.Pin(Place.TopRight, -60, 290) }) _theirs.Add(part);
        page.Add(_ours);
        page.Add(_theirs);
        page.Add(new Row(24, equal: true) { new Button("比一比", OnDetailClick, icon: "signs/info").Sized(0, 112),
            new Button("迎战", OnStartClick, Kind.Main, "signs/fight-attack").Sized(0, 112) }.Box(46, 1740, 988, 112));
        return page;
    }

    /// <summary>They come from both sides.</summary>
    protected override void Begin()
    {
        foreach (var (who, home, from) in new[] { (_enemy, 560f, Engine.View.Seen.Right), (_team, 0f, Engine.View.Seen.Left - Front) })
        {
            who.KillTweens();
            who.Position.X = from;
            who.MoveToX(home, Motion.Less ? 0 : Comes, Ease.OutBack);
        }
        AudioManager.PlayCustomAudioEffect("meishu/yinxiao/tanxian/ZhanDou", delayTime: Comes);
    }

    /// <summary>The wider the window, the more room is between them.</summary>
    protected override void Tick()
    {
        float away = Math.Max(0, Engine.View.Seen.Width - Engine.View.Width) / 8;
        (_ours.Position.X, _theirs.Position.X) = (-away, away);
    }

    public override void Refresh()
    {
        if (Car is not { } car) { Gone(); return; }
        _team.Refill();
        float size = Team.Count > 1 ? Tall * 0.68f : Tall, step = Math.Min(Apart, (Front - size) / Math.Max(1, Team.Count - 1));
        foreach (var (i, clerk) in Team.Index())
        {
            var figure = new UIAgentInfo().Show(AgentType.Clerk, clerk.gID).Box(Front - size - (Team.Count - 1 - i) * step, Ground - size, size, size);
            (figure.View.Flip, figure.View.Shadow) = (true, true);
            _team.Add(figure);
        }
        _enemy.Show(AgentType.Enemy, Enemy.id);
        (_teamName.Text, _enemyName.Text) = (car.Name, Enemy.Name);
        (_teamPower.Text, _enemyPower.Text) = ($"战斗力:{Team.Sum(c => c.Power)}", $"战斗力:{Enemy.Power}");
    }

    public void OnStartClick()
    {
        var (car, point) = (What.Car, Row.pointId);
        Close();
        GameManager.network.AdvOutFight(car, point);
    }

    /// <summary>Six abilities side by side, as they will count in the fight.</summary>
    public void OnDetailClick()
    {
        var (tables, game) = (ConfigManager.Instance, GameManager.selfGame);
        var rates = tables._cfgConstant;
        double courage = tables.Courage(Car!.items, first: game._switchData.GetSwitchesByType(Opens.Beaten).Count == 0);
        float Ours(string ability) => (float)tables.StrengthOf(Team.Select(c => (c.GetAbility(ability), c.Skill)), ability, courage);
        float Theirs(string ability) => Enemy[ability];
        float Share(float one, float other) => one + other == 0 ? 0 : one / (one + other);
        float Hurt(float attack, float defence) => MathF.Floor(attack * attack / Math.Max(1, attack + defence) * (float)rates.normalCoe);
        float Percent(float one, float other, double full, double[] range) => MathF.Floor((float)Math.Clamp(Share(one, other) * full, range[0], range[1]) * 100);
        float Pace(float one, float other) => (float)Math.Clamp(one / Math.Max(1, other) * rates.attackFreqBase, rates.attackFreqRange[0], rates.attackFreqRange[1]);
        (string Name, float Ours, float Theirs, string Unit) Chance(string name, string ability, double full, double[] range) =>
            (name, Percent(Ours(ability), Theirs(ability), full, range), Percent(Theirs(ability), Ours(ability), full, range), "%");
        (string Name, float Ours, float Theirs, string Unit)[] rows =
        [
            ("HP值", MathF.Floor(Ours("a7")), Theirs("a7"), ""),
            ("基础伤害", Hurt(Ours("a1"), Theirs("a4")), Hurt(Theirs("a1"), Ours("a4")), ""),
            Chance("命中率", "a3", rates.attackRateBase, rates.attackRateRange),
            Chance("暴击率", "a6", rates.criticalRateBase, rates.criticalRateRange),
            Chance("技能触发", "a2", rates.skillRateBase, rates.skillRateRange),
            ("攻击频率", Pace(Ours("a5"), Theirs("a5")), Pace(Theirs("a5"), Ours("a5")), "x"),
        ];
        Dialog dialog = null!;
        dialog = new("比一比", new Button("知道了", () => dialog.Close(), Kind.Main));
        dialog.Add(new Row { Face(AgentType.Clerk, Team.FirstOrDefault()?.gID ?? ""), new Space(), Face(AgentType.Enemy, Enemy.id) });
        foreach (var (name, ours, theirs, unit) in rows)
            dialog.Add(new Row(16)
            {
                new Label(Value(ours, unit), Ink.Body, true) { Align = Place.Right }.Sized(120, 44),
                new Column(4) { new Note(name) { Align = Place.Centre }.Sized(BarWidth, 34), new Bar(Share(ours, theirs), Pal.Leaf).Sized(BarWidth, 20) },
                new Label(Value(theirs, unit), Ink.Body, true).Sized(120, 44),
            });
        dialog.Add(new Space(8));
        dialog.OnClose = () => dialog.Leave(dialog.Destroy);
        Add(dialog);
    }

    static Avatar Face(AgentType type, string id) => (Portrait.Of(type, id) is { } who ? new Avatar(who.Face) : new Avatar()).Sized(120, 120);

    static string Value(float value, string unit) => unit == "x" ? $"{value:0.0}" : $"{value:0}{unit}";
}
