using Lamplight.Rules;

namespace Lamplight.Game;

// Visits. What the player may still do today, what guests have left at home, and what only a friend's house has.
partial class GameData
{
    public int _visitRandNum, _visitGiftSendNum, _visitGiftOpenNum, _visitChestNum;
    /// <summary>The egg in the nest at the station, and from when on it can be taken.</summary>
    public string _visitEgg = "";
    public long _visitEggMs;
    public List<VisitGiftData> _visitGifts = [];
    public List<VisitLogData> _visitLog = [];

    /// <summary>When the player was last told of a guest.</summary>
    public Dictionary<string, long> _announced = [];

    /// <summary>Who lives here, when this is a friend's house.</summary>
    public VisitUser? _host;
    /// <summary>Level of the house on the screen.</summary>
    public int HouseLevel => _host?.hl ?? AptLv;
    /// <summary>Chests that the player has not touched yet.</summary>
    public readonly Dictionary<Square, EnumArea> _visitChest = [];
}

public sealed class VISIT_DATA_Handler : NetworkHandler<VISIT_DATA_Data<ApartmentRoomData>>
{
    protected override void Handle(VISIT_DATA_Data<ApartmentRoomData> d) => GameManager.Instance._visitNext = Build(d);

    /// <summary>Only a whole house is shown: of one that can't be built the player sees nothing.</summary>
    public static GameData Build(VISIT_DATA_Data<ApartmentRoomData> d)
    {
        var tables = ConfigManager.Instance;
        var there = new GameData { _uuid = d.info.fid, _ownName = d.info.nm, _nickName = d.info.house, _avatar = d.info.ava, _avatarBg = d.info.avf, VisitStr = d.info.we, _host = d.info };
        if (d.info.elf != "") there._visitFairy = d.info.elf;
        foreach (var (type, ids) in d.switches) there._switchData.SetSwitch(type, ids);
        // A guest may go everywhere.
        foreach (var row in tables._cfgSwitches.Where(s => s.switchType == Opens.Place)) there.Apartment.UnlockArea(tables.GetCfgAreaEnum(row.unlockId));

        var house = there.Apartment;
        there._work.Init(d.works, 0);
        house._fcTheme = d.build.theme;
        foreach (var layout in d.build.areas) house.SetLayout(tables.GetCfgAreaEnum(layout.areaId), layout.facilities);
        // What lies about there is not for guests.
        foreach (var room in d.rooms.Values) room.drop = new();
        house.SetRoomList(d.rooms);
        house.SetLodgers(d.lodgers);
        there._plantData.Reset(d.plant);
        there.SetTree(d.wish);
        foreach (var told in d.clerks) house.ClerkAdd(told.cid, told.gid, final: true, AgentData.State.Rest).Set(told);
        there.SetDorms(d.dorms);

        (there._visitGiftSendNum, there._visitChestNum) = (d.gc, Math.Min(d.tn, d.tc));
        for (int i = 0; i < there._visitChestNum; i++) there._visitChest[PlaceForChest(there._map)] = EnumArea.Hall;
        return there;
    }

    /// <summary>Some of the floor lies below the picture.</summary>
    static Square PlaceForChest(MapManager map)
    {
        const int Tries = 50;
        var draws = Enumerable.Range(0, Tries).Select(_ => map.GetPassablePosition(EnumArea.Hall, null));
        return draws.FirstOrDefault(place => map.GetMap(EnumArea.Hall)!.GetPositionByMapTile(place).Y >= CharacterController.Lowest);
    }
}

public sealed class VISIT_RAND_Handler : NetworkHandler<VISIT_RAND_Data>
{
    protected override void Handle(VISIT_RAND_Data d)
    {
        GameManager.selfGame._visitRandNum = d.rc;
        EventController.Invoke(EnumEvent.OnVisitGiftChange);
    }
}

public sealed class INFO_RAND_Handler : NetworkHandler<INFO_RAND_Data>
{
    protected override void Handle(INFO_RAND_Data d) => EventController.Invoke(EnumEvent.OnRandomIdRecive, d.ids.FirstOrDefault() ?? "");
}

public sealed class INFO_VISIT_TYPE_Handler : NetworkHandler<INFO_VISIT_TYPE_Data>
{
    protected override void Handle(INFO_VISIT_TYPE_Data d) => GameManager.selfGame._visitAgent = d.vt;
}

public sealed class INFO_ELF_Handler : NetworkHandler<INFO_ELF_Data>
{
    protected override void Handle(INFO_ELF_Data d)
    {
        GameManager.selfGame._visitFairy = d.elf;
        EventController.Invoke(EnumEvent.OnVisitFairyChange);
    }
}

public sealed class VISIT_TREASURE_Handler : NetworkHandler<VISIT_TREASURE_Data>
{
    protected override void Handle(VISIT_TREASURE_Data d) => GameManager.Instance._visitGame?._visitChestNum = d.tc;
}

