using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameData { public readonly CatBoatData catBoat = new(); }

/// <summary>The cat boat as the server tells of it: it waits at the pier while touches are left and its time has come.</summary>
public sealed class CatBoatData
{
    BOAT_INFO_Data told = new();

    public string _boatID => told.boatId;
    public int _level => told.level;
    public int _collectTimes => told.remainNum;
    public int _speedupRemain => told.speedupRemain;
    /// <summary>The ticket of this visit.</summary>
    public bool _payed => told.isCosted != 0;

    /// <summary>Seconds until it comes.</summary>
    public double _intervalTime => (told.nextComeTime - GameManager.selfGame._serverTimestamp) / 1000.0;
    public bool IsAppear => told.boatId != "" && told.remainNum > 0 && _intervalTime <= 0;

    public CfgCatboat? Row => ConfigManager.Instance._cfgCatboats.Find(b => b.id == told.boatId);
    public CfgCatboat? Next => ConfigManager.Instance._cfgCatboats.Find(b => b.level == told.level + 1);

    internal void Set(BOAT_INFO_Data d)
    {
        told = d;
        EventController.Invoke(EnumEvent.OnBoatUpdate);
    }
}

public sealed class BOAT_INFO_Handler : NetworkHandler<BOAT_INFO_Data>
{
    protected override void Handle(BOAT_INFO_Data d) => GameManager.selfGame.catBoat.Set(d);
}

partial class NetworkManager
{
    public void BoatEnter(Action? done = null) => Request("BOAT_ENTER", done: done);
    public void BoatGetReward(Action? ended = null) => Request("BOAT_GET_REWARD", showWaiting: false, ended: ended);
    public void BoatLevelup(Action? done = null) => Request("BOAT_LEVELUP", done: done);
    public void BoatSpeedup(string item, int num, Action? done = null) => Request("BOAT_SPEEDUP", new BOAT_SPEEDUP_Data { itemType = item, itemNum = num }, done);
    public void BoatSpeedupByCur(Action? done = null) => Request("BOAT_SPEEDUP_BY_CUR", done: done);
}
