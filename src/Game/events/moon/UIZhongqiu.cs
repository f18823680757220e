using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The moon comes to supper: crackers to please it, a gift for each visit, and a stall that takes the crackers.</summary>
public sealed class UIZhongqiu() : FestivalPage<UIZhongqiu>(Festival, calendar: 1, "放炮仗", "签到", "小铺")
{
    internal const string Festival = CfgOperateActivity.Moon, Currency = Coins.Firecrackers;
    const float Below = 860;

    readonly MoonCrackers _crackers = new();

    protected override Element View()
    {
        _panels = [_crackers.Fill(), new Sheet(Below) { new MoonVisits() }, new Sheet(Below) { new SeasonShelf("SA008", "moon") }];
        var page = new Page(ConfigManager.Instance._cfgSocialActivity.Find(a => a.id == Festival)!.Name, "events/ground-harvest");
        page.Head.Add(new Purse(Currency, small: true) { Own = true });
        page.Add(new MoonSky().Fill());
        foreach (var panel in _panels) page.Add(panel);
        page.Add(_tabs.At(46, 160));
        return page;
    }

    public void RewardCatch(List<DrawData> prizes) => _crackers.RewardCatch(prizes);

    /// <summary>The moon wakes up, and lanterns hang out for it.</summary>
    sealed class MoonSky : Element
    {
        public MoonSky()
        {
            TakesTouch = false;
            Add(new Picture("events/moon").Box(656, 122, 334, 334));
            Add(new Picture("photo/lamp-lantern").Box(90, 280, 200, 320));
            Add(new Picture("photo/lamp-lantern").Box(350, 380, 160, 256));
        }
    }
}