public sealed class VISIT_SEND_Handler : NetworkHandler<VISIT_SEND_Data>
{
    protected override void Handle(VISIT_SEND_Data d) { if (GameManager.Instance._visitGame is { } host && host._uuid == d.fid) host._visitGiftSendNum = d.gc; }
}

public sealed class VISIT_ALL_GIFTS_Handler : NetworkHandler<VISIT_ALL_GIFTS_Data>
{
    protected override void Handle(VISIT_ALL_GIFTS_Data d)
    {
        (GameManager.selfGame._visitGifts, GameManager.selfGame._visitGiftOpenNum) = (d.fgs, d.gc);
        EventController.Invoke(EnumEvent.OnVisitGiftChange);
    }
}

public sealed class VISIT_FRIEND_GIFT_Handler : NetworkHandler<VisitGiftData>
{
    protected override void Handle(VisitGiftData d)
    {
        var own = GameManager.selfGame;
        int at = own._visitGifts.FindIndex(g => g.fid == d.fid);
        if (d.gift.Count == 0) own._visitGifts.RemoveAll(g => g.fid == d.fid);
        else if (at < 0) own._visitGifts.Add(d);
        else own._visitGifts[at] = d;
        own._visitGiftOpenNum = d.gc;
        EventController.Invoke(EnumEvent.OnVisitGiftChange);
    }
}

public sealed class VISIT_ALL_LOGS_Handler : NetworkHandler<VISIT_ALL_LOGS_Data>
{
    protected override void Handle(VISIT_ALL_LOGS_Data d)
    {
        GameManager.selfGame._visitLog = d.vls;
        EventController.Invoke(EnumEvent.OnVisitGiftChange);
    }
}

public sealed class VISIT_WELCOME_DATA_Handler : NetworkHandler<VISIT_WELCOME_DATA_Data>
{
    protected override void Handle(VISIT_WELCOME_DATA_Data d) => GameManager.selfGame.VisitStr = d.we;
}

public sealed class VISIT_EGG_INFO_Handler : NetworkHandler<VISIT_EGG_INFO_Data>
{
    protected override void Handle(VISIT_EGG_INFO_Data d) => (GameManager.selfGame._visitEgg, GameManager.selfGame._visitEggMs) = (d.egg, d.et);
}

partial class NetworkManager
{
    /// <summary>Takes the player to a friend's house.</summary>
    public void VisitGetData(string id) => VisitGetData(id, isRand: false);
    /// <param name="isRand">The server has found him.</param>
    public void VisitGetData(string id, bool isRand) => Request("VISIT_GET_DATA", new VISIT_GET_DATA_Data { fid = id, rand = isRand ? 1 : 0 }, VisitJourney.Begin);
    /// <summary>Tells it once more during the journey, which may be over before the server has answered.</summary>
    internal void VisitGoOn(string id) => Request("VISIT_GET_DATA", new VISIT_GET_DATA_Data { fid = id, rand = GameManager.selfGame._social.GetFriend(id) == null ? 1 : 0 },
        ended: () => { if (!VisitJourney.IsOn) GameManager.Instance._visitNext = null; }, showWaiting: false);
    /// <summary>The player is at home again, and no longer with his host.</summary>
    public void InfoSyncAllData() => Request("INFO_SYNC_ALL_DATA", showWaiting: false);
    public void InfoRand() => Request("INFO_RAND", new INFO_RAND_Request { num = 1 });
    public void InfoSetVisitType(string traveller, Action? done = null) => Request("INFO_SET_VISIT_TYPE", new INFO_VISIT_TYPE_Data { vt = traveller }, done);
    public void InfoSetElf(string fairy, Action? done = null) => Request("INFO_SET_ELF", new INFO_ELF_Data { elf = fairy }, done);

    public void VisitGiftSend(string host, string egg, string msg, Action? done = null) => Request("VISIT_GIFT_SEND", new VISIT_GIFT_SEND_Data { fid = host, egg = egg, msg = msg }, done);
    public void VisitGiftOpen(string guest, string egg, int index, Action? ended = null) =>
        Request("VISIT_GIFT_OPEN", new VISIT_GIFT_OPEN_Data { fid = guest, egg = egg, index = index }, ended: ended);
    public void VisitTreasureSet(VisitResultEnum how, string host) => Request("VISIT_TREASURE", new VISIT_TREASURE_Request { vs = how, fid = host });
    public void VisitLogSet() => Request("VISIT_LOG", lasts: true);
    public void VisitWelcomeData(Action? done = null) => Request("VISIT_WELCOME_DATA", done: done, lasts: true);
    public void VisitWelcomeSet(string words, Action? done = null) => Request("VISIT_WELCOME_SET", new VISIT_WELCOME_DATA_Data { we = words }, done);
    public void VisitEggInfoSet(Action? done = null) => Request("VISIT_EGG_INFO", done: done, showWaiting: false);
    public void VisitEggGetSet(Action? done = null) => Request("VISIT_EGG_GET", done: done);
}
