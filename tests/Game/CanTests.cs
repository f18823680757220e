using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Server;


namespace Lamplight.Tests.Game;

public sealed class CanTests
{
    [Fact]
    public void Cans_hold_clerks_and_things()
    {
        using var player = new Play.Player();
        player.Own(me => me.Get<Purse>().Add("M9", 7));
        player.Server.Random = new Random(5);
        player.Tap("罐头");
        player.Wait(1);
        player.Picture("can");
        player.Tap("odds");
        player.Wait(0.5f);
        player.Picture("can-odds");
        player.See("特等奖(2)");
        player.Press(Key.Escape);
        player.Wait(0.5f);
        player.Tap("开一个");
        player.Wait(1.5f);
        player.Picture("can-waits");
        // Neither a second touch nor Escape costs another opener or hides the prize.
        player.Tap("开一个");
        player.Wait(1);
        player.Picture("can-opens");
        player.Press(Key.Escape);
        player.Wait(0.5f);
        player.Picture("can-one");
        Assert.Equal(9, GameManager.game.CanOpener);
        player.Tap("收下");
        player.Wait(0.3f);
        player.Tap("开十个");
        player.Wait(1.5f);
        player.Picture("can-crate");
        player.Press(Key.Enter);
        player.Wait(3.5f);
        player.Picture("can-next");
        player.SeeNot("点一下，打开它");
        player.Tap("跳过");
        player.Wait(0.5f);
        player.Picture("can-ten");
        player.Press(Key.Enter);
        player.Wait(0.3f);
        player.SeeNot("收下");
        Assert.Equal((1, 11), (GameManager.game.CanOpener, GameManager.game._shop.GetDrawPool("CDB01")!.total));

        player.Tap("bonus");
        player.Wait(0.5f);
        player.Picture("can-bonus");
        player.Tap("领取");
        player.Wait(1);
        Assert.False(GameManager.game._shop.GetDrawPool("CDB01")!.HaveLvRwd());
        player.Tap("收下");
        player.Wait(0.5f);
        player.Press(Key.Escape);
        player.Wait(0.5f);
        player.Tap("家居罐头");
        player.Wait(0.3f);
        player.Picture("can-house");
        player.Tap("odds");
        player.Wait(0.5f);
        player.Tap("看看每一件");
        player.Wait(0.3f);
        player.Picture("can-house-odds");
        player.Press(Key.Escape);
        player.Wait(0.5f);
        player.Own(me => me.Get<Purse>().Add("M20", 100));
        player.Tap("bells");
        player.Wait(0.7f);
        player.Picture("bells");
        player.Tap("服装");
        player.Wait(0.3f);
        player.Picture("bells-clothes");
        player.NoErrors();
    }

    [Theory]
    [InlineData("CDB03", true)]
    [InlineData("CDB04", false)]
    [InlineData("CDB05", false)]
    public void Only_cans_open_at_the_machine_for_cans(string pool, bool opens)
    {
        using var player = new Play.Player();
        player.Tap("罐头");
        GameManager.network.CustomMessageHandle($$$$"""{"event":"DRAW_RET","data":{"pool":"{{{{pool}}}}","ret":[{"id":"","re":{"T2":{"YL001":1}}}]}}""");
        player.Wait(1.5f);
        Assert.Equal(opens, player.Texts().Contains("点一下，打开它"));
    }
}
