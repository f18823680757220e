using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The weather over a place: seen where there is no roof, heard a little everywhere.</summary>
public sealed class SkyFall : Node
{
    const float Indoors = 0.4f;
    /// <summary>Side of a window of the rooms.</summary>
    const float Glass = 3;
    const float Slow = 700;
    /// <summary>White ones would be lost before a pale ground.</summary>
    static readonly SKColor[] drops = [SKColor.Parse("86A9C4"), SKColor.Parse("A9C6DA")];

    readonly AreaScene over;
    readonly List<Particles> falls = [];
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
        foreach (var fall in falls) fall.Destroy();
        falls.Clear();
        var game = GameManager.game;
        bool open = over.IsOpen, night = game._time.IsNight;
        var type = ConfigManager.Instance.GetCfgWeather(game.Weather)?.type;
        if (open) Fall(over.File.right - over.File.left + 2 * over.File.camera.beyond, View.Height / World.Unit, (over.File.left + over.File.right) / 2, View.Height / 2 / World.Unit, 0);
        // The wall covers what would fall beside the glass.
        foreach (var window in open ? [] : over.Windows) Fall(Glass, Glass, window.Position.X, window.Position.Y + Glass, window.Depth - 5 - Depth);
        foreach (var pane in over.File.panes) Fall(pane[2], pane[3], pane[0], pane[1], World.Backdrop - 1 - Depth);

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

        void Fall(float width, float height, float x, float y, float depth)
        {
            float wide = width * World.Unit, high = height * World.Unit;
            Spray? spray = type switch
            {
                "1" => Weather.Rain(wide, high) with { Rate = wide * 0.05f, Colours = drops },
                "2" => Weather.Rain(wide, high) with { Colours = drops },
                "3" => Weather.Snow(wide, high) with { Most = 1000 },
                "4" => Weather.Snow(wide, high) with { Rate = wide * 0.022f, Most = 1000 },
                _ when open && game._time.Month == 0 && !night => Weather.Petals(wide, high) with { Rate = wide * 0.0012f },
                _ => null,
            };
            if (spray == null) return;
            // So short a way is too quick to be seen.
            if (!open && type is "1" or "2") spray = spray with { Speed = Slow, Life = high / Slow, Ahead = 1, Rate = spray.Rate * 2.5f, Colours = [SKColors.White] };
            falls.Add(new Particles(spray) { Depth = depth }.At(x, y));
            Add(falls[^1]);
        }
    }
}
