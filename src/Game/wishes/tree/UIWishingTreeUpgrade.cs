namespace Lamplight.Game;

/// <summary>The tree grows by a level, asked for while seeds are hung on it.</summary>
public sealed class UIWishingTreeUpgrade : UpgradePanel<UIWishingTreeUpgrade, Upgrade>
{
    public static void Offer()
    {
        if (GameRenderManager.Instance.CurrentArea is AreaRoof { Next: { } next, Room: var (now, then) }) Show(next with { Desc = $"心愿树可放的心愿数量：{now}^长高以后：{then}" });
    }

    protected override (Upgrade, Action?) Offered => (What, null);
}
