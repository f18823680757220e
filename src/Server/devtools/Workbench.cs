using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What developers may tell a server that was started for them, from its own machine.</summary>
public sealed class Workbench : Topic
{
    static readonly (TestCommand Command, Action<Workbench, string[]> Do)[] commands =
    [
        (TestCommand.AddCurrency, (my, a) => my.Get<Purse>().Add(my.Known(a[0], my.Server.Tables.GetCurrencyProp(a[0]) != ""), int.Parse(a[1]))),
        (TestCommand.AddItem, (my, a) => my.Get<Bag>().Add(my.Known(a[0], my.Server.Tables.GetCfgProp(a[0]) != null), int.Parse(a[1]))),
        (TestCommand.AddItems, (my, a) => my.Add(Json.Read<Dictionary<string, int>>(a[0]))),
        (TestCommand.Switch, (my, a) => my.Get<Switches>().Unlock(a[0].Trim('\'').Split("','")
            .Select(my.Server.Tables.GetCfgSwitch).OfType<CfgSwitch>().Select(row => (row.switchType, row.unlockId)))),
        (TestCommand.AddGameMs, (my, a) => my.Get<GameClock>().PutForward(int.Parse(a[0]))),
        (TestCommand.AddPendingLodger, (my, a) => my.Get<FrontDesk>().Await(my.Of(a[0], my.Server.Tables.GetCfgLodger(a[0])).id)),
        (TestCommand.AddLodgerFamiliar, (my, a) => my.Get<Lodgers>().Please(a[0], int.Parse(a[1]))),
        (TestCommand.SubLodgerFamiliar, (my, a) => my.Get<Lodgers>().Please(a[0], -int.Parse(a[1]))),
        (TestCommand.SubLodgerSatiety, (my, a) => my.Get<Lodgers>().Hunger(my.Of(a[0], my.Get<Lodgers>().Find(a[0])), int.Parse(a[1]))),
        (TestCommand.AddFavour, (my, a) => my.Get<Lodgers>().GetCloser(my.Of(a[0], my.Get<Lodgers>().Find(a[0])), my.Of(a[1], my.Get<Lodgers>().Find(a[1])), int.Parse(a[2]), inLove: true)),
        (TestCommand.SubFavour, (my, a) => my.Get<Lodgers>().DriftApart(my.Of(a[0], my.Get<Lodgers>().Find(a[0])), my.Of(a[1], my.Get<Lodgers>().Find(a[1])), int.Parse(a[2]))),
        (TestCommand.SetLodgerBuff, (my, a) => my.Get<Lodgers>().FallIll(my.Of(a[0], my.Get<Lodgers>().Find(a[0])), my.Of(a[1], my.Server.Tables.GetCfgStateBuff(a[1])))),
        (TestCommand.AddWishTask, (my, a) => my.Get<Lodgers>().FindSeed(my.Of(a[0], my.Get<Lodgers>().Find(a[0])))),
        (TestCommand.RoomDrop, (my, _) => my.Get<Lodgers>().All.ForEach(l => my.Get<Rooms>().Post(l.lid))),
        (TestCommand.AddStoryOccur, (my, a) => my.Get<Stories>().Begin(my.Of(a[0], my.Server.Tables.GetLodgerStoryProperty(a[0])))),
        (TestCommand.AddClerkSp, (my, a) => my.Get<Clerks>().Refresh(a[0], int.Parse(a[1]))),
        (TestCommand.SubClerkSp, (my, a) => my.Get<Clerks>().Tire(a[0], int.Parse(a[1]))),
        (TestCommand.LostClerk, (my, _) => my.Get<Clerks>().GoMissing(my.Server.Random.Pick([.. my.Get<Clerks>().Everybody]).gid)),
        (TestCommand.AddMischief, (my, a) => my.Get<Intruders>().Let(my.Of(a[0], my.Server.Tables._cfgNegativeNPCs.Find(n => n.npcType == a[0])).npcId)),
        (TestCommand.AddFacilityBanana, (my, _) => my.Get<Income>().Earn(1)),
        (TestCommand.SubFacilityHp, (my, a) => my.Get<Building>().Wear(a[0], a[1], int.Parse(a[2]))),
        (TestCommand.FinishDorm, (my, _) => my.Get<Dorm>().Hurry()),
        (TestCommand.RefreshPickPoint, (my, a) => my.Get<PickPoints>().Bloom(a[0])),
        (TestCommand.CarBack, (my, a) => my.Get<Journeys>().Hurry(a[0])),
        (TestCommand.AdvFinish, (my, a) => my.Get<Journeys>().Hurry(a[0])),
        (TestCommand.CarCome, (my, _) => my.Get<Journeys>().BringOne()),
        (TestCommand.AddEvent, (my, a) => my.Get<Journeys>().SkipAhead(a[0])),
        (TestCommand.AdvPath, (my, a) => my.Get<Journeys>().SkipAhead(a[0])),
        (TestCommand.AllFinds, (my, _) => my.Get<Journeys>().GiveFinds(my.Server.Tables._cfgExploreAreas)),
        (TestCommand.MapFinds, (my, a) => my.Get<Journeys>().GiveFinds(my.Of(a[0], my.Server.Tables.GetCfgExploreMap(a[0])).area.Select(my.Server.Tables.GetCfgExploreArea).OfType<CfgExploreArea>())),
        (TestCommand.AreaFinds, (my, a) => my.Get<Journeys>().GiveFinds([my.Of(a[0], my.Server.Tables.GetCfgExploreArea(a[0]))])),
        (TestCommand.AddCar, (my, a) => my.Get<Gifts>().Give([new CfgReward { rewardType = CfgReward.Car, item = my.Of(a[0], my.Server.Tables.GetCfgCarrier(a[0])).id, count = 1 }], RewardReason.PICK)),
        (TestCommand.QuickBuy, (my, a) => my.Get<Gifts>().Give(my.Of(a[0], my.Server.Tables.GetCfgShopGoods(a[0])), 1, RewardReason.SHOP_BUY)),
        (TestCommand.AddMail, (my, a) => my.Get<Mails>().Bring(new MailData { t = my.Of(a[0], my.Server.Tables.GetCfgMail(a[0])).id, rid = my.Server.Tables.GetCfgMail(a[0])!.reward })),
        (TestCommand.AddMailWith, (my, a) => my.Get<Mails>().Bring(new MailData { t = my.Of(a[0], my.Server.Tables.GetCfgMail(a[0])).id,
            rid = my.Known(a[1], my.Server.Tables.GetAllRewardParts(a[1]).Count > 0) })),
        (TestCommand.AddRmb, (my, a) => my.Get<Regulars>().Pay(int.Parse(a[0]))),
        (TestCommand.ResetVip, (my, _) => my.Get<Regulars>().GreetAgain()),
        (TestCommand.SetQuestStat, (my, a) => my.Get<Tasks>().SetCount(a[0], int.Parse(a[1]))),
        (TestCommand.FinishResearch, (my, a) => my.Finish(a[0])),
        (TestCommand.FinishOnlineResearch, (my, a) => my.Finish(a[0])),
        (TestCommand.AddTypeItems, (my, a) => my.Add(my.Server.Tables._cfgProps.Values.Where(p => (int)p.type == int.Parse(a[0])).ToDictionary(p => p.Id, _ => int.Parse(a[1])))),
        (TestCommand.AddLodger, (my, a) => my.MoveIn(my.Of(a[0], my.Server.Tables.GetCfgLodger(a[0])))),
        (TestCommand.AddLodgerById, (my, a) => my.MoveIn(my.Of(a[1], my.Server.Tables.GetCfgLodger(a[1])), a[0])),
        (TestCommand.SetLodgerMood, (my, a) => my.Get<Lodgers>().SetMood(my.Of(a[0], my.Get<Lodgers>().Find(a[0])), int.Parse(a[1]))),
        (TestCommand.LodgerAction, (my, a) => my.Get<Wishes>().Begin(new() { lodgerId = a[0], aid = a[1] })),
        (TestCommand.SetLodgerSatisfaction, (my, a) => my.Get<Lodgers>().Please(a[0], int.Parse(a[1]) - my.Of(a[0], my.Get<Lodgers>().Find(a[0])).fam)),
        (TestCommand.AddClerk, (my, a) => my.Get<Clerks>().Join(my.Of(a[0], my.Server.Tables.GetCfgClerk(a[0])))),
        (TestCommand.DelClerk, (my, a) => my.Get<Clerks>().Free(new CLERK_FREE_Data { gid = a[0] })),
        (TestCommand.AddClerkSkill, (my, a) => my.Get<Clerks>().Learn(a[0], my.Known(a[1], my.Server.Tables.GetCfgClerkSkillLevel(a[1], 1) != null))),
        (TestCommand.AddClerkAttr, (my, a) => my.Get<Clerks>().Train(new() { gid = a[0], itemType = a[1], itemNum = int.Parse(a[2]) })),
        (TestCommand.GiveReward, (my, a) => my.Get<Gifts>().Give(Enumerable.Range(0, Math.Min(100, int.Parse(a[1]))).SelectMany(_ => my.Get<Gifts>().Draw(a[0])), RewardReason.PICK)),
        (TestCommand.UnlockFormula, (my, a) => my.Get<Switches>().Unlock((my.Of(a[0], my.Server.Tables.GetCfgRecipe(a[0])).SwitchType, a[0]))),
        (TestCommand.AddRandomRubbish, (my, a) => my.Get<Lodgers>().All.Take(Math.Clamp(int.Parse(a[0]), 1, 3)).ToList().ForEach(l => my.Get<Rooms>().Litter(l.lid))),
        (TestCommand.AddMailByHand, (my, a) => my.Write(a[0], a[1], a[2], Json.Read<OrderedDictionary<string, int>>(a[3]))),
        (TestCommand.FinishSgDev, (my, a) => my.Finish(a[0])),
        (TestCommand.SetAchvStat, (my, a) => my.Get<Tasks>().SetCount(a[0], int.Parse(a[1]))),
    ];

