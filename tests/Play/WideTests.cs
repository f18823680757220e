using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

/// <summary>The game in windows of other forms; their pictures are to be looked at.</summary>
public sealed class WideTests
{
    [Theory, InlineData(1600, 900), InlineData(1024, 768), InlineData(540, 1260)]
    public void The_house_fills_windows_of_any_form(int width, int height)
    {
        using var player = new Player();
        player.Resize(width, height);
        player.Wait(1);
        Save("hall");
        player.Tap("背包");
        Save("window");
        player.Tap("close");
        player.Tap("罐头");
        player.Wait(1);
        Save("page");
        player.Press(Key.Escape);
        foreach (var area in new[] { EnumArea.Garden, EnumArea.WorldMap, EnumArea.ServeRoom })
        {
            GameRenderManager.Instance.ShowArea(area);
            player.Wait(1);
            Save($"{area}");
        }
        UIDialog.Show([new(AgentType.NPC, "NPC0006", "有菜吗？")]);
        player.Wait(1);
        Save("talk");
        // What stands beside the page is out of reach.
        Assert.All<float>([View.Seen.Left + 40, View.Seen.Right - 40], x => Assert.NotNull(player.App.HitTest(new(x, 900))));
        player.Press(Key.Escape);
        player.Press(Key.Escape);
        UIWishLetter.Show("LL00101");
        player.Wait(1);
        Save("letter");
        player.Press(Key.Escape);
        App.Current.Canvas(CanvasLayer.Top).Add(new Prize("包好了", new Picture("icons/M2"), "草环", moment: Moment.Marriage));
        player.Wait(1);
        Save("moment");
        player.Tap("收下");
        player.Game<SGHotdogManager>();
        player.Wait(5);
        Save("game");
        SmallGameTests.Leave(player);
        player.Wait(1);
        UILoading.Show(CanvasLayer.Message);
        player.Wait(1);
        Save("loading");
        player.NoErrors();

        void Save(string name) => player.Picture($"wide/{name}-{width}x{height}");
    }

    /// <summary>That of a maximised window on a monitor of 21:9.</summary>
    [Fact]
    public void The_scenery_goes_on_to_the_edges_of_the_widest_view()
    {
        const int Wide = 430, High = 168;
        using var player = new Player();
        player.Resize(Wide, High);
        UIApartment.Dismiss();
        List<string> dark = [];
        foreach (var area in Enum.GetValues<EnumArea>().Where(area => area is EnumArea.Floor or not (EnumArea.Living or EnumArea.Room1 or EnumArea.Room2 or EnumArea.Room3 or EnumArea.Visit or EnumArea.VisitLoad) && AreaScene.Read(area) != null))
        {
            if (area == EnumArea.Floor) GameRenderManager.Instance.ShowStorey(1); else GameRenderManager.Instance.ShowArea(area);
            player.Step();
            using var seen = player.App.Picture(Wide, High);
            using var pixels = SkiaSharp.SKBitmap.FromImage(seen);
            var nothing = SkiaSharp.SKColor.Parse("2B3148");
            dark.AddRange(from x in new[] { 0, Wide - 1 } where Enumerable.Range(0, High).Count(y => pixels.GetPixel(x, y) == nothing) > High / 10 select $"{area} at {x}");
        }
        Assert.Empty(dark);
    }

    /// <summary>Its floor, and no line of what lies below.</summary>
    [Fact]
    public void A_room_fills_a_window_of_an_odd_height()
    {
        using var player = new Player();
        player.Resize(1366, 697);
        GameRenderManager.Instance.ShowArea(EnumArea.ServeRoom);
        player.Wait(1);
        using var seen = player.App.Picture(1366, 697);
        using var pixels = SkiaSharp.SKBitmap.FromImage(seen);
        Assert.InRange(Enumerable.Range(0, 1366).Count(x => pixels.GetPixel(x, 696) != pixels.GetPixel(x, 695)), 0, 683);
    }

