using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// The house of one player: what is open in it, what stands there and who lives there. The server's events change it, panels and scene read it.
/// Each topic has a file of its own.
/// </summary>
public sealed partial class ApartmentData(GameData game)
{
    readonly List<EnumArea> _areas = [];

    /// <summary>Whether an area, or a part of the hall, is open.</summary>
    public bool IsAreaUnlocked(EnumArea area) => _areas.Contains(area);

    public void UnlockArea(EnumArea area)
    {
        if (area != EnumArea.NONE && !_areas.Contains(area)) _areas.Add(area);
    }
}
