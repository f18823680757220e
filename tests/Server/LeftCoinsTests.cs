namespace Lamplight.Tests.Server;

public sealed class LeftCoinsTests : HouseTest
{
    public LeftCoinsTests() : base(empty: false) { }

    [Fact]
    public void What_lodgers_forget_is_found_thirty_times_a_day()
    {
        int before = Player.Get<Lamplight.Server.Purse>()["M1"], found = 0;
        for (int left = 29; left >= 0; left--)
        {
            Ask("LODGER_COINS_PICK");
            var told = Last("LODGER_COINS");
            Assert.Equal(left, (int)told["left"]!);
            found += (int)told["found"]!;
        }
        Assert.Equal(before + found, Player.Get<Lamplight.Server.Purse>()["M1"]);
        Assert.Equal("", Ask("LODGER_COINS_PICK"));
        Wait(24 * 60);
        Assert.NotEqual("", Ask("LODGER_COINS_PICK"));
    }
}
