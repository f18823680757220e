using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class BoatTests : HouseTest
{
    [Fact]
    public void The_boat_comes_is_stroked_twenty_times_and_sails_on()
    {
        // Whoever knows boats already has to wait for the first one.
        Ask("TUTO_SET_DATA", $"\"data\":\"{new string('1', 13)}\",\"cver\":\"1\"");
        Core.Work("the harbour", () => Player.Get<Switches>().Unlock(("S2", "A13")));
        Give(("M1", 2000), ("BT001", 1));
        Away();
        foreach (var name in new[] { "BOAT_ENTER", "BOAT_GET_REWARD" }) Assert.Equal("", Ask(name));
        Assert.Equal("BOAT_INFO", Ask("BOAT_SPEEDUP", "\"itemNum\":1,\"itemType\":\"BT001\""));
        Assert.Equal("", Ask("BOAT_GET_REWARD"));
        int money = Of("M1");
        Assert.Equal("BOAT_INFO", Ask("BOAT_ENTER"));
        Assert.Equal(money - 300, Of("M1"));
        Assert.Equal("", Ask("BOAT_ENTER"));
        for (int i = 0; i < 20; i++) Assert.Equal("REWARD_INFO BOAT_INFO", Ask("BOAT_GET_REWARD"));
        Assert.Equal("", Ask("BOAT_GET_REWARD"));
        Assert.Equal("", Ask("BOAT_LEVELUP"));
        Away(hours: 4.1);
        Assert.Equal("BOAT_INFO", Ask("BOAT_ENTER"));
    }

    [Fact]
    public void A_longer_pier_shortens_the_wait_that_has_begun()
    {
        Core.Work("the harbour", () => Player.Get<Switches>().Unlock(("S2", "A13")));
        Give(("M1", 500_000));
        ReachLevel(30);
        Away();
        Ask("BOAT_ENTER");
        for (int i = 0; i < 20; i++) Ask("BOAT_GET_REWARD");
        Assert.Equal(240, Waits());
        Ask("BOAT_LEVELUP");
        Assert.Equal(180, Waits());

        double Waits() => Math.Round(((long)Last("BOAT_INFO")["nextComeTime"]! - Core.Now) / 60_000.0);
    }

    [Fact]
    public void Each_call_of_a_day_costs_more_than_the_one_before()
    {
        Core.Work("the harbour", () => Player.Get<Switches>().Unlock(("S2", "A13")));
        Give(("M1", 5000), ("M2", 100));
        Away();
        foreach (int price in new[] { 10, 20, 40 })
        {
            Ask("BOAT_ENTER");
            for (int i = 0; i < 20; i++) Ask("BOAT_GET_REWARD");
            int had = Of("M2");
            Assert.Equal("BOAT_INFO", Ask("BOAT_SPEEDUP_BY_CUR"));
            Assert.Equal(had - price, Of("M2"));
            Assert.Equal("", Ask("BOAT_SPEEDUP_BY_CUR"));
        }
        Away();
        Assert.Equal(0, (int)Last("BOAT_INFO")["speedupRemain"]!);
        Away(hours: 24);
        Assert.Equal(3, (int)Last("BOAT_INFO")["speedupRemain"]!);
    }
}
