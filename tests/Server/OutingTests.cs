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
        var company = Last("SCHEME_DETAIL")["lids"]!.AsArray().Select(l => (string)l!).ToHashSet();
        Assert.DoesNotContain(first, company);
        Assert.Equal("", Go("HD01"));
        Assert.Equal(money - 100, Of("M1"));
        Assert.Equal("SCHEME_DETAIL", Ask("SCHEME_GET_DETAIL"));
        Assert.Equal("HD01", (string)Last("SCHEME_DETAIL")["actId"]!);
        Away(hours: 8);
        Assert.NotEmpty(Last("SCHEME_RESULT")["ret"]!.AsObject());
        // Stories ask for how often somebody was out.
        Assert.All(Last("LODGER_ALL")["lodgers"]!.AsArray(), l => Assert.Equal(company.Contains((string)l!["lid"]!) ? 1 : 0, (int)l["sc"]!));
        Assert.Contains(Last("LODGER_LOG_ALL")["ll"]!.AsArray(), news => (int)news!["lt"]! == 4 && (int)news["fav"]! > 0);
        Away();
        Assert.DoesNotContain("SCHEME_RESULT", Client.Names);
        Core.Work("poverty", () => Player.Get<Purse>().Pay("M1", Of("M1")));
        Assert.Equal("", Go("HD01"));
        Assert.Equal("", Ask("SCHEME_CANCEL_ACTIVITY"));
    }
}
