using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>What stands in the sky over the town. Backdrops and windows hold the day; other hours are the same pictures in other colours.</summary>
/// <param name="Alone">In a panel, where no light of the scene darkens the night.</param>
/// <param name="Hedged">Under a roof, and yet something grows there that follows the seasons.</param>
public readonly record struct Sky(string Season, string Hour, bool Inside = false, bool Wet = false, bool Snows = false, bool Alone = false, bool Hedged = false)
{
    const string Day = "day", Grey = "grey", Evening = "evening", Night = "night";
    /// <summary>The last part of the daylight.</summary>
    internal const float Dusk = 0.85f;

    const string Snow = "FFFFFF\" opacity=\"1";

    static readonly string[] seasons = ["spring", "summer", "autumn", "winter"];

    /// <summary>Grass, lighter grass and leaves of spring, snow that can't be seen yet, and what the other seasons make of them.</summary>
    static readonly string[]
        green = ["C6E2B8", "AED3A4", "BDDDB0", "8CBF7A", "6A9F5A", "FFFFFE\" opacity=\"0"],
        summer = ["BEDD9E", "A2CB84", "B4D890", "7DB56A", "5B9350"],
        autumn = ["EBDCAE", "DCC68E", "F3D08F", "E0A35C", "BF7D45"],
        winter = ["EEF3F7", "DCE6EE", "F2F7FA", "B4CDCB", "8DADAE", Snow];

    /// <summary>The same under the last sun, whose rose would turn them to mud.</summary>
    static readonly string[]
        greenDusk = ["CAFFB4", "B4EE9E", "C6FAAA", "98D67C", "72AA60"],
        summerDusk = ["C4FCA2", "ACE88A", "BCF296", "8ACC6C", "66A056"],
        autumnDusk = ["FFE9A2", "F2D482", "FFDC84", "F0AC56", "D08644"],
        winterDusk = ["F0F2FF", "DEE2F4", "F4F4FF", "B2D8EC", "90B0CC", Snow];

    /// <summary>And under the moon, which would leave them grey; planks likewise.</summary>
    static readonly string[]
        greenNight = ["9CDAB2", "86C89E", "94D2AA", "6CB488", "549672"],
        summerNight = ["96D6A8", "80C494", "8ECEA0", "66B07E", "50926A"],
        autumnNight = ["CDB6C0", "B89EAE", "D8AEA8", "C48878", "A46C66"],
        planks = ["DDBB93", "E2BB93"], planksNight = ["D2A6B2", "D2A6B2"];

    /// <summary>Lawns and trees that belong to a thing, and have no sky of their own.</summary>
    static readonly string[] capped = ["EEF3F7", "DCE6EE", "FFFFFF", "E3ECF2", "B3C7D2", Snow];

    /// <summary>Hills of the day, petals, sand, stone and planks, each with its colour under snow.</summary>
    static readonly string[] underSnow =
    [
        "F9B9A4", "DCE6EE", "FFF6E4", "E6EDF3", "F6C666", "E9EEF3", "FCDF9E", "E9EEF3", "95C4A5", "C3D6DA", "F3E3C6", "E9EEF3",
        "DCC49C", "D3DDE6", "FAF0DD", "F3F6F9", "E6D7AE", "DCE3EA", "DCCBA0", "CFD9E2", "E9D9B8", "E4EAF0", "D3C08F", "C6D2DD",
        "D8C3A0", "E6ECF1", "CDB48C", "D8E1E9", "B89F75", "BCC8D4", "EBDCC6", "E4EAF0", "F3E7D3", "EDF1F5", "E0CBB0", "D9E2EA",
        "F6EBD6", "F4F7F9", "CDBBA0", "CBD5DE", "C9AE90", "A9B5C2", "D5CBE6", "E2E5F0", "DDBB93", "E4EAF0", "E2BB93", "E4EAF0",
        "BD9066", "C6D2DD", "E6C8A4", "E9EEF3", "D9B48B", "D0DAE3", "E0C3A2", "E6ECF1", "CFAE88", "CFD9E2", "D8C0A4", "D9E2EA", "E8D6BE", "F1F4F8",
        "CC9A6C\" opacity=\"0.", "B9C9D8\" opacity=\"0.",
        "AB7A50\" stroke-width=\"2\" stroke-linecap=\"butt", "BCC9D6\" stroke-width=\"2\" stroke-linecap=\"butt",
    ];

    // Sky from above to below, town, hills, sun or moon, clouds, lit windows, light on the floor, sea.
    static readonly string[]
        day = ["9CCFE1", "CDE8F1", "FFF6E6", "A6C3D4", "95C4A5", "FCDFA1", "FFFCF7", "CDE8F2", "FFF6E8", "6CAEC6"],
        grey = ["A3B4C4", "C6D1DA", "E4E8EA", "9FB0BF", "93ADA6", "BAC7D2", "E6EAED", "CDE8F2", "E2BB92", "6C9FB5"],
        evening = ["6D7FA8", "E9A6A6", "FCDF9F", "A98BB8", "7E6099", "FFDC7A", "F6D3D0", "F6C667", "FCDF9F", "8C7FB0"],
        night = ["44508A", "6A5FA0", "A887B4", "5F5A98", "4A4680", "50558F\" fill-opacity=\"0", "A6B3CF", "F6C667", "A6B3CF", "526389"];

    /// <summary>The hills in painted windows, by season.</summary>
    static readonly string[]
        hills = ["95C4A5", "8DC08C", "DDB77C", "E9F0F5"], hillsGrey = ["93ADA6", "8CAA90", "BFA988", "DFE7ED"], hillsDusk = ["7E6099", "7E6099", "96607E", "B6A0CC"], hillsNight = ["4A4680", "4A4680", "5A4478", "A0A8DC"];

    /// <summary>Mint walls, which the shade of the evening would leave grey.</summary>
    static readonly string[]
        mint = ["BFE0C8", "95C4A4", "E0F1E4"], mintDusk = ["BCF6E2", "8CDCC0", "E2FFF6"], mintNight = ["B4F0EA", "84D0C8", "DCFAF8"];

    /// <summary>Rivers and the sea from the shore outwards; the sky lies on them.</summary>
    static readonly string[]
        water = ["9CD3E0", "8CCBDD", "7FC2D6", "6CAEC6", "5C9DB8"],
        waterGrey = ["A6C3CF", "98B9C8", "8CAFC1", "7C9FB4", "6C90A6"],
        waterDusk = ["EED2D2", "DEBACC", "CEB0CE", "BCA4D0", "A292CC"],
        waterNight = ["8FA6D8", "7890CA", "6E86C2", "667CB8", "566AA6"];

    /// <summary>How the hour tints backdrops, from above to below; figures and furniture stay clean. Indoors that is the wall, then the floor.</summary>
    static readonly SKColor[]
        dusk = Tones("FFFFFF", "F8DEDA", "F6DACE", "EAD2CA"), duskOnSnow = Tones("FFFFFF", "F6DEE6", "EED6EA", "E0CAEC"), moon = Tones("C8CCE8", "C0C6E6", "BCC2E6", "B0B8E2"), moonAlone = Tones("7C80BD", "777CBC", "747ABC", "6D73B8"),
        duskInside = Tones("C9BAD8", "E9DFEC", "F6E6E2", "DCCFE4"), moonInside = Tones("A297C6", "CDBED6", "DCC8CE", "BFAECA"),
        greyInside = Tones("D2CEE0", "EAE5EE", "F2EAEA", "DFD8E2"), wet = Tones("FFFFFF", "F4F6F8", "DDE5EC", "D3DCE6");

    static SKColor[] Tones(params string[] tones) => [.. tones.Select(SKColor.Parse)];

    /// <summary>What a window of a room shows: sky from above to below, its sun, hills.</summary>
    static readonly string[]
        pane = ["8CC4DA", "8FC9DF", "DDF0EE", "FCE3A0", "A5D092", "8CBF7A"],
        dull = ["95A7B6", "95A7B6", "CDD6DB", "C2CDD4", "9CBB94", "7FA676"];

    /// <summary>Its moon and stars with their halo, and how clouds hide them.</summary>
    static readonly string[]
        clear = ["FFF1C9", "E6D9F0\" stop-opacity=\"0.55", "C9B4E4\" stop-opacity=\"0.28"],
        clouded = ["FFF1C9\" opacity=\"0", "E6D9F0\" stop-opacity=\"0", "C9B4E4\" stop-opacity=\"0"];

    /// <summary>Under clouds the day is grey, and when it snows everything is white.</summary>
    public static Sky Now(GameData game)
    {
        var (time, weather) = (game._time, ConfigManager.Instance.GetCfgWeather(game.Weather)?.type);
        return new(game.SnowLies ? seasons[^1] : seasons[time.Month % seasons.Length],
            time.IsNight ? Night : weather is not (null or CfgWeather.Clear) ? Grey : time.Minute >= StaticData.DAY_TIME * Dusk ? Evening : Day, Wet: weather is CfgWeather.Rain or CfgWeather.Downpour, Snows: weather is CfgWeather.Snow or CfgWeather.Blizzard);
    }

    /// <summary>Calls it whenever the sky has changed, until the node is switched off: a panel may lie open until evening, or until it snows.</summary>
    public static void Follow(Node who, Action show)
    {
        var seen = Now(GameManager.game);
        who.EverySecond(() =>
        {
            if (seen == Now(GameManager.game)) return;
            seen = Now(GameManager.game);
            show();
        });
    }

    /// <summary>The name of a window's look.</summary>
    public string Window => $"{Season}-{(Hour == Grey ? Day : Hour)}";
    string Colours => $"{Season}-{Hour}{(Hedged ? "-hedged" : Inside ? "-inside" : Wet && Hour == Grey ? "-wet" : Alone && Hour == Night ? "-alone" : "")}";
    bool IsPlain => Season == seasons[0] && (Hour is Day or null);
    SKColor[]? Shade => Hour switch { Evening => Inside ? duskInside : IsWinter ? duskOnSnow : dusk, Night => Inside ? moonInside : Alone ? moonAlone : moon, Grey when Inside => greyInside, Grey when Wet => wet, _ => null };

    public bool IsWinter => Season == seasons[^1];

    /// <summary>Moon, stars and fireflies are out.</summary>
    public bool IsClear => Hour == Night && !Wet && !Snows;

    /// <summary>What is heard out of doors by day.</summary>
    public string Music => Hour == Grey && Season != seasons[^1] ? "bgm-rain" : "bgm-" + Season;

    /// <summary>What is seen from under a roof: only behind the windows the seasons change.</summary>
    public Sky Indoors => this with { Inside = true };

    /// <summary>Not by its members: there is always one more sky indoors.</summary>
    public override string ToString() => Colours;

    /// <summary>A backdrop at this hour. They are drawn on a day in spring.</summary>
    public string Over(string picture) => picture == "" || IsPlain ? picture : $"{picture}~{Colours}";

    /// <summary>A thing on which something grows. It stands in the light of the scene, and needs no shade.</summary>
    public string Grown(string picture) => picture == "" || IsPlain ? picture : $"{picture}~{Season}-{Hour}{OnThing}";
    const string OnThing = "-thing";

    /// <summary>A backdrop out of doors in a panel, as the player sees it now.</summary>
    public static string Outdoors(string picture) => (Now(GameManager.game) with { Alone = true }).Over(picture);

    /// <summary>The look of a window at this hour; under clouds its day is grey, and its night without a moon.</summary>
    public string Through(string picture) => picture == "" ? "" : Hour == Grey ? $"{picture}~{Grey}" : Hour == Night && !IsClear ? $"{picture}~{Clouded}" : picture;
    const string Clouded = "clouded";

    /// <summary>Teaches the pictures the colours of the hours and seasons.</summary>
    public static void Mix(Pictures pictures)
    {
        string[][] lawns = [green, summer, autumn, winter], late = [greenDusk, summerDusk, autumnDusk, winterDusk], moonlit = [greenNight, summerNight, autumnNight, winter];
        foreach (var (hour, sky, far) in new[] { (Day, day, hills), (Grey, grey, hillsGrey), (Evening, evening, hillsDusk), (Night, night, hillsNight) })
            for (int i = 0; i < seasons.Length; i++)
            {
                var outside = (hour switch { Evening => late, Night => moonlit, _ => lawns })[i];
                string[] air = [.. Pairs(water, hour switch { Grey => waterGrey, Evening => waterDusk, Night => waterNight, _ => water }), .. Pairs(day, sky)];
                foreach (var now in new Sky[] { new(seasons[i], hour), new(seasons[i], hour, Inside: true), new(seasons[i], hour, Inside: true, Hedged: true), new(seasons[i], hour, Wet: true), new(seasons[i], hour, Alone: true) })
                    pictures.Dye(now.Colours, now.Shade, now.Inside ? [.. Pairs([day[4]], [far[i]]), .. air, .. now.Hedged ? Pairs(green, lawns[i]) : [], .. Pairs(mint, hour switch { Evening => mintDusk, Night => mintNight, _ => mint })]
                        : [.. air, .. Pairs(green, outside), .. now.IsWinter ? underSnow : hour == Night ? Pairs(planks, planksNight) : []]);
                pictures.Dye($"{seasons[i]}-{hour}{OnThing}", Pairs(green, outside == winter || outside == winterDusk ? capped : outside));
            }
        pictures.Dye(Grey, [.. Pairs(pane, dull)]);
        pictures.Dye(Clouded, Pairs(clear, clouded));

        static string[] Pairs(string[] from, string[] to) => [.. from.Zip(to).SelectMany(pair => new[] { pair.First, pair.Second })];
    }
}
