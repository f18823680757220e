using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class FairTests : HouseTest
{
    const string Cards = "\"gameId\":\"GAME004\"";

    public FairTests() => Core.Work("a fair", () => Player.Get<Switches>().Unlock(("S2", "A15")));

    string Play(int score) => Ask("PLAY_OFFLINE_END", $"{Cards},\"index\":2,\"score\":{score}");

    [Fact]
    public void A_game_is_thought_out_once_and_takes_its_time()
    {
        Assert.Equal("", Play(3));
        Core.Work("money", () =>
        {
            Player.Get<Purse>().Add("M1", 2000);
            Player.Get<Fair>().Bring("GAME001");
        });
        int money = Of("M1");
        Assert.Contains("PLAY_OFFLINE_GAME", Ask("PLAY_OFFLINE_DEV", Cards));
        Assert.Equal("", Ask("PLAY_OFFLINE_DEV", Cards));
        Assert.Equal("", Ask("PLAY_ONLINE_DEV", Cards));
        Assert.Equal(money - 600, Of("M1"));
        Assert.Equal("", Play(3));
        Wait(5 * 60);
        Assert.Contains("PLAY_OFFLINE_END", Play(3));
    }

    [Fact]
    public void The_first_game_is_a_present()
    {
        int money = Of("M1");
        Ask("PLAY_OFFLINE_DEV", Cards);
        Assert.Equal(money, Of("M1"));
        Assert.Equal("", Play(3));
        Wait(1);
        Assert.Contains("PLAY_OFFLINE_END", Play(3));
    }

    [Fact]
    public void Without_a_fair_nobody_plays()
    {
        var other = new RawClient(Core).Login("other");
        foreach (var (name, game) in new[] { ("PLAY_OFFLINE_DEV", "GAME004"), ("PLAY_ONLINE_ENQUEUE", "GAME601") })
        {
            other.Ask(name, $"\"gameId\":\"{game}\"");
            Assert.NotNull(other.Last("ERROR"));
        }
    }

    /// <summary>Nor does it cost anything to fail at once in the rounds that follow.</summary>
    [Fact]
    public void One_round_a_day_is_on_the_house()
    {
        Core.Work("a game", () => Player.Get<Fair>().Bring("GAME004"));
        Away(hours: 24);
        Assert.Equal("GAME004", (string)Last("PLAY_OFFLINE_BEGIN")["gameId"]!);
        Play(9);
        Assert.Equal(0, Free());
        for (int i = 0; i < 3; i++)
        {
            Wait(0.25);
            Play(0);
        }
        Assert.Equal(0, Free());
        Wait(60);
        Play(9);
        Assert.Equal(1, Free());
        Ask("PLAY_ALL");
        Assert.Equal(0, (long)Last("PLAY_ALL")["offs"]![0]!["ems"]!);

        int Free() { Ask("PLAY_ALL"); return (int)Last("PLAY_TIMES")["fn"]!; }
    }

    /// <summary>The grade that the client names counts for nothing, nor does a score that nobody can have by now.</summary>
    [Fact]
    public void Rounds_are_graded_anew_and_pay_so_much_a_day()
    {
        Core.Work("a game", () => Player.Get<Fair>().Bring("GAME004"));
        Wait(0.1);
        Play(3);
        Assert.Equal(2, Of("M14"));
        Assert.Equal("", Play(9));
        Assert.Equal("", Play(0));
        Wait(60);
        Assert.Equal("", Play(10));
        Assert.Equal("", Play(-1));
        Play(9);
        Assert.Equal(7, Of("M14"));
        Wait(60);
        Play(9);
        // Three were free.
        Wait(60);
        Assert.Equal("", Play(9));
        Core.Work("tickets", () => Player.Get<Purse>().Add("M5", 9));
        for (int i = 0; i < 5; i++) { Play(9); Wait(60); }
        Assert.Equal((20, 4), (Of("M14"), Of("M5")));
        Away(hours: 24);
        Play(9);
        Assert.Equal((25, 4), (Of("M14"), Of("M5")));
    }
}
