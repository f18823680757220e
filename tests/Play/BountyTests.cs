using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class BountyTests
{
    [Fact]
    public void Nobody_pays_for_a_bounty_that_has_come_while_he_thought_about_it()
    {
        using var player = new Player();
        player.Tap("悬赏");
        player.Tap("换一个");
        player.Tap("换一个");
        player.Wait(0.3f);
        var changed = GameManager.selfGame._dayTask.Town.Single(task => task.rms > 0);
        player.Tap("马上换");
        player.Step((changed.rms - GameManager.selfGame._serverTimestamp) / 1000f + 1);
        player.Wait(1.5f);
        Assert.DoesNotContain(changed, GameManager.selfGame._dayTask.Town);
        player.Tap("马上换");
        player.Wait(0.5f);
        player.SeeNot("没有办成");
        // Nor is one torn off that hung there yesterday.
        var needed = player.Server.Tables.GetCfgDayTask(GameManager.selfGame._dayTask.Town[0].dtid)!.needItem;
        player.Own(me => me.Get<Bag>().Take(needed, me.Get<Bag>()[needed]));
        player.Wait(0.3f);
        player.Tap("换一个");
        player.Step(25 * 60 * 60);
        player.Wait(1.5f);
        player.Tap("换一个");
        player.Wait(0.5f);
        player.SeeNot("没有办成");
        player.NoErrors();
    }

    [Fact]
    public void Who_has_spent_his_diamonds_while_he_was_asked_is_told_so()
    {
        using var player = new Player();
        player.Tap("悬赏");
        player.Tap("换一个");
        player.Tap("换一个");
        player.Tap("马上换");
        player.Own(me => me.Get<Purse>().Pay(Coins.Diamonds, me.Get<Purse>()[Coins.Diamonds] - 3));
        player.Tap("马上换");
        player.See("钻石不够了");
        Assert.Equal(3, GameManager.selfGame.Diamond);
        player.NoErrors();
    }
}
