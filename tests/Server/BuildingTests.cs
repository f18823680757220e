using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class BuildingTests : HouseTest
{
    const string Hall = "\"areaId\":\"A11\"";
    static string At(string pos) => $"{Hall},\"pos\":\"{pos}\"";
    static string Place(string item, string pos) => $"{Hall},\"fps\":[{{\"itemType\":\"{item}\",\"pos\":\"{pos}\"}}]";

    [Fact]
    public void A_facility_is_placed_moved_and_taken_back()
    {
        Assert.Equal("BUILD_SET", Ask("BUILD_SET_FACILITY", Place("AF4006", "46,17,1,4")));
        Assert.Equal(0, Of("AF4006"));
        Assert.Equal("BUILD_MOVE_TO", Ask("BUILD_FACILITY_MOVE_TO", $"{Hall},\"srcPos\":\"46,17,1,4\",\"destPos\":\"47,17,1,4\",\"facilityType\":1"));
        Assert.Equal("BUILD_DEL", Ask("BUILD_RETURN_FACILITY", At("47,17,1,4")));
        Assert.Equal(1, Of("AF4006"));
    }

    /// <summary>The client believes what it sees, so each refusal tells it how the house stands.</summary>
    [Theory]
    [InlineData("BUILD_SET_FACILITY", "AF4001", "46,17,1,4")]
    [InlineData("BUILD_SET_FACILITY", "AF4006", "53,16,1,4")]
    [InlineData("BUILD_SET_FACILITY", "AF4006", "46,900,1,4")]
    [InlineData("BUILD_SET_FACILITY", "AF4006", "here")]
    [InlineData("BUILD_SET_FACILITY", "AF4006", "46,17,99999,-7")]
    [InlineData("BUILD_SET_FACILITY", "AF4006", "30,17,1,4")]
    [InlineData("BUILD_SET_FACILITY", "RF200105", "46,17,1,4")]
    [InlineData("BUILD_RETURN_FACILITY", "", "46,17,1,4")]
    [InlineData("BUILD_REPAIR_FACILITY", "", "46,17,1,4")]
    [InlineData("BUILD_PICK_BANANA", "", "46,17,1,4")]
    public void What_cannot_be_is_refused(string request, string item, string pos)
    {
        Give(("RF200105", 1));
        Assert.Equal("BUILD_ALL_AREAS", Ask(request, item == "" ? At(pos) : Place(item, pos)));
        Assert.Equal((1, 500), (Of("AF4006"), Of("M1")));
    }

    /// <summary>Lets a boar sit on something until it has had enough.</summary>
    (string Piece, string Pos, int Hp) Wear()
    {
        ReachLevel(6);
        Core.Work("a boar", () => Player.Get<Intruders>().Let("BN201"));
        Wait(6, looks: true);
        var (pos, hp) = ((string)Last("BUILD_FACILITY_HP")["pos"]!, (int)Last("BUILD_FACILITY_HP")["hp"]!);
        Ask("BUILD_PICK_BANANA", At("nowhere"));
        return ((string)Last("BUILD_ALL_AREAS")["areas"]![0]!["facilities"]![pos]!["cid"]!, pos, hp);
    }

    [Fact]
    public void The_purse_pays_for_repairs()
    {
        Away(7 * 24);
        // The season asks for one as soon as there is something to repair.
        Assert.Equal(-1, Task());
        var (piece, pos, hp) = Wear();
        Assert.Equal(0, Task());
        int missing = Core.Tables.GetCfgFacilityBase(piece)!.buildHp - hp, money = Of("M1");
        Assert.True(missing > 0);
        Assert.Equal("BUILD_FACILITY_HP", Ask("BUILD_REPAIR_FACILITY", At(pos)));
        Ask("BUILD_REPAIR_FACILITY", At(pos));
        Assert.Equal((money - missing, 1), (Of("M1"), Task()));

        int Task()
        {
            Client.Ask("ACHV_GET_INFO", "\"achvType\":\"1\"");
            return (int)Last("ACHV_INFO")["achvMap"]!["TK01001"]!;
        }
    }

    [Fact]
    public void All_that_is_worn_is_mended_for_one_sum_or_nothing_is()
    {
        Core.Developer = true;
        foreach (var (area, pos, _) in All().Take(5)) Ask("TEST_EVAL", $"\"eval\":{Json.Write(TestCommand.SubFacilityHp.With(area, pos, 10))}");
        var worn = Worn();
        Assert.Equal(5, worn.Count);
        string places = $"\"all\":[{string.Join(',', worn.Select(w => $"{{\"areaId\":\"{w.Area}\",\"pos\":\"{w.Pos}\"}}"))}]";
        int sum = worn.Sum(w => w.Price);
        Core.Work("poverty", () => Player.Get<Purse>().Pay("M1", Of("M1")));
        Give(("M1", sum - 1));
        Assert.DoesNotContain("BUILD_FACILITY_HP", Ask("BUILD_REPAIR_ALL", places));
        Assert.Equal(sum - 1, Of("M1"));
        Give(("M1", 1));
        Ask("BUILD_REPAIR_ALL", places);
        Assert.Equal((0, 0), (Of("M1"), Worn().Count));

        List<(string Area, string Pos, int Price)> Worn() => All().FindAll(f => f.Price > 0);
        List<(string Area, string Pos, int Price)> All()
        {
            Ask("BUILD_PICK_BANANA", At("nowhere"));
            return [.. from area in Last("BUILD_ALL_AREAS")["areas"]!.AsArray()
                from piece in area!["facilities"]!.AsObject()
                select ((string)area["areaId"]!, piece.Key, Core.Tables.GetCfgFacilityBase((string)piece.Value!["cid"]!)!.RepairCost((int)piece.Value["hp"]!).GetValueOrDefault("M1"))];
        }
    }

    [Fact]
    public void Nothing_gets_whole_by_lying_in_the_bag()
    {
        var (piece, pos, hp) = Wear();
        Ask("BUILD_RETURN_FACILITY", At(pos));
        Assert.Equal("BUILD_SET BUILD_FACILITY_HP", Ask("BUILD_SET_FACILITY", Place(piece, pos)));
        Assert.Equal(hp, (int)Last("BUILD_FACILITY_HP")["hp"]!);
        Give((piece, 1));
        Ask("BUILD_RETURN_FACILITY", At(pos));
        Assert.Equal("BUILD_SET", Ask("BUILD_SET_FACILITY", Place(piece, pos)));
    }

    [Fact]
    public void A_style_puts_up_what_the_player_owns_and_loses_nothing()
    {
        int Pieces() => Last("BUILD_ALL_AREAS")["areas"]!.AsArray().Sum(a => a!["facilities"]!.AsObject().Count);
        Give(("AF2001", 1));
        int before = 6 + Core.Tables._cfgFacilityBase.Sum(f => Of(f.Id));
        Ask("BUILD_SET_FACILITY_THEME", "\"theme\":\"ST3001\"");
        Assert.Equal("ST3001", (string)Last("BUILD_ALL_AREAS")["theme"]!);
        int bag = Core.Tables._cfgFacilityBase.Sum(f => Of(f.Id));
        Assert.True(Pieces() > 3, Client.Last("BUILD_ALL_AREAS")!.ToJsonString());
        Assert.Equal(before, Pieces() + bag);
    }

    [Fact]
    public void Lodgers_pay_for_what_they_use_until_the_day_has_brought_enough()
    {
        Ask("BUILD_SET_FACILITY", Place("AF4006", "46,17,1,4"));
        string use = $"\"lodgerId\":\"L037\",{At("46,17,1,4")}";
        Assert.Equal("", Ask("BUILD_ACTION_END", use));
        int limit = Core.Tables.GetCfgApartmentLevel(1)!.buildActBananaLimit;
        for (int i = 0; i < 60; i++)
        {
            Ask("BUILD_ACTION_BEGIN", use);
            Assert.Equal("", Ask("BUILD_ACTION_END", use));
            Ask("BUILD_ACTION_BEGIN", use);
            Core.Tick(Core.Now + 5000);
            Ask("BUILD_ACTION_END", use);
        }
        Ask("BUILD_PICK_BANANA", At("46,17,1,4"));
        Assert.Equal(0, (int)Last("BUILD_FACILITY_BANANA")["drops"]![0]!["M1"]!);
        Assert.Equal(500 + limit, Of("M1"));
    }

    [Fact]
    public void Everybody_s_facilities_earn_by_the_clock_and_for_one_hour_at_most()
    {
        Wait(10);
        int each = Last("BUILD_FACILITY_BANANA")["drops"]!.AsArray().Sum(d => (int)d!["M1"]!);
        Assert.InRange(each, 1, Core.Tables.GetCfgApartmentLevel(1)!.buildBananaLimit);
        Away(hours: 30);
        int lies = Last("BUILD_ALL_AREAS")["areas"]![0]!["facilities"]!.AsObject().Sum(f => (int)f.Value!["M1"]!);
        Assert.Equal(each * 6, lies);
    }

    [Fact]
    public void The_collector_fills_his_basket_and_leaves_the_rest()
    {
        ReachLevel(6);
        Assert.Equal("SWITCH_UPDATE_INFO WORK_LEVEL", Ask("WORK_UPGRADE", "\"work\":\"collect\""));
        Away(hours: 200);
        Assert.Equal(400, (int)Last("WORK_ALL")["collect"]!);
        var places = Last("BUILD_ALL_AREAS")["areas"]![0]!["facilities"]!.AsObject().Select(f => f.Key);
        Ask("WORK_COLLECT", $"{Hall},\"pos\":[{string.Join(',', places.Select(p => $"\"{p}\""))}]");
        Assert.All(Client.Heard.Where(t => t.Contains("BUILD_FACILITY_BANANA")), t => Assert.DoesNotContain("\"M1\":0", t));
        int money = Of("M1");
        Assert.Equal("WORK_COLLECT", Ask("WORK_COLLECT_CLEAR"));
        Assert.Equal(money + 400, Of("M1"));
    }

    [Fact]
    public void Each_level_gives_its_gift_once_and_opens_what_is_free()
    {
        Assert.Equal("APARTMENT_ALL", Ask("APARTMENT_REWARD", "\"lvs\":[2]"));
        ReachLevel(5);
        Assert.Contains("A14", Client.Heard.Single(t => t.Contains("SWITCH_UPDATE_INFO")));
        Assert.DoesNotContain("A114", Client.Heard.Single(t => t.Contains("SWITCH_UPDATE_INFO")));
        Assert.Equal("REWARD_INFO APARTMENT_ALL", Ask("APARTMENT_REWARD", "\"lvs\":[2,3,3,6]"));
        Assert.Equal("{\"2\":1,\"3\":1}", Last("APARTMENT_ALL")["reach"]!.ToJsonString());
        int money = Of("M1");
        Assert.Equal("APARTMENT_ALL", Ask("APARTMENT_REWARD", "\"lvs\":[2,3]"));
        Assert.Equal((1000, 0), (money, Of("M1") - money));
    }
}
