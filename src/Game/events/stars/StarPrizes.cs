using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The balls that came out fly to their places and open, one after the other.</summary>
sealed class StarPrizes : Element
{
    const int Across = 3;
    const float Wide = 300, High = 256, Step = 0.25f;
    /// <summary>Seconds in which the first ball drops out of the machine, and from how high.</summary>
    const float Falls = 0.5f, Drop = 200;

    /// <summary>The colour of a ball tells what kind of thing is inside.</summary>
    static readonly Dictionary<string, string> looks = new() { ["CDB04A"] = "03", ["CDB04C"] = "07" };

    readonly Element balls = new Element().Fill();
    readonly Button done;
    List<DrawData> hidden = [];

    public StarPrizes()
    {
        TakesTouch = true;
        Active = false;
        Add(new Picture("events/ground-stars") { Fit = Fit.Cover }.Fill());
        Add(balls);
        Add((done = new Button("收下", () => Active = false, Kind.Main)).Pin(Place.Bottom, 0, -120).Sized(420, 112));
    }

    public void Show(List<DrawData> prizes)
    {
        balls.Refill();
        (Active, done.Active, hidden) = (true, false, prizes);
        Motion.FadeIn(this, 0.3f);
        AudioManager.PlayCustomAudioEffect("meishu/yinxiao/tongyong/XieXia");
        var from = new Vector2(Engine.View.Width / 2, 1356);
        float opens = Falls + Step * prizes.Count + 0.2f;
        for (int i = 0; i < prizes.Count; i++)
        {
            var prize = prizes[i];
            var to = prizes.Count == 1 ? new Vector2(Engine.View.Width / 2, 800) : new(Engine.View.Width / 2 + (i == 9 ? 0 : i % Across - 1) * (Wide + 24), 460 + i / Across * (High + 24));
            var ball = new Picture("prizes/ball-" + looks.GetValueOrDefault(GroupOf(prize), "01")).Sized(180, 180).Around(Place.Centre).At(from.X, from.Y);
            balls.Add(ball);
            if (i > 0) ball.Active = false;
            else
            {
                ball.Position.Y -= Drop;
                ball.MoveToY(from.Y, Falls, Ease.OutBounce);
            }
            Call(() => { ball.Active = true; ball.MoveTo(to.X, to.Y, Step, Ease.OutQuad); }, Falls + Step * i);
            Call(() => Open(ball, prize, to), opens + Step / 2 * i);
        }
        Call(() => (done.Active, hidden) = (true, []), opens + Step / 2 * prizes.Count);
    }

    /// <summary>Whoever leaves before all are open, or at the end of the festival, still sees what he has got.</summary>
    protected override void OnDeactivated()
    {
        App.Current.Clock.Cancel(this);
        if (hidden.Count > 0 && !App.Current.HasQuit && GameManager.Instance.IsPlaying) UIManager.ShowReward(hidden.Select(p => p.prop).OfType<PropData>());
        hidden = [];
    }

    static string GroupOf(DrawData prize) =>
        ConfigManager.Instance.GetCfgDrawItemList(StarMachine.Pool).Find(d => prize.prop != null && d.itemMap.ContainsKey(prize.prop.itemType))?.group ?? "";

    void Open(Element ball, DrawData prize, Vector2 at)
    {
        ball.Active = false;
        if (prize.prop == null) return;
        var thing = new PrizeCard().Show(prize).Sized(Wide, High).Around(Place.Centre).At(at.X, at.Y);
        balls.Add(thing);
        Motion.PopIn(thing);
        AudioManager.PlayCustomAudioEffect("meishu/yinxiao/tongyong/ZhenGuiDaoJu");
    }
}
