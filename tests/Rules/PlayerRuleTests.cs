using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Rules;

public sealed class PlayerRuleTests
{
    [Fact]
    public void The_tables_are_asked_for_the_house_on_the_screen()
    {
        using var player = new Player();
        var tables = ConfigManager.Instance;
        var game = GameManager.game;

        var goods = new CfgShopGoods { lodgerReq = game.Apartment._lodgers.Count };
        Assert.True(goods.RequireAvaliable);
        goods.unlockReq.Add("nowhere");
        Assert.False(goods.RequireAvaliable);

        var lodger = new CfgLodger { conditions = [["LC021", "S2", "nowhere"], ["LC024", game.Apartment.AllFacilities.First().id]] };
        Assert.False(lodger.IsInvitable);
        game._switchData.UnlockSwitch("S2", "nowhere");
        Assert.True(lodger.IsInvitable);

        Assert.Equal(game.Apartment._rooms.Count + 1, StaticData.GetRoomUnlockCost(out _)!.num);
        Assert.Equal(("大厅", "户外"), (StaticData.GetAreaNameStr(EnumArea.Hall), StaticData.GetAreaNameStr(EnumArea.NONE)));
        Assert.Equal("冬月6日", tables.GetCfgLodger("L001")!.BirthDay);
        Assert.Equal("100" + tables.GetCfgProp("M1")!.Name + " 5" + tables.GetCfgProp("M2")!.Name + " 7", StaticData.GetCurrencyText(new OrderedDictionary<string, int> { ["M1"] = 100, ["M2"] = 5, ["?"] = 7 }));
        Assert.DoesNotContain(tables._cfgSocialActivity, a => a.type == 5 && a.Avaliable);
    }

    [Fact]
    public void Goals_are_reached_by_what_is_in_the_house()
    {
        using var player = new Player();
        var (game, house) = (GameManager.game, GameManager.game.Apartment);
        int lodgers = house.GetAllLiveInLodgers().Count();
        GameManager.storage.RecordTutorialQuest(EnumTutorialQuest.ExploreStart);
        (int type, string param, bool reached)[] goals =
        [
            (2, "A113", true), (2, "nowhere", false), (3, $"{lodgers}", true), (3, $"{lodgers + 1}", false), (6, $"{house._rooms.Count + 1}", false),
            (7, "", true), (10, "", false), (11, house.AllFacilities.First().id, true), (15, house.AllFacilities.First().id, true), (15, "nothing", false),
        ];
        foreach (var (type, param, reached) in goals) Assert.Equal((type, param, reached), (type, param, new CfgTutorialQuest { type = type, param = param }.Check()));
        house._lodgerPending.Add("L001");
        Assert.False(new CfgTutorialQuest { type = 3, param = "1" }.Check());
        foreach (var goal in ConfigManager.Instance._cfgTutorialQuest) goal.Check();
        player.NoErrors();
    }
}
