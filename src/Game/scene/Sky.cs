using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>What stands in the sky over the town. Backdrops and windows hold the day; other hours are the same pictures in other colours.</summary>
public readonly record struct Sky(string Season, string Hour)
{
    const string Day = "day", Evening = "evening", Night = "night";
    /// <summary>The last part of the daylight.</summary>
    const float Dusk = 0.85f;

    static readonly string[] seasons = ["spring", "summer", "autumn", "winter"];

    // Sky from above to below, town, hills, sun or moon, clouds, lit windows, light on the floor, sea.
    static readonly string[]
        day = ["9CCFE1", "CDE8F1", "FFF6E6", "A6C3D4", "95C4A5", "FCDFA1", "FFFCF7", "CDE8F2", "FFF6E8", "6CAEC6"],
        evening = ["6D7FA8", "E9A6A6", "FCDF9F", "A98BB8", "7E6099", "FFF6E5", "F6D3D0", "F6C667", "FCDF9F", "8C7FB0"],
        night = ["44508A", "6A5FA0", "A887B4", "5F5A98", "4A4680", "FFF6E5", "A6B3CF", "F6C667", "A6B3CF", "526389"];

    public static Sky Now(TimeData time) =>
        new(seasons[time.Month % seasons.Length], time.IsNight ? Night : time.Minute >= Rules.StaticData.DAY_TIME * Dusk ? Evening : Day);

    public string Window => $"{Season}-{Hour}";

    /// <summary>A backdrop at this hour.</summary>
    public string Over(string picture) => picture == "" || Hour is null or Day ? picture : $"{picture}~{Hour}";

    /// <summary>Teaches the pictures the colours of the hours.</summary>
    public static void Mix(Pictures pictures)
    {
        pictures.Dye(Evening, [.. day.Zip(evening).SelectMany(pair => new[] { pair.First, pair.Second })]);
        pictures.Dye(Night, [.. day.Zip(night).SelectMany(pair => new[] { pair.First, pair.Second })]);
    }
}
