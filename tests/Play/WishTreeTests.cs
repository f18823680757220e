using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class WishTreeTests
{
    /// <summary>Somebody whose tree is open, with seeds and room for wishes.</summary>
    static Player OnTheRoof()
    {
        var player = new Player();
        player.Own(me =>
        {
            me.Get<Switches>().Unlock(("S2", "A115"), ("S1", "M0007"));
            foreach (var seed in new[] { "W0001", "W0002", "W0003" }) me.Get<Bag>().Add(seed, 3);
        });
        GameRenderManager.Instance.ShowArea(EnumArea.Roof);
        player.Wait(0.3f);
        GameRenderManager.Instance.ResetCamera(17.4f);
        player.Wait(0.5f);
        return player;
    }

    static void Hang(Player player, string seed, int place)
    {
        var cell = player.App.Canvas(CanvasLayer.Top).All<UIProp>().First(c => c.Id == seed).ScreenRect;
        var bud = ((AreaRoof)GameRenderManager.Instance.CurrentArea!).Buds.ElementAt(place - 1);
        player.Drag(new(cell.MidX, cell.MidY), App.Current.World.Camera.ToScreen(bud.WorldPosition) + new Vector2(0, 70));
        player.Wait(0.3f);
    }

    [Fact]
    public void A_seed_ripens_into_a_wish_that_is_granted()
    {
        using var player = OnTheRoof();
        player.Picture("tree");
        player.Tap("tree");
        player.Wait(0.6f);
        player.Picture("tree-seeds");
        Hang(player, "W0001", 2);
        Hang(player, "W0003", 4);
        Hang(player, "W0002", 5);
        player.Picture("tree-planted");
        player.See("心愿树 3/5");
        player.Tap("back");
        player.WaitHours(0.52f);
        player.Picture("tree-ripe");
        player.Tap("wish-2");
        player.Picture("tree-new");
        player.Wait(1.5f);
        var wish = Assert.Single(GameManager.game._wishTasks);
        player.Tap("心愿");
        player.Wait(0.4f);
        player.Tap("天台的");
        player.Wait(0.4f);
        player.Picture("wishes-roof");
        player.Own(me => { foreach (var (thing, count) in ConfigManager.Instance.GetCfgLodgerWish(wish.wid)!.require) me.Get<Bag>().Add(thing, count); });
        player.Wait(0.3f);
        player.Picture("wishes-roof-ready");
        player.NoErrors();
    }
}
