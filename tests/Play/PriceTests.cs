using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class PriceTests
{
    [Fact]
    public void What_is_too_dear_follows_the_purse_while_a_panel_is_open()
    {
        using var player = new Player();
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add(Coins.Bananas, 9000));
        if (GameManager.selfGame._work.GetWorkLevel(WorkType.scheme) == 0) GameManager.network.Request("WORK_UPGRADE", new WORK_UPGRADE_Data { work = "scheme" });
        player.Wait(0.5f);
        foreach (var (type, what) in new[] { (UIType.ActivitySelect, null), (UIType.Wardrobe, "L004") })
        {
            var panel = UIManager.Show(type, CanvasLayer.Top, what)!;
            player.Wait(0.8f);
            var price = Assert.Single(panel.All<Price>());
            foreach (bool poor in new[] { true, false, true, false })
            {
                player.Own(me =>
                {
                    var purse = me.Get<Lamplight.Server.Purse>();
                    if (poor) purse.Pay(Coins.Bananas, purse[Coins.Bananas]); else purse.Add(Coins.Bananas, (int)price.Amount);
                });
                Assert.True(poor == price.TooDear, $"{type} with {GameManager.selfGame.Money} for {price.Amount}");
            }
            UIManager.Hide(type);
        }
        player.NoErrors();
    }
}
