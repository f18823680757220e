using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The building on the screen: shows one area at a time and moves the view along it.</summary>
public sealed class GameRenderManager : Node
{
    /// <summary>The view runs ahead of the finger by this much.</summary>
    const float Lead = 1.4f;
    /// <summary>Share of its speed that the view keeps after a second without a finger.</summary>
    const float Glide = 0.004f;

    public static GameRenderManager Instance => App.Current.Single<GameRenderManager>();

    float speed;
    (float From, float To) range;

    public AreaScene? CurrentArea { get; private set; }
    /// <summary>False while a finger does something else than moving the view.</summary>
    public bool _areaDrag = true;

    public GameRenderManager() => Name = "building";

    public AreaScene ShowArea(EnumArea area)
    {
        if (CurrentArea?.Area == area) return CurrentArea;
        CurrentArea?.Destroy();
        CurrentArea = new AreaScene(area) { new DayLight() };
        foreach (var facility in GameManager.game.Apartment.GetFacilities(area)) CurrentArea.Add(new FacilityView(area, facility.pos, facility.id));
        Add(CurrentArea);
        range = CurrentArea.CameraRange(part => !GameManager.game.Apartment.IsAreaUnlocked(Enum.Parse<EnumArea>(part)));
        if (area == EnumArea.Hall) LetPeopleIn(CurrentArea);
        CurrentArea["house-sign"]?.Write(GameManager.game._nickName, Pal.Cream.Light);
        CurrentArea["lease-board"]?.Write("招租中", Pal.Brick.Dark);
        CurrentArea["desk"]?.Write("前台", Pal.Ink);
        ResetCamera(CurrentArea.File.camera.start);
        EventController.Invoke(EnumEvent.OnAreaChange);
        return CurrentArea;
    }

    /// <summary>Lodgers and clerks spend their time in the hall.</summary>
    void LetPeopleIn(AreaScene hall)
    {
        var map = GameManager.map.GetMap(hall.Area)!;
        var reach = (range.From - 4, range.To + 4);
        foreach (var lodger in GameManager.game.Apartment.GetAllLiveInLodgers())
            hall.Add(new Stroller(new Figure("lodger", [lodger.template, .. lodger.clothes.Values]), map, reach, 1.6f, "jichu/xingzou",
                "jichu/zhanzi", "jichu/zhanzi", "jichu/liaotian", "jichu/kanshu", "jichu/kaixin", "jichu/zhaohu"));
        foreach (var clerk in GameManager.game.Apartment._clerks.Values)
            hall.Add(new Stroller(new Figure("clerk", clerk.template), map, reach, 1.2f, "zhengchang/xingzou", "zhengchang/zhanzi", "zhengchang/zuo", "gongzuo/dasao")
            {
                new TapArea { Size = new(1.4f, 1.5f), Centre = new(0, 0.75f), Tapped = () => ClerkWindow.Show(clerk) },
            });
    }

    public void ResetCamera(float x)
    {
        speed = 0;
        App.Current.World.Camera.Position = new Vector2(Math.Clamp(x, range.From, range.To), 0);
    }

    /// <summary>Moves the view and returns how far it really went.</summary>
    public float OnAreaMove(float delta)
    {
        var camera = App.Current.World.Camera;
        float before = camera.Position.X;
        camera.Position.X = Math.Clamp(before + delta, range.From, range.To);
        return camera.Position.X - before;
    }

    protected override void LateTick()
    {
        float seconds = App.Current.Clock.Delta;
        if (CurrentArea == null || seconds <= 0) return;
        var touches = App.Current.Input.Touches;
        if (_areaDrag && touches.Count == 1 && !touches[0].OverUi)
        {
            float moved = touches[0].Dragging ? OnAreaMove(-touches[0].Delta.X / World.Unit * Lead) : 0;
            // The last moves of the finger give the swing, not only the very last one.
            speed = speed * 0.6f + moved / seconds * 0.4f;
            return;
        }
        if (MathF.Abs(speed) < 0.05f) { speed = 0; return; }
        if (OnAreaMove(speed * seconds) == 0) speed = 0;
        speed *= MathF.Pow(Glide, seconds);
    }
}
