using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

/// <summary>Whoever closes a panel in the middle of anything finds it whole the next time, and the house, too.</summary>
public sealed class HasteTests
{
    const int Rounds = 4;

    /// <summary>They come by themselves, or only where the player is somebody else's guest.</summary>
    static readonly UIType[] others =
    [
        UIType.Start, UIType.Loading, UIType.Apartment, UIType.LivingRoom, UIType.Tutorial, UIType.OpComic, UIType.GuideManHua, UIType.StartAnim, UIType.AdFly, UIType.NetworkLogin, UIType.NetworkAAS,
        UIType.VisitGuest, UIType.VisitGuestExit, UIType.VisitGuestGift, UIType.CharacterBubble,
    ];

    [Fact]
    public void Nothing_outlives_a_panel_that_is_closed_in_a_hurry()
    {
        var faults = new List<string>();
        var player = new Player();
        try
        {
            foreach (var (type, what) in Panels())
            {
                // One of its own, so that another panel changes nothing for this one.
                var random = new Random((int)type);
                Open();
                if (UIManager.GetActiveUI(type) is not { } panel) { Leave(); continue; }
                var before = Buttons(panel);
                Leave();
                for (int round = 0; round < Rounds && AtHome(); round++)
                {
                    Begin();
                    Frames(random.Next(8));
                    if (round % 2 == 1 && Buttons(panel).Values.Where(b => b.Free).ToList() is { Count: > 0 } free)
                    {
                        player.TapAt(free[random.Next(free.Count)].At);
                        Frames(random.Next(12));
                    }
                    // Other panels take the main one away, and bring it back.
                    if (round == 2) UIApartment.Dismiss(); else player.App.Input.KeyDown(Key.Escape);
                    player.Step();
                    Frames(random.Next(4));
                    Leave();
                    if (round == 2 && AtHome()) UIApartment.Show(CanvasLayer.Normal);
                    if (AtHome() && House() is { Length: > 0 } wrong) faults.Add($"{type} left the house {wrong}");
                }
                if (!AtHome())
                {
                    player.Dispose();
                    player = new Player();
                    continue;
                }
                // Whoever is given something makes all panels pale.
                panel.Alpha = 0;
                Open();
                if (UIManager.GetActiveUI(type) is { } again && UIManager.GetActiveUINum(CanvasLayer.Top, CanvasLayer.Message) == 1)
                    foreach (var (name, now) in Buttons(again))
                        if (before.TryGetValue(name, out var then) && then.Free && (!now.Free || now.Alpha < then.Alpha)) { faults.Add($"{type}: {name} was {then} and is {now}"); break; }
                Leave();

                void Begin()
                {
                    if (PlaceOf(type) is var place && place != EnumArea.Hall) GameRenderManager.Instance.ShowArea(place);
                    UIManager.Show(type, CanvasLayer.Top, what);
                }

                void Open()
                {
                    Begin();
                    Long(0.7f);
                }
            }
        }
        finally { player.Dispose(); }
        Assert.True(faults.Count == 0, string.Join("\n", faults));

        void Frames(int count) { for (int i = 0; i < count; i++) player.Step(); }
        void Long(float seconds) { for (float t = 0; t < seconds; t += 0.1f) player.Step(0.1f); }

        // Some button may have led to a friend, into a game or out of the door.
        bool AtHome() => GameManager.Instance.IsPlaying && GameManager.SelfSave && !Enum.GetValues<CanvasLayer>().Any(layer => player.App.Canvas(layer).First<SGGame>() != null);

        // A way through the house takes along whatever is still open.
        void Leave()
        {
            for (int i = 0; i < 5 && UIManager.GetActiveUINum(CanvasLayer.Top, CanvasLayer.Message) > 0; i++)
            {
                foreach (var open in UIManager.GetAllActiveUI().Where(p => p.GetCanvas is CanvasLayer.Top or CanvasLayer.Message)) UIManager.Hide(open._type);
                Long(0.3f);
            }
            Long(0.3f);
            GameRenderManager.Instance.ShowArea(EnumArea.Hall);
        }
    }

