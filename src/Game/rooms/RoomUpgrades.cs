using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What can be built and bettered in the lodgers' rooms.</summary>
public static class RoomUpgrades
{
    /// <summary>So many lie on two storeys, which open together.</summary>
    const int PairRooms = 10;

    static ApartmentData House => GameManager.selfGame.Apartment;

    static string SwitchOf(int pair) => $"A111{2 * pair}";
    public static bool IsOpen(int pair) => GameManager.game._switchData.IsTargetSwitchUnlocked(SwitchOf(pair));
    /// <summary>What opens two storeys.</summary>
    public static CfgShopGoods? GoodsOf(int pair) =>
        ConfigManager.Instance.GetCfgSwitchByUnlockId(SwitchOf(pair)) is { } row ? ConfigManager.Instance.GetCfgShopGoodsByReward(row.id) : null;

    /// <summary>Onto the storeys that somebody has just opened.</summary>
    public static void GoUp(CfgShopGoods goods)
    {
        for (int pair = 1; GoodsOf(pair) is { } storeys; pair++)
            if (storeys == goods && IsOpen(pair)) GameRenderManager.Instance.ShowStorey(pair);
    }

    /// <summary>A further room. The price rises with their number. Where its storey is closed, that comes first.</summary>
    public static Upgrade? Build(int room) =>
        ConfigManager.Instance.GetCfgRoom(House._rooms.Count + 1, 1) is not { } row ? null :
        !IsOpen(room / PairRooms) ? GoodsOf(room / PairRooms) is { } storeys ? UIAreaUnlock.Of(storeys) : null :
        new("房间解锁", "room/door-closed", done => GameManager.network.RoomBuild(room, done))
        {
            Act = "打扫",
            Desc = row.Text("descLv"),
            AptLevel = row.aptLevel,
            Cost = row.needCurrency.Concat(row.needItemMap),
        };

    /// <summary>Makes a loft of a plain room. The price counts the lofts that there are, whichever room is raised.</summary>
    public static Upgrade? Raise(ApartmentRoomData room) => ConfigManager.Instance.GetCfgRoom(House.GetRoomNumByLevel(room.lv + 1, true) + 1, room.lv + 1) is not { } row ? null :
        new("房间升级", "areas/room-front-2", done => GameManager.network.RoomUpgrade(room.id, done))
        {
            Desc = row.Text("descLv"),
            AptLevel = row.aptLevel,
            Cost = row.needCurrency.Concat(row.needItemMap),
            Obstacle = () => IsSomebodyIn(room) ? "住客还在房间里，等TA离开再升级房间吧~" : null,
        };

    /// <summary>Somebody who lives there, or his guest, would stand in the dust.</summary>
    public static bool IsSomebodyIn(ApartmentRoomData room) =>
        House._lodgers.Values.Any(l => StaticData.IsRoom(l._areaCurrent) && l.RoomCurrent == room.id);

    /// <summary>More room for one kind of clothes.</summary>
    public static Upgrade? WidenWardrobe(ApartmentRoomData room, string slot)
    {
        var tables = ConfigManager.Instance;
        int level = room.GetWrLv(slot);
        if (tables.GetCfgFurnUpgrade(level) is not { } row || tables.GetCfgFurnUpgrade(level + 1) is not { } next) return null;
        return new("衣柜升级", "room/wardrobe-open", done => GameManager.network.RoomWardrobeUpgrade(room.id, slot, done))
        {
            Desc = row.Text("descLv"),
            AptLevel = next.aptLevel,
            Cost = row.upgradeCurrency,
        };
    }
}
