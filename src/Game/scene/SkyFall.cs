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
    /// <summary>Wide windows show it beside the house.</summary>
    const string Street = "beside/street";
    const float StreetWide = 16.86f;
    /// <summary>So near to the picture of the street that the house stands before it.</summary>
    const float Behind = 0.5f;
    /// <summary>White ones would be lost before a pale ground.</summary>
    static readonly SKColor[] drops = [SKColor.Parse("86A9C4"), SKColor.Parse("A9C6DA")];

    /// <summary>Flakes in the air over a dot of the ground, when it snows hard.</summary>
    const float Thick = 0.4f;
    /// <summary>By so many units it grows with the window, and not with every dot.</summary>
    const float Step = 8;

    readonly AreaScene over;
    (float Wide, float High) covered;
    readonly List<Particles> falls = [];
    string sound = "";

    public SkyFall(AreaScene over)
    {
        this.over = over;
        Depth = -60;
    }

    protected override void OnActivated()
    {
        this.Listen(Refresh, EnumEvent.OnWeatherChange, EnumEvent.OnDayNightChange);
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

    /// <summary>The place and all that is seen round it.</summary>
    (float Wide, float High) Needed
    {
        get
        {
            float wide = over.File.right - over.File.left + 2 * over.File.camera.beyond, more = 2 * View.Reach.X - wide;
            return (more > 0 ? wide + MathF.Ceiling(more / Step) * Step : wide, 2 * View.Reach.Y);
        }
    }

    protected override void Tick() { if (covered != Needed) Refresh(); }

    void Refresh()
    {
        Hush();
        foreach (var fall in falls) fall.Destroy();
        falls.Clear();
        var game = GameManager.game;
        covered = Needed;
        bool open = over.IsOpen, night = game._time.IsNight;
        var type = ConfigManager.Instance.GetCfgWeather(game.Weather)?.type;
        if (open) Fall(covered.Wide, covered.High, Middle, covered.High / 2, 0);
        // The wall covers what would fall beside the glass.
        foreach (var window in open ? [] : over.Windows.Where(w => w.Depth > World.Backdrop)) Fall(Glass, Glass, window.Position.X, window.Position.Y + Glass, window.Depth - 5 - Depth);
        foreach (var street in over.File.layers.Where(l => !open && l.states?.GetValueOrDefault(l.state) == Street && MathF.Abs(l.x - Middle) < (covered.Wide + StreetWide) / 2))
            Fall(StreetWide, View.Height / World.Unit, street.x, View.Height / World.Unit / 2, street.depth!.Value - Behind - Depth);
        foreach (var pane in over.File.panes) Fall(pane[2], pane[3], pane[0], pane[1], (pane.Length > 4 ? pane[4] : World.Backdrop - 1) - Depth);

        (sound, float volume) = type switch
        {
            CfgWeather.Clear => night ? ("Audio/Weather/night", 0.04f) : ("Audio/Weather/day", 1),
            CfgWeather.Rain => ("Audio/Weather/rain_light", 0.6f),
            CfgWeather.Downpour => ("Audio/Weather/rain_heavy", 0.5f),
            CfgWeather.Snow => ("Audio/Weather/snow", 0.4f),
            CfgWeather.Blizzard => ("Audio/Weather/snow", 0.8f),
            _ => ("", 0),
        };
        // Birds are not heard through the walls.
        if (!open && type == CfgWeather.Clear) sound = "";
        if (sound != "") AudioManager.PlayCustomAudioEffect(sound, isLoop: true, defaultVolume: open ? volume : volume * Indoors);

        void Fall(float width, float height, float x, float y, float depth)
        {
            if (Of(width, height) is not { } fall) return;
            if (game.SnowRises) y -= height;
            falls.Add(fall);
            fall.Depth = depth;
            Add(fall.At(x, y));
        }
    }

    float Middle => (over.File.left + over.File.right) / 2;

    /// <summary>What falls now over a place or behind a window of a size in units, from the middle of its upper edge; null for nothing.</summary>
    public static Particles? Of(float width, float height)
    {
        var game = GameManager.game;
        bool night = game._time.IsNight, window = height <= Glass;
        var look = ConfigManager.Instance.GetCfgWeatherRes(game.Sky, night ? 1 : 0);
        float wide = width * World.Unit, high = height * World.Unit;
        Spray? spray = look?.effect switch
        {
            "particles/drop" => Weather.Rain(wide, high) with { Rate = width * look.emission, Colours = drops },
            "particles/flake" => Weather.Snow(wide, high) with { Rate = width * look.emission },
            _ when !window && game._time.Month == 0 && !night && !game.SnowLies => Weather.Petals(wide, high) with { Rate = wide * 0.0012f },
            _ => null,
        };
        if (spray == null) return null;
        // So short a way is too quick to be seen.
        if (window && look!.effect == "particles/drop") spray = spray with { Speed = Slow, Life = high / Slow, Ahead = 1, Rate = spray.Rate * 2.5f, Colours = [SKColors.White] };
        if (game.SnowRises) spray = spray with { Direction = (264, 276) };
        return new Particles(spray with { Most = Math.Max(spray.Most, (int)(wide * Thick)) });
    }
}
