using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class WorkshopTests : HouseTest
{
    void Open((string, string) what) => Core.Work("a lesson", () => Player.Get<Lamplight.Server.Switches>().Unlock(what));

    [Theory]
    // Enough, too little, and what is short is made on the way: one board of three slats.
    [InlineData("PR34001", 1, "MT101 4, MT103 3", 1)]
    [InlineData("PR34001", 2, "MT101 4, MT103 3", 0)]
    [InlineData("PR34001", 0, "MT101 4, MT103 3", 0)]
    [InlineData("PR34001", 999999999, "MT101 4, MT103 3", 0)]
    [InlineData("PR34006", 1, "MT501 3, MT106 6", 1)]
    [InlineData("PR34006", 1, "MT501 1, MT101 6, MT106 6", 1)]
    [InlineData("PR34006", 1, "MT501 1, MT101 5, MT106 6", 0)]
    [InlineData("PR4501", 1, "MT101 3", 1)]
    [InlineData("PR34003", 1, "MT101 99, MT103 99", 0)]
    // The bench for furniture is closed.
    [InlineData("PR2200101", 1, "MT101 4, MT104 2", 0)]
    // What a clerk's star takes needs none.
    [InlineData("PR40208", 1, "CS0207 1, CS0206 6", 1)]
    public void Things_are_made_from_what_is_there(string recipe, int num, string materials, int made)
    {
        var row = Core.Tables.GetCfgRecipe(recipe)!;
        int before = Of(row.rewardId);
        Give([.. materials.Split(", ").Select(m => m.Split(' ')).Select(m => (m[0], int.Parse(m[1])))]);
        if (row.NeedsBench) Open(("S2", "A1141"));
        if (recipe == "PR34006") Open(("S18", recipe));
        string answer = Ask("RECIPE_MAKE", $"\"recipeId\":\"{recipe}\",\"num\":{num}");
        Assert.Equal((made, made == 1 ? "REWARD_INFO RECIPE_MAKE_RET" : ""), (Of(row.rewardId) - before, answer));
        if (made == 1) Assert.Equal(0, Of("MT101") + Of("MT103") + Of("MT106"));
    }

    [Fact]
    public void Recipes_are_learned_for_petals()
    {
        string price = string.Join(' ', Core.Tables.GetCfgRecipe("PR34003")!.costCurMap);
        Assert.Equal("[M12, 6]", price);
        Assert.Equal("", Ask("RECIPE_BUY", "\"recipeId\":\"PR34003\""));
        Give(("M12", 2));
        Assert.Equal("SWITCH_UPDATE_INFO", Ask("RECIPE_BUY", "\"recipeId\":\"PR34003\""));
        Assert.Equal("", Ask("RECIPE_BUY", "\"recipeId\":\"PR34003\""));
        Assert.Equal(1, Of("M12"));
    }

    [Fact]
    public void Petals_are_picked_by_day_and_by_night_and_grow_again()
    {
        int suns = Of("M12"), moons = Of("M13");
        const string flower = "\"pid\":\"CJ01\"";
        Assert.Equal("PICK_POINT REWARD_INFO", Ask("PICK_GET_SUN", flower));
        Assert.Equal("", Ask("PICK_GET_SUN", flower));
        Assert.Equal("", Ask("PICK_GET_MOON", flower));
        Wait(40);
        Assert.Equal("PICK_POINT REWARD_INFO", Ask("PICK_GET_MOON", flower));
        Assert.Equal((suns + 1, moons + 1), (Of("M12"), Of("M13")));
        Away(hours: 24);
        Assert.All(Petals(), p => Assert.Equal(p.Id == "CJ01" ? (1, 1) : (2, 2), (p.Suns, p.Moons)));
        // They gather while nobody is there, up to a point, and one touch takes all.
        Away(hours: 24 * 6);
        Assert.Equal(("CJ01", 7, 3), Petals()[0]);
        Away(hours: 24 * 100);
        Assert.All(Petals(), p => Assert.Equal((15, 3), (p.Suns, p.Moons)));
        (suns, moons) = (Of("M12"), Of("M13"));
        bool night = Player.Get<GameClock>().IsNight;
        Ask(night ? "PICK_GET_MOON" : "PICK_GET_SUN", flower);
        Assert.Equal(night ? (suns, moons + 3) : (suns + 15, moons), (Of("M12"), Of("M13")));

        // Night has fallen while his touch was on its way, and it was already dark where he sat.
        Away(hours: 24);
        var clock = Player.Get<GameClock>();
        while (clock.IsNight) Core.Tick(Core.Now + 1000);
        while (!clock.IsNight) Core.Tick(Core.Now + 1000);
        Assert.Equal("PICK_POINT REWARD_INFO", Ask("PICK_GET_SUN", flower));
        Core.Tick(Core.Now + 60_000);
        Assert.Equal("", Ask("PICK_GET_SUN", "\"pid\":\"CJ02\""));

        List<(string Id, int Suns, int Moons)> Petals() => [.. Last("PICK_INFO")["all"]!.AsArray().Select(p => ((string)p!["pid"]!, (int)p["sun"]!, (int)p["moon"]!))];
    }

    [Fact]
    public void A_lodger_tells_once_a_day_what_is_on_his_mind()
    {
        Assert.Equal("MISSION_LODGER_OPTIONS", Ask("MISSION_GET_OPTIONS", "\"lodgerId\":\"L037\""));
        var topic = Last("MISSION_LODGER_OPTIONS")["opts"]!.AsArray().Single()!;
        string choice = $"\"lodgerId\":\"L037\",\"group\":\"{topic["group"]}\"";
        Assert.Equal("MISSION_OCCURRED_ADD", Ask("MISSION_CHOOSE_OPTION", choice));
        string key = $"\"key\":\"{Last("MISSION_OCCURRED_ADD")["key"]}\"";
        int money = Of("M1");
        Assert.Equal("", Ask("MISSION_OCCUR_ACCEPT", key));
        Assert.Equal("MISSION_OCCURRED_DEL LODGER_FAMILIAR REWARD_INFO MISSION_ACCEPTED_ADD", Win(key));
        Assert.Equal("", Ask("MISSION_OCCUR_ACCEPT", key));
        Assert.Equal("", Ask("MISSION_CHOOSE_OPTION", choice));
        Assert.Equal(money + 100, Of("M1"));
        Wait(60);
        Assert.EndsWith("MISSION_OCCURRED_ADD", Ask("MISSION_CHOOSE_OPTION", choice));
        Away(hours: 1);
        Assert.Empty(Last("MISSION_OCCURRED_ALL")["all"]!.AsArray());
    }

    [Fact]
    public void Adverts_bring_what_they_promise_so_many_times_a_day()
    {
        for (int i = 0; i < 6; i++)
        {
            Ask("ADVERT_PLAY", "\"adid\":\"ADP002\"");
            // Nobody has watched it yet, and it pays once.
            foreach (double minutes in new[] { 0, 0.2, 0.2 })
            {
                Wait(minutes);
                Ask("ADVERT_REWARD", "\"adid\":\"ADP002\",\"banana\":999999");
                if (minutes == 0) Assert.Equal(500 + Math.Min(i, 2) * 5000, Of("M1"));
            }
        }
        Assert.Equal(500 + 2 * 5000, Of("M1"));
        Assert.Equal("", Ask("ADVERT_REWARD", "\"adid\":\"ADP001\",\"recipeId\":\"PR34001\",\"skip\":1"));
        Open(("S2", "A1141"));
        Assert.Equal("REWARD_INFO ADVERT_ALL", Ask("ADVERT_REWARD", "\"adid\":\"ADP001\",\"recipeId\":\"PR34001\",\"skip\":1"));
        Assert.Equal((1, 1), (Of("AF4001"), Of("M16")));
        Assert.Equal("", Ask("ADVERT_REWARD", "\"adid\":\"ADP009\",\"sub\":999"));
        Wait(60 * 24);
        Assert.Equal("ADVERT_PLAY", Ask("ADVERT_PLAY", "\"adid\":\"ADP002\",\"banana\":5000"));
    }

    [Fact]
    public void Who_waits_in_place_of_a_film_gets_a_little_more_once()
    {
        const string Fill = "\"adid\":\"ADT011\"";
        Assert.Equal("", Ask("ADVERT_PLAY", Fill));
        Assert.Equal("", Ask("ADVERT_REWARD", Fill + ",\"skip\":1"));
        foreach (var (minutes, more) in new[] { (0.2, 0), (0.25, 100) })
        {
            int money = Of("M1");
            Ask("ADVERT_PLAY", "\"adid\":\"ADP002\"");
            Wait(minutes);
            Assert.Equal("", Ask("ADVERT_REWARD", Fill));
            Ask("ADVERT_REWARD", "\"adid\":\"ADP002\",\"banana\":50");
            for (int i = 0; i < 2; i++) Ask("ADVERT_REWARD", Fill);
            Assert.Equal(money + 50 + more, Of("M1"));
        }
    }

    [Fact]
    public void Shops_grow_when_the_house_has()
    {
        Give(("M1", 1000));
        Assert.Equal("", Ask("SHOP_UPGRADE", "\"shopId\":\"S021\""));
        ReachLevel(7);
        Assert.Equal("SWITCH_UPDATE_INFO", Ask("SHOP_UPGRADE", "\"shopId\":\"S021\""));
        Assert.Equal("", Ask("SHOP_UPGRADE", "\"shopId\":\"S021\""));
        Assert.Equal(0, Of("M1"));
    }

    /// <summary>A floor has a name of its own among the switches.</summary>
    [Fact]
    public void Places_are_bought()
    {
        ReachLevel(11);
        Give(("M1", 9000));
        Assert.Contains("A1112", string.Concat(Bought("G999016")));
        Assert.Equal(500, Of("M1"));

        IEnumerable<string> Bought(string goods)
        {
            Ask("SHOP_BUY_GOODS", $"\"goodsId\":\"{goods}\",\"buyNum\":1");
            return Client.Heard.Where(t => t.Contains("SWITCH_UPDATE_INFO"));
        }
    }

    [Fact]
    public void New_places_have_something_to_do_at_once()
    {
        foreach (var place in new[] { "A114", "A1141", "A1142", "A112" }) Open(("S2", place));
        Wait(1);
        foreach (var recipe in new[] { "PR34001", "PR2200105" }) Assert.Equal("REWARD_INFO RECIPE_MAKE_RET", Ask("RECIPE_MAKE", $"\"recipeId\":\"{recipe}\",\"num\":1"));
        const string litter = "\"dormId\":\"CH001\"";
        Assert.Equal("REWARD_INFO DORM_SHIT_INFO", Ask("DORM_SHIT_CLEAN", litter));
        Assert.Equal("", Ask("DORM_SHIT_CLEAN", litter));
    }
}
