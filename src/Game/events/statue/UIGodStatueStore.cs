using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What the statue has to give for embers. Its shops open one after the other as it rises.</summary>
public sealed class UIGodStatueStore : UIStoreBase<UIGodStatueStore>
{
    readonly Tabs _areas = new([.. StatueLevels.Shops.Select(s => ConfigManager.Instance.GetCfgExploreMapByFireShop(s.Shop)?.Name ?? "")]);

    protected override string ShopId => StatueLevels.Shops[_areas.Selected].Shop;
    protected override string Currency => Coins.Embers;
    protected override (string, string) Keeper => ("shops/head-ember", "火种放下，\n东西拿走，轻一点。");

    protected override Element Front(Element[] shelves)
    {
        _areas.OnSelect = _ => Enter();
        return base.Front([_areas, .. shelves]);
    }

    protected override void Appear()
    {
        if (StatueLevels.Shops[0].Level is var first && StatueLevels.Level >= first) base.Appear();
        else UIManager.ShowHint($"神像{first + 1}级以后，它才有东西给你");
    }

    public override void Refresh()
    {
        var shops = StatueLevels.Shops;
        for (int i = 0; i < shops.Count; i++) _areas[i].Why = StatueLevels.Level >= shops[i].Level ? null : $"神像{shops[i].Level + 1}级以后开放";
        base.Refresh();
    }
}
