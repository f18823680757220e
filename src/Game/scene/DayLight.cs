using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Lays the night over the scene and lights its lamps, by the clock of the house on the screen.</summary>
public sealed class DayLight : Node
{
    const int Fade = 15;

    /// <summary>What is left of the colours of people and things far from all lamps.</summary>
    static readonly SKColor lamplight = new(226, 210, 222), moonlight = new(178, 184, 222), afterglow = new(250, 234, 222), underClouds = new(214, 220, 244), candlelight = new(226, 206, 212);

    /// <summary>What the music in the open belongs to.</summary>
    Sky heard;

    /// <summary>How dark it is, 0 to 1: the night comes and goes within seconds, in the garden at once.</summary>
    public static float Darkness(TimeData time, EnumArea area)
    {
        if (!time.IsNight) return 0;
        if (area == EnumArea.Garden) return 1;
        int since = (time.Minute - StaticData.DAY_TIME) * 60 + time.Second, left = StaticData.NIGHT_TIME * 60 - since;
        return Math.Clamp(Math.Min(since, left) / (float)Fade, 0, 1);
    }

    /// <summary>How far the dusk has come, 0 to 1; 0 in the night.</summary>
    public static float Dusk(TimeData time) =>
        time.IsNight ? 0 : Math.Clamp((time.Minute + time.Second / 60f - StaticData.DAY_TIME * Sky.Dusk) / (StaticData.DAY_TIME * 0.1f), 0, 1);

    /// <summary>How far the lamps are turned up, 0 to 1. At dusk they come on one after the other, and none goes out when night falls.</summary>
    public static float Lamps(TimeData time, EnumArea area)
    {
        float dark = Darkness(time, area);
        return !time.IsNight ? Dusk(time) / 2 : IsEvening(time) ? Math.Max(dark, 0.5f) : dark;
    }

    /// <summary>Without a sun the dusk is blue.</summary>
    static SKColor Last(AreaScene scene) => !scene.IsOpen ? candlelight : Sky.Now(GameManager.game) is { Wet: false, Snows: false } ? afterglow : underClouds;

    /// <summary>When it rains or snows, the lamps indoors burn all day.</summary>
    public static bool IsGloomy(AreaScene scene) => !scene.IsOpen && Sky.Now(GameManager.game) is not { Wet: false, Snows: false };

    public static void Lay(World over, AreaScene scene)
    {
        var time = GameManager.game._time;
        float dark = Darkness(time, scene.Area);
        over.Walls = scene is AreaRoom ? (scene.File.left, scene.File.right) : null;
        over.Night = Between(Between(SKColors.White, Last(scene), IsEvening(time) ? 1 : Dusk(time)), scene.IsOpen ? moonlight : lamplight, dark);
        scene.Light(Math.Max(Lamps(time, scene.Area), IsGloomy(scene) ? 0.5f : 0));
    }

    /// <summary>The first half of the night: what is lit stays lit.</summary>
    static bool IsEvening(TimeData time) => time.IsNight && time.Minute < (StaticData.DAY_TIME + StaticData.MINUTE_PER_HOUR) / 2;

    /// <summary>Without a colour, the scene needs no light.</summary>
    static SKColor Between(SKColor from, SKColor to, float part)
    {
        byte Of(byte a, byte b) => (byte)MathF.Round(a + (b - a) * part);
        var mixed = new SKColor(Of(from.Red, to.Red), Of(from.Green, to.Green), Of(from.Blue, to.Blue));
        return mixed == SKColors.White ? SKColors.White.WithAlpha(0) : mixed;
    }

    protected override void Tick()
    {
        if (Parent is not AreaScene scene) return;
        Lay(App.Current.World, scene);
        scene.RefreshSky();
        if (!scene.IsOpen || GameManager.game._time.IsNight || heard == Sky.Now(GameManager.game)) return;
        heard = Sky.Now(GameManager.game);
        AudioManager.FollowClock();
    }
}
