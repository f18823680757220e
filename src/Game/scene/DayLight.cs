using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Lays the night over the scene and lights its lamps, by the clock of the house on the screen.</summary>
public sealed class DayLight : Node
{
    const int Fade = 15;

    /// <summary>What is left of the colours of people and things far from all lamps.</summary>
    static readonly SKColor lamplight = new(226, 210, 222), moonlight = new(178, 184, 222);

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

    public static void Lay(World over, AreaScene scene, float dark)
    {
        over.Night = (scene.IsOpen ? moonlight : lamplight).WithAlpha((byte)(255 * dark));
        scene.Light(dark);
    }

    protected override void Tick()
    {
        if (Parent is not AreaScene scene) return;
        float dark = Darkness(GameManager.game._time, scene.Area);
        Lay(App.Current.World, scene, dark);
        scene.RefreshSky();
        if (!scene.IsOpen || dark > 0 || heard == Sky.Now(GameManager.game)) return;
        heard = Sky.Now(GameManager.game);
        AudioManager.FollowClock();
    }
}
