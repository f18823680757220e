using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class FishingTests : HouseTest
{
    static string Result(string fish, int depth, string bait = "FB001") => $"\"aid\":\"YT01\",\"bait\":\"{bait}\",\"fish\":\"{fish}\",\"hier\":{depth}";

    [Fact]
    public void Only_what_swims_there_is_caught_and_not_too_quickly()
    {
        Ask("FISH_GET_AREA_LIST", "\"aids\":[\"YT01\"]");
        Assert.Empty(Last("FISH_AREA_LIST")["all"]!.AsArray());
        Core.Work("the rod", () => Player.Get<Switches>().Unlock(("S1", "M0004")));
        // The first bait lies ready.
        Wait(0.1);
        Give(("M1", 5000));
        Ask("FISH_GET_AREA_LIST", "\"aids\":[\"YT01\",\"YT02\"]");
        var pond = Last("FISH_AREA_LIST")["all"]!.AsArray().Single()!;
        var fish = pond["h1"]!.AsObject().First().Key;
        Assert.Equal("REWARD_INFO FISH_AREA_LIST", Ask("FISH_RESULT", Result(fish, 1)));
        Assert.Equal("", Ask("FISH_RESULT", Result(fish, 1)));
        Wait(0.1);
        foreach (var data in new[] { Result("FI303", 3), Result(fish, 3), Result(fish, 4), Result(fish, 1, "FB003"), Result("MT101", 1) }) Assert.Equal("", Ask("FISH_RESULT", data));
        Assert.Equal((1, 4), (Of(fish), Of("FB001")));
        Assert.Equal("", Ask("FISH_AREA_UNLOCK", "\"aid\":\"YT02\""));
        for (int i = 0; i < 4; i++) Assert.Equal("FISH_AREA_LIST", Ask("FISH_REFRESH", "\"aid\":\"YT01\""));
        Assert.Equal("", Ask("FISH_REFRESH", "\"aid\":\"YT01\""));
        // A film still brings some, to ponds that are open.
        Give(("M16", 1));
        int tickets = Of("M16");
        Assert.Equal("", Ask("ADVERT_REWARD", "\"adid\":\"ADP013\",\"aid\":\"YT02\",\"skip\":1"));
        Assert.Equal("FISH_AREA_LIST ADVERT_ALL", Ask("ADVERT_REWARD", "\"adid\":\"ADP013\",\"aid\":\"YT01\",\"skip\":1"));
        Assert.Equal(tickets - 1, Of("M16"));
    }
    [Fact]
    public void What_hangs_on_the_line_at_midnight_is_caught()
    {
        Core.Work("the rod", () => Player.Get<Switches>().Unlock(("S1", "M0004")));
        Wait(0.1);
        List<(string Fish, int Depth)> Swim()
        {
            Ask("FISH_GET_AREA_LIST", "\"aids\":[\"YT01\"]");
            var pond = Last("FISH_AREA_LIST")["all"]!.AsArray().Single()!;
            return [.. from depth in new[] { 1, 2, 3 } from fish in pond[$"h{depth}"]!.AsObject() select (fish.Key, depth)];
        }
        void UntilMidnight(double minutes) => Wait((Player.Get<Cycles>().EndOf(Cycles.Day) - Core.Now) / 60_000.0 + minutes);
        (string Fish, int Depth) late = ("", 0);
        for (int nights = 0; late.Depth == 0 && nights < 20; nights++)
        {
            UntilMidnight(-1);
            var before = Swim();
            UntilMidnight(0.5);
            late = before.Except(Swim()).FirstOrDefault(f => f.Depth == 1, late);
        }
        Assert.Equal("REWARD_INFO FISH_AREA_LIST", Ask("FISH_RESULT", Result(late.Fish, late.Depth)));
        Wait(0.1);
        Assert.Equal("", Ask("FISH_RESULT", Result(late.Fish, late.Depth)));
    }
}
