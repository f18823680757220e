using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class TaskTests : HouseTest
{
    string States(string kind, params string[] tasks)
    {
        Ask("ACHV_GET_INFO", $"\"achvType\":\"{kind}\"");
        return string.Join(' ', tasks.Select(t => Last("ACHV_INFO")["achvMap"]![t]));
    }

    static string Claim(string task) => $"\"achvIds\":[\"{task}\"]";

    /// <summary>The first group: somebody lives here, the piano stands, a tip is taken.</summary>
    [Fact]
    public void Guided_tasks_lead_from_level_to_level()
    {
        Assert.Equal("1 0 0", States("4", "TK04001", "TK04002", "TK04003"));
        Ask("BUILD_SET_FACILITY", "\"areaId\":\"A11\",\"fps\":[{\"itemType\":\"AF4006\",\"pos\":\"46,17,1,4\"}]");
        Wait(20);
        Assert.Equal("ROOM_BONUS", Ask("ROOM_GET_BONUS"));
        Wait(0.1);
        Assert.Contains("ACHV_PACK_STATUS", Client.Names);
        Assert.Equal("1 1 1", States("4", "TK04001", "TK04002", "TK04003"));

        int money = Of("M1");
        Assert.StartsWith("ACHV_STATUS", Ask("ACHV_GET_REWARD", Claim("TK04001")));
        Assert.Equal("", Ask("ACHV_GET_REWARD", Claim("TK04001")));
        // What the player forgot to take comes with the gift of the group.
        Assert.Contains("ACHV_PACK_STATUS", Ask("ACHV_PACK_GET_REWARD", "\"pack\":\"GTask01\""));
        Assert.Equal("", Ask("ACHV_PACK_GET_REWARD", "\"pack\":\"GTask01\""));
        Assert.Equal((2, 3 * 80 + 160), (Player.Get<Lamplight.Server.Level>().Reached, Of("M1") - money));
        Assert.Equal("", Ask("ACHV_PACK_GET_REWARD", "\"pack\":\"GTask02\""));
    }

    /// <summary>What he finds and keeps is no story.</summary>
    [Fact]
    public void Stories_of_one_lodger_count_for_his_portrait()
    {
        string Read(bool keepsakes, int num)
        {
            foreach (var story in Core.Tables._cfgLodgerStoryProperties.Where(s => s.lodger == "L001" && s.IsCollection == keepsakes).Take(num))
            {
                Core.Work("a story", () => Player.Get<Stories>().Begin(story));
                Assert.StartsWith("STORY_READ", Ask("STORY_READ", $"\"storyId\":\"{story.storyId}\""));
            }
            Wait(0.1);
            return States("10", "TK10014", "TK10023") + " " + States("2", "TK02021");
        }
        Assert.Equal("0 0 0", Read(keepsakes: true, 3));
        Assert.Equal("1 0 1", Read(keepsakes: false, 3));
    }

    [Fact]
    public void A_suit_needs_nothing_in_the_air_and_a_place_is_won_once()
    {
        Give([.. Core.Tables.GetCfgFurnitureBySuit("ST2018").Where(f => f.Id != "RF201809").Select(f => (f.Id, 1))]);
        Core.Work("two who bar one way", () => Player.Get<Switches>().Unlock(("S32", "PT010203"), ("S32", "PT010204")));
        Wait(0.1);
        Assert.Equal("1 1 0", States("2", "TK02071", "TK02046", "TK02047"));
        Assert.Equal(1, (int)Last("ACHV_INFO")["statMap"]!["S2402"]!);
    }

    [Fact]
    public void The_seventh_morning_is_one_of_the_first_week()
    {
        for (int day = 2; day <= 7; day++) Away(24 - 0.01);
        Wait(0.1);
        Assert.Equal("1", States("7", "TK07030"));
    }

    [Fact]
    public void Nobody_is_asked_for_what_cannot_be_done_yet()
    {
        // A lodger who lives far away; the one who stands at the desk can be invited.
        Assert.Equal("-1 0", States("4", "TK04008", "TK04004"));
        // Outings, before anybody plans them, and stories, when all have been found.
        Away(30 * 24);
        Assert.Equal(("-1", "0"), (States("1", "TK01017"), States("7", "TK07105")));
        Core.Work("years", () => Player.Get<Switches>().Unlock([("S3", "scheme"), .. Core.Tables._cfgSwitches.Where(s => s.switchType is "S13" or "S16").Select(s => (s.switchType, s.unlockId))]));
        Wait(0.1);
        Assert.Contains(Client.Heard, e => e.Contains("ACHV_STATUS") && e.Contains("\"TK01017\",\"status\":0"));
        Assert.Equal("-1", States("7", "TK07105"));
    }

    /// <summary>After some months all stories have been told.</summary>
    [Fact]
    public void No_season_asks_for_more_stories_than_are_left()
    {
        Core.Developer = true;
        Away(30 * 24);
        var stories = Core.Tables._cfgLodgerStoryProperties.FindAll(s => !s.IsCollection);
        foreach (var story in stories.Skip(5)) Hear(story);
        Assert.Equal("0", States("1", "TK01021"));
        Hear(stories[0]);
        Assert.Equal("-1", States("1", "TK01021"));

        void Hear(CfgLodgerStoryProperty story) => Ask("STORY_ACTIVATE", $"\"lodgerId\":\"{story.lodger}\",\"storyId\":\"{story.storyId}\"");
    }

    /// <summary>A fourth lodger can move in once the house is good enough: then the task is listed, and the chapter waits for it.</summary>
    [Fact]
    public void A_task_that_can_be_done_now_comes_into_the_list()
    {
        Assert.Equal("-1", States("4", "TK04030"));
        ReachLevel(12);
        Wait(0.2);
        Assert.Contains(Client.Heard, e => e.Contains("ACHV_STATUS") && e.Contains("\"TK04030\",\"status\":0"));
    }

    [Fact]
    public void Tasks_of_the_first_week_end_with_it()
    {
        Ask("TUTO_SET_DATA", $"\"data\":\"{new string('1', 38)}\",\"cver\":\"1\"");
        Core.Work("supper", () => Player.Get<Tasks>().Count(Deed.Snacks, 5));
        Wait(0.1);
        Assert.Equal("1 0", States("7", "TK07003", "TK07001"));
        Away(hours: 7 * 24);
        Ask("ACHV_GET_INFO", "\"achvType\":\"7\"");
        Assert.Empty(Last("ACHV_INFO")["achvMap"]!.AsObject());
        // What was done is not lost.
        Assert.Equal(3, Of("M1101"));
        Assert.Equal("", Ask("ACHV_GET_REWARD", Claim("TK07003")));
    }

    [Fact]
    public void Tasks_of_a_later_group_wait_for_their_turn()
    {
        Wait(60);
        Ask("ROOM_GET_RENT");
        Wait(0.1);
        Assert.Equal("1", States("4", "TK04005"));
        Assert.Equal("", Ask("ACHV_GET_REWARD", Claim("TK04005")));
    }
}