    [Request("TEST_EVAL")]
    void Do(TEST_EVAL_Data d)
    {
        DemandDeveloper();
        foreach (var (command, action) in commands)
        {
            if (command.Read(d.eval) is not { } parts) continue;
            action(this, parts);
            return;
        }
        Server.LogOnce($"a developer has asked for something unknown: {d.eval}");
    }

    /// <summary>A car drives off with whoever has time.</summary>
    [Request("ADV_CARRIER_START")]
    void SetOff(ADV_CARRIER_START_Data d)
    {
        DemandDeveloper();
        Get<Journeys>().SetOff(d.carKeyId);
    }

    [Request("STORY_ACTIVATE")]
    void Remember(STORY_ACTIVATE_Data d)
    {
        DemandDeveloper();
        var story = Of(d.storyId, Server.Tables.GetLodgerStoryProperty(d.storyId));
        Demand(story.lodger == d.lodgerId, $"{d.storyId} is not about {d.lodgerId}");
        Get<Stories>().Remember(story.storyId);
    }

    internal bool IsDeveloper => Server.Developer && Player.Session is { Address: "" };

    void DemandDeveloper() => Demand(IsDeveloper, "not known");

    void Add(Dictionary<string, int> items)
    {
        foreach (var (id, count) in items) Get<Bag>().Add(Known(id, Server.Tables.GetCfgProp(id) != null), count);
    }

    void MoveIn(CfgLodger lodger, string room = "")
    {
        Demand(Get<Lodgers>().Find(lodger.id) == null && Get<Rooms>().Free > 0, $"{lodger.id} cannot move in");
        Get<Lodgers>().MoveIn(lodger, room);
    }

    void Write(string title, string text, string sender, OrderedDictionary<string, int> things)
    {
        foreach (var id in things.Keys) Known(id, Server.Tables.GetCfgProp(id) != null);
        Get<Mails>().Bring(new MailData { h = title, c = text, s = sender, rpd = things.Count > 0 ? new() { T2 = things } : null });
    }

    void Finish(string game) => Get<Fair>().Bring(Of(game, Server.Tables.GetCfgSmallGame(game)).id);

    string Known(string id, bool known)
    {
        Demand(known, $"no table knows {id}");
        return id;
    }

    T Of<T>(string id, T? row) where T : class
    {
        Demand(row != null, $"no table knows {id}");
        return row;
    }
}
