/*
 * Plays the kite's short film twice on the world map: leaving it with Escape must keep the kite
 * there to be tapped again, while seeing it through and taking the reward must remove it. A trip
 * to the hall and back must not bring it again so soon.
 */
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class KiteTests
{
    [Fact]
    public void Who_leaves_the_film_has_the_kite_still()
    {
        using var player = new Player();
        // Pays away the whole ticket balance, whatever it is, so the purse holds none.
        player.Own(me => me.Get<Purse>().Pay(Coins.AdTickets, me.Get<Purse>()[Coins.AdTickets]));
        GameRenderManager.Instance.ShowArea(EnumArea.WorldMap);
        player.Wait(3);
        player.Tap("kite");
        player.Tap("看短片");
        player.Wait(3);
        player.Press(Key.Escape);
        player.Wait(1);
        player.Picture("kite-film-left");
        player.Tap("kite");
        player.Tap("看短片");
        player.Wait(12.5f);
        player.Tap("领奖励");
        player.Tap("收下");
        player.Wait(0.5f);
        Assert.Null(UIAdFly.Shown);
        // The next one takes its time.
        GameRenderManager.Instance.ShowArea(EnumArea.Hall);
        player.Wait(3);
        GameRenderManager.Instance.ShowArea(EnumArea.WorldMap);
        player.Wait(3);
        Assert.Null(UIAdFly.Shown);
        player.NoErrors();
    }
}
