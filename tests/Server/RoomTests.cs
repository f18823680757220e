using System.Text.Json.Nodes;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class RoomTests : HouseTest
{
    static string In(int room, string rest) => $"\"roomId\":{room},{rest}";
    static string Piece(string item, string pos) => $"\"fps\":[{{\"itemType\":\"{item}\",\"pos\":\"{pos}\"}}]";
    JsonObject Furniture(int room = 0) { Ask("ROOM_DEL_FURNITURE", $"\"rps\":[{{\"roomId\":{room},\"pos\":[]}}]"); return Last("ROOM_FURNITURE_ALL")["furs"]!.AsObject(); }

    [Fact]
    public void Rooms_are_built_one_after_the_other_and_cost_more_and_more()
    {
        Assert.Equal("ROOM_FURNITURE_ALL", Ask("ROOM_BUILD", "\"roomId\":2"));
        Assert.Equal("ROOM_ADD", Ask("ROOM_BUILD", "\"roomId\":1"));
        Assert.Equal("RF200101", (string)Last("ROOM_ADD")["room"]!["furs"]!["bg"]!);
        Assert.Equal("ROOM_ADD", Ask("ROOM_BUILD", "\"roomId\":2"));
        Assert.Equal(500, Of("M1"));
        // The fourth one needs a better house.
        Assert.Equal(3, Ask("ROOM_BUILD", "\"roomId\":3").Split(' ').Length);
        ReachLevel(2);
        Assert.Equal("ROOM_ADD", Ask("ROOM_BUILD", "\"roomId\":3"));
        Assert.Equal(200, Of("M1"));
    }

    [Fact]
    public void A_loft_costs_what_the_first_loft_costs()
    {
        ReachLevel(8);
        Give(("M1", 2500));
        Assert.Equal("ROOM_LEVEL ROOM_FURNITURE_ALL", Ask("ROOM_UPGRADE", In(0, "\"nopay\":1")));
        Assert.Equal(0, Of("M1"));
        Assert.Equal("ROOM_FURNITURE_ALL", Ask("ROOM_UPGRADE", In(0, "\"nopay\":0")));
    }

    [Fact]
    public void Furniture_wanders_between_bag_and_room()
    {
        Give(("RF200105", 1), ("RF201301", 1));
        int pieces = Furniture().Count;
        Ask("ROOM_ADD_FURNITURE", In(0, Piece("RF200105", "22,18,1,3")));
        Ask("ROOM_MOVE_FURNITURE", In(0, "\"pos\":\"22,18,1,3\",\"to\":\"21,18,1,3\""));
        Assert.Equal("RF200105", (string)Last("ROOM_FURNITURE_ALL")["furs"]!["21,18,1,3"]!);
        Ask("ROOM_ADD_FURNITURE", In(0, Piece("RF201301", "bg")));
        Assert.Equal((0, 0, 1), (Of("RF200105"), Of("RF201301"), Of("RF200101")));
        // Once more the same wallpaper, and something that is gone: the client does that, and it changes nothing.
        Ask("ROOM_ADD_FURNITURE", In(0, Piece("RF201301", "bg")));
        Ask("ROOM_DEL_FURNITURE", "\"rps\":[{\"roomId\":0,\"pos\":[\"21,18,1,3\",\"21,18,1,3\",\"particle\"]}]");
        Assert.Equal((1, pieces), (Of("RF200105"), Furniture().Count));
    }

    [Theory]
    [InlineData("RF200105", "22,18,1,3")]
    [InlineData("RF200106", "5,11,1,3")]
    [InlineData("RF200106", "5,11,-1,3")]
    [InlineData("RF200106", "bg")]
    [InlineData("RF200106", "900,1")]
    [InlineData("AF1001", "20,18,1,3")]
    public void Furniture_that_is_not_there_or_does_not_fit_stays_out(string piece, string pos)
    {
        Give(("RF200106", 1));
        var before = Furniture().ToJsonString();
        Ask("ROOM_ADD_FURNITURE", In(0, Piece(piece, pos)));
        Assert.Equal((before, 1), (Furniture().ToJsonString(), Of("RF200106")));
    }

    [Fact]
    public void A_suit_takes_the_place_of_what_stood_there()
    {
        int InBag() => Core.Tables.GetCfgFurnitureBySuit("ST2001").Sum(f => Of(f.Id));
        int pieces = Furniture().Count, before = InBag();
        // One of which nothing is there changes nothing.
        Ask("ROOM_SET_FURNITURE_THEME", In(0, "\"theme\":\"ST2012\""));
        Assert.Equal(pieces, Furniture().Count);
        Give(("RF201201", 1), ("RF201202", 1), ("RF201203", 1));
        Ask("ROOM_SET_FURNITURE_THEME", In(0, "\"theme\":\"ST2012\""));
        Assert.Equal(["RF201201", "RF201202", "RF201203"], Furniture().Select(f => (string)f.Value!).Order());
        Assert.Equal(before + pieces, InBag());
    }

    [Fact]
    public void Wardrobe_and_fridge_hold_what_fits_in()
    {
        Give(("LA101411", 20), ("F1003", 20));
        for (int i = 0; i < 8; i++) Ask("ROOM_ADD_CLOTHES", In(0, "\"itemType\":\"LA101411\""));
        for (int i = 0; i < 12; i++) Ask("ROOM_ADD_FOOD", In(0, "\"itemType\":\"F1003\""));
        Assert.Equal((14, 13), (Of("LA101411"), Of("F1003")));
        Give(("M1", 2000));
        ReachLevel(9);
        Assert.NotEqual("ROOM_WARDROBE_LEVEL", Ask("ROOM_WARDROBE_UPGRADE", In(0, "\"roomType\":1,\"slot\":\"1\"")));
        ReachLevel(10);
        Assert.Equal("ROOM_WARDROBE_LEVEL", Ask("ROOM_WARDROBE_UPGRADE", In(0, "\"roomType\":1,\"slot\":\"1\"")));
        Assert.Equal("ROOM_ADD_CLOTHES", Ask("ROOM_ADD_CLOTHES", In(0, "\"itemType\":\"LA101411\"")));
        Assert.Equal("ROOM_DEL_FOOD", Ask("ROOM_DEL_FOOD", In(0, "\"key\":\"4\"")));
        Assert.NotEqual("ROOM_DEL_FOOD", Ask("ROOM_DEL_FOOD", In(0, "\"key\":\"4\"")));
        Assert.Equal((13, 14, 1700), (Of("LA101411"), Of("F1003"), Of("M1")));
    }

    /// <summary>Radishes, peas and tomatoes lie about in hundreds; all else is what the pedlar has on one day.</summary>
    [Fact]
    public void A_house_of_thirty_can_be_fed_in_a_day()
    {
        const int All = 30;
        ReachLevel(34);
        Give(("M1", 3_000_000), ("MT201", 400), ("MT202", 400), ("MT203", 400));
        Core.Work("floors and recipes", () => Player.Get<Switches>().Unlock([.. new[] { "A1110", "A1112", "A1114" }.Select(floor => ("S2", floor)), .. new[] { "F1004", "F1005", "F1006", "F1013" }.Select(dish => ("S8", dish))]));
        for (int room = Player.Get<Rooms>().Count; room < All; room++) Ask("ROOM_BUILD", $"\"roomId\":{room}");
        Core.Developer = true;
        foreach (var who in Core.Tables._cfgLodgers.Where(l => Player.Get<Lodgers>().Find(l.id) == null)) Ask("TEST_EVAL", $"\"eval\":{Json.Write(TestCommand.AddLodger.With(who.id))}");
        Assert.Equal(All, Player.Get<Lodgers>().Count);
        EatUp();
        Assert.DoesNotContain("ROOM_FOOD_ALL", Ask("ROOM_FILL_FOOD"));

        int money = Of("M1");
        foreach (var goods in Core.Tables._cfgShopGoods.Where(g => g.shopId == "S071" && g.itemMap.Keys.All(i => i.StartsWith("MT")))) Ask("SHOP_BUY_GOODS", $"\"goodsId\":\"{goods.goodsId}\",\"buyNum\":{goods.limitNum}");
        foreach (var dish in Core.Tables._cfgFoods.Where(f => f.foodType == 1).OrderByDescending(f => Core.Tables.GetCfgFoodDetail(f.foodId)!.addSatiety))
            if (dish.needItems.Min(n => Of(n.Key) / n.Value) is > 0 and var portions) Ask("FOOD_MAKE", $"\"map\":{{\"{dish.recipeId}\":{portions}}}");
        Assert.InRange(money - Of("M1"), 1000, 5000);
        string filled = Ask("ROOM_FILL_FOOD");
        Assert.Equal(All, filled.Split(' ').Count(e => e == "ROOM_FOOD_ALL"));
        Away(hours: 24);
        Assert.All(Last("LODGER_ALL")["lodgers"]!.AsArray(), l => Assert.True((int)l!["sat"]! > 0, $"{l["lid"]} has nothing to eat"));
    }

    void EatUp() => Core.Work("a feast", () => { foreach (var food in Core.Tables._cfgFoods) Player.Get<Bag>().Take(food.foodId, Of(food.foodId)); });

    [Fact]
    public void The_emptiest_fridge_is_filled_first_and_with_what_he_loves()
    {
        Away();
        var loved = Core.Tables.GetCfgLodger((string)Last("ROOM_ALL")["rooms"]!["0"]!["lid"]!)!.food;
        string other = Core.Tables._cfgFoods.First(f => f.foodType == 1 && !loved.Contains(f.foodId)).foodId;
        EatUp();
        Give((other, 30), (loved[0], 2));
        Ask("ROOM_FILL_FOOD");
        Assert.Equal(0, Of(loved[0]));
        Assert.Equal(30 - 8, Of(other));
        Assert.DoesNotContain("ROOM_FOOD_ALL", Ask("ROOM_FILL_FOOD"));

        foreach (var lodger in Core.Tables._cfgLodgers) Ask("LEASE_LEAVE_FROM_ROOM", $"\"lodgerId\":\"{lodger.id}\"");
        Ask("ROOM_FILL_FOOD");
        Assert.DoesNotContain(Log, text => text.Contains(" failed: "));
    }

    /// <summary>A payment an hour, and no more than the piggy bank holds.</summary>
    [Fact]
    public void Rent_grows_by_the_minute_also_while_nobody_is_there()
    {
        Wait(60);
        int hour = (int)Last("ROOM_RENT")["rent"]!;
        Assert.InRange(hour, 30, 60);
        Away(hours: 2);
        Assert.InRange((int)Last("ROOM_RENT")["rent"]!, hour * 3 - 2, hour * 3 + 2);
        Assert.Equal(52, (int)Last("REWARD_INFO")["src"]!);
        Away(hours: 50);
        int full = (int)Last("ROOM_RENT")["rent"]!;
        Assert.InRange(full, hour * 4 - 4, hour * 4 + 20);
        int money = Of("M1");
        Assert.Equal("ROOM_RENT", Ask("ROOM_GET_RENT"));
        Assert.Equal("ROOM_RENT", Ask("ROOM_GET_RENT"));
        Assert.Equal((full, 0), (Of("M1") - money, (int)Last("ROOM_RENT")["rent"]!));
    }

    [Fact]
    public void What_lies_about_in_a_room_is_picked_up_once()
    {
        Core.Work("a week", () => { Player.Get<Lamplight.Server.Switches>().Unlock(("S1", "M0007")); });
        bool Lies(string what) => Last("ROOM_ALL")["rooms"]!["0"]!["drop"]![what]!.ToJsonString() is not ("0" or "[]");
        Away();
        for (int day = 0; day < 200 && !(Lies("rab") && Lies("wish")); day++) Away(hours: 1);
        var seed = (string)Last("ROOM_ALL")["rooms"]!["0"]!["drop"]!["wish"]![0]!;
        // A letter may have come, too.
        foreach (var letter in Last("ROOM_ALL")["rooms"]!["0"]!["drop"]!["col"]!.AsArray()) Ask("ROOM_DROP_PICK_COL", In(0, $"\"col\":\"{letter}\""));
        int money = Of("M1");
        Assert.Equal("ROOM_DROP_WISH", Ask("ROOM_DROP_PICK_RAB", "\"roomId\":0"));
        Assert.Equal(seed, (string)Last("ROOM_DROP_WISH")["wish"]!);
        Assert.Equal("ROOM_DROP_WISH", Ask("ROOM_DROP_PICK_WISH", In(0, $"\"wish\":\"{seed}\"")));
        Assert.Equal("", (string)Last("ROOM_DROP_WISH")["wish"]!);
        Ask("ROOM_DROP_PICK_RAB", "\"roomId\":0");
        Ask("ROOM_DROP_PICK_WISH", In(0, $"\"wish\":\"{seed}\""));
        Assert.Equal((8, 1), (Of("M1") - money, Of(seed)));
    }

    [Fact]
    public void A_letter_in_a_room_is_picked_up_once_and_the_next_one_is_another()
    {
        void Post() => Assert.True(Core.Work("a letter", () => Player.Get<Lamplight.Server.Rooms>().Post("L037")));
        Post();
        Post();
        Away();
        string first = (string)Last("ROOM_ALL")["rooms"]!["0"]!["drop"]!["col"]!.AsArray().Single()!, pick = In(0, $"\"col\":\"{first}\"");
        Assert.Equal("SWITCH_UPDATE_INFO ROOM_DROP_WISH", Ask("ROOM_DROP_PICK_COL", pick));
        Assert.Equal(first, (string)Last("SWITCH_UPDATE_INFO")["S16"]![0]!);
        Assert.DoesNotContain("SWITCH_UPDATE_INFO", Ask("ROOM_DROP_PICK_COL", pick));
        Post();
        Away();
        Assert.NotEqual(first, (string)Last("ROOM_ALL")["rooms"]!["0"]!["drop"]!["col"]!.AsArray().Single()!);
    }

    sealed class Broken : Random { public override int Next(int most) => throw new InvalidOperationException("no chance"); }

    [Fact]
    public void The_rent_comes_in_whatever_else_goes_wrong()
    {
        Core.Random = new Broken();
        Wait(70);
        Assert.Contains(Log, text => text.Contains("no chance"));
        Ask("ROOM_GET_RENT");
        int money = Of("M1");
        Wait(30);
        Ask("ROOM_GET_RENT");
        Assert.InRange(Of("M1"), money + 1, money + 100);
    }
}
