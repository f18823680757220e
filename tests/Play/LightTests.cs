using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Tests.Play;

public sealed class LightTests
{
    [Theory]
    [InlineData(EnumArea.Hall, "desk", true)]
    [InlineData(EnumArea.Garden, "ground-15", false)]
    public void The_night_is_blue_and_lamps_light_up_what_stands_near(EnumArea area, string thing, bool lit)
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(area);
        SKColor Seen(int minute, string name)
        {
            GameManager.game._time.AddMinute(minute - GameManager.game._time.Minute);
            player.Wait(0.6f);
            UIDayNightChange.Dismiss();
            // Nobody stands before it.
            foreach (var figure in People.All.ToList()) figure.Active = false;
            player.Wait(0.2f);
            player.Picture($"light-{area}-{name}");
            using var image = player.App.Picture(540, 960);
            using var pixels = SKBitmap.FromImage(image);
            var at = player.App.World.Camera.ToScreen(player.App.World.Find(thing)!.WorldPosition) / 2;
            return pixels.GetPixel((int)at.X, (int)at.Y - 8);
        }
        var day = Seen(10, "day");
        Seen(StaticData.DAY_TIME - 1, "evening");
        var night = Seen(StaticData.DAY_TIME + 3, "night");
        Assert.True(night.Red < day.Red);
        Assert.Equal(lit, night.Red * day.Blue > night.Blue * day.Red);
        player.NoErrors();
    }

    /// <summary>The lamps of the place that burn, by their pictures and from west to east.</summary>
    static List<Lamp> Burning(string picture) =>
        [.. GameRenderManager.Instance.CurrentArea!.All<Lamp>().Where(l => l.Picture == picture && l.Colour.Alpha > 40).OrderBy(l => l.WorldPosition.X)];

    [Fact]
    public void At_dusk_somebody_lights_one_lamp_after_the_other_and_none_goes_out_at_night()
    {
        using var player = new Player();
        GameManager.game.ChangeWeather("1");
        GameManager.game._time.AddMinute(36 - GameManager.game._time.Minute);
        GameRenderManager.Instance.ShowArea(EnumArea.Supermarket);
        player.Wait(1);
        int before = Burning("lights/bulb").Count;
        player.Wait(4);
        var some = Burning("lights/bulb");
        player.Picture("lamplighter");
        player.Wait(40);
        var all = Burning("lights/bulb");
        Assert.InRange(some.Count, before + 1, all.Count - 1);
        Assert.Equal(some, all.Take(some.Count));
        // Who comes back sees them lit.
        GameRenderManager.Instance.ShowArea(EnumArea.Hall);
        GameRenderManager.Instance.ShowArea(EnumArea.Supermarket);
        player.Wait(0.2f);
        Assert.Equal(all.Count, Burning("lights/bulb").Count);
        GameManager.game._time.AddMinute(StaticData.DAY_TIME - GameManager.game._time.Minute);
        player.Wait(0.2f);
        Assert.Equal(all.Count, Burning("lights/bulb").Count);
        player.NoErrors();
    }

    [Theory, InlineData("1", true), InlineData("3", false), InlineData("5", false)]
    public void The_moon_is_out_on_clear_nights(string weather, bool shines)
    {
        using var player = new Player();
        GameManager.game.ChangeWeather(weather);
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        Assert.Empty(Burning("lights/moon"));
        GameManager.game._time.AddMinute(StaticData.DAY_TIME + 3 - GameManager.game._time.Minute);
        player.Wait(2);
        Assert.Equal(shines, Burning("lights/moon").Count > 0);
        GameManager.game.ChangeWeather(shines ? "3" : "1");
        player.Wait(2);
        Assert.Equal(!shines, Burning("lights/moon").Count > 0);
        player.NoErrors();
    }

    [Fact]
    public void The_map_shows_all_places_by_day_and_by_night_as_they_are()
    {
        using var player = new Player();
        foreach (var (minute, dark) in new[] { (10, false), (StaticData.DAY_TIME + 3, true), (StaticData.MINUTE_PER_HOUR + 10, false) })
        {
            GameManager.game._time.AddMinute(minute - GameManager.game._time.Minute);
            player.Wait(2);
            player.Tap("地图");
            player.Picture($"light-map-{minute}");
            Assert.All(UIMap.Shown!.All<SceneView>(), place => Assert.Equal(dark, place.Scene.Night.Alpha > 0));
            player.Press(Key.Escape);
        }
        player.NoErrors();
    }

    [Fact]
    public void Snow_along_the_fence_melts_when_the_weather_turns()
    {
        using var player = new Player();
        GameManager.selfGame._operate._activities.Clear();
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        bool Lies() => GameRenderManager.Instance.CurrentArea!.All<Sprite>().Any(part => part.Picture.StartsWith("snow/drift"));
        foreach (var (weather, lies) in new[] { ("1", false), ("5", true), ("1", false), ("5", true) })
        {
            GameManager.game.ChangeWeather(weather);
            player.Wait(0.2f);
            Assert.Equal(lies, Lies());
        }
    }

    [Fact]
    public void Feet_leave_prints_in_the_snow_that_fade()
    {
        using var player = new Player();
        GameManager.selfGame._operate._activities.Clear();
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        int Prints() => GameRenderManager.Instance.CurrentArea!.All<Sprite>().Count(part => part.Picture is "snow/sole" or "snow/paw");
        GameManager.game.ChangeWeather("5");
        player.Until(() => Prints() > 3, 60, "prints");
        player.Picture("snow-prints");
        GameManager.game.ChangeWeather("1");
        player.Wait(10);
        Assert.Equal(0, Prints());
        player.NoErrors();
    }

    [Fact]
    public void On_a_rainy_day_the_lamps_burn_indoors()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Library);
        foreach (var weather in new[] { "1", "3", "1" })
        {
            GameManager.game.ChangeWeather(weather);
            player.Wait(0.2f);
            Assert.Equal(weather == "3", Burning("areas/glow").Count > 0);
        }
    }

    [Fact]
    public void A_lamp_that_was_put_away_dark_shines_when_it_stands_again()
    {
        using var player = new Player();
        var room = GameManager.game.Apartment._rooms.First(r => r.furs.ContainsValue("RF201306"));
        string pos = room.furs.First(f => f.Value == "RF201306").Key;
        GameManager.game._time.AddMinute(StaticData.DAY_TIME + 3 - GameManager.game._time.Minute);
        GameRenderManager.Instance.ShowRoom(room);
        player.Wait(1);
        FacilityView Lamp() => GameRenderManager.Instance.CurrentArea!.Facilities.Single(f => f.Id == "RF201306");
        GameRenderManager.Instance.ResetCamera(Lamp().Position.X);
        player.Wait(0.2f);
        player.Touch(Lamp());
        Assert.False(Lamp().IsLit);
        var at = player.App.World.Camera.ToScreen(Lamp().WorldPosition + new System.Numerics.Vector2(0, 1));
        player.Fingers.Down(at);
        player.Wait(0.7f);
        player.Fingers.Up(at);
        player.Wait(0.3f);
        player.Tap("收回");
        Assert.DoesNotContain(pos, room.furs.Keys);
        player.Tap("撤销");
        Assert.Equal(pos, Lamp().Pos);
        Assert.True(Lamp().IsLit);
        player.NoErrors();
    }

    [Fact]
    public void Who_keeps_the_finger_on_a_lamp_does_not_switch_it()
    {
        using var player = new Player();
        GameManager.game._time.AddMinute(StaticData.DAY_TIME + 3 - GameManager.game._time.Minute);
        GameRenderManager.Instance.ShowRoom(GameManager.game.Apartment._rooms.First(r => r.furs.ContainsValue("RF201306")));
        player.Wait(1);
        var lamp = GameRenderManager.Instance.CurrentArea!.Facilities.Single(f => f.Id == "RF201306");
        GameRenderManager.Instance.ResetCamera(lamp.Position.X);
        player.Wait(0.2f);
        var at = player.App.World.Camera.ToScreen(lamp.WorldPosition + new System.Numerics.Vector2(0, 1));
        foreach (var (time, switches) in new[] { (0.1f, true), (0.35f, false), (0.7f, false) })
        {
            bool before = lamp.IsLit;
            player.Fingers.Down(at);
            player.Wait(time);
            player.Fingers.Up(at);
            player.Wait(0.7f);
            Assert.Equal(switches, before != lamp.IsLit);
        }
        player.See("放好");
        player.NoErrors();
    }
}
