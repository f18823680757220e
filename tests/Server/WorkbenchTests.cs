using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class WorkbenchTests() : ServerTest(empty: false)
{
    static readonly string Money = TestCommand.AddCurrency.With("M1", 1000)!;

    string? Tell(RawClient who, string eval)
    {
        who.Ask("TEST_EVAL", $"\"eval\":{Json.Write(eval)}");
        return (string?)who.Last("ERROR");
    }

    [Theory]
    [InlineData(false, "", false)]
    [InlineData(true, "203.0.113.7", false)]
    [InlineData(true, "", true)]
    public void Only_the_developers_own_machine_may_tell_the_server_what_to_do(bool developer, string address, bool done)
    {
        Core.Developer = developer;
        var me = new RawClient(Core, address).Login();
        int before = me.Session.Player!.Get<Purse>()["M1"];
        Assert.Equal(done ? null : "TEST_EVAL: not known", Tell(me, Money));
        Assert.Equal(before + (done ? 1000 : 0), me.Session.Player!.Get<Purse>()["M1"]);
    }

    [Fact]
    public void Only_fixed_forms_are_known()
    {
        Core.Developer = true;
        var me = new RawClient(Core).Login();
        var player = me.Session.Player!;
        int before = player.Get<Purse>()["M1"];
        foreach (var text in new[] { Money + ";process.exit()", "x;" + Money, Money.Replace("M1", "M1:1,M2"), Money.Replace("1000", "-5"), Money + "\n", "" }) Tell(me, text);
        Assert.Equal(before, player.Get<Purse>()["M1"]);
        Assert.Null(TestCommand.AddItem.With("CF101: 1, XC001", 3));
        Assert.Null(TestCommand.AddPendingLodger.With("L001'); more('"));
        Assert.Null(TestCommand.AddMailByHand.With("a', 'b", "", "", new Dictionary<string, int>()));

        Tell(me, TestCommand.Switch.With(new[] { "S30,ZP002", "S30,ZP003" }.AsEnumerable())!);
        Assert.True(player.Get<Switches>().IsOpen("S30", "ZP002") && player.Get<Switches>().IsOpen("S30", "ZP003"));
        Assert.Equal("this.SwitchFunc.switchUnlockByReward(user, [])", TestCommand.Switch.With(Enumerable.Empty<string>()));

        long time = player.Get<GameClock>().GameMs;
        Tell(me, TestCommand.AddGameMs.With(1_800_000)!);
        Assert.Equal(time + 1_800_000, player.Get<GameClock>().GameMs);

        var free = Core.Tables._cfgLodgers.First(l => player.Get<Lodgers>().Find(l.id) == null).id;
        Tell(me, TestCommand.AddPendingLodger.With(free)!);
        Assert.Equal(free, (string)me.Last("LEASE_PENDING_ADD_LODGER")!["lodgerId"]!);
    }

    /// <summary>Each of them with something that the tables know.</summary>
    [Fact]
    public void All_commands_do_something()
    {
        Core.Developer = true;
        var me = new RawClient(Core).Login();
        var (player, tables) = (me.Session.Player!, Core.Tables);
        string[] lodgers = [.. tables._cfgLodgers.Select(l => l.id).Where(id => player.Get<Lodgers>().Find(id) != null)];
        var clerk = tables._cfgClerks.Select(c => c.id + "-1").First(id => player.Get<Clerks>().Find(id) != null);
        var area = me.Last("BUILD_ALL_AREAS")!["areas"]!.AsArray().First(a => a!["facilities"]!.AsObject().Count > 0)!;
        string?[] all =
        [
            TestCommand.AddItems.With(new Dictionary<string, int> { ["CF101"] = 2, ["CF102"] = 1 }), TestCommand.SetLodgerBuff.With(lodgers[0], tables._cfgStateBuff.First(s => s.type == 3).id),
            TestCommand.AddFavour.With(lodgers[0], lodgers[1], 20), TestCommand.SubFavour.With(lodgers[0], lodgers[1], 5), TestCommand.SubFacilityHp.With((string)area["areaId"]!, area["facilities"]!.AsObject().First().Key, 1),
            TestCommand.AddRmb.With(6), TestCommand.AreaFinds.With(tables._cfgExploreAreas[0].id), TestCommand.MapFinds.With(tables._cfgExploreMaps[0].id), TestCommand.AllFinds.With(),
            TestCommand.AddMailWith.With("ML001", "RD93001"), TestCommand.AddWishTask.With(lodgers[0]),
            TestCommand.AddTypeItems.With(14, 1), TestCommand.SetLodgerSatisfaction.With(lodgers[0], 77), TestCommand.AddClerk.With(tables._cfgClerks[0].id), TestCommand.GiveReward.With("RD93001", 2),
            TestCommand.UnlockFormula.With(tables._cfgRecipes.First(r => !player.Get<Switches>().IsOpen(r.SwitchType, r.recipeId)).recipeId),
            TestCommand.AddItem.With("CF101", 3), TestCommand.AddLodgerFamiliar.With(lodgers[0], 1), TestCommand.SubLodgerFamiliar.With(lodgers[0], 5), TestCommand.SubClerkSp.With(clerk, 5),
            TestCommand.AddClerkSp.With(clerk, 5), TestCommand.LostClerk.With(), TestCommand.AddMischief.With("1"), TestCommand.AddMischief.With("2"), TestCommand.AddMischief.With("3"),
            TestCommand.SubLodgerSatiety.With(lodgers[0], 5), TestCommand.AddFacilityBanana.With(), TestCommand.RefreshPickPoint.With(tables._cfgPickPoints[0].id),
            TestCommand.AddCar.With("Car104"), TestCommand.AddMail.With("ML001"), TestCommand.QuickBuy.With("G951001"), TestCommand.FinishResearch.With(tables._cfgSgSingle[0].id),
            TestCommand.SetLodgerMood.With(lodgers[1], 2), TestCommand.AddClerkSkill.With(clerk, tables._cfgClerkSkillLevels[^1].id), TestCommand.AddMailByHand.With("灯", "一切都好吗？", "阿岚", new Dictionary<string, int> { ["CF101"] = 1 }),
            TestCommand.AddLodgerById.With(me.Last("ROOM_ALL")!["rooms"]!.AsObject().First(r => (string)r.Value!["lid"]! == "").Key, tables._cfgLodgers.First(l => !lodgers.Contains(l.id)).id),
            TestCommand.AddStoryOccur.With(tables._cfgLodgerStoryProperties.First(s => s.lodger == lodgers[0]).storyId),
        ];
        foreach (var text in all)
        {
            Assert.Null(Tell(me, text!));
            Assert.True(me.Heard.Count > 1, text);
        }
    }

    [Fact]
    public void Cars_come_and_go_as_a_developer_likes()
    {
        Core.Developer = true;
        var me = new RawClient(Core).Login();
        me.Ask("ADV_CARRIER_START", "\"carKeyId\":\"Car101\"");
        Assert.Equal("Car101", (string)me.Last("ADV_CAR_OUT")!["cid"]!);
        Assert.Null(Tell(me, TestCommand.AddEvent.With("Car101")!));
        Core.Tick(Core.Now + 1);
        Assert.NotNull(me.Last("ADV_OUT_NEW_EVENT"));
        Assert.Null(Tell(me, TestCommand.CarCome.With()!));
        Assert.Equal(3, (int)me.Last("ADV_OUT_NEW_LOCATE")!["st"]!);
        Core.Developer = false;
        me.Ask("ADV_CARRIER_START", "\"carKeyId\":\"Car101\"");
        Assert.Equal("ADV_CARRIER_START: not known", (string?)me.Last("ERROR"));
    }

    [Fact]
    public void A_story_is_known_when_a_developer_says_so()
    {
        Core.Developer = true;
        var me = new RawClient(Core).Login();
        var story = Core.Tables._cfgLodgerStoryProperties[^1];
        me.Ask("STORY_ACTIVATE", $"\"lodgerId\":\"{story.lodger}\",\"storyId\":\"{story.storyId}\"");
        Assert.Equal(story.storyId, (string)me.Last("STORY_READ")!["stories"]![0]!["sid"]!);
    }

    [Fact]
    public void A_task_is_done_when_a_developer_says_so()
    {
        Core.Developer = true;
        var me = new RawClient(Core).Login();
        me.Ask("ACHV_GET_INFO", "\"achvType\":\"2\"");
        var open = me.Last("ACHV_INFO")!["achvMap"]!.AsObject().First(t => (int)t.Value! == 0).Key;
        var task = Core.Tables.GetCfgAchive(open)!;
        Tell(me, TestCommand.SetQuestStat.With(task.statFull, task.statValue)!);
        Assert.Equal((open, 1), ((string)me.Last("ACHV_STATUS")!["achvId"]!, (int)me.Last("ACHV_STATUS")!["status"]!));
    }
}
