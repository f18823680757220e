using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class CompanyTests : ServerTest
{
    readonly RawClient client;
    readonly List<LodgerData> all;

    public CompanyTests() : base(empty: false)
    {
        client = new RawClient(Core).Login();
        var lodgers = client.Session.Player!.Get<Lodgers>();
        all = [.. client.Last("LODGER_ALL")!["lodgers"]!.AsArray().Select(l => lodgers.Find((string)l!["lid"]!)!)];
        foreach (var lodger in all) lodger.rel.Clear();
    }

    /// <summary>How much closer they have come by it, all of them together.</summary>
    int Meet(LodgerData host, params IEnumerable<LodgerData> guests)
    {
        int before = Liking();
        client.Ask("LODGER_ACTION", $"\"action\":1,\"lodgerId\":\"{host.lid}\",\"lids\":{Json.Write(guests.Select(g => g.lid).ToList())}");
        return Liking() - before;

        int Liking() => all.Sum(l => l.rel.Values.Sum());
    }

    [Fact]
    public void Who_sits_together_comes_closer_once_a_day()
    {
        int two = Meet(all[0], all[1]);
        Assert.True(two > 0);
        Assert.Equal(0, Meet(all[1], all[0]));
        // Of three, two have met before.
        Assert.Equal(2 * two, Meet(all[0], all[1], all[2]));
        // Nobody makes friends with the whole house in a day.
        Assert.Equal(two, Meet(all[0], all[3]));
        Assert.Equal(0, Meet(all[0], all[4]));
    }

    [Fact]
    public void Who_is_not_at_home_is_in_nobodys_company()
    {
        var (one, other) = (all[0], all[1]);
        Assert.Equal(0, Meet(one, one));
        Assert.Equal(0, Meet(one));
        Assert.Equal(0, Meet(one, new LodgerData { lid = "L0" }));
        other.sts["BF301"] = new() { id = "BF301" };
        Assert.Equal(0, Meet(one, other));
    }
}
