using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A glass full of balls. A slip shakes them, then one falls out, or ten.</summary>
sealed class StarMachine : Element
{
    internal const string Pool = CfgDrawPool.Stars;
    const string Suit = "ST2013";
    const int Balls = 12;
    const float Glass = 300, Ball = 52, Shakes = 3;

    readonly Arena arena = new(length: 100) { Gravity = new(0, 1800) };
    readonly List<PhysicalBody> balls = [];
    readonly Button one, ten;
    readonly StarPrizes prizes = new();
    bool running;

    static CfgDrawPool Row => ConfigManager.Instance.GetCfgDrawPool(Pool)!;

    public StarMachine()
    {
        var machine = new Element { new Picture("prizes/star-back").Fill() }.Box(160, 396, 760, 1100);
        machine.Add(arena);
        machine.Add(Wall().At(380, 370));
        for (int i = 0; i < Balls; i++)
        {
            var ball = new Picture($"prizes/ball-{i + 1:00}").Sized(2 * Ball, 2 * Ball).Around(Place.Centre).At(380 + (i % 4 - 1.5f) * 2.1f * Ball, 520 - i / 4 * 2.1f * Ball);
            machine.Add(ball);
            var body = arena.Add(ball, BodyKind.Moving, Form.Circle(Ball));
            body.Bounce = 0.5f;
            balls.Add(body);
        }
        machine.Add(new Picture("prizes/star-glass").Fill());
        machine.Add(new Picture("prizes/star-body").Fill());
        Add(machine);
        Add(new Round("signs/chest", static () => UIStarMachineInfo.Show()) { Word = "奖品" }.At(942, 330));
        Add(new Row(24, equal: true)
        {
            new Button("看看整套家具", static () => UIRoomPreview.Show(Suit)).Sized(0, 112),
            (one = new Button("", () => StartLottery(ten: false)) { Costs = true }).Sized(0, 112),
            (ten = new Button("", () => StartLottery(ten: true), Kind.Main) { Costs = true }).Sized(0, 112),
        }.Box(46, 1730, Engine.View.Width - 92, 112));
        Add(new Paper { new Paragraph(Row.desc) { Align = Place.Centre }.Fill(40, 20, 40, 20) }.Box(78, 1470, 924, 130));
        Add(prizes.Fill());
    }

    /// <summary>A ring of short walls round the balls, and the floor below them.</summary>
    Element Wall()
    {
        const int Parts = 24;
        var ring = new Element();
        arena.Add(ring, BodyKind.Standing, [.. Enumerable.Range(0, Parts)
            .Select(i => Form.Polygon(At(i, Glass), At(i + 1, Glass), At(i + 1, Glass + 90), At(i, Glass + 90))), Form.Box(700, 100, new(0, 292))]);
        return ring;

        static Vector2 At(int part, float far) => new Vector2(MathF.Cos(part * MathF.Tau / Parts), MathF.Sin(part * MathF.Tau / Parts)) * far;
    }

    protected override void OnActivated()
    {
        running = prizes.Active = false;
        ten.Text = $"摇十颗 ×{Row.tenCostMap.Values.First()}";
        ten.Icon = Ink.Icon(UIQixi.Currency);
        EverySecond(ShowPrice, first: 0);
    }

    /// <summary>The first ball of a day costs nothing.</summary>
    static bool IsFree => GameManager.selfGame._shop.GetDrawPool(Pool)?.freeNum > 0;

    void ShowPrice() => (one.Text, one.Icon, one.Badge) = IsFree ? ("摇一颗", "", "免费") : ($"摇一颗 ×{Row.costMap.Values.First()}", Ink.Icon(UIQixi.Currency), null);

    /// <summary>Whoever turns away before a ball has fallen keeps his slip.</summary>
    protected override void OnDeactivated() => App.Current.Clock.Cancel(this);

    void StartLottery(bool ten)
    {
        if (running) return;
        if ((ten || !IsFree) && !GameManager.selfGame.MoneyCheck(ten ? Row.tenCostMap : Row.costMap)) { UIManager.ShowHint("七夕星签不足"); return; }
        running = true;
        for (float at = 0; at < Shakes; at += 0.5f) Call(Shake, at);
        Call(() => GameManager.network.Request(ten ? "DRAW_TEN" : "DRAW_ONE", new DRAW_Data { pool = Pool }, ended: () => running = false), Shakes);
    }

    void Shake()
    {
        foreach (var ball in balls) ball.Velocity += new Vector2(GameManager.random.Next(-900, 900), -GameManager.random.Next(500, 1300));
    }

    public void RewardCatch(List<DrawData> all) => prizes.Show(all);
}
