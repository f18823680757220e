using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class UpgradeTests
{
    [Fact]
    public void What_is_new_drops_in_and_all_else_stays()
    {
        using var player = new Player();
        var garden = GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.Wait(0.5f);
        var things = garden.All<Fixture>().ToDictionary(thing => thing, thing => thing.Position);
        var changed = things.Keys.First(thing => thing.Thing.states?.Count(s => s.Value is { Length: > 0 } look && !look.Contains(' ')) > 1 && thing is { Look: Sprite, ShowsSky: false });
        var before = new NewThings();
        changed.State = changed.Thing.states!.First(s => s.Key != changed.State && s.Value is { Length: > 0 }).Key;
        before.DropIn();
        Assert.Equal([changed], things.Keys.Where(thing => thing.Position != things[thing]));
        player.Wait(2);
        Assert.Equal(things[changed], changed.Position);
        player.NoErrors();
    }

    /// <summary>Each is paid once, and the next level is another offer.</summary>
    [Fact]
    public void Shops_and_wardrobes_grow_level_by_level()
    {
        using var player = new Player();
        var room = GameManager.game.Apartment.GetRoomData(0)!;
        foreach (var (offer, ask) in new (Func<Upgrade?>, Action)[] { (() => ShopUpgrades.Grow("Sseed"), () => Grow("seed-up")), (() => ShopUpgrades.Grow("Sgift"), () => Grow("gift-up")), (() => RoomUpgrades.WidenWardrobe(room, "2"), Widen) })
        {
            var upgrade = offer()!;
            int money = GameManager.game.Money, price = upgrade.Cost.Single().Value;
            ask();
            player.See(upgrade.Title);
            player.Picture("upgrade");
            player.Tap("升级");
            player.Picture("upgrade-done");
            Assert.Equal(money - price, GameManager.game.Money);
            Assert.True(offer()!.Cost.Single().Value > price);
        }
        player.Own(me => me.Get<Lamplight.Server.Purse>().Pay("M1", GameManager.game.Money));
        player.CloseAll();
        Grow("seed-up");
        player.Tap("升级");
        player.Until(() => player.Texts().Exists(t => t.Contains("香蕉不足")), 5, "the reason");
        player.NoErrors();

        void Grow(string sign)
        {
            var market = GameRenderManager.Instance.ShowArea(EnumArea.Supermarket);
            GameRenderManager.Instance.ResetCamera(market[sign.Replace("up", "counter")]!.Position.X);
            player.Wait(0.5f);
            player.Tap(sign);
        }

        void Widen()
        {
            GameRenderManager.Instance.ShowRoom(room);
            player.Wait(0.5f);
            foreach (var button in new[] { "衣柜", "上衣", "加宽" }) player.Tap(button);
        }
    }

    /// <summary>Rent comes in while he looks at what he could open.</summary>
    [Fact]
    public void What_a_new_place_still_lacks_follows_the_purse()
    {
        using var player = new Player();
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M17", 100));
        player.Tap("地图");
        player.Tap("开放新地方");
        var next = UIFuncUnlock.Shown!.First<UIFuncUnlockItem>()!;
        Assert.Equal("香蕉还差140", next.Note);
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M1", 1000));
        Assert.Equal("现在就能开放", next.Note);
    }
}
