using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameData
{
    /// <summary>Wishes that have come out of the tree, the seeds on it, and its open places.</summary>
    public List<WishTaskData> _wishTasks = [];
    public List<WishTreeSlotData> _wishTreeData = [];
    public List<int> _wishTreePos = [];

    /// <summary>Wishes of the tree, and before them that of somebody who wants to propose.</summary>
    public List<WishTaskData> Wishes => WeddingState == WeddingData.Step.Propose ? [_curWedding!.Proposal, .. _wishTasks] : _wishTasks;

    public bool IsWishTreeOpen => _switchData.IsTargetSwitchUnlocked(Opens.WishTree);

    internal void SetTree(WISH_TREE_Data told)
    {
        (_wishTreeData, _wishTreePos) = (told.tree, told.pos);
        EventController.Invoke(EnumEvent.OnWishTreeRefresh);
    }
}

public sealed class WISH_TREE_Handler : NetworkHandler<WISH_TREE_Data>
{
    protected override void Handle(WISH_TREE_Data d) => GameManager.selfGame.SetTree(d);
}

public sealed class WISH_TREE_UNLOCK_Handler : NetworkHandler<WishPlaceData>
{
    protected override void Handle(WishPlaceData d)
    {
        if (GameManager.selfGame._wishTreePos.Contains(d.pos)) return;
        GameManager.selfGame._wishTreePos.Add(d.pos);
        EventController.Invoke(EnumEvent.OnWishTreeUnlock);
    }
}

public sealed class WISH_SEED_ADD_Handler : NetworkHandler<WishTreeSlotData>
{
    protected override void Handle(WishTreeSlotData d)
    {
        GameManager.selfGame._wishTreeData.Add(d);
        EventController.Invoke(EnumEvent.OnWishTreeRefresh);
    }
}

public sealed class WISH_SEED_DEL_Handler : NetworkHandler<WishPlaceData>
{
    protected override void Handle(WishPlaceData d)
    {
        GameManager.selfGame._wishTreeData.RemoveAll(s => s.pos == d.pos);
        EventController.Invoke(EnumEvent.OnWishTreeRefresh);
    }
}

partial class NetworkManager
{
    public void WishTreeUnlock(int pos, Action? done = null) => Request("WISH_TREE_UNLOCK", new WishPlaceData { pos = pos }, done);
    public void WishSeedAdd(int pos, string wish) => Request("WISH_SEED_ADD", new WISH_SEED_ADD_Data { pos = pos, wish = wish });
    /// <summary>Opens a ripe seed.</summary>
    public void WishTaskAdd(int pos) => Request("WISH_TASK_ADD", new WishPlaceData { pos = pos }, refusal: "能许这个愿的人现在不在，晚点再来摘吧");
}