/// <summary>A house whose guided tasks are over.</summary>
public sealed class DailyTaskTests() : ServerTest(empty: false)
{
    [Fact]
    public void Every_day_brings_ten_tasks_and_a_bonus_for_all_of_them()
    {
        var client = new RawClient(Core).Login();
        var player = client.Session.Player!;
        int Experience() => player.Get<Purse>()["M17"];
        int Worth(IEnumerable<string> tasks) => tasks.Sum(t => Core.Tables.GetCfgAchive(t)!.currencyMap["M17"]);
        Dictionary<string, int> Today()
        {
            Core.Tick(Core.Now + 5000);
            client.Ask("ACHV_GET_INFO", "\"achvType\":\"6\"");
            return client.Last("ACHV_INFO")!["achvMap"]!.AsObject().ToDictionary(t => t.Key, t => (int)t.Value!);
        }

        var today = Today();
        Assert.Equal((10, 0), (today.Count, today.Values.Sum()));
        client.Ask("APTTASK_BONUS");
        Assert.DoesNotContain("REWARD_INFO", client.Names);
        DoAll();
        Assert.All(Today().Values, state => Assert.Equal(1, state));

        int before = Experience();
        client.Ask("ACHV_GET_REWARD", $"\"achvIds\":[{string.Join(',', today.Keys.Select(t => $"\"{t}\""))}]");
        Assert.Equal(before + Worth(today.Keys), Experience());
        client.Ask("APTTASK_BONUS");
        Assert.Contains("REWARD_INFO", client.Names);
        client.Ask("APTTASK_BONUS");
        Assert.DoesNotContain("REWARD_INFO", client.Names);
        Core.Tick(Core.Now + 24 * 3_600_000);
        today = Today();
        Assert.Equal((10, 0), (today.Count, today.Values.Sum()));

        // What nobody has fetched by midnight is paid all the same.
        DoAll();
        Today();
        before = Experience();
        int tickets = player.Get<Purse>()["M16"] + today.Keys.SelectMany(t => Core.Tables.GetReward(Core.Tables.GetCfgAchive(t)!.rewardId).items).Where(i => i.itemType == "M16").Sum(i => i.itemNum);
        Core.Tick(Core.Now + 24 * 3_600_000);
        Assert.Equal((before + Worth(today.Keys), tickets + 1), (Experience(), player.Get<Purse>()["M16"]));

        void DoAll() => Core.Work("a busy day", () =>
        {
            foreach (var task in today.Keys.Select(Core.Tables.GetCfgAchive))
                player.Get<Tasks>().Count((Deed)int.Parse(task!.stat[^3..]), task.statValue, task.statParams);
        });
    }
}
