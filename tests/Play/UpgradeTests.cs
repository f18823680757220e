using Lamplight.Game;

namespace Lamplight.Tests.Play;

public sealed class UpgradeTests
{
    /// <summary>Each is paid once, and the next level is another offer.</summary>
    [Fact]
    public void Shops_and_wardrobes_grow_level_by_level()
    {
        using var player = new Player();
        var room = GameManager.game.Apartment.GetRoomData(0)!;
        foreach (var offer in new Func<Upgrade?>[] { () => ShopUpgrades.Grow("Sseed"), () => ShopUpgrades.Grow("Sgift"), () => RoomUpgrades.WidenWardrobe(room, "2") })
        {
            var upgrade = offer()!;
            int money = GameManager.game.Money, price = upgrade.Cost.Single().Value;
            bool done = false;
            UIUnlock.Show(upgrade, () => done = true);
            player.Wait(0.4f);
            player.See(upgrade.Title);
            player.Picture("upgrade");
            player.Tap("升级");
            player.Wait(0.4f);
            Assert.True(done);
            player.Picture("upgrade-done");
            Assert.Equal(money - price, GameManager.game.Money);
            Assert.True(offer()!.Cost.Single().Value > price);
        }
        // The purse is nearly empty now.
        UIUnlock.Show(ShopUpgrades.Grow("Sseed")! with { Cost = [new("M1", 99_999)] });
        player.Wait(0.4f);
        player.Tap("升级");
        player.Until(() => player.Texts().Exists(t => t.Contains("香蕉不足")), 5, "the reason");
        player.NoErrors();
    }
}
