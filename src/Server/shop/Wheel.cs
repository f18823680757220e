using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The wheel at the crossing: some turns a day are free, others cost a film. After the empty field the next prize counts tenfold.</summary>
public sealed class Wheel : Topic
{
    internal const string Pool = CfgDrawPool.Wheel;
    const int Tenfold = 10;
    /// <summary>The wheel has to run down before it is turned for nothing again.</summary>
    const long Pause = 60_000;

    sealed class Turns { public int num; public long next; }
    sealed class Next { public int times = 1; }

    Turns Free => Today<Turns>("wheel");
    Next Prize => State<Next>("wheel prize");

    /// <summary>Each month has a wheel of its own.</summary>
    internal AdvertDrawData Record
    {
        get
        {
            var now = Server.Time;
            var month = new DateTimeOffset(now.Year, now.Month, 1, 0, 0, 0, now.Offset);
            return new() { pool = Pool, bms = month.ToUnixTimeMilliseconds(), ems = month.AddMonths(1).ToUnixTimeMilliseconds(), num = Free.num, nms = Free.next, dm = Prize.times };
        }
    }

    internal void TurnFree()
    {
        Demand(Free.num < Server.Tables.GetCfgDrawPool(Pool)!.freeNum, "no free turn today");
        Demand(Now >= Free.next, "it still runs");
        (Free.num, Free.next) = (Free.num + 1, Now + Pause);
        Send("ADVERT_DRAW_FREE", new AdvertDrawFreeData { num = Free.num, nms = Free.next });
        Turn();
    }

    [Advert(CfgAd.Wheel)]
    void TurnForFilm(ADVERT_REWARD_Data d, CfgAd ad) => Turn();

    void Turn()
    {
        var fields = Server.Tables.GetCfgDrawItemList(Pool);
        var field = fields[Server.Random.Next(fields.Count)];
        int times = Prize.times;
        Prize.times = field is { curMap.Count: 0, itemMap.Count: 0, clerk: "" } ? Tenfold : 1;
        if (times != Prize.times) Send("ADVERT_DRAW_DM", new AdvertDrawTimesData { dm = Prize.times });
        Send("DRAW_RET", new DRAW_RET_Data { pool = Pool, ret = [new() { id = field.id, re = Get<Draws>().Hand(field, times) }] });
    }
}
