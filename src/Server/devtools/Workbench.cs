using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What developers may tell a server that was started for them, from its own machine.</summary>
public sealed class Workbench : Topic
{
    static readonly (TestCommand Command, Action<Workbench, string[]> Do)[] commands =
    [
        (TestCommand.AddCurrency, (my, a) => my.Get<Purse>().Add(my.Known(a[0], my.Server.Tables.GetCurrencyProp(a[0]) != ""), int.Parse(a[1]))),
        (TestCommand.AddItem, (my, a) => my.Get<Bag>().Add(my.Known(a[0], my.Server.Tables.GetCfgProp(a[0]) != null), int.Parse(a[1]))),
        (TestCommand.Switch, (my, a) => my.Get<Switches>().Unlock(a[0].Trim('\'').Split("','").Select(my.Server.Tables.GetCfgSwitch).OfType<CfgSwitch>().Select(row => (row.switchType, row.unlockId)))),
        (TestCommand.AddGameMs, (my, a) => my.Get<GameClock>().PutForward(int.Parse(a[0]))),
        (TestCommand.AddPendingLodger, (my, a) => my.Get<FrontDesk>().Await(my.Of(a[0], my.Server.Tables.GetCfgLodger(a[0])).id)),
        (TestCommand.AddLodgerFamiliar, (my, a) => my.Get<Lodgers>().Please(a[0], int.Parse(a[1]))),
        (TestCommand.SubLodgerFamiliar, (my, a) => my.Get<Lodgers>().Please(a[0], -int.Parse(a[1]))),
        (TestCommand.SubLodgerSatiety, (my, a) => my.Get<Lodgers>().Hunger(my.Of(a[0], my.Get<Lodgers>().Find(a[0])), int.Parse(a[1]))),
        (TestCommand.AddFavour, (my, a) => my.Get<Lodgers>().GetCloser(my.Of(a[0], my.Get<Lodgers>().Find(a[0])), my.Of(a[1], my.Get<Lodgers>().Find(a[1])), int.Parse(a[2]), inLove: true)),
        (TestCommand.AddStoryOccur, (my, a) => my.Get<Stories>().Begin(my.Of(a[0], my.Server.Tables.GetLodgerStoryProperty(a[0])))),
        (TestCommand.AddClerkSp, (my, a) => my.Get<Clerks>().Refresh(a[0], int.Parse(a[1]))),
        (TestCommand.SubClerkSp, (my, a) => my.Get<Clerks>().Tire(a[0], int.Parse(a[1]))),
        (TestCommand.LostClerk, (my, _) => my.Get<Clerks>().GoMissing(my.Server.Random.Pick([.. my.Get<Clerks>().Everybody]).gid)),
        (TestCommand.AddMischief, (my, a) => my.Get<Intruders>().Let(my.Of(a[0], my.Server.Tables._cfgNegativeNPCs.Find(n => n.npcType == a[0])).npcId)),
        (TestCommand.AddFacilityBanana, (my, _) => my.Get<Income>().Earn(1)),
        (TestCommand.RefreshPickPoint, (my, a) => my.Get<PickPoints>().Bloom(a[0])),
        (TestCommand.CarBack, (my, a) => my.Get<Journeys>().Hurry(a[0])),
        (TestCommand.AddCar, (my, a) => my.Get<Gifts>().Give([new CfgReward { rewardType = "T16", item = my.Of(a[0], my.Server.Tables.GetCfgCarrier(a[0])).id, count = 1 }], RewardReason.PICK)),
        (TestCommand.QuickBuy, (my, a) => my.Get<Gifts>().Give(my.Of(a[0], my.Server.Tables.GetCfgShopGoods(a[0])), 1, RewardReason.SHOP_BUY)),
        (TestCommand.AddMail, (my, a) => my.Get<Mails>().Bring(new MailData { t = my.Of(a[0], my.Server.Tables.GetCfgMail(a[0])).id, rid = my.Server.Tables.GetCfgMail(a[0])!.reward })),
        (TestCommand.FinishResearch, (my, a) => my.Finish(a[0])),
        (TestCommand.FinishOnlineResearch, (my, a) => my.Finish(a[0])),
    ];

    [Request("TEST_EVAL")]
    void Do(TEST_EVAL_Data d)
    {
        Demand(Server.Developer && Player.Session is { Address: "" }, "not known");
        foreach (var (command, action) in commands)
        {
            if (command.Read(d.eval) is not { } parts) continue;
            action(this, parts);
            return;
        }
        Server.LogOnce($"a developer has asked for something unknown: {d.eval}");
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
