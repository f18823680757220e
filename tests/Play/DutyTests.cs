using Lamplight.Game;
using Lamplight.Server;
using Lamplight.Tests.Game;
using static Lamplight.Game.AgentData;

namespace Lamplight.Tests.Play;

/// <summary>What lodgers have to do in the house, and what calls them away from it.</summary>
public sealed class DutyTests : MessageTest
{
    [Fact]
    public void Nobody_forgets_what_he_has_to_do()
    {
        // Two of them look at the town from the roof.
        Of("L003").SetRoofAppointment(Of("L004").templateID);
        Of("L004").SetRoofAppointment(Of("L003").templateID);
        Hear("LEASE_LEAVING_ADD_LODGER", """{"lodgerId":"L001"}""");
        Hear("LODGER_STATE_ALL", """{"lodgerId":"L002","states":{"BF301":{"id":"BF301"}}}""");
        Hear("LODGER_TRAVEL_STATE", """{"lodgerId":"L037","ts":1}""");
        Hear("WISH_TASK_ALL", """{"task":[{"lid":"L003","tid":"L004","wid":"TW1005","bms":7,"rid":"R1","qn":3,"st":1}]}""");
        Dictionary<string, State> duties = new() { ["L001"] = State.CheckOut, ["L002"] = State.SickBed, ["L003"] = State.LoveQuestions, ["L004"] = State.LoveQuestions, ["L037"] = State.Travel };
        AllAtIt("at first");

        string all = string.Join(',', duties.Keys.Select(l => $"\"{l}\""));
        foreach (var outing in new[] { "HD01", "HD03" })
        {
            Hear("SCHEME_DETAIL", $$"""{"actId":"{{outing}}","bms":1,"ems":99999999999999,"lids":[{{all}}]}""");
            Assert.All(duties.Keys, l => Assert.Equal(State.Activity, Of(l).state));
            Hear("SCHEME_DETAIL", "{}");
            AllAtIt("after " + outing);
        }
        foreach (var guest in duties.Keys)
        {
            House._lodgerServeId = [guest];
            Of(guest).SetState(State.Treat);
            House.FinishTreat([guest]);
        }
        AllAtIt("after a meal");
        Assert.Equal("7", Of("L003")._actionParam);

        // When it is done they go on with their day.
        Hear("LEASE_LEAVINGS", """{"leavings":[]}""");
        Hear("LODGER_STATE_ALL", """{"lodgerId":"L002","states":{}}""");
        Hear("LODGER_TRAVEL_STATE", """{"lodgerId":"L037","ts":0}""");
        Hear("WISH_TASK_DEL", """{"key":"7","ret":2}""");
        Player.Wait(1.5f);
        Assert.All(duties, d => Assert.NotEqual(d.Value, Of(d.Key).state));

        void AllAtIt(string when)
        {
            Player.Wait(1.5f);
            Assert.Equal(duties.Select(d => (when, d.Key, d.Value)), duties.Keys.Select(l => (when, l, Of(l).state)));
        }
    }

    /// <summary>What nobody could see, tap or chase away must not happen either.</summary>
    [Fact]
    public void A_boar_bites_only_in_a_house_that_lives()
    {
        Player.Own(me => me.Get<Intruders>().Let("BN201"));
        Player.Until(() => Boar.target != null, 60, "a seat");
        Bites();
        Player.CutLine();
        Player.Wait(3);
        // It sits there still.
        Assert.NotNull(Boar.target);
        Player.App.SetFocus(false);
        Player.Wait(32);
        int health = Health;
        Player.Wait(20);
        Assert.Equal(health, Health);
        Player.App.SetFocus(true);
        Bites();

        void Bites()
        {
            int health = Health;
            Player.Until(() => Health < health, 60, "a bite");
        }
    }

    static int Health => House.AllFacilities.Sum(f => f.hp);
    static AgentBoarData Boar => House._mischief.OfType<AgentBoarData>().Single();
}
