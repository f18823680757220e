using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>What stands in the sky over the town. Backdrops and windows hold the day; other hours are the same pictures in other colours.</summary>
/// <param name="Alone">In a panel, where no light of the scene darkens the night.</param>
public readonly record struct Sky(string Season, string Hour, bool Inside = false, bool Wet = false, bool Alone = false)
{
    const string Day = "day", Grey = "grey", Evening = "evening", Night = "night";
    /// <summary>The last part of the daylight.</summary>
    const float Dusk = 0.85f;

    static readonly string[] seasons = ["spring", "summer", "autumn", "winter"];

    /// <summary>Grass, lighter grass and leaves of spring, and what the other seasons make of them.</summary>
    static readonly string[]
        green = ["C6E2B8", "AED3A4", "BDDDB0", "8CBF7A", "6A9F5A"],
        summer = ["BEDD9E", "A2CB84", "B4D890", "7DB56A", "5B9350"],
        autumn = ["EBDCAE", "DCC68E", "F3D08F", "E0A35C", "BF7D45"],
        winter = ["EEF3F7", "DCE6EE", "F2F7FA", "B4CDCB", "8DADAE"];

    // Sky from above to below, town, hills, sun or moon, clouds, lit windows, light on the floor, sea.
    static readonly string[]
        day = ["9CCFE1", "CDE8F1", "FFF6E6", "A6C3D4", "95C4A5", "FCDFA1", "FFFCF7", "CDE8F2", "FFF6E8", "6CAEC6"],
        grey = ["A3B4C4", "C6D1DA", "E4E8EA", "9FB0BF", "93ADA6", "CDD7DE", "E6EAED", "CDE8F2", "E2BB92", "6C9FB5"],
        evening = ["6D7FA8", "E9A6A6", "FCDF9F", "A98BB8", "7E6099", "FFF6E5", "F6D3D0", "F6C667", "FCDF9F", "8C7FB0"],
        night = ["44508A", "6A5FA0", "A887B4", "5F5A98", "4A4680", "FFF6E5", "A6B3CF", "F6C667", "A6B3CF", "526389"];

    /// <summary>How the hour tints backdrops, from above to below; figures and furniture stay clean. Indoors that is the wall, then the floor.</summary>
    static readonly SKColor[]
        dusk = Tones("FFFFFF", "F6DCDC", "F0D0D0", "DCBCD2"), moon = Tones("C8CCE8", "C0C6E6", "BCC2E6", "B0B8E2"), moonAlone = Tones("7C80BD", "777CBC", "747ABC", "6D73B8"),
        duskInside = Tones("C9BAD8", "E9DFEC", "F6E6E2", "DCCFE4"), moonInside = Tones("A297C6", "CDBED6", "DCC8CE", "BFAECA"),
        wet = Tones("FFFFFF", "F4F6F8", "DDE5EC", "D3DCE6");

    static SKColor[] Tones(params string[] tones) => [.. tones.Select(SKColor.Parse)];

    /// <summary>What a window of a room shows: sky from above to below, its sun, hills.</summary>
    static readonly string[]
        pane = ["8CC4DA", "8FC9DF", "DDF0EE", "FCE3A0", "A5D092", "8CBF7A"],
        dull = ["95A7B6", "95A7B6", "CDD6DB", "C2CDD4", "9CBB94", "7FA676"];

    /// <summary>Under clouds the day is grey, and when it snows everything is white.</summary>
    public static Sky Now(GameData game)
    {
        var (time, weather) = (game._time, ConfigManager.Instance.GetCfgWeather(game.Weather)?.type);
        return new(weather is "3" or "4" ? seasons[^1] : seasons[time.Month % seasons.Length],
            time.IsNight ? Night : weather is not (null or "0") ? Grey : time.Minute >= StaticData.DAY_TIME * Dusk ? Evening : Day, Wet: weather is "1" or "2");
    }

    /// <summary>The name of a window's look.</summary>
    public string Window => $"{Season}-{(Hour == Grey ? Day : Hour)}";
    string Colours => $"{Season}-{Hour}{(Inside ? "-inside" : Wet && Hour == Grey ? "-wet" : Alone && Hour == Night ? "-alone" : "")}";
    bool IsPlain => Season == seasons[0] && (Hour is Day or null);
    SKColor[]? Shade => Hour switch { Evening => Inside ? duskInside : dusk, Night => Inside ? moonInside : Alone ? moonAlone : moon, Grey when Wet && !Inside => wet, _ => null };

    /// <summary>What is heard out of doors by day.</summary>
    public string Music => Hour == Grey && Season != seasons[^1] ? "bgm-rain" : "bgm-" + Season;

    /// <summary>What is seen from under a roof: the ground there is the same in all seasons.</summary>
    public Sky Indoors => this with { Season = seasons[0], Inside = true };

    /// <summary>A backdrop at this hour. They are drawn on a day in spring.</summary>
    public string Over(string picture) => picture == "" || IsPlain ? picture : $"{picture}~{Colours}";

    /// <summary>A backdrop out of doors in a panel, as the player sees it now.</summary>
    public static string Outdoors(string picture) => (Now(GameManager.game) with { Alone = true }).Over(picture);

    /// <summary>The look of a window at this hour; under clouds its day is grey.</summary>
    public string Through(string picture) => picture != "" && Hour == Grey ? $"{picture}~{Grey}" : picture;

    /// <summary>Teaches the pictures the colours of the hours and seasons.</summary>
    public static void Mix(Pictures pictures)
    {
        foreach (var (hour, sky) in new[] { (Day, day), (Grey, grey), (Evening, evening), (Night, night) })
            foreach (var (season, ground) in seasons.Zip([green, summer, autumn, winter]))
                foreach (var now in new Sky[] { new(season, hour), new(season, hour, Inside: true), new(season, hour, Wet: true), new(season, hour, Alone: true) })
                    pictures.Dye(now.Colours, now.Shade, [.. Pairs(day, sky), .. Pairs(green, ground)]);
        pictures.Dye(Grey, [.. Pairs(pane, dull)]);

        static string[] Pairs(string[] from, string[] to) => [.. from.Zip(to).SelectMany(pair => new[] { pair.First, pair.Second })];
    }
}
