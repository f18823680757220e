using Lamplight.Game;
using Lamplight.Server;
using Player = Lamplight.Tests.Play.Player;

namespace Lamplight.Tests.Game;

public sealed class SeasonTests
{
    [Fact]
    public void Experience_opens_steps_and_each_gift_is_taken_once()
    {
        using var player = new Player();
        var me = player.Server.Find(GameSaveLoad.UUID)!;
        void Give(string id, int count) => player.Own(me => me.Get<Purse>().Add(id, count));

        player.Tap("通行证");
        player.Wait(0.6f);
        player.Picture("season-new");
        Assert.False(UIGodZhanling.IsRewardAvaliable());

        Give("M10", 340);
        player.Wait(0.5f);
        int bananas = me.Get<Purse>()["M1"];
        player.Tap("step1");
        player.Wait(1);
        player.Picture("season-taken");
        Assert.Equal(bananas + 300, me.Get<Purse>()["M1"]);
        Assert.Equal([1], GameManager.selfGame._zhanling._normalRewarded);

        player.Tap("收下");
        player.Wait(1);
        player.Tap("买等级");
        player.Wait(0.5f);
        player.Picture("season-levels");
        player.Tap("买下");
        player.Wait(1);
        player.Tap("全部领取");
        player.Wait(1);
        player.Tap("收下");
        player.Wait(1);
        player.Picture("season-all");
        Assert.Equal([1, 2, 3, 4], GameManager.selfGame._zhanling._normalRewarded);
        player.NoErrors();
    }

    [Fact]
    public void Tasks_of_the_season_bring_its_experience()
    {
        using var player = new Player();
        player.Tap("通行证");
        player.Wait(0.6f);
        player.Own(me => me.Get<Tasks>().Count(Deed.Stocks, 3));
        player.Wait(1.5f);
        player.Tap("任务");
        player.Wait(0.5f);
        player.Picture("season-tasks");
        player.Tap("领取");
        player.Wait(1);
        player.Picture("season-tasks-taken");
        Assert.Equal(20, GameManager.selfGame.ZLExp);
        player.Tap("收下");
        player.Wait(1);
        player.Tap("前往");
        player.Wait(1.5f);
        player.Picture("season-way");
        player.SeeNot("神灯宝藏");
        player.NoErrors();
    }
}
