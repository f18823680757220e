using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class OutingTests() : HouseTest(empty: false)
{
    [Fact]
    public void One_outing_at_a_time_is_paid_for_and_told_of_also_to_who_was_away()
    {
        string Go(string id) => Ask("SCHEME_START_ACTIVITY", $"\"activity\":\"{id}\"");
        int money = Of("M1");
        Assert.Equal("", Go("HD99"));
        Ask("SCHEME_GET_ACT_LIST", "\"sts\":{}");
        var first = (string)Last("SCHEME_ACT_LIST")["all"]![0]!["lodgers"]![0]!;
        Ask("SCHEME_GET_ACT_LIST", $"\"sts\":{{\"{first}\":1}}");
        Assert.Equal("SCHEME_DETAIL", Go("HD01"));
        Assert.DoesNotContain(first, Last("SCHEME_DETAIL")["lids"]!.AsArray().Select(l => (string)l!));
        Assert.Equal("", Go("HD01"));
        Assert.Equal(money - 100, Of("M1"));
        Away(hours: 8);
        Assert.NotEmpty(Last("SCHEME_RESULT")["ret"]!.AsObject());
        Away();
        Assert.DoesNotContain("SCHEME_RESULT", Client.Names);
        Core.Work("poverty", () => Player.Get<Purse>().Pay("M1", Of("M1")));
        Assert.Equal("", Go("HD01"));
        Assert.Equal("", Ask("SCHEME_CANCEL_ACTIVITY"));
    }
}
