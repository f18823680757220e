using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Makes a loft of one room, and says how much more rent it brings.</summary>
public sealed class UIRoomUpgrade : UpgradePanel<UIRoomUpgrade, ApartmentRoomData>
{
    protected override (Upgrade, Action?) Offered => RoomUpgrades.Raise(What) is { } loft
        ? (loft with { Desc = $"要花费<color=red>{loft.Cost.FirstOrDefault(c => c.Key == Coins.Bananas).Value}</color>香蕉升级房间吗？^住客每次交租多<color=red>{Rise}</color>香蕉^可装修空间更大" }, null)
        : (new("房间升级", "areas/room-front-2", _ => { }) { Obstacle = () => "这间房已经是最好的了" }, null);

    int Rise => RentOf(What.lv + 1) - RentOf(What.lv);

    static int RentOf(int level) => ConfigManager.Instance.GetCfgRoomLevel(level)?.baseRent ?? 0;
}
