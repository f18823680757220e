using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class GardenTests : HouseTest
{
    static string On(int pos, string more = "", string kind = "ST1") => $"\"pos\":{pos},\"pst\":\"{kind}\"{more}";
    static string Seed(string id) => $",\"seed\":\"{id}\"";
    static string Take(params int[] places) => $"\"posList\":[{string.Join(',', places)}],\"pst\":\"ST1\",\"qk\":0";

    void OpenGate() => Core.Work("the gate", () => Player.Get<Switches>().Unlock(("S2", "A113")));

    [Fact]
    public void Plants_grow_while_the_player_is_away()
    {
        OpenGate();
        Assert.Equal("PLANT_POS", Ask("PLANT_ADD_SEED", On(1, Seed("SD0003"))));
        Assert.Equal("", Ask("PLANT_GET_PRODUCT", Take(1)));
        Away(hours: 0.1);
        Assert.Equal("PLANT_POS REWARD_INFO", Ask("PLANT_GET_PRODUCT", Take(1, 1)));
        Assert.Equal("{\"ST1\":[1]}", (string)Last("REWARD_INFO")["jsons"]!);
        Assert.Equal((3, 3), (Of("SD0003"), Of("MT201")));
        Assert.Equal("", Ask("PLANT_GET_PRODUCT", Take(1)));
    }

    [Fact]
    public void Nothing_is_had_by_a_forged_request()
    {
        Give(("M1", 9000), ("SD3001", 1), ("SD1006", 1), ("SG001", 5));
        Assert.Equal("", Ask("PLANT_ADD_SEED", On(1, Seed("SD0003"))));
        OpenGate();
        Assert.Equal("PLANT_POS", Ask("PLANT_ADD_SEED", On(2, Seed("SD1011"))));
        foreach (var (request, data) in new[]
        {
            ("PLANT_ADD_SEED", On(2, Seed("SD0003"))), ("PLANT_ADD_SEED", On(3, Seed("SD0003"))), ("PLANT_ADD_SEED", On(1, Seed("SD3001"))),
            ("PLANT_ADD_SEED", On(1, Seed("SD1006"))), ("PLANT_ADD_SEED", On(1, Seed("SD1001"))), ("PLANT_ADD_SEED", On(1, Seed("SD3001"), "ST2")),
            ("PLANT_SPEEDUP", On(2, ",\"itemType\":\"SG001\",\"itemNum\":-1")), ("PLANT_SPEEDUP", On(1, ",\"itemType\":\"SG001\",\"itemNum\":1")),
            ("PLANT_SPEEDUP", On(2, ",\"itemType\":\"MT201\",\"itemNum\":1")), ("PLANT_UNLOCK", On(3)), ("PLANT_UNLOCK", On(4)), ("PLANT_GET_PRODUCT", Take(7)),
        })
            Assert.Equal("", Ask(request, data));
        ReachLevel(4);
        Assert.Equal("", Ask("PLANT_UNLOCK", On(4)));
        Assert.Equal("PLANT_POS", Ask("PLANT_UNLOCK", On(3)));
        Assert.Equal("PLANT_POS", Ask("PLANT_SPEEDUP", On(2, ",\"itemType\":\"SG001\",\"itemNum\":1")));
        Assert.Equal("PLANT_POS REWARD_INFO", Ask("PLANT_GET_PRODUCT", Take(2)));
        Assert.Equal((1, 4, 4), (Of("SD1011"), Of("SD0003"), Of("SG001")));
    }

    [Fact]
    public void The_lesson_wastes_no_good_fertilizer()
    {
        OpenGate();
        foreach (int bed in new[] { 1, 2 })
        {
            Ask("PLANT_ADD_SEED", On(bed, Seed("SD1011")));
            Assert.Equal("PLANT_POS", Ask("PLANT_SPEEDUP", On(bed, ",\"itemType\":\"SG003\",\"itemNum\":1")));
            Assert.Equal(2 - bed, Of("SG003"));
        }
    }

    [Fact]
    public void What_was_sown_by_mistake_is_dug_up()
    {
        OpenGate();
        Assert.Equal("", Ask("PLANT_FELL", On(1)));
        Ask("PLANT_ADD_SEED", On(1, Seed("SD0003")));
        int seeds = Of("SD0003");
        Assert.Equal("PLANT_POS", Ask("PLANT_FELL", On(1)));
        Assert.Equal(("", seeds), ((string)Last("PLANT_POS")["sid"]!, Of("SD0003")));
        Assert.Equal("PLANT_POS", Ask("PLANT_ADD_SEED", On(1, Seed("SD0003"))));
    }

    [Fact]
    public void A_caterpillar_is_taken_off_once_and_the_plant_is_glad()
    {
        OpenGate();
        Give(("SD1003", 1));
        Wait(170);
        Ask("PLANT_ADD_SEED", On(1, Seed("SD1003")));
        long ripe = (long)Last("PLANT_POS")["rms"]!;
        Assert.Equal("", Ask("PLANT_DISINFEST", On(1)));
        Wait(15);
        Assert.InRange((int)Last("PLANT_POS")["ill"]!, 1, 2);
        Assert.Equal("PLANT_POS", Ask("PLANT_DISINFEST", On(1)));
        Assert.Equal((0, ripe - 600_000), ((int)Last("PLANT_POS")["ill"]!, (long)Last("PLANT_POS")["rms"]!));
        Assert.Equal("", Ask("PLANT_DISINFEST", On(1)));
    }

    [Fact]
    public void A_tree_bears_again_until_it_is_felled()
    {
        Core.Work("the orchard", () => Player.Get<Switches>().Unlock(("S2", "A113"), ("S1", "M0015")));
        Give(("SD3001", 1));
        Ask("PLANT_ADD_SEED", On(1, Seed("SD3001"), "ST2"));
        int apples = 0;
        foreach (bool bare in new[] { false, true })
        {
            Assert.Equal(bare, (long)Last("PLANT_POS")["fms"]! > 0);
            Assert.Equal("", Ask("PLANT_GET_PRODUCT", Take(1).Replace("ST1", "ST2")));
            Away(hours: 48);
            Assert.Equal("PLANT_POS REWARD_INFO", Ask("PLANT_GET_PRODUCT", Take(1).Replace("ST1", "ST2")));
            Assert.True(Of("MT211") > apples);
            apples = Of("MT211");
        }
        Assert.Equal("PLANT_POS", Ask("PLANT_FELL", On(1, kind: "ST2")));
        Assert.Equal(("", 0), ((string)Last("PLANT_POS")["sid"]!, (long)Last("PLANT_POS")["fms"]!));
    }

    [Fact]
    public void The_bean_waits_with_what_it_has_found()
    {
        OpenGate();
        Away(hours: 9);
        Assert.Equal(5, (int)Last("JXW_INFO")["num"]!);
        Assert.Equal("JXW_INFO REWARD_INFO", Ask("JXW_GET_SEED"));
        foreach (var (request, data) in new[] { ("JXW_GET_SEED", ""), ("JXW_SKIN", "\"jid\":\"JX02\""), ("JXW_AREA", "\"aid\":\"JXA03\""), ("JXW_UNLOCK_AREA", "\"aid\":\"JXA03\"") })
            Assert.Equal("", Ask(request, data));
        Wait(31);
        Assert.Equal(1, (int)Last("JXW_INFO")["num"]!);
    }

    /// <summary>Sent to a better place just before it is asked, it still has the seeds of the old one.</summary>
    [Fact]
    public void The_beans_seeds_come_from_where_it_was()
    {
        OpenGate();
        Away(hours: 9);
        Give(("M1", 5000));
        Ask("JXW_UNLOCK_AREA", "\"aid\":\"JXA03\"");
        Assert.Equal("JXW_INFO", Ask("JXW_AREA", "\"aid\":\"JXA03\""));
        Ask("JXW_GET_SEED");
        var near = Core.Tables.GetAllRewardParts("RD76001").Select(p => p.item);
        Assert.Subset(near.ToHashSet(), Last("REWARD_INFO")["reward"]!["T2"]!.AsObject().Select(p => p.Key).ToHashSet());
    }
}
