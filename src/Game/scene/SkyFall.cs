using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The weather over a place: seen where there is no roof, heard a little everywhere.</summary>
public sealed class SkyFall : Node
{
    const float Indoors = 0.4f;
    /// <summary>White ones would be lost before a pale ground.</summary>
    static readonly SKColor[] drops = [SKColor.Parse("86A9C4"), SKColor.Parse("A9C6DA")];

    readonly AreaScene over;
    Particles? falls;
    string sound = "";

    public SkyFall(AreaScene over)
    {
        this.over = over;
        Depth = -60;
    }

    protected override void OnActivated()
    {
        this.Listen(EnumEvent.OnWeatherChange, Refresh);
        this.Listen(EnumEvent.OnDayNightChange, Refresh);
        Refresh();
    }

    protected override void OnDeactivated()
    {
        Hush();
    }

    void Hush()
    {
        if (sound != "") AudioManager.StopCustomAudioEffect(sound, force: true);
        sound = "";
    }

    void Refresh()
    {
        Hush();
        falls?.Destroy();
        falls = null;
        var game = GameManager.game;
        bool open = over.IsOpen, night = game._time.IsNight;
        var type = ConfigManager.Instance.GetCfgWeather(game.Weather)?.type;
        float wide = (over.File.right - over.File.left + 2 * over.File.camera.beyond) * World.Unit, high = View.Height;
        Spray? spray = type switch
        {
            "1" => Weather.Rain(wide, high) with { Rate = wide * 0.05f, Colours = drops },
            "2" => Weather.Rain(wide, high) with { Colours = drops },
            "3" => Weather.Snow(wide, high) with { Most = 1000 },
            "4" => Weather.Snow(wide, high) with { Rate = wide * 0.022f, Most = 1000 },
            _ when game._time.Month == 0 && !night => Weather.Petals(wide, high) with { Rate = wide * 0.0012f },
            _ => null,
        };
        if (open && spray != null) Add(falls = new Particles(spray).At((over.File.left + over.File.right) / 2, high / 2 / World.Unit));

        (sound, float volume) = type switch
        {
            "0" => night ? ("Audio/Weather/night", 0.04f) : ("Audio/Weather/day", 1),
            "1" => ("Audio/Weather/rain_light", 0.6f),
            "2" => ("Audio/Weather/rain_heavy", 0.5f),
            "3" => ("Audio/Weather/snow", 0.4f),
            "4" => ("Audio/Weather/snow", 0.8f),
            _ => ("", 0),
        };
        // Birds are not heard through the walls.
        if (!open && type == "0") sound = "";
        if (sound != "") AudioManager.PlayCustomAudioEffect(sound, isLoop: true, defaultVolume: open ? volume : volume * Indoors);
    }
}
