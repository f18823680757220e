using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Lays the night over the scene and lights its lamps, by the clock of the house on the screen.</summary>
public sealed class DayLight : Node
{
    const int Fade = 15;

    /// <summary>What is left of the daylight: less under the open sky than where lamps burn.</summary>
    static SKColor Moonlight(EnumArea area) => area switch
    {
        EnumArea.Hall or EnumArea.Workshop or EnumArea.Living or EnumArea.ServeRoom or EnumArea.Floor or EnumArea.Room1 or EnumArea.Room2 or EnumArea.CatHouse => new(162, 170, 212),
        EnumArea.Fish => new(150, 164, 216),
        _ => new(116, 126, 180),
    };

    /// <summary>How dark it is, 0 to 1: the night comes and goes within seconds, in the garden at once.</summary>
    public static float Darkness(TimeData time, EnumArea area)
    {
        if (!time.IsNight) return 0;
        if (area == EnumArea.Garden) return 1;
        int since = (time.Minute - StaticData.DAY_TIME) * 60 + time.Second, left = StaticData.NIGHT_TIME * 60 - since;
        return Math.Clamp(Math.Min(since, left) / (float)Fade, 0, 1);
    }

    protected override void Tick()
    {
        if (Parent is not AreaScene scene) return;
        float dark = Darkness(GameManager.game._time, scene.Area);
        App.Current.World.Night = Moonlight(scene.Area).WithAlpha((byte)(255 * dark));
        scene.Light(dark);
        scene.RefreshSky();
    }
}
