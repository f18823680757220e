using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Lays the night over the scene and lights its lamps, by the clock of the house on the screen.</summary>
public sealed class DayLight : Node
{
    const int Fade = 15;

    static SKColor Shade(EnumArea area) => area switch
    {
        EnumArea.Hall or EnumArea.Workshop or EnumArea.Living or EnumArea.ServeRoom or EnumArea.Floor => new(38, 53, 96, 102),
        EnumArea.Fish => new(53, 66, 128, 102),
        _ => new(32, 38, 64, 153),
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
        var shade = Shade(scene.Area);
        App.Current.World.Night = shade.WithAlpha((byte)(shade.Alpha * dark));
        scene.Light(dark);
        scene.RefreshSky();
    }
}
