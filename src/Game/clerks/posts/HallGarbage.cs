using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Scraps of paper on the floor of the hall.</summary>
sealed class HallGarbage : Node
{
    const string Scrap = "left/scrap";

    readonly Dictionary<Square, Sprite> scraps = [];

    protected override void Tick()
    {
        var lies = GameManager.game.Apartment.Garbage;
        foreach (var (at, scrap) in scraps)
            if (!lies.Contains(at) && scraps.Remove(at)) scrap.ScaleTo(0, 0.2f, Ease.InBack).Then(scrap.Destroy);
        foreach (var at in lies)
        {
            if (scraps.ContainsKey(at)) continue;
            var place = GameMap.GetMapPosition(ConfigManager.Instance.GetAreaMapData(EnumArea.Hall)!, at);
            Add(scraps[at] = new Sprite(Scrap) { Name = "garbage", Scale = new(0.85f), Depth = place.Y + 0.3f }.At(place.X, place.Y));
        }
    }
}
