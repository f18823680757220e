namespace Lamplight.Tests.Server;

public sealed class LoginTests : ServerTest
{
    [Fact]
    public void The_whole_state_comes_between_two_events_and_then_the_acknowledgement()
    {
        var client = new RawClient(Core).Login();
        var names = client.Names.ToList();
        Assert.Equal("LOGIN_BEGIN", names[0]);
        Assert.Equal(["LOGIN_DONE", "1"], names[^2..]);
        foreach (var needed in "TIME_GAME_MS SWITCH_INFO ITEM_ALL CURRENCY_MULTI BUILD_ALL_AREAS ROOM_ALL LODGER_ALL CLERK_ALL WORK_ALL CLERK_ALL_WORKS INFO_SELF_DETAIL".Split(' '))
            Assert.Contains(needed, names);
        Assert.Equal(500, (int)client.Last("CURRENCY_MULTI")!["multi"]!["M1"]!);
        Assert.Equal("L037", (string)client.Last("ROOM_ALL")!["rooms"]!["0"]!["lid"]!);
        Assert.Equal(["somebody new (100001) came, 1 here"], Log);
    }
}
