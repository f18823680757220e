using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class ApartmentData
{
    const int MostGarbage = 3;

    /// <summary>What lodgers have dropped in the hall. Only a house with a cleaner knows it: nobody else shall have work with it.</summary>
    public readonly List<Cell> Garbage = [];

    /// <summary>Somebody who stands in the hall loses something.</summary>
    internal void DropGarbage()
    {
        var there = GetAllLiveInLodgers().Where(l => l is { _areaCurrent: EnumArea.Hall, Arriving: true } && !StateBase.IsBeforeDesk(l._positionCurrent) && !Garbage.Contains(l._positionCurrent)).ToList();
        if (Garbage.Count < MostGarbage && there.Count > 0) Garbage.Add(GameManager.random.Pick(there)._positionCurrent);
    }
}

/// <summary>Scraps of paper on the floor of the hall.</summary>
sealed class HallGarbage : Node
{
    const string Scrap = "left/scrap";

    readonly Dictionary<Cell, Sprite> scraps = [];

    protected override void Tick()
    {
        var lies = GameManager.game.Apartment.Garbage;
        foreach (var (at, scrap) in scraps)
            if (!lies.Contains(at) && scraps.Remove(at)) scrap.ScaleTo(0, 0.2f, Ease.InBack).Then(scrap.Destroy);
        foreach (var at in lies)
        {
            if (scraps.ContainsKey(at)) continue;
            var place = GameMap.GetMapPosition(ConfigManager.Instance.GetAreaMapData(EnumArea.Hall)!, at);
            Add(scraps[at] = new Sprite(Scrap) { Name = "garbage", Scale = new(0.5f), Depth = place.Y + 0.3f }.At(place.X, place.Y));
        }
    }
}
