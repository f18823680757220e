using Lamplight.Rules;

namespace Lamplight.Game;

// Nothing in the game asks for these now. Code patches may, so they go on working.
partial class ApartmentData
{
    public bool IsTileFree(EnumArea area, Cell at, TileType type) => game._map.GetMap(area)?[at]?.IsFree(type) == true;
    public bool LodgerExits(int id) => LodgerGet(id)?._checked == true;
    public bool HaveEmptyRoom() => _rooms.Exists(r => r.IsEmpty);
}
