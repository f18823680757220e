using System.Text.Json.Nodes;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class JourneyTests : HouseTest
{
    const string There = "\"aid\":\"M0101\",\"cid\":\"Car101\"";

    string[] team = [];

    void OpenCamp()
    {
        ReachLevel(2);
        Core.Work("the camp", () =>
        {
            Player.Get<Switches>().Unlock(("S2", "A12"), ("S6", "M0101"));
            foreach (var kind in new[] { "C001", "C002" }) Player.Get<Clerks>().Join(Core.Tables.GetCfgClerk(kind)!);
        });
        Give(("M1", 500));
        Away();
        team = [.. Last("CLERK_ALL")["clerks"]!.AsArray().Select(c => (string)c!["gid"]!).TakeLast(2)];
    }

    string Go(string items = "") => Ask("ADV_CAR_OUT", $"{There},\"clerks\":[\"{string.Join("\",\"", team)}\"],\"items\":[{items}]");
    JsonNode Journey => Last("ADV_OUT_ALL")["all"]![0]!;

    [Fact]
    public void A_team_finds_things_fights_and_brings_all_home_also_while_nobody_looks()
    {
        OpenCamp();
        Give(("ER3002", 1));
        Assert.StartsWith("CLERK_SPECIAL_STATUS CLERK_SPECIAL_STATUS ADV_CAR_OUT", Go("\"ER3002\""));
        Assert.Equal(180, (int)Last("ADV_CAR_OUT")["loc"]!["td"]!);
        Away(hours: 8);
        Assert.Equal((3, "PT010104"), ((int)Journey["st"]!, Journey["ies"]!.AsObject().Single().Key));
        Ask("ADV_OUT_FIGHT", "\"cid\":\"Car101\",\"pid\":\"PT010104\"");
        var told = Client.Heard.Where(t => t.Contains("\"ADV_OUT_NEW_EVENT\"")).Select(t => JsonNode.Parse(t)!["data"]!).ToList();
        Assert.Equal(1, (int)told[0]["ne"]!["ret"]!);
        Assert.Equal(0, HealthAfter(told[0]["fd"]!.AsArray()[^1]!));
        // What lay behind him, and a recipe of those parts.
        Assert.Equal(["EY010110", "EY010111", "EY010113"], told.Skip(1).Select(t => (string)t["ne"]!["eid"]!));
        Assert.Single(told[0]["ne"]!["nr"]!["MATERIAL_RECIPE"]!.AsObject());
        int had = Of("MT101");
        Assert.EndsWith("REWARD_INFO ADV_OUT_DEL", Ask("ADV_OUT_FINISH", "\"cid\":\"Car101\",\"way\":0"));
        Assert.InRange(Of("MT101") - had, 4, 8);
        Assert.Equal("L002", Last("REWARD_INFO")["reward"]!["T11"]!.AsObject().Single().Key);
        Assert.True(Player.Get<Switches>().IsOpen("S6", "M0102"));
        Assert.Equal("", Ask("ADV_OUT_FINISH", "\"cid\":\"Car101\",\"way\":0"));
    }

    static int HealthAfter(JsonNode round) => Math.Max(0, (int)round["th"]! - round["s"]!.AsArray().Sum(s => s!["s"]!.AsArray().Sum(h => (int)h!["d"]!)));

    [Fact]
    public void Whoever_beats_a_great_one_has_won_a_fight()
    {
        Away(5 * 24);
        OpenCamp();
        Give(("M1", 5000));
        Core.Work("strength", () =>
        {
            Player.Get<Switches>().Unlock(("S6", "M0104"));
            foreach (var clerk in team.Select(gid => Player.Get<Clerks>().Find(gid)!)) (clerk.att["a1"], clerk.att["a7"]) = (9999, 9999);
        });
        Ask("ADV_CAR_OUT", $"\"aid\":\"M0104\",\"cid\":\"Car101\",\"clerks\":[\"{team[0]}\",\"{team[1]}\"],\"items\":[]");
        Away(hours: 8);
        int before = Won();
        Ask("ADV_OUT_FIGHT", "\"cid\":\"Car101\",\"pid\":\"PT010404\"");
        Assert.Equal(before + 1, Won());

        int Won()
        {
            Ask("ACHV_GET_INFO", "\"achvType\":\"1\"");
            return (int?)Last("ACHV_INFO")["statMap"]!["S1403_PW"] ?? 0;
        }
    }

    [Fact]
    public void Who_is_called_back_needs_as_long_as_he_has_driven_and_a_ticket_needs_no_time()
    {
        OpenCamp();
        Go();
        Wait(1);
        Ask("ADV_OUT_RECALL", "\"cid\":\"Car101\",\"way\":\"NORMAL\"");
        Assert.Equal((60, -1, 2), ((int)Last("ADV_OUT_NEW_LOCATE")["loc"]!["tp"]!, (int)Last("ADV_OUT_NEW_LOCATE")["loc"]!["sd"]!, (int)Last("ADV_OUT_NEW_LOCATE")["st"]!));
        Wait(0.9);
        Assert.DoesNotContain("ADV_OUT_NEW_LOCATE", Client.Names);
        Assert.Equal("", Ask("ADV_OUT_FINISH", "\"cid\":\"Car101\",\"way\":1"));
        Give(("M8", 1));
        Assert.Contains("ADV_OUT_NEW_LOCATE", Ask("ADV_OUT_FINISH", "\"cid\":\"Car101\",\"way\":1"));
        Assert.Equal((3, 0), ((int)Last("ADV_OUT_NEW_LOCATE")["st"]!, Of("M8")));
        Ask("ADV_OUT_FINISH", "\"cid\":\"Car101\",\"way\":0");
        Assert.Contains("ADV_CAR_OUT", Go());
    }

    [Fact]
    public void Who_is_called_back_at_once_has_not_been_away()
    {
        OpenCamp();
        AchiveStatus sentOut()
        {
            Ask("ACHV_GET_INFO", "\"achvType\":\"4\"");
            return (AchiveStatus)(int)Last("ACHV_INFO")["achvMap"]!["TK04007"]!;
        }
        for (int i = 0; i < 3; i++)
        {
            Assert.Contains("ADV_CAR_OUT", Ask("ADV_RAFT_START", $"\"clerkId\":\"{team[0]}\""));
            Ask("ADV_OUT_RECALL", "\"cid\":\"Raft\"");
            Wait(0.1);
            Assert.Contains("ADV_OUT_DEL", Ask("ADV_OUT_FINISH", "\"cid\":\"Raft\",\"way\":0"));
        }
        Assert.Equal(AchiveStatus.UNREADY, sentOut());
        Ask("ADV_RAFT_START", $"\"clerkId\":\"{team[0]}\"");
        Wait(1.1);
        Assert.Equal(AchiveStatus.FINISHED, sentOut());
    }

    /// <summary>The fare is paid.</summary>
    [Fact]
    public void A_car_has_been_sent_out_as_soon_as_it_drives_off()
    {
        OpenCamp();
        Assert.Contains("ADV_CAR_OUT", Go());
        Ask("ACHV_GET_INFO", "\"achvType\":\"4\"");
        Assert.Equal((int)AchiveStatus.FINISHED, (int)Last("ACHV_INFO")["achvMap"]!["TK04007"]!);
    }

    [Fact]
    public void An_offer_waits_for_the_team_that_is_home()
    {
        OpenCamp();
        ReachLevel(5);
        Go();
        Away(hours: 12);
        Assert.Contains("SHOP_OCCUR_GOODS_INFO", Ask("ADV_OUT_FINISH", "\"cid\":\"Car101\",\"way\":0"));
        Assert.Equal("G908003", (string)Last("SHOP_OCCUR_GOODS_INFO")["goodsId"]!);
    }

    [Fact]
    public void Two_teams_in_one_place_do_not_find_the_same()
    {
        OpenCamp();
        Give(("ER3002", 2));
        Core.Work("another car", () => Player.Get<Gifts>().Give([new() { rewardType = "T16", item = "Car102", count = 1 }], RewardReason.NOT_POPUP));
        foreach (var (car, clerk) in new[] { "Car101", "Car102" }.Zip(team))
            Assert.Contains("ADV_CAR_OUT", Ask("ADV_CAR_OUT", $"\"aid\":\"M0101\",\"cid\":\"{car}\",\"clerks\":[\"{clerk}\"],\"items\":[\"ER3002\"]"));
        Away(hours: 8);
        var met = new List<string>();
        foreach (var car in new[] { "Car101", "Car102" })
        {
            Ask("ADV_OUT_FINISH", $"\"cid\":\"{car}\",\"way\":0");
            met.AddRange(Last("REWARD_INFO")["reward"]!["T11"]!.AsObject().Select(l => l.Key));
        }
        Assert.Equal("L002", Assert.Single(met));
        Assert.Equal(1, Of("ER3002"));
    }

    [Fact]
    public void A_tool_digs_on_any_road_and_what_nobody_needed_comes_home()
    {
        OpenCamp();
        Give(("ER3002", 1), ("ER4002", 1));
        const string home = "\"cid\":\"Car101\",\"way\":0";
        Go("\"ER3002\",\"ER4002\"");
        Ask("ADV_OUT_RECALL", "\"cid\":\"Car101\"");
        Wait(1);
        Ask("ADV_OUT_FINISH", home);
        Assert.Equal((1, 1), (Of("ER3002"), Of("ER4002")));

        Go("\"ER4002\"");
        Away(hours: 8);
        Ask("ADV_OUT_FINISH", home);
        Assert.Equal(4, Last("REWARD_INFO")["reward"]!["T2"]!.AsObject().Sum(i => (int)i.Value!));
        Assert.Equal(0, Of("ER4002"));
    }

    [Fact]
    public void Nothing_leaves_that_is_not_there()
    {
        OpenCamp();
        foreach (var data in new[]
        {
            $"{There},\"clerks\":[],\"items\":[]", $"{There},\"clerks\":[\"{team[0]}\",\"{team[0]}\"],\"items\":[]", $"{There},\"clerks\":[\"C501-1\"],\"items\":[]",
            $"{There},\"clerks\":[\"{team[0]}\"],\"items\":[\"ER2001\"]", $"{There},\"clerks\":[\"{team[0]}\"],\"items\":[\"MT101\"]",
            $"\"aid\":\"M0102\",\"cid\":\"Car101\",\"clerks\":[\"{team[0]}\"],\"items\":[]", $"\"aid\":\"M0101\",\"cid\":\"Car104\",\"clerks\":[\"{team[0]}\"],\"items\":[]",
        })
            Assert.Equal("", Ask("ADV_CAR_OUT", data));
        Go();
        Assert.Equal("", Go());
        foreach (var (name, data) in new[] { ("ADV_CAR_UPGRADE_SPEED", "\"lv\":2"), ("ADV_OUT_FIGHT", "\"pid\":\"PT010104\""), ("ADV_OUT_FINISH", "\"way\":1"), ("ADV_OUT_FINISH", "\"way\":0") })
            Assert.Equal("", Ask(name, $"\"cid\":\"Car101\",{data}"));
        Assert.Equal("", Ask("CLERK_FREE", $"\"gid\":\"{team[0]}\""));
    }

    [Fact]
    public void Who_is_lost_is_fetched_once_and_nobody_pays_for_a_chest_that_is_not_there()
    {
        OpenCamp();
        ClerkData lost() => Player.Get<Clerks>().Find(team[0])!;
        string him = $"\"gid\":\"{team[0]}\"";
        Give(("M1", 1000), ("M16", 1));
        int had = Of("M1"), tickets = Of("M16");
        Assert.Equal("", Ask("CLERK_FIND_BACK", him));
        Core.Work("a loss", () => (lost().sst, lost().lt) = (1, Player.Get<GameClock>().GameMs));
        Assert.Contains("CLERK_LOST_TIME", Ask("CLERK_FIND_BACK", him));
        Assert.Equal("", Ask("CLERK_FIND_BACK", him));
        Assert.Equal((0, 0, had - Core.Tables.GetCfgClerk(lost().cid)!.lostCost), (lost().sst, (int)lost().lt, Of("M1")));
        Assert.Equal("", Ask("ADVERT_REWARD", "\"adid\":\"ADP004\",\"skip\":1"));
        Assert.Equal(tickets, Of("M16"));
    }

    [Fact]
    public void The_last_of_a_team_never_gets_lost()
    {
        OpenCamp();
        Core.Work("a place", () => Player.Get<Switches>().Unlock(("S6", "M0304")));
        for (int i = 0; i < 30; i++)
        {
            Give(("M1", 2000), ("M8", 1));
            Core.Work("a rest", () => { foreach (var clerk in team.Select(gid => Player.Get<Clerks>().Find(gid)!)) (clerk.sst, clerk.lt, clerk.sp) = (0, 0, 100); });
            Assert.Contains("ADV_CAR_OUT", Ask("ADV_CAR_OUT", $"\"aid\":\"M0304\",\"cid\":\"Car101\",\"clerks\":[\"{team[0]}\",\"{team[1]}\"],\"items\":[]"));
            Ask("ADV_OUT_FINISH", "\"cid\":\"Car101\",\"way\":1");
            Core.Work("a loss", () => Player.Get<Clerks>().Find(team[0])!.lt = Player.Get<GameClock>().GameMs);
            foreach (var point in new[] { "PT030403", "PT030404" }) Assert.Contains("ADV_OUT_NEW_EVENT", Ask("ADV_OUT_FIGHT", $"\"cid\":\"Car101\",\"pid\":\"{point}\""));
            Assert.Equal(0, Player.Get<Clerks>().Find(team[1])!.lt);
            Ask("ADV_OUT_FINISH", "\"cid\":\"Car101\",\"way\":0");
        }
    }

    [Fact]
    public void Whoever_asks_is_answered_once_and_with_what_he_needs()
    {
        OpenCamp();
        Core.Work("a place", () => Player.Get<Switches>().Unlock(("S6", "M0302")));
        string errand = "\"cid\":\"Car101\",\"eid\":\"EY030213\",\"suc\":";
        for (int i = 0; i < 30; i++)
        {
            Give(("M1", 1000));
            Ask("ADV_CAR_OUT", $"\"aid\":\"M0302\",\"cid\":\"Car101\",\"clerks\":[\"{team[0]}\"],\"items\":[]");
            Away(hours: 12);
            if (Journey["ses"]!["EY030213"] != null) break;
            Ask("ADV_OUT_FINISH", "\"cid\":\"Car101\",\"way\":0");
            Away(hours: 12);
        }
        Assert.Equal("", Ask("ADV_OUT_INTERACT", errand + "1"));
        Assert.Equal("ADV_OUT_NEW_EVENT ADV_OUT_TOTAL_REWARDS ADV_OUT_IA_EV_ALL", Ask("ADV_OUT_INTERACT", errand + "0"));
        Assert.Equal(0, (int)Last("ADV_OUT_NEW_EVENT")["ne"]!["ret"]!);
        Assert.Equal("", Ask("ADV_OUT_INTERACT", errand + "0"));
    }

    [Fact]
    public void One_drifts_away_on_the_raft_and_others_meet_who_roams_about()
    {
        OpenCamp();
        Assert.Contains("ADV_CAR_OUT", Ask("ADV_RAFT_START", $"\"clerkId\":\"{team[0]}\""));
        Assert.Equal("", Ask("ADV_RAFT_START", $"\"clerkId\":\"{team[1]}\""));
        Core.Work("a visitor", () => Player.Get<Roamers>().Come("EYG001"));
        Away();
        var guest = (string)Last("ADV_GLOBAL_EVENT")["eid"]!;
        string Meet(string clerk) => Ask("ADV_OUT_INTERACT", $"\"eid\":\"{guest}\",\"clerkIds\":[\"{clerk}\"]");
        Assert.Equal("", Meet(team[0]));
        Core.Work("strength", () => Player.Get<Clerks>().Find(team[1])!.att["a1"] = 9999);
        int had = Of("M1");
        Assert.Contains("ADV_GLOBAL_EVENT", Meet(team[1]));
        Assert.Equal((1, had + 25), ((int)Last("ADV_GLOBAL_EVENT")["ret"]!, Of("M1")));
        Assert.Equal("", Meet(team[1]));
        Away(hours: 8);
        Assert.Equal((3, "Raft", 0), ((int)Journey["st"]!, (string)Journey["cid"]!, Journey["ies"]!.AsObject().Count));
        Assert.DoesNotContain("ADV_GLOBAL_EVENT", Client.Names);
    }

    [Fact]
    public void What_lies_open_on_a_map_is_taken_once()
    {
        OpenCamp();
        string find = "";
        for (int day = 0; day < 3 && find is "" or "EYG001"; day++)
        {
            Away(hours: 24);
            find = (string)Last("ADV_GLOBAL_EVENT")["eid"]!;
        }
        Assert.Equal("", Ask("ADV_OUT_INTERACT", "\"eid\":\"EYG102\",\"suc\":1"));
        Assert.Equal("SWITCH_UPDATE_INFO ADV_GLOBAL_EVENT", Ask("ADV_OUT_INTERACT", $"\"eid\":\"{find}\",\"suc\":1"));
        Assert.Equal(1, (int)Last("ADV_GLOBAL_EVENT")["ret"]!);
        Assert.Equal("", Ask("ADV_OUT_INTERACT", $"\"eid\":\"{find}\",\"suc\":1"));
    }

    [Fact]
    public void Whoever_was_beaten_before_is_beaten_on_the_way_and_who_is_too_strong_today_waits()
    {
        OpenCamp();
        void Arm(int attack) => Core.Work("strength", () => { foreach (var clerk in team.Select(gid => Player.Get<Clerks>().Find(gid)!)) clerk.att["a1"] = attack; });
        foreach (var (attack, waits) in new[] { (9999, true), (9999, false), (1, true) })
        {
            Arm(attack);
            Give(("M1", 500));
            Go();
            Away(hours: 12);
            Assert.Equal(waits ? 1 : 0, Journey["ies"]!.AsObject().Count);
            Ask("ADV_OUT_GET_EVENTS", "\"cid\":\"Car101\"");
            Assert.Equal(waits ? 0 : 1, Last("ADV_OUT_EVENTS")["evs"]!.AsArray().Count(e => (int)e!["af"]! == 1));
            if (waits) Ask("ADV_OUT_FIGHT", "\"cid\":\"Car101\",\"pid\":\"PT010104\"");
            Ask("ADV_OUT_FINISH", "\"cid\":\"Car101\",\"way\":0");
        }
    }

    /// <summary>Teams as strong as players have them when they come there, and how often they win.</summary>
    [Theory]
    [InlineData("FM0101", 1, 2, 75, 100)]
    [InlineData("FM0102", 2, 2, 60, 100)]
    [InlineData("FM0103", 6, 2, 55, 100)]
    [InlineData("FM0103", 1, 2, 0, 5)]
    [InlineData("FM0104", 4, 2, 20, 99)]
    [InlineData("FM0201", 12, 3, 30, 100)]
    public void Fights_are_neither_won_nor_lost_beforehand(string enemy, int level, int seats, int least, int most)
    {
        var clerks = Enumerable.Range(0, seats).Select(i =>
        {
            var kind = Core.Tables.GetCfgClerk(i % 2 == 0 ? "C001" : "C002")!;
            return new ClerkData { cid = kind.id, lv = level, att = new(CfgFighter.Abilities.Select(a => KeyValuePair.Create(a, kind.GetLevelAbility(a, level, 100)))), skl = new([KeyValuePair.Create(kind.id + "S1", 0)]) };
        }).ToList();
        int won = Enumerable.Range(0, 200).Count(i => new Fight(Core.Tables, clerks, Core.Tables.GetCfgEnemy(enemy)!, false, new Random(i)).Won) / 2;
        Assert.InRange(won, least, most);
    }
}
