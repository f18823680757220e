using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class FairTests
{
    [Fact]
    public void A_game_is_thought_out_and_played_and_its_coins_buy_prizes()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Playground);
        player.Wait(2);
        player.Picture("fair");
        player.Tap("cards");
        player.See("研究时间");
        player.Picture("fair-new");
        player.Tap("研究");
        player.Wait(1);
        player.Picture("fair-soon");
        player.WaitHours(0.1f);
        player.See("开始游戏");
        player.Picture("fair-list");
        player.Tap("stages");
        player.See("8分起");
        player.Picture("fair-stages");
        player.Tap("close");
        player.Tap("开始游戏");
        Assert.True(GameManager.Instance.smallGaming);
        player.Wait(5);
        player.Tap("exit");
        player.Tap("继续玩");
        player.Wait(1);
        player.Tap("exit");
        player.Picture("fair-exit");
        player.Tap("确定");
        player.See("游戏失败");
        player.Wait(1);
        player.Picture("fair-lost");
        player.Tap("收好，回去");
        player.See("今天还能免费玩2次");
        player.Tap("back");
        player.Own(me => me.Get<Purse>().Add("M14", 100));
        player.Tap("prizes");
        player.Picture("fair-prizes");
        player.Tap("金币奖品");
        player.Picture("fair-prizes-gold");
        player.Tap("换走");
        player.Wait(1);
        Assert.Equal(62, GameManager.selfGame.CoinGold);
        player.NoErrors();
    }
}
