using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class WishTests : HouseTest
{
    /// <summary>Listens to the only lodger; what he then asks for.</summary>
    (string Key, CfgMission Row) Hear(double minutes = 2)
    {
        Ask("MISSION_GET_OPTIONS", "\"lodgerId\":\"L037\"");
        Ask("MISSION_CHOOSE_OPTION", $"\"lodgerId\":\"L037\",\"group\":\"{Last("MISSION_LODGER_OPTIONS")["opts"]![0]!["group"]}\"");
        Win($"\"key\":\"{Last("MISSION_OCCURRED_ADD")["key"]}\"", minutes);
        var wish = Last("MISSION_ACCEPTED_ADD");
        return ($"\"key\":[\"{wish["key"]}\"]", Core.Tables.GetCfgMission((string)wish["mid"]!)!);
    }

    [Theory, InlineData("L0"), InlineData("")]
    public void Who_does_not_live_here_has_nothing_on_his_mind(string lodger)
    {
        Ask("MISSION_GET_OPTIONS", $"\"lodgerId\":\"{lodger}\"");
        Assert.Empty(Last("MISSION_LODGER_OPTIONS")["opts"]!.AsArray());
    }

    [Fact]
    public void Who_is_called_away_from_a_game_is_thanked_when_he_has_won_it_later() => Hear(minutes: 25);

    [Theory, InlineData("one", true), InlineData("another", false)]
    public void A_game_waits_for_whoever_comes_back_to_it_and_not_for_who_has_started_anew(string run, bool waits)
    {
        RawClient Enter(string run)
        {
            var client = new RawClient(Core);
            client.Ask("BRINMAR_SDK_LOGIN", $"\"deviceid\":\"{run}\"");
            return client.Login();
        }
        var me = Enter("one");
        me.Ask("MISSION_GET_OPTIONS", "\"lodgerId\":\"L037\"");
        me.Ask("MISSION_CHOOSE_OPTION", $"\"lodgerId\":\"L037\",\"group\":\"{me.Last("MISSION_LODGER_OPTIONS")!["opts"]![0]!["group"]}\"");
        me.Ask("MISSION_OCCUR_SELECT", $"\"key\":\"{me.Last("MISSION_OCCURRED_ADD")!["key"]}\"");
        me = Enter(run);
        Core.Tick(Core.Now + 5 * 60_000);
        Assert.Equal(waits, me.Session.Player!.Get<Wishes>().Mine.open.Count == 1);
    }

    [Fact]
    public void A_talk_counts_also_when_nobody_wants_anything()
    {
        Hear();
        var spoken = Player.Get<Wishes>().Mine.spoken;
        Assert.Equal(["L037"], spoken);
        spoken.Clear();
        Ask("MISSION_GET_OPTIONS", "\"lodgerId\":\"L037\"");
        Assert.Empty(Last("MISSION_LODGER_OPTIONS")["opts"]!.AsArray());
        Assert.Equal(["L037"], spoken);
    }

    [Fact]
    public void A_favour_is_paid_once_and_only_when_it_is_done()
    {
        // She cares for none of these gifts.
        Give([.. Core.Tables._cfgMission.Where(m => m.imgParam.StartsWith("LG")).Select(m => (m.imgParam, 1))]);
        var (key, row) = Hear();
        Assert.DoesNotContain("LG", row.imgParam);
        Assert.Equal("", Ask("MISSION_GET_REWARD", key));
        Core.Work("what she asked for", () =>
        {
            Player.Get<Tasks>().Count(Deed.Petals, 2, "M13");
            Player.Get<Tasks>().Count(Deed.Talks, 5, "L037");
        });
        Assert.Equal(MissionData.Done, (int)Last("MISSION_ACCEPTED_ADD")["st"]!);
        Assert.Equal("", Ask("MISSION_DEL_MULTI", key));
        int money = Of("M1");
        Assert.Equal("MISSION_ACCEPTED_DEL REWARD_INFO", Ask("MISSION_GET_REWARD", key));
        Assert.Equal("", Ask("MISSION_GET_REWARD", key));
        Assert.Equal(money + row.MoneyAt(Player.Get<Level>().Reached)["M1"], Of("M1"));
    }

    [Fact]
    public void What_somebody_asks_for_in_a_mood_passes_with_it()
    {
        var her = Player.Get<Lodgers>().Find("L037")!;
        string mood = Core.Tables.GetCfgLodgerPurpose("MP001")!.buffKey;
        her.sts[mood] = new() { id = mood };
        Hear();
        Wait(0.1);
        Assert.DoesNotContain("MISSION_ACCEPTED_DEL", Client.Names);
        her.sts.Remove(mood);
        Wait(0.1);
        Assert.Equal(0, (int)Last("MISSION_ACCEPTED_DEL")["ret"]!);
    }

    [Fact]
    public void Who_moves_out_takes_his_wishes_along()
    {
        Hear();
        Ask("LEASE_LEAVE_FROM_ROOM", "\"lodgerId\":\"L037\"");
        Wait(0.1);
        Assert.Contains("MISSION_ACCEPTED_DEL", Client.Names);
        Away();
        Assert.Empty(Last("MISSION_ACCEPTED_ALL")["all"]!.AsArray());
    }

    [Fact]
    public void What_somebody_loves_to_do_brings_only_a_few_wishes_a_day()
    {
        Core.Random = new Lucky();
        var pastime = Core.Tables._cfgActions.First(a => a.lodger == "L037" && a.mission != "").id;
        int thanks = 0;
        for (int i = 0; i < 50; i++)
        {
            Ask("LODGER_SINGLE_ACTION", $"\"lodgerId\":\"L037\",\"aid\":\"{pastime}\"");
            if (Client.Last("MISSION_OCCURRED_ADD") is not { } wish) continue;
            if (Win($"\"key\":\"{wish["key"]}\"").Contains("REWARD_INFO")) thanks++;
        }
        Assert.Equal(3, thanks);
    }

    /// <summary>Whatever may happen does.</summary>
    sealed class Lucky : Random { public override float NextSingle() => 0; }

    [Fact]
    public void Who_does_not_want_to_hear_more_of_it_gets_nothing()
    {
        Ask("MISSION_GET_OPTIONS", "\"lodgerId\":\"L037\"");
        Ask("MISSION_CHOOSE_OPTION", $"\"lodgerId\":\"L037\",\"group\":\"{Last("MISSION_LODGER_OPTIONS")["opts"]![0]!["group"]}\"");
        string wish = $"\"key\":\"{Last("MISSION_OCCURRED_ADD")["key"]}\"";
        Assert.Equal("MISSION_OCCURRED_DEL", Ask("MISSION_OCCUR_CANCEL", wish));
        Assert.Equal("", Ask("MISSION_OCCUR_CANCEL", wish));
    }

    [Fact]
    public void A_wish_waits_for_a_day_and_then_can_only_be_cleared()
    {
        var (key, _) = Hear();
        Away(hours: 25);
        Assert.Equal(MissionData.Active, (int)Last("MISSION_ACCEPTED_ALL")["all"]![0]!["st"]!);
        Wait(61);
        Assert.Equal(MissionData.Expired, (int)Last("MISSION_ACCEPTED_ADD")["st"]!);
        Assert.Equal("", Ask("MISSION_GET_REWARD", key));
        Assert.Equal("MISSION_ACCEPTED_DEL", Ask("MISSION_DEL_MULTI", key));
        Away();
        Assert.Empty(Last("MISSION_ACCEPTED_ALL")["all"]!.AsArray());
    }

    [Fact]
    public void With_time_they_ask_for_all_that_can_be_done()
    {
        ReachLevel(6);
        Core.Work("an open house", () =>
        {
            foreach (var row in Core.Tables._cfgSwitches) Player.Get<Switches>().Unlock((row.switchType, row.unlockId));
            foreach (var row in Core.Tables._cfgFoods) Player.Get<Switches>().Unlock(("S8", row.recipeId));
            foreach (var row in Core.Tables._cfgRecipes) Player.Get<Switches>().Unlock((row.SwitchType, row.recipeId));
            foreach (var gift in Core.Tables.GetCfgLodger("L037")!.exNormalItems) Player.Get<Bag>().Add(gift, 9);
        });
        var asked = new HashSet<string>();
        for (int day = 0; day < 40; day++)
        {
            var (key, row) = Hear();
            asked.Add(row.Id);
            Ask("MISSION_DEL_MULTI", key);
            Wait(61);
        }
        // No guest has ever come, and there are no three to talk with.
        Assert.DoesNotContain("MS022", asked);
        Assert.DoesNotContain("MS034", asked);
        string[] usual = ["MS007", "MS008", "MS009", "MS010", "MS011", "MS012", "MS013", "MS014", "MS015", "MS016", "MS017", "MS023", "MS030", "MS033", "MS036"];
        Assert.Empty(usual.Except(asked));
    }

    [Fact]
    public void Somebody_asks_after_a_guest_whom_the_player_has_met()
    {
        Core.Work("the market", () => Player.Get<Switches>().Unlock(("S2", "A14")));
        Ask("TUTO_SET_DATA", "\"data\":\"1111111111\",\"cver\":\"1.0\"");
        var (key, row) = Hear();
        for (int day = 0; row.Id != "MS022"; day++)
        {
            Assert.True(day < 60, "nobody has asked");
            Ask("MISSION_DEL_MULTI", key);
            Wait(61);
            (key, row) = Hear();
        }
        Assert.Equal("", Ask("LODGER_WISH_CHECK", "\"lodgerId\":\"L004\",\"wid\":\"MS022\""));
        Assert.Equal("MISSION_ACCEPTED_ADD", Ask("LODGER_WISH_CHECK", "\"lodgerId\":\"L037\",\"wid\":\"MS022\""));
        Assert.Equal(MissionData.Done, (int)Last("MISSION_ACCEPTED_ADD")["st"]!);
        Assert.Equal("", Ask("LODGER_WISH_CHECK", "\"lodgerId\":\"L037\",\"wid\":\"MS022\""));
    }
}
