using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class BondTests
{
    [Fact]
    public void A_lodger_shows_whom_he_is_close_to()
    {
        using var player = new Player();
        var house = GameManager.selfGame.Apartment;
        var room = house._rooms.First(r => r.Lodger != 0 && house.LodgerGet(r.Lodger) is { } l && house.GetAllLiveInLodgers().Any(o => l.GetRelation(o.template) > 0));
        GameRenderManager.Instance.ShowRoom(room);
        player.Wait(0.8f);
        player.Picture("room-relation");
        player.Tap("关系");
        player.Picture("relation");
        player.Tap("所有人");
        player.Picture("relation-all");
        player.Tap("陌生");
        var row = player.Texts().Last(text => text.Contains("  点头之交"));
        player.Tap(row);
        player.Wait(0.5f);
        player.Picture("relation-other");
        Assert.Null(UILodgerRelationAll.Shown);
        Assert.Contains(row.Split(' ')[0], player.Texts());
        player.CloseAll();

        // The best of friends have no goal any more.
        player.Own(me => me.Get<Lodgers>().GetCloser(me.Get<Lodgers>().Find("L001")!, me.Get<Lodgers>().Find("L002")!, 150));
        GameRenderManager.Instance.ShowRoom(house.GetLodgerRoom("L001")!);
        player.Wait(0.8f);
        player.Tap("关系");
        player.Picture("relation-best");
        Assert.Contains($"{house.LodgerGet("L001")!.GetRelation("L002")}", player.Texts());
        player.NoErrors();
    }

    [Fact]
    public void Two_pairs_who_come_closer_at_once_are_both_seen()
    {
        using var player = new Player();
        var house = GameManager.selfGame.Apartment;
        (string One, string Other, int Key)[] pairs = [("L001", "L004", 77), ("L002", "L003", 78)];
        player.Own(me => { foreach (var (one, other, key) in pairs) me.Send("WISH_TASK_ADD", new WishTaskData { lid = one, tid = other, wid = "TW2001", bms = key, st = WishTaskData.UnderWay }); });
        player.Wait(2);
        Befriend(45);
        player.Tap("背包");
        player.Own(me => { foreach (var (_, _, key) in pairs) me.Send("WISH_TASK_DEL", new WISH_TASK_DEL_Data { key = $"{key}", ret = 1 }); });
        player.Wait(2);
        Assert.Null(UIRelationAni.Shown);
        player.Press(Key.Escape);
        foreach (var (one, other, _) in pairs)
        {
            player.Wait(2);
            player.See($"{house.LodgerGet(one)!.Name}和{house.LodgerGet(other)!.Name}");
            player.Tap("收下");
        }
        player.Wait(1);
        Assert.Null(UIRelationAni.Shown);

        // Nobody has wished for this, and not everybody is in sight.
        Befriend(85);
        HashSet<string> told = [];
        player.Until(() =>
        {
            told.UnionWith(new[] { "恋人", "死党" }.Where(bond => player.Texts().Exists(text => text.Contains(bond))));
            if (UIRelationAni.Shown != null) player.Press(Key.Escape);
            return told.Count == 2;
        }, 10, "news of both");
        player.NoErrors();

        void Befriend(int favour) => player.Own(me =>
        {
            foreach (var (one, other, _) in pairs)
                foreach (var (from, to) in new[] { (one, other), (other, one) })
                    me.Send("LODGER_FAVOUR_WITH", new LODGER_FAVOUR_WITH_Data { lodgerId = from, target = to, favour = favour });
        });
    }

    [Fact]
    public void The_pedlar_takes_things_back()
    {
        using var player = new Player();
        player.Own(me => me.Get<Bag>().Add("MT105", 5));
        GameRenderManager.Instance.ResetCamera(GameRenderManager.Instance.CurrentArea!["pedlar"]!.Position.X);
        player.Wait(0.2f);
        player.Tap("pedlar");
        player.Wait(0.6f);
        player.Picture("pedlar");
        player.Tap("旧货也收");
        player.Picture("pedlar-buys");
        int money = GameManager.game.Money, had = UIProp.Owned("MT105");
        player.Tap("玻璃片");
        player.Picture("pedlar-asks");
        player.Tap("more");
        player.Tap("卖掉");
        Assert.Equal(had - 1, UIProp.Owned("MT105"));
        Assert.Equal(money + UINPCRecycle.PriceOf("MT105"), GameManager.game.Money);

        // All of them with one touch.
        player.Tap("玻璃片");
        var line = UINPCRecycleConfirm.Shown!.First<Lamplight.Game.Ui.Slider>()!.ScreenRect;
        player.TapAt(new(line.Right - 2, line.MidY));
        player.Picture("pedlar-all");
        player.Tap("卖掉");
        Assert.Equal(0, UIProp.Owned("MT105"));
        player.NoErrors();
    }
}
