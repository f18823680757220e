using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The small station from which a tram goes to everybody, and the nest in which an egg grows.</summary>
public sealed class AreaVisit() : AreaScene(EnumArea.Visit)
{
    const string GateSound = "meishu/yinxiao/chuanmen/ShiKongMen";
    const float Swims = 1.4f;
    const int Ready = 3;
    const long Grows = 8 * 60 * 60_000;

    static GameData Own => GameManager.selfGame;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnVisitStartEffect, ShowDoorEffect);
        this.Listen(EnumEvent.OnTutorialVisitEggClick, OnEggGiftClick);
        this["nest"]!.State = "0";
        ShowEggGift();
        GameManager.network.VisitEggInfoSet(ShowEggGift);
        EverySecond(ShowEggGift);
    }

    static long Left => Own._visitEggMs - Own._serverTimestamp;

    void ShowEggGift()
    {
        if (Own._visitEgg == "") return;
        this["nest"]!.State = $"{(Left <= 0 ? Ready : Left < Grows / 3 ? 2 : Left < Grows * 2 / 3 ? 1 : 0)}";
    }

    public void OnEggGiftClick()
    {
        if (Own._visitEgg == "") return;
        if (Left > 0) Tooltip.Follow(this["nest"]!, $"蛋还在长，{Numbers.Span((int)(Left / 1000))}后来拿吧");
        else GameManager.network.VisitEggGetSet(ShowEggGift);
    }

    /// <summary>The tram stands behind the door.</summary>
    void ShowDoorEffect()
    {
        var door = (this["door"]!.Look as Figure)?.Player;
        door?.Play(0, "dianji", false);
        door?.Queue(0, "kai");
        Call(() =>
        {
            AudioManager.PlayCustomAudioEffect(GateSound);
            if (!Motion.Less) Swim();
        }, 0.8f);
    }

    /// <summary>Light whirls out of the door, and all that stands near it trembles.</summary>
    void Swim()
    {
        Add(new Swirl("visit/swirl") { Depth = -30 }.At(this["door"]!.Position.X, 2.2f));
        var warp = new TimeWrapPostEffect { effectTime = Swims };
        Add(warp);
        warp.StartEffect();
        App.Current.World.Camera.Effect = warp;
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        App.Current.World.Camera.Effect = null;
    }
}

/// <summary>Over the sea, to somebody's house.</summary>
public sealed class AreaVisitLoad : AreaScene
{
    const float Way = 10.24f, Gone = 18, Ride = 1.5f, Leave = 0.5f, Wide = 2160 / World.Unit, Ahead = 1.6f;

    readonly Node near = new() { Depth = -9, Name = "near" };
    readonly Lamp lights = new Lamp("lights/tram").At(0, 1.55f);

    public AreaVisitLoad() : base(EnumArea.VisitLoad)
    {
        // What is close to the eye passes more quickly.
        for (int i = -1; i < 3; i++) near.Add(new Sprite("areas/visitload-near").At(i * Wide, -9.1f));
        Add(near);
        this["train"]!.Add(lights);
        for (int i = 0; i < 5; i++)
        {
            var gull = new Figure("gull") { Shadow = 0, Scale = new(0.55f + i * 0.1f), Depth = 60 }.At(3 + i * 4.1f, 5.6f - i % 3 * 1.5f);
            gull.Player?.Play(0, i % 2 == 0 ? "fei" : "huaxiang");
            gull.MoveBy(-4 - i, 0.6f, 4);
            Add(gull);
        }
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        AudioManager.PlayCustomAudioEffect("meishu/yinxiao/chuanmen/HaiLang");
        AudioManager.PlayCustomAudioEffect("meishu/yinxiao/chuanmen/HuoChe");
        var train = this["train"]!;
        (train.Look as Figure)?.Show("visit-tram", GameManager.selfGame._visitAgent);
        (train.Look as Figure)?.Player?.Play(0, "xingshi");
        lights.Shine(DayLight.Lamps(GameManager.game._time, Area));
        new Sequence(train).Then(train.MoveToX(Way, Ride, Ease.Linear)).Then(train.MoveToX(Gone, Leave, Ease.Linear));
    }

    protected override void LateTick()
    {
        var camera = App.Current.World.Camera;
        camera.Position = new(Math.Clamp(this["train"]!.Position.X, 0, Way), 0);
        near.Position = new Vector2(camera.Position.X * (1 - Ahead), 0);
    }
}