    [Theory, InlineData(1600, 900), InlineData(1024, 768)]
    public void The_house_makes_room_for_a_page(int width, int height)
    {
        using var player = new Player();
        player.Resize(width, height);
        player.Tap("住客");
        player.Wait(1);
        player.Picture($"wide/aside-{width}x{height}");
        var page = UILodgerDetail.Shown!.First<Page>()!;
        Assert.Equal(View.Seen.Right, page.ScreenRect.Right, 1f);
        // What a page asks is asked over it.
        MessageBox.Tell("补货了", "小店的货架满了，去看看吧。");
        player.Wait(1);
        Assert.Equal(page.ScreenRect.MidX, UIMessageBox.Shown!.First<Frame>()!.ScreenRect.MidX, 1f);
        player.Tap("好的");
        player.Resize(540, 960);
        player.Step();
        Assert.Equal(0, page.ScreenRect.Left);
        player.Resize(width, height);
        player.Step();
        // Beside it the player looks round as always.
        float before = player.App.World.Camera.Position.X, left = View.Seen.Left;
        player.Drag(new(left + 600, 900), new(left + 100, 900));
        Assert.True(player.App.World.Camera.Position.X > before + 3);
        Assert.NotNull(UILodgerDetail.Shown);
        player.Wait(0.6f);
        // A touch of the house leads back to it.
        player.TapAt(new(View.Seen.Left + 200, 900));
        player.Wait(1);
        Assert.Null(UILodgerDetail.Shown);
        player.NoErrors();
    }

    /// <summary>The bag lies in it.</summary>
    [Fact]
    public void Things_fly_into_the_ball_of_yarn_while_the_menu_is_rolled_up()
    {
        using var player = new Player();
        player.Resize(1600, 900);
        player.Tap("菜单");
        UIManager.ShowReward([new("F1003", 1)]);
        player.Wait(1);
        player.Press(Key.Escape);
        System.Numerics.Vector2 last = default;
        while (player.App.Canvas(CanvasLayer.Message).Children.OfType<Picture>().FirstOrDefault() is { } thing)
        {
            last = InView.MiddleOf(thing);
            player.Step();
        }
        Assert.True(System.Numerics.Vector2.Distance(last, player.Middle("菜单")) < 80, $"it flew to {last}");
    }

    static readonly Dictionary<string, Action<Player>> pulled = new()
    {
        ["a present"] = player => GiveTests.Choose(player, "L004", "送礼"),
        ["the stage of a wedding"] = player => { GameRenderManager.Instance.ShowArea(EnumArea.Wedding); UIStoreWedding.Show(); player.Wait(0.5f); player.Tap("看看舞台"); },
        ["the wishing tree"] = player => { GameRenderManager.Instance.ShowArea(EnumArea.Roof); GameRenderManager.Instance.ResetCamera(17); player.Tap("tree"); },
        ["beds"] = player => { GameRenderManager.Instance.ShowArea(EnumArea.Garden); player.Tap("ground-0"); },
        ["furnishing"] = player => player.Tap("装修"),
        ["a celebration"] = player => App.Current.Canvas(CanvasLayer.Top).Add(new Prize("包好了", new Picture("icons/M2"), "草环", moment: Moment.Marriage)),
    };

    public static TheoryData<string> Pulled => [.. pulled.Keys];

    [Theory, MemberData(nameof(Pulled))]
    public void Whoever_pulls_the_window_sees_what_he_would_have_seen_in_it(string what)
    {
        foreach (var (before, after) in new[] { ((1600, 900), (540, 1260)), ((540, 960), (1600, 900)) }) Assert.Equal(Places(after, after), Places(before, after));

        List<string> Places((int Width, int Height) before, (int Width, int Height) after)
        {
            using var player = new Player();
            player.Resize(before.Width, before.Height);
            pulled[what](player);
            player.Wait(0.6f);
            player.Resize(after.Width, after.Height);
            // He has pulled at its corner.
            player.Fingers.Move(new(View.Seen.Right, View.Seen.Bottom));
            player.Wait(1.5f);
            // What lies on a button finds its place when that is drawn.
            player.App.Picture(after.Width, after.Height).Dispose();
            var (app, camera) = (player.App, player.App.World.Camera);
            return
            [
                $"{camera.Position.X:0.0} {camera.Position.Y:0.0} {camera.HalfHeight:0.0}",
                .. app.World.All<HomeWall>().SelectMany(wall => wall.All<Sprite>()).Select(part => $"{part.Position.X:0.0} {part.Scale.X:0.00}"),
                .. app.Canvas(CanvasLayer.Top).All<Element>().Where(part => part is Sheet or Control or Picture { Turn: 0 }).Select(part => (part, at: part.ScreenRect)).Select(one => $"{one.part.GetType().Name} {one.at.Left:0} {one.at.Top:0} {one.at.Width:0}"),
            ];
        }
    }

