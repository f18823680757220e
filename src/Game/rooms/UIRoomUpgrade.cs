using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Makes a loft of one room, and says how much more rent it brings.</summary>
public sealed class UIRoomUpgrade : UpgradePanel<UIRoomUpgrade, ApartmentRoomData>
{
    protected override (Upgrade, Action?) Offered => RoomUpgrades.Raise(What) is { } loft
        ? (loft with { Desc = $"要花费<color=red>{loft.Cost.FirstOrDefault(c => c.Key == "M1").Value}</color>香蕉升级房间吗？^住客交租金额提升<color=red>{Rise}%</color>^可装修空间更大" }, null)
        : (new("房间升级", "areas/room-front-2", _ => { }) { Obstacle = () => "这间房已经是最好的了" }, null);

    int Rise
    {
        get
        {
            int now = RentOf(What.lv), then = RentOf(What.lv + 1);
            return now == 0 || then == 0 ? 0 : (then - now) * 100 / now;
        }
    }

    static int RentOf(int level) => ConfigManager.Instance.GetCfgRoomLevel(level)?.baseRent ?? 0;
}
