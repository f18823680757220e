using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The lovers' festival: six evenings on the roofs, a stand with slips, and the machine that takes them.</summary>
public sealed class UIQixi() : FestivalPage<UIQixi>(Festival, Evenings, "看星星", "星签铺", "星签机")
{
    internal const string Festival = CfgOperateActivity.Stars, Currency = "M903";
    const int Evenings = 0, Stand = 1, Machine = 2;

    readonly StarMachine _machine = new();

    /// <summary>Shop and machine have something new every day.</summary>
    static string SeenAs(int tab) => GameSaveLoad.Own(Festival + (tab == Stand ? "_Goods" : "_Pool"));
    static bool IsNew(int tab) => App.Current.Settings.Get(SeenAs(tab), 0) != GameManager.selfGame.ServerTimeDays;
    public static bool HasNews => GameManager.selfGame._operate.HasGift(Festival) || IsNew(Stand) || IsNew(Machine);

    protected override Element View()
    {
        _panels = [new StarRoofs().Fill(), new StarStand().Fill(), _machine.Fill()];
        var page = new Page("关灯一刻钟", "events/ground-stars", goesOn: true);
        page.Head.Add(new Purse(Currency, small: true) { Own = true });
        page.Add(_tabs.Pin(Place.Top, 0, 160));
        foreach (var panel in _panels) page.Add(panel);
        return page;
    }

    protected override void OnTabClick(int tab)
    {
        base.OnTabClick(tab);
        if (tab != Evenings) App.Current.Settings.Set(SeenAs(tab), GameManager.selfGame.ServerTimeDays);
        EventController.Invoke(EnumEvent.OnRedChange);
    }

    /// <summary>With a new day something is new on the other tabs again.</summary>
    protected override void ShowRed()
    {
        base.ShowRed();
        foreach (int tab in new[] { Stand, Machine }) _tabs[tab].Dot = tab != _tabs.Selected && IsNew(tab);
    }

    protected override string? Explains => _tabs.Selected switch { Evenings => "27", Stand => "28", _ => "26" };

    /// <summary>The player has its machine before him.</summary>
    internal bool IsDrawing => _machine.IsActive;

    public void RewardCatch(List<DrawData> prizes) => _machine.RewardCatch(prizes);
}
