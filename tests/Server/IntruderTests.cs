using System.Text.Json.Nodes;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class IntruderTests : HouseTest
{
    /// <summary>Waits until one of a kind has come. Others are sent away by waiting.</summary>
    JsonNode Meet(string kind)
    {
        ReachLevel(6);
        for (int i = 0; i < 5000; i++)
        {
            Wait(0.2, looks: true);
            if (Client.Last("NPC_ADD") is { } who && (string)who["cid"]! == kind) return who;
        }
        throw new InvalidOperationException($"no {kind} has come");
    }

    static string Gid(JsonNode who) => $"\"gid\":\"{who["gid"]}\"";

    [Fact]
    public void A_thief_gives_back_what_he_took_when_he_is_caught()
    {
        Give(("M1", 9500));
        var thief = Meet("BN101");
        int money = Of("M1");
        Wait(0.3);
        for (int i = 0; i < 9; i++) Ask("NPC_ACTION_BEGIN", Gid(thief));
        Assert.InRange(money - Of("M1"), 90, 100);
        Assert.Equal("NPC_HP", Ask("NPC_CLICK", $"{Gid(thief)},\"num\":8,\"xyz\":\"101_10_50\""));
        Assert.Equal(12, (int)Last("NPC_HP")["hp"]!);
        Assert.Equal("NPC_HP NPC_DEL NPC_DROP_ADD", Ask("NPC_CLICK", $"{Gid(thief)},\"num\":400000000,\"xyz\":\"101_10_50\""));
        Assert.Equal(money, Of("M1"));
        string drop = Gid(Last("NPC_DROP_ADD"));
        Assert.Equal("NPC_DROP_DEL REWARD_INFO", Ask("NPC_DROP_PICK", drop));
        Assert.Equal("", Ask("NPC_DROP_PICK", drop));
    }

    [Fact]
    public void What_a_thief_borrows_while_nobody_looks_is_told_and_comes_back()
    {
        Give(("M1", 9500));
        var thief = Meet("BN101");
        Wait(0.3);
        Ask("NPC_ACTION_BEGIN", Gid(thief));
        int taken = 10_000 - Of("M1");
        Assert.True(taken > 0);
        Away(hours: 1);
        Assert.Equal(-taken, (int)Last("NPC_LOAN")["money"]!);
        Away();
        // Until something has come from him after it nobody knows that he has heard it.
        Assert.Equal(-taken, (int)Last("NPC_LOAN")["money"]!);
        Wait(0.3, looks: true);
        Away();
        Assert.Null(Client.Last("NPC_LOAN"));
        int money = Of("M1");
        Away(hours: 24);
        Assert.Equal((taken, money + taken), ((int)Last("NPC_LOAN")["money"]!, Of("M1")));
    }

    [Fact]
    public void Another_theft_puts_off_no_debt()
    {
        Give(("M1", 9500));
        Away();
        for (int i = 0; i < 2; i++)
        {
            Core.Work("a thief", () => Player.Get<Intruders>().Let("BN101"));
            string thief = Gid(Last("NPC_ADD"));
            Wait(0.3, looks: true);
            Ask("NPC_ACTION_BEGIN", thief);
            Away(hours: 0.2);
            Away(hours: i == 0 ? 2 : 1);
        }
        Assert.True((int)Last("NPC_LOAN")["money"]! > 0);
        Assert.Equal(10_000, Of("M1"));
    }

    [Fact]
    public void A_boar_wears_down_what_it_sits_on_and_tires_of_it()
    {
        var boar = Meet("BN201");
        Wait(1, looks: true);
        var seat = Last("NPC_BOAR_ATTACK_FACILITY")["facility"]!;
        Wait(1, looks: true);
        var worn = Last("BUILD_FACILITY_HP");
        Assert.Equal(((string)seat[1]!, true), ((string)worn["pos"]!, (int)worn["hp"]! is > 0 and < 50 or > 50 and < 100));
        // Nobody pulls it from under him.
        string at = $"\"areaId\":\"{seat[0]}\",\"pos\":\"{seat[1]}\"";
        Assert.Equal("BUILD_ALL_AREAS", Ask("BUILD_RETURN_FACILITY", at));
        // He waits for whoever is in a lesson.
        int gone = Client.Names.Count(n => n == "NPC_DEL");
        Wait(20);
        Assert.Equal(gone, Client.Names.Count(n => n == "NPC_DEL"));
        Wait(4, looks: true);
        Assert.Equal((string)boar["gid"]!, (string)Last("NPC_DEL")["gid"]!);
        Assert.Equal("BUILD_DEL", Ask("BUILD_RETURN_FACILITY", at));
        Assert.Equal("", Ask("NPC_CLICK", $"{Gid(boar)},\"num\":20,\"xyz\":\"\""));
    }

    [Fact]
    public void Whoever_is_let_in_finds_the_house_empty()
    {
        Core.Work("both", () => { foreach (var kind in new[] { "BN201", "BN101" }) Player.Get<Intruders>().Let(kind); });
        Assert.Equal(["NPC_ADD", "NPC_DEL", "NPC_ADD"], Client.Names.Where(n => n is "NPC_ADD" or "NPC_DEL"));
    }

    [Fact]
    public void The_guard_shoots_as_often_as_his_post_promises()
    {
        var thief = Meet("BN101");
        string Shoot() => Ask("NPC_CLERK_ATTACK", $"{Gid(thief)},\"xyz\":\"101_10_50\"");
        Assert.Equal("", Shoot());
        Give(("M1", 1000));
        Ask("WORK_UPGRADE", "\"work\":\"patrol\"");
        int hits = 0;
        for (int second = 0; second < 60; second++, Wait(1 / 60.0)) hits += Shoot() == "" ? 0 : 1;
        Assert.InRange(hits, 5, 6);
    }

    [Fact]
    public void Ghosts_come_at_night_and_nobody_comes_while_the_player_is_away()
    {
        Meet("BN301");
        Assert.True(Player.Get<Lamplight.Server.GameClock>().IsNight);
        Away(hours: 10);
        Assert.Empty(Last("NPC_ALL")["npcs"]!.AsArray());
    }
}
