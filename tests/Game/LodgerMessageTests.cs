using static Lamplight.Game.AgentData;

namespace Lamplight.Tests.Game;

/// <summary>Lodgers and those who would like to be some, as the server's events change them.</summary>
public sealed class LodgerMessageTests : MessageTest
{
    [Fact]
    public void Friends_alike_never_become_lovers()
    {
        int back = Of("L001").GetRelation("L004");
        // The cook is a man, as the clockmaker is; the postwoman is not.
        foreach (var (other, told, felt) in new[] { ("L001", 350, 300), ("L001", 300, 300), ("L003", 350, 350), ("nobody", 350, 350) })
        {
            Hear("LODGER_FAVOUR_WITH", $$"""{"lodgerId":"L004","target":"{{other}}","favour":{{told}}}""");
            Assert.Equal(felt, Of("L004").GetRelation(other));
            Hear("LODGER_ADD", $$$"""{"lid":"L004","rel":{"{{{other}}}":{{{told}}}}}""");
            Assert.Equal(felt, Of("L004").GetRelation(other));
        }
        Assert.Equal(back, Of("L001").GetRelation("L004"));
    }

    [Fact]
    public void Who_asks_for_a_room_stands_in_order()
    {
        Hear("LEASE_ALL_INFO", """{"generalLodgersInfo":["L014","L013"],"specialLodgersInfo":["L047","L037"]}""");
        Hear("LEASE_ADD_GENERAL_LODGER_INFO", """{"lodgerId":"L015"}""");
        Hear("LEASE_ADD_SPECIAL_LODGER_INFO", """{"lodgerId":"L007"}""");
        string Order() => string.Join(' ', House.GetCandidates().Select(l => l.id));
        Assert.Equal("L037 L007 L015 L013 L014 L047", Order());
        // Whoever has gone does not come back for having been the latest.
        Hear("LEASE_DEL_SPECIAL_LODGER_INFO", """{"lodgerId":"L007"}""");
        Assert.Equal("L037 L015 L013 L014 L047", Order());
    }

    [Fact]
    public void Only_who_has_packed_unpacks_again()
    {
        Hear("LEASE_PENDING_ADD_LODGER", """{"lodgerId":"L013"}""");
        Hear("LODGER_STATE_ALL", """{"lodgerId":"L002","states":{"BF301":{"id":"BF301","val":3,"maxVal":5}}}""");
        Hear("LEASE_LEAVING_ADD_LODGER", """{"lodgerId":"L001"}""");
        State[] States() => [Of("L013").state, Of("L002").state, Of("L001").state, Of("L003").state];
        var busy = Of("L003").state;
        Assert.Equal([State.NewCome, State.SickBed, State.CheckOut, busy], States());
        Hear("LEASE_LEAVINGS", """{"leavings":["L003"]}""");
        Assert.Equal([State.NewCome, State.SickBed, State.Normal, State.CheckOut], States());
    }

    [Fact]
    public void Somebody_who_leaves_gives_back_his_room()
    {
        var room = House.GetLodgerRoom("L001")!;
        Hear("LEASE_LEAVING_ADD_LODGER", """{"lodgerId":"L001"}""");
        Hear("LEASE_LEAVING_DEL_LODGER", """{"lodgerId":"L001"}""");
        Player.Until(() => House.LodgerGet("L001") == null, 120, "the way out");
        Assert.True(room.IsEmpty);
    }

    [Fact]
    public void Who_is_invited_back_on_his_way_out_waits_for_a_room_again()
    {
        var room = House.GetLodgerRoom("L001")!;
        Hear("LEASE_LEAVING_DEL_LODGER", """{"lodgerId":"L001"}""");
        Hear("LEASE_PENDING_ADD_LODGER", """{"lodgerId":"L001"}""");
        Assert.Equal((Of("L001"), true), (House.WaitingLodger, room.IsEmpty));
    }
}
