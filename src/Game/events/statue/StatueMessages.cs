using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameData
{
    public StatueData _yang = new();
}

public sealed class STATUE_YANG_Handler : NetworkHandler<StatueData>
{
    protected override void Handle(StatueData d)
    {
        var before = GameManager.selfGame._yang;
        GameManager.selfGame._yang = d;
        EventController.Invoke(EnumEvent.OnStatueYangRefresh, before);
    }
}

partial class NetworkManager
{
    public void StatueYangAddPower(int add) => Request("STATUE_YANG_ADD_POWER", new STATUE_YANG_ADD_POWER_Data { add = add });
    public void StatueYangGetReward(Action? done = null) => Request("STATUE_YANG_GET_REWARD", done: done);
}

/// <summary>How far the statue has come.</summary>
static class StatueLevels
{
    static List<CfgGodStatue> All => ConfigManager.Instance._cfgGodStatue;

    /// <summary>Counted from 0.</summary>
    public static int Level => Math.Max(0, All.FindIndex(l => l.id == GameManager.selfGame._yang.sid));
    public static CfgGodStatue Present => All[Level];
    /// <summary>Null on the highest level.</summary>
    public static CfgGodStatue? Next => All.ElementAtOrDefault(Level + 1);
    public static List<(int Level, string Shop)> Shops => [.. All.Select((l, i) => (i, l.shopId)).Where(l => l.shopId != "")];
}
