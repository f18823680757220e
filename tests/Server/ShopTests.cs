using Lamplight.Server;

namespace Lamplight.Tests.Server;

public class ShopTests : ServerTest
{
    [Fact]
    public void Goods_cost_their_price_and_run_out()
    {
        var me = new RawClient(Core).Login();
        var player = Core.Find((string)me.Last("LOGIN_DONE")!["uid"]!)!;
        Core.Work("test", () => player.Get<Bag>().Add("XC001", 3));

        me.Ask("SHOP_GET_GOODS_LIST", "\"shopId\":\"S951\"");
        Assert.Equal(0, (int)me.Last("SHOP_GOODS_LIST")!["goods"]![0]!["na"]!);
        me.Ask("SHOP_BUY_GOODS", "\"goodsId\":\"G951001\",\"buyNum\":2");
        Assert.Equal(10, (int)me.Last("REWARD_INFO")!["reward"]!["T2"]!["CF101"]!);
        foreach (var more in new[] { 2, 0, -1 })
        {
            me.Ask("SHOP_BUY_GOODS", $"\"goodsId\":\"G951001\",\"buyNum\":{more}");
            Assert.Null(me.Last("REWARD_INFO"));
        }
        Assert.Equal((1, 10), (player.Get<Bag>()["XC001"], player.Get<Bag>()["CF101"]));

        // A gift a day.
        me.Ask("SHOP_BUY_GOODS", "\"goodsId\":\"G905001\",\"buyNum\":1");
        Assert.NotNull(me.Last("REWARD_INFO"));
        me.Ask("SHOP_BUY_GOODS", "\"goodsId\":\"G905001\",\"buyNum\":1");
        Assert.Null(me.Last("REWARD_INFO"));
        Core.Tick(Noon + 24 * 60 * 60 * 1000);
        me.Ask("SHOP_BUY_GOODS", "\"goodsId\":\"G905001\",\"buyNum\":1");
        Assert.NotNull(me.Last("REWARD_INFO"));
    }

    [Fact]
    public void A_gift_code_works_once()
    {
        var me = new RawClient(Core).Login();
        foreach (var (code, result) in new[] { ("RM000001", 0), ("RM000001", 4), ("nothing", 2) })
        {
            me.Ask("REDEEM_GET", $"\"id\":\"{code}\"");
            Assert.Equal(result, (int)me.Last("REDEEM_REWARD_RES")!["res"]!);
            Assert.Equal(result == 0, me.Last("REWARD_INFO") != null);
        }
    }
}
