using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A prize as it is shown: a thing, or a clerk. One who lived here already has left something instead.</summary>
public sealed record DrawData(PropData? prop, string clerk, int lv)
{
    public bool full => clerk != "" && prop != null;
    /// <summary>The own id of a clerk who has come to stay.</summary>
    public string Joins { get; init; } = "";
    public AgentClerkData? Newcomer => GameManager.selfGame.Apartment.ClerkGet(Joins);
    /// <summary>A thing has one of its own, which its cell shows everywhere.</summary>
    public Ui.Quality Grade => (Ui.Quality)Math.Clamp((clerk == "" && prop != null ? ConfigManager.Instance.GetCfgProp(prop.itemType)?.quality ?? 1 : lv) - 1, 0, 4);
}

partial class ShopData
{
    readonly Dictionary<string, DRAW_POOL_INFO_Data> _drawPoolData = [];

    public DRAW_POOL_INFO_Data? GetDrawPool(string pool) => _drawPoolData.GetValueOrDefault(pool);
    public void UpdateDrawPool(DRAW_POOL_INFO_Data pool) => _drawPoolData[pool.pool] = pool;
}

public sealed class DRAW_POOL_LIST_Handler : NetworkHandler<DRAW_POOL_LIST_Data>
{
    protected override void Handle(DRAW_POOL_LIST_Data d) => d.all.ForEach(GameManager.selfGame._shop.UpdateDrawPool);
}

public sealed class DRAW_POOL_INFO_Handler : NetworkHandler<DRAW_POOL_INFO_Data>
{
    protected override void Handle(DRAW_POOL_INFO_Data d) => GameManager.selfGame._shop.UpdateDrawPool(d);
}

/// <summary>What came out. The things themselves have come by events of their own, new clerks just before.</summary>
public sealed class DRAW_RET_Handler : NetworkHandler<DRAW_RET_Data>
{
    protected override void Handle(DRAW_RET_Data d)
    {
        var tables = ConfigManager.Instance;
        var prizes = new List<DrawData>();
        foreach (var one in d.ret)
        {
            int lv = tables.GetCfgDraw(one.id)?.lv ?? tables.GetCfgDrawPool(d.pool)?.lv ?? 0;
            prizes.AddRange(one.re.T1.Select(c => new DrawData(new(tables.GetCurrencyProp(c.Key), c.Value), "", lv)));
            // Things that come with a clerk are what he leaves because he lives here already.
            var things = one.re.T2.Select(i => new PropData(i.Key, i.Value));
            if (one.re.T9.Keys.FirstOrDefault() is { } clerk) prizes.Add(new(things.FirstOrDefault(), clerk, lv));
            else prizes.AddRange(things.Select(thing => new DrawData(thing, "", lv)));
        }
        // The last of them is the last who has come.
        var clerks = GameManager.selfGame._agents.OfType<AgentClerkData>().ToList();
        for (int i = prizes.Count - 1; i >= 0; i--)
            if (prizes[i] is { clerk: not "", full: false } && clerks.FindLast(c => c.template == prizes[i].clerk) is { } clerk && clerks.Remove(clerk)) prizes[i] = prizes[i] with { Joins = clerk.gID };
        // Another machine may be open below.
        if (d.pool == StarMachine.Pool && UIQixi.Shown is { IsDrawing: true } stars) stars.RewardCatch(prizes);
        else if (d.pool == MoonCrackers.Pool && UIZhongqiu.Shown is { } moon) moon.RewardCatch(prizes);
        else if (d.pool == GameManager.selfGame._adAll?.ad.pool && UIAdTurntable.Shown is { } wheel) wheel.DoTurn(d.ret[0].id, prizes);
        else if (d.pool is CfgDrawPool.Cans or CfgDrawPool.HouseCans && UIStoreCan.Shown is { } cans) cans.RewardCatch(prizes);
        // Whoever has gone before the answer came still sees what he has got.
        else UIManager.ShowReward(prizes.Select(p => p.prop).OfType<PropData>());
    }
}

partial class NetworkManager
{
    public void DrawGetLevelRewarDs(string pool, List<int> lvs, Action? done = null) =>
        Request("DRAW_GET_LEVEL_REWARD", new DRAW_GET_LEVEL_REWARD_Data { pool = pool, lvs = lvs }, done);
}
