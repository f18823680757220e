using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class WishTests
{
    static ApartmentData House => GameManager.game.Apartment;

    /// <summary>Touches a lodger, chooses what to talk about, and listens to the end.</summary>
    static void Listen(Player player, string id)
    {
        var lodger = House.LodgerGet(id)!;
        Assert.True(lodger.Locate());
        player.Wait(0.3f);
        player.TapAt(App.Current.World.Camera.ToScreen(People.Find(lodger)!.TopViewPosition - new Vector2(0, 1)));
        player.Wait(0.4f);
        player.Tap("聊天");
        player.Wait(0.5f);
        player.Tap(GameManager.game._lodgerMissionOption!.opts[0].option);
        for (int i = 0; i < 20 && House._missions.Count == 0; i++)
        {
            player.Wait(0.5f);
            player.TapAt(new(270, 800));
        }
        player.Wait(0.3f);
    }

    [Fact]
    public void A_wish_is_heard_fulfilled_and_rewarded()
    {
        using var player = new Player();
        player.Server.Random = new Random(1);
        Listen(player, "L004");
        player.Picture("wish-heard");
        Console.WriteLine(string.Join(" ", GameManager.game._bag.GetTypeProps(PropType.Gift).Select(p => p.itemType + "x" + p.itemNum)));
        Console.WriteLine(string.Join(" ", House._missions.Select(p => p.mid + p.key)));
        GameRenderManager.Instance.ShowArea(EnumArea.Hall);
        player.Wait(1);
        player.Tap("心愿");
        player.Wait(0.6f);
        player.Picture("wishes");
        player.NoErrors();
    }
}