    [Fact]
    public void A_message_lets_the_money_be_seen_while_the_window_is_pulled()
    {
        using var player = new Player();
        player.Resize(1600, 900);
        Toast.Show("收到房租 320");
        player.Wait(0.5f);
        player.Resize(540, 960);
        var message = player.App.Canvas(CanvasLayer.Network).First<Toast>()!.ScreenRect;
        Assert.All(UIApartment.Shown!.All<Purse>(), purse => Assert.False(purse.ScreenRect.IntersectsWith(message)));
    }

    [Fact]
    public void One_touch_leads_from_the_map_of_an_island_to_another()
    {
        using var player = new Player();
        player.Resize(1600, 900);
        player.Own(me => me.Get<Lamplight.Server.Switches>().Unlock((Opens.Land, "M0201")));
        GameRenderManager.Instance.ShowArea(EnumArea.Station);
        player.Wait(0.5f);
        player.Tap("maps");
        var other = UIExploreMapList.Shown!.All<Control>().First(c => c.Says == ConfigManager.Instance._cfgExploreMapsAvaliable[1].Name).ScreenRect;
        player.Tap(ConfigManager.Instance._cfgExploreMapsAvaliable[0].Name);
        player.Wait(1);
        player.TapAt(new(other.MidX - View.Width / 2, other.MidY));
        player.Wait(1);
        var second = ConfigManager.Instance.GetCfgExploreArea("M0201")!.Name;
        Assert.Contains(UIExploreMap.Shown!.All<Control>(), place => place.Says == second);
        player.NoErrors();
    }

    [Fact]
    public void Before_the_door_a_page_stands_beside_the_first_picture()
    {
        using var player = new Player(enter: false);
        player.Resize(1600, 900);
        player.Tap("settings");
        player.Tap("用户协议");
        player.Wait(1);
        using var seen = player.App.Picture(1600, 900);
        using var pixels = SkiaSharp.SKBitmap.FromImage(seen);
        // Lit windows, not the dusk behind all.
        Assert.True(pixels.GetPixel(500, 880) != pixels.GetPixel(500, 20));
        player.Picture("wide/aside-door");
    }

    [Theory, InlineData(1600, 900), InlineData(1024, 768), InlineData(540, 1260)]
    public void A_lesson_points_at_its_thing_while_the_window_is_pulled(int width, int height)
    {
        using var player = new Player();
        GameManager.selfGame.ResetTutorial("");
        GameRenderManager.Instance.ShowArea(EnumArea.Station);
        GameManager.selfGame.StartTutorial(EnumTutorial.Fish, 2);
        player.Until(() => UITutorial.Shown?.First<LessonSpot>() != null, 10, "the light");
        player.Resize(width, height);
        player.Wait(0.5f);
        player.Picture($"wide/lesson-{width}x{height}");
        var light = UITutorial.Shown!.First<LessonSpot>()!.ScreenRect;
        player.TapAt(new(light.MidX, light.MidY));
        player.Wait(1);
        Assert.NotEqual(2, GameManager.selfGame.tutorialID);
    }

    [Fact]
    public void The_first_sun_comes_behind_a_town_that_stands_still()
    {
        using var player = new Player();
        player.Resize(1280, 800);
        UITutoDayNightChange.Show();
        player.Wait(0.8f);
        player.Picture("wide/first-sun-comes");
        var before = Town();
        player.Wait(0.7f);
        player.Picture("wide/first-sun");
        Assert.Equal(before, Town());

        SkiaSharp.SKColor[] Town()
        {
            using var seen = player.App.Picture(1280, 800);
            using var pixels = SkiaSharp.SKBitmap.FromImage(seen);
            return [.. Enumerable.Range(0, 1280).Select(x => pixels.GetPixel(x, 690))];
        }
    }
}
