using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A team has found the way to another place: its picture comes out of the fog.</summary>
public sealed class UIExploreUnlock : PrizePanel<UIExploreUnlock, string>
{
    const float Waits = 1, Clears = 2;

    /// <summary>Tells of the place that the last trip has opened, once, when the player has taken what it has brought home.</summary>
    public static bool Tell()
    {
        var explore = GameManager.selfGame._exploreData;
        var area = explore._areaUnlock;
        explore._areaUnlock = "";
        if (area == "" || !GameManager.network.LoginDone) return false;
        UIManager.ShowReward([], () => Show(area));
        return true;
    }

    protected override Prize? PrizeFor(string id)
    {
        if (ConfigManager.Instance.GetCfgExploreArea(id) is not { } area) return null;
        var place = new Element { new Picture(area.res) { Fit = Fit.Cover, Clips = true }.Fill() };
        place.Clips = true;
        foreach (var (side, way) in new[] { ("left", -1), ("right", 1) })
        {
            var fog = new Picture("explore/fog-" + side) { Fit = Fit.Cover }.Fill();
            place.Add(fog);
            fog.MoveBy(way * 760, 0, Clears, Ease.InOutSine).After(Waits);
        }
        AudioManager.PlayCustomAudioEffect("zhenguidaoju");
        return new Prize("新的地方", place, area.Name, area.desc, photo: true, word: "知道了", moment: Moment.Place);
    }
}
