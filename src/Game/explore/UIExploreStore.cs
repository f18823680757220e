using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>Outfit for journeys at the camp, and the small shops of the maps.</summary>
public sealed class UIExploreStore : UIStoreBase
{
    const string Camp = "S201";

    string _shop = Camp;

    protected override string ShopId => _shop;
    protected override (string, string) Keeper => _shop == Camp ? ("shops/head-camp", "地图拿反了也没关系，\n东西带对就行。") : ($"shops/head-map-{_shop[^1]}", "走了这么远，\n挑一样带回去吧。");

    /// <param name="shop">The one on a map; otherwise that of the camp.</param>
    public static void Open(string shop = Camp) => UIManager.Show(UIType.ExploreStore, CanvasLayer.Top, shop);

    public override void Open(params object[] args)
    {
        _shop = args is [string shop] ? shop : Camp;
        base.Open(args);
    }
}
