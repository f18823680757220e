using Lamplight.Rules;

namespace Lamplight.Game;

partial class ApartmentData
{
    /// <summary>Wishes that the player has taken on.</summary>
    public List<MissionData> _missions = [];

    const string Received = "S9501";

    /// <summary>The open wish of a lodger who would like to know how a guest is.</summary>
    public MissionData? WishAbout(string guest) => _missions.Find(m => m.st == MissionData.Active && ConfigManager.Instance.GetCfgMission(m.mid) is { stat: Received } row && row.statParam == guest);
}

public sealed class MISSION_ACCEPTED_ALL_Handler : HouseHandler<MISSION_ACCEPTED_ALL_Data>
{
    protected override void Handle(MISSION_ACCEPTED_ALL_Data d) => House._missions = d.all;
}

/// <summary>A new wish, or how far a known one is.</summary>
public sealed class MISSION_ACCEPTED_ADD_Handler : HouseHandler<MissionData>
{
    protected override void Handle(MissionData d)
    {
        int known = House._missions.FindIndex(m => m.key == d.key);
        if (known >= 0) House._missions[known] = d;
        else House._missions.Add(d);
        if (d is { st: MissionData.Active, StatsValue: 0 } && ConfigManager.Instance.GetCfgLodger(d.id1) is { } lodger)
            NoticeHint.Show(lodger, "{0}许下了新的心愿", ConfigManager.Instance.GetCfgMission(d.mid)?.Key("desc") ?? "");
        EventController.Invoke(EnumEvent.OnMissionChange);
    }
}

public sealed class MISSION_ACCEPTED_DEL_Handler : HouseHandler<MISSION_ACCEPTED_DEL_Data>
{
    protected override void Handle(MISSION_ACCEPTED_DEL_Data d)
    {
        House._missions.RemoveAll(m => m.key == d.key);
        if (d.ret == 0 && d.key.Split('_') is [var about, var lodger, ..]) TellLapsed(about, lodger);
        EventController.Invoke(EnumEvent.OnMissionDelete);
        EventController.Invoke(EnumEvent.OnMissionChange);
    }

    /// <summary>He wanted it only while he felt that way.</summary>
    static void TellLapsed(string about, string lodger)
    {
        var tables = ConfigManager.Instance;
        if (tables.GetCfgStateBuff(tables.GetCfgLodgerPurpose(about)?.buffKey ?? "") is { } mood)
            UIManager.ShowHint($"{tables.GetCfgLodger(lodger)?.Name}住客{mood.Name}状态已恢复,心愿已失效", 3);
    }
}

partial class NetworkManager
{
    public void MissionGetReward(string key, Action? done = null) => MissionGetReward([key], done);
    public void MissionGetReward(List<string> keys, Action? done = null) => Request("MISSION_GET_REWARD", new MissionKeysData { key = keys }, done);
    /// <summary>The guest was here whom a lodger has asked about.</summary>
    public void LodgerWishCheck(MissionData wish) => Request("LODGER_WISH_CHECK", new LODGER_WISH_CHECK_Data { lodgerId = wish.id1, wid = wish.mid });
    public void MissionDelMulti(List<string> keys, Action? done = null) => Request("MISSION_DEL_MULTI", new MissionKeysData { key = keys }, done);
}
