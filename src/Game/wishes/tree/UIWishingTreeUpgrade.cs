using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>The tree grows by a level, asked for while seeds are hung on it.</summary>
public sealed class UIWishingTreeUpgrade : UIUnlock
{
    public override void Open(params object[] args)
    {
        if (GameRenderManager.Instance.CurrentArea is not AreaRoof { Next: { } next, Room: var (now, then) }) return;
        base.Open(next with { Desc = $"心愿树可放的心愿数量：{now}^长高以后：{then}" });
    }
}
