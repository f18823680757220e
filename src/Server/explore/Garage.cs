/*
 * Keeps the player's cars and raises their three levels. A car comes as a reward through Take, or
 * through Tick once the camp is open. The three upgrade requests differ only in the level and the
 * cost that they hand to Upgrade, which checks, takes the payment and raises the level.
 */
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The player's cars, and how far each has been bettered.</summary>
public sealed class Garage : Topic
{
    const string First = "Car101";

    List<ADVCarData> Cars => State<List<ADVCarData>>("cars");

    internal bool Has(string id) => Cars.Exists(c => c.cid == id);

    internal ADVCarData Car(string id)
    {
        var car = Cars.Find(c => c.cid == id);
        Demand(car != null, $"there is no car {id}");
        return car;
    }

    [Takes(CfgReward.Car)]
    void Take(CfgReward part)
    {
        Demand(Server.Tables.GetCfgCarrier(part.item) != null && !Has(part.item), $"{part.item} stands there already");
        var car = new ADVCarData { cid = part.item };
        Cars.Add(car);
        Send("ADV_CAR_ADD", car);
    }

    /// <summary>The first car belongs to the camp.</summary>
    protected internal override void Tick()
    {
        // Runs on every tick, but the car is added only while it is missing.
        if (!Get<Switches>().IsOpen(Opens.Place, Opens.Camp) || Cars.Exists(c => c.cid == First)) return;
        Cars.Add(new() { cid = First });
        SendAll();
    }

    [Login(LoginStage.Rest)]
    void SendAll() => Send("ADV_CAR_ALL", new ADV_CAR_ALL_Data { all = Cars });

    [Request("ADV_CAR_UPGRADE_SPEED")]
    void Engine(ADV_CAR_UPGRADE_Data d) => Upgrade(d, car => ref car.spdLv, level => level.spdCost);

    [Request("ADV_CAR_UPGRADE_TERRAIN")]
    void Wheels(ADV_CAR_UPGRADE_Data d) => Upgrade(d, car => ref car.terLv, level => level.trrCost);

    [Request("ADV_CAR_UPGRADE_ITEM_CAP")]
    void Boot(ADV_CAR_UPGRADE_Data d) => Upgrade(d, car => ref car.icapLv, level => level.prpCost);

    /// <summary>
    /// Gives back the level field itself and not its value, so that Upgrade can raise whichever of
    /// the three it was given.
    /// </summary>
    delegate ref int Part(ADVCarData car);

    void Upgrade(ADV_CAR_UPGRADE_Data d, Part part, Func<CfgCarrierUpgrade, OrderedDictionary<string, int>> cost)
    {
        var car = Car(d.cid);
        // An alias of the field in the car: level++ below changes the stored car, which is then
        // sent.
        ref int level = ref part(car);
        // The price stands in the row of the present level: going from 2 to 3 costs what row 2
        // says, and row 3 must exist.
        var (now, next) = (Server.Tables.GetCfgCarrierUpgrade(d.cid, level), Server.Tables.GetCfgCarrierUpgrade(d.cid, level + 1));
        // The client names the level it expects, so a request sent twice does not pay for two
        // levels.
        Demand(now != null && next != null && d.lv == level + 1 && cost(now).Count > 0, $"{d.cid} cannot reach level {d.lv}");
        Demand(!Get<Journeys>().IsOut(d.cid), $"{d.cid} is on its way");
        Get<Purse>().Pay(cost(now));
        level++;
        Send("ADV_CAR_UPGRADE", car);
    }
}
