using System.Text.Json.Nodes;
using Lamplight.Rules;
using Lamplight.Server;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Server;

public sealed class NeighbourTests : HouseTest
{
    /// <summary>At home in the first hours of each test.</summary>
    const string Neighbour = "N0001";

    static readonly NeighbourTalk Talk = Json.Read<NeighbourTalk>(File.ReadAllText(Path.Combine(Folders.Content, "server", "talks.json")));

    List<string> Heard => [.. Client.Heard.Where(t => t.StartsWith("""{"event":"CHAT_MSG",""")).Select(t => JsonNode.Parse(t)!["data"]!).Where(m => (string)m["fid"]! == Neighbour).Select(m => (string)m["msg"]!)];

    void Say(string text) => Assert.Equal("", Ask("CHAT_SEND_MSG", $"\"c\":\"C1\",\"tid\":\"{Neighbour}\",\"msg\":\"{text}\""));

    List<JsonNode> Letters()
    {
        Ask("MAIL_GET_ALL");
        return [.. Last("MAIL_ALL")["all"]!.AsArray().Where(m => (string)m!["mt"]! == "MT2").Select(m => m!)];
    }

    [Fact]
    public void A_neighbour_answers_to_the_point_once_and_not_always_the_same()
    {
        var night = Talk.people[Neighbour].topics["night"];
        Say("今天好长");
        Say("晚安");
        Wait(0.3);
        var first = Assert.Single(Heard);
        Assert.Contains(first, night.says);
        Say("晚安");
        Wait(0.3);
        Assert.NotEqual(first, Assert.Single(Heard));
        Assert.Contains(Heard[0], night.says);
    }

    [Fact]
    public void Neighbours_write_by_themselves_come_back_to_a_subject_and_wait_for_an_answer()
    {
        Say("晚安");
        Wait(1);
        var all = new Dictionary<(string, long), string>();
        for (int day = 0; day < 30; day++)
        {
            Away(24);
            foreach (var m in Last("CHAT_MSG_LIST")["msgs"]!.AsArray()) all[((string)m!["fid"]!, (long)m["ms"]!)] = (string)m["msg"]!;
        }
        // The answer, and one line of each that nobody has answered.
        Assert.Equal(4, all.Count);
        Assert.Contains(Talk.people[Neighbour].topics["night"].later, all.Values);
    }

    [Fact]
    public void A_parcel_is_thanked_for_and_returned_but_never_with_a_gain()
    {
        Give(("MT112", 5), ("M1", 1000));
        int money = Of("M1");
        Assert.Equal("EXPRESS_RET", Ask("EXPRESS_ITEMS_FAST", $"\"fid\":\"{Neighbour}\",\"items\":[\"MT112\",\"MT112\",\"MT112\"]"));
        Assert.Equal((0, 2, money - 200), ((int)Last("EXPRESS_RET")["ret"]!, Of("MT112"), Of("M1")));
        Wait(3);
        Assert.Contains(Heard, line => line.Contains("羊毛"));
        Away(30);
        var letter = Letters().Single(l => ((string)l["h"]!).Contains("羊毛"));
        Assert.Equal(Neighbour, (string)letter["sid"]!);
        int worth = letter["rpd"]!["T2"]!.AsObject().Sum(t => Core.Tables.GetCfgProp(t.Key)!.value * (int)t.Value!);
        Assert.InRange(worth, 1, 3 * Core.Tables.GetCfgProp("MT112")!.value);
        Ask("MAIL_GET_REWARD", $"\"mid\":\"{letter["mid"]}\"");
        Assert.NotNull(Last("REWARD_INFO"));
    }

    /// <summary>What waits for a place at the station does not pile up behind it.</summary>
    [Fact]
    public void Whoever_fetches_no_parcels_for_months_is_not_buried_in_them()
    {
        for (int week = 0; week < 26; week++) Away(7 * 24);
        Give(("M1", 10_000));
        Ask("EXPRESS_TAKE_ALL");
        Away(24);
        Assert.InRange(Letters().Count, 0, 2);
    }

    [Fact]
    public void On_the_birthday_every_neighbour_thinks_of_the_player_once()
    {
        var today = Core.Time;
        Ask("INFO_SET_BIRTH", $"\"bd\":{today.Day},\"bm\":{today.Month}");
        // Some of them are out for a while.
        for (int i = 0; i < 4; i++) Away(2);
        Assert.Equal(3, Letters().Count);
        Ask("INFO_SET_BIRTH", $"\"bd\":{today.AddDays(1).Day},\"bm\":{today.AddDays(1).Month}");
        Away(24);
        Assert.InRange(Letters().Count, 3, 4);
    }
}