    [Fact]
    public void A_question_goes_with_the_panel_that_has_asked_it()
    {
        using var player = new Player();
        player.Tap("设置");
        player.Tap("回到门口");
        player.See("公寓会照常过日子，等你回来。");
        UISetting.Dismiss();
        player.Wait(0.5f);
        player.SeeNot("公寓会照常过日子，等你回来。");

        GameRenderManager.Instance.ShowArea(EnumArea.WorldMap);
        player.Wait(0.5f);
        player.Tap("harbour");
        player.Tap(AdManager.Word);
        Assert.NotNull(UIAdCatBoatSpeed.Shown);
        UICatBoatSpeedUp.Dismiss();
        player.Wait(0.5f);
        Assert.Null(UIAdCatBoatSpeed.Shown);

        // It closes to make room for what it leads to.
        player.Tap("harbour");
        player.Tap("买汽笛");
        player.Wait(0.5f);
        Assert.Null(UICatBoatSpeedUp.Shown);
        Assert.NotNull(UIStoreConfirm.Shown);
        player.NoErrors();
    }

    internal static EnumArea PlaceOf(UIType type) => type switch
    {
        UIType.WishingTree => EnumArea.Roof,
        UIType.Garden or UIType.GardenHarvest or UIType.GardenShifei => EnumArea.Garden,
        _ => EnumArea.Hall,
    };

    internal static IEnumerable<(UIType, object?)> Panels()
    {
        var lodger = GameManager.selfGame.Apartment._lodgers.Values.First().template;
        var clerk = GameManager.selfGame.Apartment._clerks.Keys.First();
        var tables = ConfigManager.Instance;
        var asked = Enum.GetValues<UIType>().Distinct().Where(UIManager.Has).Except(others)
            .Where(type => NeedOf(UIManager.GetUI(type)!.GetType()) == typeof(object));
        return
        [
            .. asked.Select(type => (type, (object?)null)),
            (UIType.ActivityEffect, (new List<string> { lodger }, (Action?)null)),
            (UIType.TeamDeparture, tables._cfgExploreAreas[0].id),
            .. new[] { UIType.WishBubbles, UIType.Wardrobe, UIType.LodgerDetail, UIType.LodgerDiary, UIType.LodgerRelation, UIType.Fridge }.Select(type => (type, (object?)lodger)),
            .. new[] { UIType.ClerkDetail, UIType.ClerkRest, UIType.ClerkRoom, UIType.ClerkTrainDetail, UIType.ClerkFire }.Select(type => (type, (object?)clerk)),
            .. new[] { UIType.Fish, UIType.FishRefresh, UIType.FishAreaRewards }.Select(type => (type, (object?)tables._cfgFishAreas[0].id)),
            (UIType.CookServeSelect, tables._cfgFoods.First(f => f.foodType != CfgFood.Snack).foodId),
            (UIType.ClerkWork, WorkType.scheme),
            (UIType.DormBuild, tables._cfgDormBuild[0].bt),
        ];
    }

    /// <summary>What a panel has to be told.</summary>
    static Type NeedOf(Type panel) => panel.IsGenericType && panel.GetGenericTypeDefinition() == typeof(Panel<,>) ? panel.GetGenericArguments()[1] : NeedOf(panel.BaseType!);

    sealed record Seen(Vector2 At, float Alpha, bool Free);

    /// <summary>What can be pressed, but for what lies in lists.</summary>
    static Dictionary<string, Seen> Buttons(Element panel) => panel.All<Pressable>().Where(b => b.Above<Scroll>() == null).ToDictionary(b => Way(b, panel), b =>
    {
        var at = new Vector2(b.ScreenRect.MidX, b.ScreenRect.MidY);
        return new Seen(at, AlphaOf(b), App.Current.HitTest(at)?.Above<Pressable>() == b);
    });

    static string Way(Node part, Node panel) => part == panel ? "" : $"{Way(part.Parent!, panel)}/{part.GetType().Name}{part.Index}";
    internal static float AlphaOf(Node part) => ((part as Element)?.Alpha ?? 1) * (part.Parent == null ? 1 : AlphaOf(part.Parent));

    internal static string House()
    {
        var (camera, main) = (App.Current.World.Camera, UIApartment.Shown);
        return main == null ? "without its panel"
            : AlphaOf(main) < 1 ? $"with a pale panel: {AlphaOf(main)}"
            : Math.Abs(camera.HalfHeight - View.Height / 2 / World.Unit) > 0.01f ? $"enlarged: {camera.HalfHeight}"
            : !GameRenderManager.Instance._areaDrag || !App.Current.Canvas(CanvasLayer.Normal).Touchable ? "unable to move"
            : Buttons(main).Values.All(b => !b.Free) ? "covered" : "";
    }
}
