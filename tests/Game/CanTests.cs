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
        player.Tap("开一个 ×1");
        player.Wait(0.7f);
        player.Picture("can-opens");
        player.Wait(2);
        player.Picture("can-one");
        player.Tap("收下");
        player.Wait(0.3f);
        Assert.Equal(9, GameManager.game.CanOpener);
        player.Tap("开十个 ×8");
        player.Wait(2.5f);
        player.Picture("can-ten");
        player.Tap("收下");
        player.Wait(0.3f);
        Assert.Equal((1, 11), (GameManager.game.CanOpener, GameManager.game._shop.GetDrawPool("CDB01")!.total));
        player.Tap("bonus");
        player.Wait(1);
        Assert.False(GameManager.game._shop.GetDrawPool("CDB01")!.HaveLvRwd());
        player.NoErrors();
    }
}
