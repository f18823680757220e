using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameData
{
    public readonly PlantData _plantData = new();
}

public sealed class PLANT_ALL_Handler : NetworkHandler<PLANT_ALL_Data>
{
    protected override void Handle(PLANT_ALL_Data d) => GameManager.selfGame._plantData.Reset(d);
}

/// <summary>All grounds of one kind.</summary>
public sealed class PLANT_LAND_Handler : NetworkHandler<PLANT_LAND_Data>
{
    protected override void Handle(PLANT_LAND_Data d) { foreach (var plot in d.land) GameManager.selfGame._plantData.Refresh(plot); }
}

public sealed class PLANT_POS_Handler : NetworkHandler<Plot>
{
    protected override void Handle(Plot d) => GameManager.selfGame._plantData.Refresh(d);
}

public sealed class PLANT_POS_LIST_Handler : NetworkHandler<PLANT_POS_LIST_Data>
{
    protected override void Handle(PLANT_POS_LIST_Data d) { foreach (var plot in d.posList) GameManager.selfGame._plantData.Refresh(plot); }
}

partial class NetworkManager
{
    // Over a slow line, too, the hand goes on from bed to bed.
    public void PlantAddSeed(Plot plot, string seed, Action? done = null) =>
        Request("PLANT_ADD_SEED", new PLANT_ADD_SEED_Data { pos = plot.pos, seed = seed, pst = plot.pst }, done, showWaiting: false);

    public void PlantGetProduct(string kind, IEnumerable<int> places, bool all = false) =>
        Request("PLANT_GET_PRODUCT", new PLANT_GET_PRODUCT_Data { posList = [.. places], pst = kind, qk = all ? 1 : 0 }, showWaiting: false);

    public void PlantSpeedUp(Plot plot, string fertilizer, int count = 1, Action? done = null) =>
        Request("PLANT_SPEEDUP", new PLANT_SPEEDUP_Data { itemType = fertilizer, pos = plot.pos, itemNum = count, pst = plot.pst }, done);

    public void PlantDisinfest(int pos, Action? done = null) => Request("PLANT_DISINFEST", new PLANT_DISINFEST_Data { pos = pos }, done);
    public void PlantFell(Plot plot, Action? done = null) => Request("PLANT_FELL", new PLANT_FELL_Data { pos = plot.pos, pst = plot.pst }, done);
    public void PlantUnlock(int pos, string kind, Action? done = null) => Request("PLANT_UNLOCK", new PLANT_UNLOCK_Data { pos = pos, pst = kind }, done);
}
