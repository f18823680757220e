using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class OutingTests() : HouseTest(empty: false)
{
    /// <summary>Whoever is refused sees who can come now.</summary>
    const string Refused = "SCHEME_ACT_LIST";

    [Fact]
    public void One_outing_at_a_time_is_paid_for_and_told_of_also_to_who_was_away()
    {
        string Go(string id) => Ask("SCHEME_START_ACTIVITY", $"\"activity\":\"{id}\"");
        int money = Of("M1");
        Assert.Equal(Refused, Go("HD99"));
        Ask("SCHEME_GET_ACT_LIST", "\"sts\":{}");
        var first = (string)Last("SCHEME_ACT_LIST")["all"]![0]!["lodgers"]![0]!;
        Ask("SCHEME_GET_ACT_LIST", $"\"sts\":{{\"{first}\":1}}");
        Assert.Equal("SCHEME_ACT_LIST SCHEME_DETAIL", Go("HD01"));
        // Whoever has the list open sees that nobody else can leave now.
        Assert.All(Last("SCHEME_ACT_LIST")["all"]!.AsArray(), o => Assert.Equal(0, (int)o!["status"]!));
        var company = Last("SCHEME_DETAIL")["lids"]!.AsArray().Select(l => (string)l!).ToHashSet();
        Assert.DoesNotContain(first, company);
        Assert.Equal(Refused, Go("HD01"));
        Assert.Equal(money - 100, Of("M1"));
        Assert.Equal("SCHEME_DETAIL", Ask("SCHEME_GET_DETAIL"));
        Assert.Equal("HD01", (string)Last("SCHEME_DETAIL")["actId"]!);
        Away(hours: 8);
        Assert.NotEmpty(Last("SCHEME_RESULT")["ret"]!.AsObject());
        // Stories ask for how often somebody was out.
        Assert.All(Last("LODGER_ALL")["lodgers"]!.AsArray(), l => Assert.Equal(company.Contains((string)l!["lid"]!) ? 1 : 0, (int)l["sc"]!));
        Assert.Contains(Last("LODGER_LOG_ALL")["ll"]!.AsArray(), news => (int)news!["lt"]! == 4 && (int)news["fav"]! > 0);
        Wait(0.3, looks: true);
        Away();
        Assert.DoesNotContain("SCHEME_RESULT", Client.Names);
        Core.Work("poverty", () => Player.Get<Purse>().Pay("M1", Of("M1")));
        Assert.Equal(Refused, Go("HD01"));
        Assert.Equal(Refused, Ask("SCHEME_CANCEL_ACTIVITY"));
    }

    List<LodgerData> Everybody => [.. Core.Tables._cfgLodgers.Select(row => Player.Get<Lodgers>().Find(row.id)).OfType<LodgerData>()];

    List<string> Offered()
    {
        Ask("SCHEME_GET_ACT_LIST", "\"sts\":{}");
        return [.. Last("SCHEME_ACT_LIST")["all"]![0]!["lodgers"]!.AsArray().Select(l => (string)l!)];
    }

    [Fact]
    public void Everybody_has_his_turn_but_for_the_ill_and_who_wants_to_travel()
    {
        Give(("M1", 9000));
        Give(("MT203", 9), ("MT301", 9));
        var first = Offered();
        foreach (var (keeps, frees) in new (Action<LodgerData>, Action<LodgerData>)[]
        {
            (l => l.sts["BF301"] = new() { id = "BF301" }, l => l.sts.Remove("BF301")),
            (l => l.ts = 1, l => l.ts = 0),
        })
        {
            Core.Work("a reason", () => keeps(Player.Get<Lodgers>().Find(first[0])!));
            Assert.DoesNotContain(first[0], Offered());
            Core.Work("no more", () => frees(Player.Get<Lodgers>().Find(first[0])!));
        }
        // Nobody is called away from his table.
        Ask("FOOD_MAKE_EAT", $"\"rid\":\"F2001\",\"lids\":[\"{first[0]}\"]");
        Assert.DoesNotContain(first[0], Offered());
        Wait(1);
        Assert.Contains(first[0], Offered());

        HashSet<string> been = [];
        for (int i = 0; i < 5; i++)
        {
            Ask("SCHEME_START_ACTIVITY", "\"activity\":\"HD01\"");
            Assert.All(Last("SCHEME_DETAIL")["lids"]!.AsArray(), l => Assert.True(been.Add((string)l!)));
            Wait(21);
        }
        // Who can't come closer has not.
        Core.Work("love all round", () => { foreach (var one in Everybody) foreach (var other in Everybody) one.rel[other.lid] = 500; });
        Ask("SCHEME_START_ACTIVITY", "\"activity\":\"HD01\"");
        Wait(21);
        Assert.All(Last("SCHEME_RESULT")["ret"]!.AsObject().SelectMany(one => one.Value!.AsObject()), gain => Assert.Equal(0, (int)gain.Value!));
        Assert.Contains(Everybody, l => l.diary.Exists(page => page.id == "RJ121" && page.lid != ""));
    }

    [Fact]
    public void Who_moves_out_is_on_no_outing_any_more_and_nobody_stays_there_alone()
    {
        Give(("M1", 9000));
        List<string> Out() => [.. Last("SCHEME_DETAIL")["lids"]!.AsArray().Select(l => (string)l!)];
        Ask("SCHEME_START_ACTIVITY", "\"activity\":\"HD02\"");
        var company = Out();
        Ask("LEASE_LEAVE_FROM_ROOM", $"\"lodgerId\":\"{company[0]}\"");
        Assert.Equal(company[1..], Out());
        Ask("LEASE_LEAVE_FROM_ROOM", $"\"lodgerId\":\"{company[1]}\"");
        Assert.Empty(Out());
        Assert.Equal(0, (long)Last("SCHEME_DETAIL")["ems"]!);
    }
}
