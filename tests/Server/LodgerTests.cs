using System.Text.Json.Nodes;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class LodgerTests : HouseTest
{
    const string Her = "\"lodgerId\":\"L037\"";

    /// <summary>Her record as it stands.</summary>
    JsonNode She
    {
        get
        {
            Away();
            return Last("LODGER_ALL")["lodgers"]!.AsArray().Single(l => (string)l!["lid"]! == "L037")!;
        }
    }

    // ---- moving in and out ------------------------------------------------------------------------

    [Fact]
    public void A_lodger_is_invited_waits_gets_a_room_and_leaves_again()
    {
        Ask("LEASE_GET_ALL_INFO");
        Assert.Equal("[\"L004\"]", Last("LEASE_ALL_INFO")["generalLodgersInfo"]!.ToJsonString());
        const string him = "\"lodgerId\":\"L004\"";
        // There is no room yet; then he misses the piano.
        Assert.Equal("LEASE_COND", Ask("LEASE_INVITE_LODGER", him));
        Ask("ROOM_BUILD", "\"roomId\":1");
        Assert.Equal("LEASE_COND", Ask("LEASE_INVITE_LODGER", him));
        Ask("BUILD_SET_FACILITY", "\"areaId\":\"A11\",\"fps\":[{\"itemType\":\"AF4006\",\"pos\":\"46,17,1,4\"}]");
        Assert.Equal("LEASE_DEL_GENERAL_LODGER_INFO LEASE_PENDING_ADD_LODGER", Ask("LEASE_INVITE_LODGER", him));
        Give(("LA101411", 1));
        Ask("ROOM_ADD_CLOTHES", "\"roomId\":1,\"itemType\":\"LA101411\"");
        var told = Ask("LEASE_MOVE_INTO_ROOM", him);
        Assert.StartsWith("LEASE_PENDING_DEL_LODGER ROOM_ADD_LODGER", told);
        // He hangs up his own four pieces; what hangs there already is no news.
        Assert.Equal(4, told.Split(' ').Count(name => name == "ROOM_ADD_CLOTHES"));
        Assert.Equal(550, Of("M1"));
        Away();
        Assert.Equal("L004", (string)Last("ROOM_ALL")["rooms"]!["1"]!["lid"]!);
        // The first one has hers there as well.
        Assert.Equal(3, Last("ROOM_ALL")["rooms"]!["0"]!["clos"]!.AsArray().Count);
        Core.Work("an evening together", () => Player.Get<Lodgers>().GetCloser(Player.Get<Lodgers>().Find("L004")!, Player.Get<Lodgers>().Find("L037")!, 30));
        Assert.Equal("LEASE_LEAVING_DEL_LODGER ROOM_ALL", Ask("LEASE_LEAVE_FROM_ROOM", him));
        Assert.Equal("", (string)Last("ROOM_ALL")["rooms"]!["1"]!["lid"]!);
        Assert.Equal("", Ask("LEASE_MOVE_INTO_ROOM", him));
        // He may come back, but brings his present only once.
        Wait(7);
        Ask("LEASE_INVITE_LODGER", him);
        Assert.StartsWith("LEASE_PENDING_DEL_LODGER", Ask("LEASE_MOVE_INTO_ROOM", him));
        Assert.Equal(650, Of("M1"));
        Assert.Equal(30, (int)Last("LODGER_ADD")["rel"]!["L037"]!);
    }

    [Fact]
    public void Somebody_soon_asks_for_a_room_while_the_house_is_small()
    {
        ReachLevel(3);
        Wait(1.2);
        Assert.DoesNotContain("LEASE_ADD_GENERAL_LODGER_INFO", Client.Names);
        Wait(0.1);
        Assert.Equal("L001", (string)Last("LEASE_ADD_GENERAL_LODGER_INFO")["lodgerId"]!);
        Away(hours: 3);
        Assert.Equal(-2, (int)Last("LEASE_SCHEDULE_INFO")["stopCode"]!);
        Ask("LEASE_GET_ALL_INFO");
        Assert.Equal("[\"L004\",\"L001\",\"L003\"]", Last("LEASE_ALL_INFO")["generalLodgersInfo"]!.ToJsonString());
    }

    // ---- care -------------------------------------------------------------------------------------

    [Fact]
    public void A_favourite_food_fills_pleases_and_pays_but_only_three_times_a_day()
    {
        Give(("F1003", 5));
        int money = Of("M1");
        for (int i = 0; i < 3; i++) Assert.Contains("LODGER_SATIETY", Ask("LODGER_GIVE_FOOD", $"{Her},\"itemType\":\"F1003\",\"num\":1"));
        Assert.DoesNotContain("LODGER_SATIETY", Ask("LODGER_GIVE_FOOD", $"{Her},\"itemType\":\"F1003\",\"num\":1"));
        var her = She;
        Assert.Equal((3, 3, 39), ((int)her["fc"]!, (int)her["gfc"]!, (int)her["fam"]!));
        Assert.Equal((5, 210), (Of("F1003"), Of("M1") - money));
    }

    [Fact]
    public void What_is_counted_by_the_day_begins_anew_with_its_first_second()
    {
        // Days seldom begin with a minute of the real clock.
        Core.Tick(Core.Now + 20_000);
        var client = new RawClient(Core).Login("another");
        var other = Account(client);
        client.Ask("TUTO_SET_DATA", "\"data\":\"11111\",\"cver\":\"1.0\"");
        Assert.True(Core.Work("a gift", () => other.Get<Bag>().Add("F1003", 5)));
        for (int i = 0; i < 3; i++) Eat();
        Assert.DoesNotContain("LODGER_SATIETY", Eat());
        long day = StaticData.ONE_DAY_SECONDS * 1000L;
        Core.Tick(Core.Now + day - other.Get<GameClock>().GameMs % day - 500);
        Core.Tick(Core.Now + 1000);
        Assert.Contains("LODGER_SATIETY", Eat());

        IEnumerable<string> Eat()
        {
            client.Ask("LODGER_GIVE_FOOD", $"{Her},\"itemType\":\"F1003\",\"num\":1");
            return client.Names;
        }
    }

    /// <summary>The player's computer has slept meanwhile.</summary>
    [Fact]
    public void Who_has_eaten_is_told_to_be_hungry_again_hours_later()
    {
        Give(("F1002", 1));
        Ask("ROOM_ADD_FOOD", "\"roomId\":0,\"itemType\":\"F1002\"");
        int fills = Core.Tables.GetCfgFoodDetail("F1002")!.addSatiety;
        Core.Tick(Core.Now + fills * 20 * 60_000L);
        Assert.Equal((int)Last("LODGER_SATIETY")["satiety"]!, (int)She["sat"]!);
    }

    [Fact]
    public void One_meal_follows_the_other()
    {
        Give(("MT203", 9), ("MT301", 9));
        const string meal = "\"rid\":\"F2001\",\"lids\":[\"L037\"]";
        int before = (int)She["fam"]!;
        for (int i = 0; i < 3; i++) Ask("FOOD_MAKE_EAT", meal);
        Assert.Equal(7, Of("MT203"));
        Wait(1);
        Ask("FOOD_MAKE_EAT", meal);
        Assert.Equal(5, Of("MT203"));
        var dish = Core.Tables.GetCfgFoodDetail("F2001")!;
        Assert.Equal(before + dish.addFavour, (int)She["fam"]!);
        // She has left something on the table, and can take part in nothing else while she eats.
        int money = Of("M1"), left = dish.sellNum[0] / 2;
        Assert.Equal(left, (int)Last("EAT_DROP")["eat"]!["F2"]!);
        Assert.Equal("EAT_DROP", Ask("EAT_DROP_PICK", "\"et\":\"F2\""));
        Assert.Equal("", Ask("EAT_DROP_PICK", "\"et\":\"F2\""));
        Assert.Equal(money + left, Of("M1"));
    }

    [Fact]
    public void A_dish_that_cures_is_never_too_much()
    {
        ReachLevel(4);
        Give(("F1003", 4), ("F2001", 9), ("F2006", 9), ("F2002", 9));
        string? ailment = null;
        for (int day = 0; ailment == null; day++)
        {
            Assert.True(day < 200, "she never falls ill");
            Wait(60);
            ailment = She["sts"]!.AsObject().Select(s => s.Key).FirstOrDefault(s => s is "BF201" or "BF202" or "BF301");
        }
        for (int i = 0; i < 3; i++) Ask("LODGER_GIVE_FOOD", $"{Her},\"itemType\":\"F1003\"");
        Assert.Equal("", Ask("LODGER_GIVE_FOOD", $"{Her},\"itemType\":\"F1003\""));
        Assert.Equal("LODGER_STATE_ALL", Ask("LODGER_GIVE_FOOD", $"{Her},\"itemType\":\"{Core.Tables.GetCfgStateBuff(ailment)!.food[0]}\""));
    }

    [Theory]
    [InlineData("LODGER_EX_ITEM", "\"exMap\":{\"LG1003\":1}", 34)]
    [InlineData("LODGER_EX_ITEM", "\"exMap\":{\"LG1021\":1}", 40)]
    [InlineData("LODGER_EX_ITEM", "\"exMap\":{\"LG1001\":1}", 30)]
    [InlineData("LODGER_EX_ITEM", "\"exMap\":{\"LG1003\":-1}", 30)]
    [InlineData("LODGER_GIVE_ITEM", "\"itemType\":\"LG1001\"", 31)]
    [InlineData("LODGER_GIVE_ITEM", "\"itemType\":\"F1003\"", 30)]
    public void Gifts_please_by_how_well_they_are_chosen(string request, string gift, int feeling)
    {
        Give(("LG1001", 1), ("LG1003", 1), ("LG1021", 1));
        Ask(request, $"{Her},{gift}");
        Assert.Equal(feeling, (int)She["fam"]!);
    }

    [Theory]
    [InlineData("LODGER_SET_CLOTHES", "\"clothes\":{\"2\":\"LD03701\"}", true)]
    [InlineData("LODGER_SET_CLOTHES", "\"clothes\":{}", true)]
    [InlineData("LODGER_SET_CLOTHES", "\"clothes\":{\"1\":\"LA101411\"}", true)]
    [InlineData("LODGER_SET_CLOTHES", "\"clothes\":{\"2\":\"LA101421\"}", false)]
    [InlineData("LODGER_SET_CLOTHES", "\"clothes\":{\"2\":\"LD00401\"}", false)]
    [InlineData("LODGER_SET_CLOTHES", "\"clothes\":{\"3\":\"LA101411\"}", false)]
    [InlineData("LODGER_SET_SUIT", "\"suit\":\"LS03701\"", true)]
    [InlineData("LODGER_SET_SUIT", "\"suit\":\"LS00401\"", false)]
    public void Everybody_wears_what_is_there_and_his_own(string request, string clothes, bool worn)
    {
        Give(("LA101411", 1), ("LS03701", 1), ("LS00401", 1));
        Assert.Equal(worn ? "LODGER_CLOTHES" : "", Ask(request, $"{Her},{clothes}"));
    }

    [Fact]
    public void Hunger_sends_a_lodger_to_the_fridge()
    {
        OpenKitchen();
        Ask("ROOM_ADD_FOOD", "\"roomId\":0,\"itemType\":\"F1003\"");
        Wait(20);
        Assert.Contains("ROOM_EAT_FOOD", Client.Names);
        // 60, one less, and half as much again for a favourite of 18, which her stories count.
        Assert.Equal((86, 1), ((int)She["sat"]!, (int)She["fc"]!));
        // She has paid a quarter of its price at the counter.
        int money = Of("M1");
        Assert.Equal("EAT_DROP", Ask("EAT_DROP_PICK", "\"et\":\"F1\""));
        Assert.Equal("", Ask("EAT_DROP_PICK", "\"et\":\"F1\""));
        Assert.Equal(17, Of("M1") - money);
        Away(hours: 80);
        // The front desk calls for the player, once.
        Assert.Contains("LODGER_LOG_NEW", Client.Names);
        Wait(0.3, looks: true);
        Assert.Equal(0, (int)She["sat"]!);
        Assert.DoesNotContain("LODGER_LOG_NEW", Client.Names);
        Assert.Contains("BF101", She["sts"]!.AsObject().Select(s => s.Key));
    }

    void OpenKitchen() => Core.Work("a kitchen", () => Player.Get<Switches>().Unlock((Opens.Place, Opens.Kitchen)));

    /// <summary>Whoever comes home to somebody who starves can help, with whatever he has cooked.</summary>
    [Fact]
    public void Nobody_starves_before_he_can_be_fed_and_then_one_snack_is_a_comfort()
    {
        // In an older house she has starved already.
        Core.Work("hunger", () => Player.Get<Lodgers>().Find("L037")!.sat = 0);
        Away(hours: 72);
        Assert.Contains("BF102", She["sts"]!.AsObject().Select(s => s.Key));
        OpenKitchen();
        MoveInCook();
        Away(hours: 41);
        Assert.Equal([("L037", true), ("L004", false)], Last("LODGER_ALL")["lodgers"]!.AsArray().Select(l => ((string)l!["lid"]!, l["sts"]!.AsObject().ContainsKey("BF101"))));
        foreach (var snack in Core.Tables._cfgFoods.Where(f => f.foodType == CfgFood.Snack))
        {
            Away(hours: 30);
            Assert.Contains("BF101", She["sts"]!.AsObject().Select(s => s.Key));
            Give((snack.foodId, 1));
            Ask("ROOM_ADD_FOOD", $"\"roomId\":0,\"itemType\":\"{snack.foodId}\"");
            Assert.Contains("ROOM_EAT_FOOD", Ask("ROOM_EAT_FOOD", "\"roomId\":0,\"key\":\"0\""));
            Assert.Equal("", Ask("ROOM_EAT_FOOD", "\"roomId\":0,\"key\":\"0\""));
            Assert.DoesNotContain("BF101", She["sts"]!.AsObject().Select(s => s.Key));
        }
        Away(hours: 30);
        Give(("F1002", 2));
        Ask("ROOM_FILL_FOOD");
        Wait(1);
        Assert.Equal(2, Client.Names.Count(name => name == "ROOM_EAT_FOOD"));
    }

    /// <summary>With time somebody falls ill, travels and writes; medicine and a welcome help.</summary>
    [Fact]
    public void Life_goes_its_way()
    {
        ReachLevel(6);
        Give(("YP003", 99));
        HashSet<string> seen = [], all = ["LODGER_DIARY", "LODGER_TRAVEL_STATE", "LODGER_STATE_ALL", "WEATHER_UPDATE", "FATE_INFO", "healed", "RJ131", "RJ132", "RJ133"];
        bool gaveUp = false;
        for (int day = 0; !all.IsSubsetOf(seen); day++)
        {
            Assert.True(day < 1000, $"never: {string.Join(' ', all.Except(seen))}");
            Wait(60);
            seen.UnionWith(Client.Names);
            var her = She;
            seen.UnionWith(her["diary"]!.AsArray().Select(page => (string)page!["id"]!));
            // How hungry she is can be read from her state, and how long she has been ill.
            Assert.All(her["sts"]!.AsObject(), s => Assert.Equal(s.Key.StartsWith("BF1") ? ((int)her["sat"]!, 100) : (Math.Clamp((int)s.Value!["val"]!, 0, 20), (int)s.Value["maxVal"]!), ((int)s.Value!["val"]!, (int)s.Value["maxVal"]!)));
            if ((int)her["ts"]! == 1 && !gaveUp)
            {
                // She does not stand at the door for ever.
                for (int days = 0; (int)She["ts"]! == 1; days++) { Assert.True(days < 3); Wait(60); }
                gaveUp = true;
                continue;
            }
            if ((int)her["ts"]! == 1) Assert.StartsWith("LODGER_TRAVEL_STATE", Ask("LODGER_TRAVEL_START", Her));
            if ((int)her["ts"]! == 3) Assert.Contains("LODGER_ADD", Ask("LODGER_TRAVEL_END", Her));
            if (her["sts"]!.AsObject().Any(s => s.Key is "BF301" or "BF302"))
            {
                Assert.StartsWith("LODGER_STATE_ALL", Ask("LODGER_GIVE_FOOD", $"{Her},\"itemType\":\"YP003\",\"num\":1"));
                seen.Add("healed");
            }
        }
        // Nobody writes of an afternoon in the morning.
        Assert.All(She["diary"]!.AsArray(), page => Assert.False((string)page!["id"]! == "RJ133" && (long)page["gms"]! % 3_600_000 < 1_800_000));
        var page = She["diary"]![0]!;
        Assert.Equal("LODGER_DIARY_READ", Ask("LODGER_READ_DIARY", $"{Her},\"gms\":{page["gms"]}"));
    }

    [Fact]
    public void Who_is_neglected_for_long_packs_his_things_until_somebody_is_good_to_him()
    {
        OpenKitchen();
        MoveInCook();
        // Nobody packs behind the player's back.
        for (int i = 0; i < 12; i++) Away(hours: 24);
        Assert.DoesNotContain("LEASE_LEAVINGS", Client.Names);
        Wait(65);
        string leaves = (string)Last("LEASE_LEAVING_ADD_LODGER")["lodgerId"]!;
        Wait(130);
        Assert.DoesNotContain("LEASE_LEAVING_ADD_LODGER", Client.Names);
        Away();
        Assert.Equal(leaves, (string)Last("LEASE_LEAVINGS")["leavings"]![0]!);
        Give(("F1003", 1));
        Assert.Contains("LEASE_LEAVINGS", Ask("LODGER_GIVE_FOOD", $"\"lodgerId\":\"{leaves}\",\"itemType\":\"F1003\""));
        Assert.Empty(Last("LEASE_LEAVINGS")["leavings"]!.AsArray());
    }

    void MoveInCook()
    {
        Ask("LEASE_GET_ALL_INFO");
        Ask("ROOM_BUILD", "\"roomId\":1");
        Ask("BUILD_SET_FACILITY", "\"areaId\":\"A11\",\"fps\":[{\"itemType\":\"AF4006\",\"pos\":\"46,17,1,4\"}]");
        Ask("LEASE_INVITE_LODGER", "\"lodgerId\":\"L004\"");
        Ask("LEASE_MOVE_INTO_ROOM", "\"lodgerId\":\"L004\"");
    }

    [Fact]
    public void Neighbours_become_friends_and_no_more_by_themselves()
    {
        MoveInCook();
        Wait(60);
        // Now and then they have words.
        Assert.InRange(Math.Abs((int)Last("LODGER_FAVOUR_WITH")["favour"]!), 3, 12);
        for (int day = 0; day < 30; day++) Wait(60);
        Assert.Equal(69, (int)She["rel"]!["L004"]!);
    }
}
