using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The moon comes to supper: crackers to please it, a gift for each visit, and a stall that takes the crackers.</summary>
public sealed class UIZhongqiu : UIBaseFullRect
{
    internal const string Festival = "OA0009", Currency = "M4";
    const float Below = 860;

    readonly Chips _tabs = new("放炮仗", "签到", "小铺");
    readonly MoonCrackers _crackers = new();
    Element[] _panels = [];

    protected override Element View()
    {
        _tabs.OnSelect = OnTabClick;
        _panels = [_crackers.Fill(), new Sheet(Below) { new MoonVisits() }, new Sheet(Below) { new SeasonShelf("SA008") }];
        var page = new Page(ConfigManager.Instance._cfgSocialActivity.Find(a => a.id == Festival)!.Name, "events/ground-harvest");
        page.Head.Add(new Purse(Currency, small: true) { Own = true });
        page.Add(new MoonSky().Fill());
        foreach (var panel in _panels) page.Add(panel);
        page.Add(_tabs.At(46, 160));
        return page;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.EndsWith(Festival);
    }

    public override void Open(params object[] args)
    {
        base.Open(args);
        OnTabClick(_tabs.Selected);
    }

    void OnTabClick(int tab) { for (int i = 0; i < _panels.Length; i++) _panels[i].Active = i == tab; }

    public void RewardCatch(List<DrawData> prizes) => _crackers.RewardCatch(prizes);

    /// <summary>The moon wakes up, and lanterns hang out for it.</summary>
    sealed class MoonSky : Element
    {
        public MoonSky()
        {
            TakesTouch = false;
            Add(new Picture("signs/moon").Box(656, 122, 334, 334));
            Add(new Picture("photo/lamp-lantern").Box(90, 280, 200, 320));
            Add(new Picture("photo/lamp-lantern").Box(350, 380, 160, 256));
        }
    }
}
