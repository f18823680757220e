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
        if (GameManager.selfGame._work.GetWorkLevel(WorkType.scheme) == 0)
        {
            foreach (var button in new[] { "岗位", StaticData.GetWorkNameStr(WorkType.scheme), "解锁" }) player.Tap(button);
            player.CloseAll();
        }
        foreach (var (type, way) in new[] { (UIType.ActivitySelect, "organiser"), (UIType.Wardrobe, "衣柜"), (UIType.SmallGameList, "plates") })
        {
            if (type == UIType.Wardrobe) GameRenderManager.Instance.ShowRoom(GameManager.game.Apartment.LodgerGet("L004")!.Room!);
            else if (type == UIType.SmallGameList) GameRenderManager.Instance.ShowArea(EnumArea.Playground);
            else GameRenderManager.Instance.ResetCamera(GameRenderManager.Instance.ShowArea(EnumArea.Hall)["outing"]!.Position.X);
            player.Wait(0.5f);
            player.Tap(way);
            player.Wait(0.5f);
            var panel = UIManager.GetActiveUI(type)!;
            var price = panel.All<Price>().Last();
            foreach (bool poor in new[] { true, false, true, false })
            {
                player.Own(me =>
                {
                    var purse = me.Get<Lamplight.Server.Purse>();
                    if (poor) purse.Pay(Coins.Bananas, purse[Coins.Bananas]); else purse.Add(Coins.Bananas, (int)price.Amount);
                });
                Assert.True(poor == price.TooDear, $"{type} with {GameManager.selfGame.Money} for {price.Amount}");
            }
            player.CloseAll();
        }
        player.NoErrors();
    }
}
