using System.Text.Json.Nodes;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class VisitTests() : HouseTest(empty: false)
{
    static string Lines(JsonNode? book) => string.Join(' ', book!["vls"]!.AsArray().Select(l => $"{l!["fid"]}:{l["va"]}{l["vs"]}{l["bf"]}"));

    [Fact]
    public void Chests_and_eggs_last_for_a_day_and_only_where_the_player_has_been()
    {
        Give(("VG001", 3));
        Assert.Equal("", Ask("VISIT_TREASURE", "\"vs\":0,\"fid\":\"N0001\""));
        Assert.Equal("", Ask("VISIT_GIFT_SEND", "\"fid\":\"N0001\",\"egg\":\"VG001\",\"msg\":\"\""));
        Ask("VISIT_GET_DATA", "\"fid\":\"N0001\"");
        Assert.Equal((2, 3, 1), ((int)Last("VISIT_DATA")["tn"]!, (int)Last("VISIT_DATA")["tc"]!, (int)Last("VISIT_DATA")["gc"]!));

        // Nobody is so quick, and nobody opens more than there are.
        Assert.Equal("", Ask("VISIT_TREASURE", "\"vs\":0,\"fid\":\"N0001\""));
        Wait(0.1);
        Assert.Equal("REWARD_INFO VISIT_TREASURE", Ask("VISIT_TREASURE", "\"vs\":0,\"fid\":\"N0001\""));
        Assert.Equal("", Ask("VISIT_TREASURE", "\"vs\":0,\"fid\":\"N0001\""));
        Wait(0.1);
        Assert.Equal("VISIT_TREASURE", Ask("VISIT_TREASURE", "\"vs\":1,\"fid\":\"N0001\""));
        Wait(0.1);
        Assert.Equal("", Ask("VISIT_TREASURE", "\"vs\":0,\"fid\":\"N0001\""));
        Ask("VISIT_GET_DATA", "\"fid\":\"N0002\"");
        Assert.Equal(1, (int)Last("VISIT_DATA")["tc"]!);

        Assert.Equal("", Ask("VISIT_GIFT_SEND", "\"fid\":\"N0001\",\"egg\":\"YL001\",\"msg\":\"\""));
        Assert.Equal("VISIT_SEND", Ask("VISIT_GIFT_SEND", "\"fid\":\"N0001\",\"egg\":\"VG001\",\"msg\":\"我来参观啦!\""));
        Assert.Equal("", Ask("VISIT_GIFT_SEND", "\"fid\":\"N0001\",\"egg\":\"VG001\",\"msg\":\"\""));
        Assert.Equal(2, Of("VG001"));
        Away(24);
        Ask("VISIT_GET_DATA", "\"fid\":\"N0001\"");
        Assert.Equal((2, 3, 1), ((int)Last("VISIT_DATA")["tn"]!, (int)Last("VISIT_DATA")["tc"]!, (int)Last("VISIT_DATA")["gc"]!));

        // Whoever is there at midnight can still leave his egg.
        Wait(24 * 60);
        Assert.Equal(("N0001", 1), ((string)Last("VISIT_SEND")["fid"]!, (int)Last("VISIT_SEND")["gc"]!));
        Assert.Equal("", Ask("VISIT_GIFT_SEND", "\"fid\":\"N0002\",\"egg\":\"VG001\",\"msg\":\"\""));
        Assert.Equal("VISIT_SEND", Ask("VISIT_GIFT_SEND", "\"fid\":\"N0001\",\"egg\":\"VG001\",\"msg\":\"\""));
    }

    [Fact]
    public void Whoever_is_a_guest_over_midnight_was_there_on_both_days()
    {
        // Before 5 January nobody counts.
        Away(24 * 5);
        Give(("VG001", 1));
        const string friend = "\"fid\":\"N0001\"";
        Ask("VISIT_GET_DATA", friend);
        Wait(24 * 60);
        Ask("VISIT_GIFT_SEND", friend + ",\"egg\":\"VG001\",\"msg\":\"\"");
        Ask("VISIT_GET_DATA", friend);
        Ask("ACHV_GET_INFO", "\"achvType\":\"1\"");
        Assert.Equal(2, (int)Last("ACHV_INFO")["statMap"]!["S1508_PF"]!);
    }

    [Fact]
    public void Two_players_visit_each_other_and_the_host_gets_all_that_was_left()
    {
        Give(("VG002", 2));
        var host = new RawClient(Core).Login("host");
        // A stranger comes in only when the server has found the house for him.
        Assert.Equal("", Ask("VISIT_GET_DATA", "\"fid\":\"100002\""));
        Assert.Equal("", Ask("VISIT_GET_DATA", "\"fid\":\"100002\",\"rand\":1"));
        Ask("INFO_RAND", "\"num\":1");
        Assert.Equal("100002", (string)Last("INFO_RAND")["ids"]![0]!);
        Assert.Equal("VISIT_RAND VISIT_DATA", Ask("VISIT_GET_DATA", "\"fid\":\"100002\",\"rand\":1"));
        // The first answer may have got lost with the line.
        Assert.Equal("VISIT_DATA", Ask("VISIT_GET_DATA", "\"fid\":\"100002\",\"rand\":1"));
        Wait(0.1);
        Ask("VISIT_TREASURE", "\"vs\":7,\"fid\":\"100002\"");
        host.Heard.Clear();
        Ask("VISIT_GIFT_SEND", "\"fid\":\"100002\",\"egg\":\"VG002\",\"msg\":\"[灯] <b>真亮\"");
        // The town may have written to him, too.
        Assert.Equal(["VISIT_FRIEND_GIFT", "CHAT_MSG"], host.Names.Where(name => name != "MAIL_FINAL"));
        Assert.Equal("[灯] <b>真亮", (string)host.Last("VISIT_FRIEND_GIFT")!["gift"]!["VG002"]![0]!);

        host.Ask("VISIT_LOG");
        Assert.Equal("100001:000 100001:110", Lines(host.Last("VISIT_ALL_LOGS")));
        host.Ask("VISIT_GIFT_OPEN", "\"fid\":\"100001\",\"egg\":\"VG002\",\"index\":1");
        Assert.Null(host.Last("REWARD_INFO"));
        host.Ask("VISIT_GIFT_OPEN", "\"fid\":\"100001\",\"egg\":\"VG002\",\"index\":0");
        Assert.Equal((40, 0), ((int)host.Last("REWARD_INFO")!["src"]!, host.Last("VISIT_FRIEND_GIFT")!["gift"]!.AsObject().Count));
        host.Ask("VISIT_GIFT_OPEN", "\"fid\":\"100001\",\"egg\":\"VG002\",\"index\":0");
        Assert.Null(host.Last("REWARD_INFO"));
    }

    [Fact]
    public void A_host_knows_who_is_in_his_house_and_gets_no_more_eggs_than_fit()
    {
        var host = new RawClient(Core).Login("host");
        host.Ask("INFO_INVITE_FRIEND", "\"fid\":\"100001\"");
        Ask("INFO_ADD_FRIEND", "\"fid\":\"100002\"");
        Assert.Equal("100001", Come());
        Ask("INFO_SYNC_ALL_DATA");
        Assert.Equal("", Inside());
        Come();
        // Whoever goes on to somebody else has left, and so has he whose line breaks.
        Ask("VISIT_GET_DATA", "\"fid\":\"N0001\"");
        Assert.Equal("", Inside());
        Come();
        host.Session.Close();
        host = new RawClient(Core).Login("host");
        Assert.Equal("100001", Inside());
        Client.Session.Close();
        Core.Tick(Core.Now + 2000);
        Assert.Equal("", Inside());

        Away(0);
        Assert.True(Core.Work("eggs", () => { for (int i = 0; i < 60; i++) host.Session.Player!.Get<GuestBook>().Take(new() { fid = "N0001" }, "VG001", "", Core.Now); }));
        Ask("VISIT_GET_DATA", "\"fid\":\"100002\"");
        Assert.Equal(-1, (int)Last("VISIT_DATA")["gc"]!);

        string Come()
        {
            Ask("VISIT_GET_DATA", "\"fid\":\"100002\"");
            return Inside();
        }

        string Inside() => string.Join(' ', host.Last("VISIT_INSIDE")!["all"]!.AsArray().Select(g => (string)g!["fid"]!));
    }

    [Theory]
    [InlineData("欢迎，茶在桌上", true)]
    [InlineData("", true)]
    [InlineData("一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十一", false)]
    [InlineData("\\u200b\\u0007", false)]
    public void A_greeting_is_short_and_fit_for_everybody(string words, bool fits)
    {
        var told = Ask("VISIT_WELCOME_SET", $"\"we\":\"{words}\"");
        Assert.Equal(fits, told == "VISIT_WELCOME_DATA");
        Ask("VISIT_WELCOME_DATA");
        Assert.Equal(fits ? words : "门没锁，灯亮着，请慢慢上楼。", (string)Last("VISIT_WELCOME_DATA")["we"]!);
    }

    [Fact]
    public void Neighbours_come_by_themselves_and_return_an_egg()
    {
        Give(("VG001", 1));
        Ask("VISIT_GET_DATA", "\"fid\":\"N0003\"");
        Ask("VISIT_GIFT_SEND", "\"fid\":\"N0003\",\"egg\":\"VG001\",\"msg\":\"\"");
        Wait(45);
        Assert.Contains("N0003", Core.Find("100001")!.Get<GuestBook>().Givers);
        Away(24 * 20);
        Ask("VISIT_LOG");
        var lines = Last("VISIT_ALL_LOGS")["vls"]!.AsArray();
        Assert.InRange(lines.Count, 5, 50);
        Assert.All(lines, l => Assert.InRange((long)l!["ms"]!, 0, Core.Now));
        Assert.InRange(Core.Find("100001")!.Get<GuestBook>().Givers.Count(), 1, 3);
    }

    [Fact]
    public void The_nest_at_the_station_has_an_egg_at_once_and_then_after_some_hours()
    {
        int before = Of("VG001");
        Ask("VISIT_EGG_INFO");
        Assert.Equal("REWARD_INFO VISIT_EGG_INFO", Ask("VISIT_EGG_GET"));
        Assert.Equal("", Ask("VISIT_EGG_GET"));
        Wait(8 * 60 + 1);
        Ask("VISIT_EGG_GET");
        Assert.Equal(before + 2, Of("VG001"));
    }

    [Theory]
    [InlineData("INFO_SET_ELF", "elf", "XJL001", "XJL002")]
    [InlineData("INFO_SET_VISIT_TYPE", "vt", "WJXX001", "WJXX003")]
    public void Only_looks_that_were_earned_can_be_worn(string ask, string key, string own, string missing)
    {
        Assert.Equal(ask.Replace("SET_", ""), Ask(ask, $"\"{key}\":\"{own}\""));
        Assert.Equal("", Ask(ask, $"\"{key}\":\"{missing}\""));
    }
}
