using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>All that the player owns, by kind. It only shows: things are used where they belong.</summary>
public sealed partial class UIBag : Panel<UIBag>
{
    /// <summary>The pages and their kinds, with the number of each in the item table. The chests have no kinds.</summary>
    static readonly (string Name, string Foot, (string Name, int BagType)[] Kinds)[] pages =
    [
        ("道具", "bag", [("材料", 1), ("食物", 2), ("种子", 3), ("钓鱼", 4), ("探险", 6)]),
        ("布置", "furniture", [("家具", 9), ("设施", 10), ("衣服", 8)]),
        ("心意", "gifts", [("礼物", 5), ("毛球", 7)]),
        ("宝箱", "chests", []),
    ];

    List<PropData> _data = [];

    /// <summary>From here the player comes to shops, and back.</summary>
    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, Refresh);
    }

    protected override void Begin() => _scroll.ScrollTo(0);

    public override void Refresh()
    {
        var bag = GameManager.game._bag;
        var kinds = pages[_tabs.Selected].Kinds;
        for (int i = 0; i < _kinds.Length; i++) _kinds[i].Active = i == _tabs.Selected && kinds.Length > 0;
        _foot.Topic = pages[_tabs.Selected].Foot;
        _tabs[^1].Dot = bag.GetTypeProps(PropType.Chest).Count > 0;
        _data = kinds.Length == 0 ? bag.GetTypeProps(PropType.Chest)
            : [.. ConfigManager.Instance.GetCfgPropByBagType(kinds[_kinds[_tabs.Selected].Selected].BagType).Select(row => bag.GetPropByTemplate(row.Id)).OfType<PropData>()];
        _data.Sort((a, b) => string.CompareOrdinal(a.itemType, b.itemType));
        _scroll.Reload(_data.Count);
        _empty.Active = _data.Count == 0;
    }

    void OnTabClick(int tab)
    {
        _kinds[tab].Selected = 0;
        OnTypeTabClick(0);
    }

    void OnTypeTabClick(int kind)
    {
        Refresh();
        _scroll.ScrollTo(0);
    }

    void Fill(UIProp cell, int index)
    {
        cell.Show(_data[index], among: false);
        cell.New = ItemSources.WayToStand(cell.Id) > 0 && UIProp.IsNewPiece(cell.Id);
    }

    void OnItemClick(UIProp cell)
    {
        if (ItemSources.WayToStand(cell.Id) > 0) GameManager.storage.AddFurnitureRecipe(cell.Id);
        cell.New = false;
        cell.ShowPropDetail();
    }
}
