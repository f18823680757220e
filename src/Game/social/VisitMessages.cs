using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameData
{
    /// <summary>Who lives here, when this is a friend's house.</summary>
    public VisitUser? _host;
    /// <summary>Level of the house on the screen.</summary>
    public int HouseLevel => _host?.hl ?? AptLv;
}

public sealed class VISIT_DATA_Handler : NetworkHandler<VISIT_DATA_Data<ApartmentRoomData>>
{
    protected override void Handle(VISIT_DATA_Data<ApartmentRoomData> d)
    {
        var tables = ConfigManager.Instance;
        var there = new GameData { _uuid = d.info.fid, _nickName = d.info.nm, _avatar = d.info.ava, _avatarBg = d.info.avf, VisitStr = d.info.we, _host = d.info };
        if (d.info.elf != "") there._visitFairy = d.info.elf;
        foreach (var (type, ids) in d.switches) there._switchData.SetSwitch(type, ids);
        // A guest may go everywhere.
        foreach (var row in tables._cfgSwitches.Where(s => s.switchType == "S2")) there.Apartment.UnlockArea(tables.GetCfgAreaEnum(row.unlockId));

        var house = there.Apartment;
        there._work.Init(d.works, 0);
        house._fcTheme = d.build.theme;
        foreach (var layout in d.build.areas) house.SetLayout(tables.GetCfgAreaEnum(layout.areaId), layout.facilities);
        // What lies about there is not for guests.
        foreach (var room in d.rooms.Values) room.drop = new();
        house.SetRoomList(d.rooms);
        foreach (var told in d.lodgers)
        {
            if (house.LodgerSpwan(told.lid, final: true) is not { } lodger) continue;
            lodger.Set(told);
            house.Dress(told.lid, told.slo);
        }
        there._plantData.Reset(d.plant);
        there.SetTree(d.wish);
        foreach (var told in d.clerks) house.ClerkAdd(told.cid, told.gid, final: true, AgentData.State.Rest).Set(told);

        // Only now: of a house that could not be built the player sees nothing.
        GameManager.Instance._visitGame = there;
        UIManager.Hide(UIType.Friends);
        UIManager.Hide(UIType.Apartment);
        GameManager.Instance.LoadVisit();
        UIManager.Show(UIType.VisitGuest, CanvasLayer.Normal);
    }
}

partial class NetworkManager
{
    /// <summary>Takes the player to a friend's house.</summary>
    public void VisitGetData(string id) => Request("VISIT_GET_DATA", new FriendData { fid = id });
}
