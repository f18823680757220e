using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Lays the night over the scene and lights its lamps, by the clock of the house on the screen.</summary>
public sealed class DayLight : Node
{
    const int Fade = 15;

    /// <summary>Wall from above to below, floor from the wall to the foot of the view: in the evening, and when the lamps are lit.</summary>
    static readonly SKColor[]
        indoors = [SKColor.Parse("C9BAD8"), SKColor.Parse("E9DFEC"), SKColor.Parse("F6E6E2"), SKColor.Parse("DCCFE4")],
        nightIndoors = [SKColor.Parse("A297C6"), SKColor.Parse("CDBED6"), SKColor.Parse("DCC8CE"), SKColor.Parse("BFAECA")],
        outdoors = [SKColor.Parse("FFFFFF"), SKColor.Parse("F6DCDC"), SKColor.Parse("F0D0D0"), SKColor.Parse("DCBCD2")],
        nightOutdoors = [SKColor.Parse("C8CCE8"), SKColor.Parse("A8B0DC"), SKColor.Parse("9CA6D6"), SKColor.Parse("8C98CE")];

    static readonly SKColor lamplight = new(226, 210, 222), moonlight = new(178, 184, 222);

    /// <summary>How dark it is, 0 to 1: the night comes and goes within seconds, in the garden at once.</summary>
    public static float Darkness(TimeData time, EnumArea area)
    {
        if (!time.IsNight) return 0;
        if (area == EnumArea.Garden) return 1;
        int since = (time.Minute - StaticData.DAY_TIME) * 60 + time.Second, left = StaticData.NIGHT_TIME * 60 - since;
        return Math.Clamp(Math.Min(since, left) / (float)Fade, 0, 1);
    }

    (float Late, float Dark, bool Open) now = (-1, 0, false);

    /// <summary>How far the evening has come, 0 to 1.</summary>
    static float Evening(TimeData time) =>
        time.IsNight ? 1 : Math.Clamp((time.Minute + time.Second / 60f - StaticData.DAY_TIME * Sky.Dusk) / 2, 0, 1);

    protected override void Tick()
    {
        if (Parent is not AreaScene scene) return;
        var time = GameManager.game._time;
        float dark = Darkness(time, scene.Area), late = Evening(time);
        var world = App.Current.World;
        world.Night = (scene.IsOpen ? moonlight : lamplight).WithAlpha((byte)(255 * dark));
        if (now != (late, dark, scene.IsOpen))
        {
            now = (late, dark, scene.IsOpen);
            world.Dusk = late == 0 ? null : Mix(Mix(null, scene.IsOpen ? outdoors : indoors, late), scene.IsOpen ? nightOutdoors : nightIndoors, dark);
        }
        scene.Light(dark);
        scene.RefreshSky();
    }

    static SKColor[] Mix(SKColor[]? from, SKColor[] to, float part) => [.. to.Select((colour, i) => Ui.Pal.Mix(from?[i] ?? SKColors.White, colour, part))];
}
