using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class ReformTests
{
    [Fact]
    public void A_piece_comes_out_of_the_bag_onto_the_floor_and_goes_back()
    {
        using var player = new Player();
        GameManager.game._bag.SetAllBagItems(new Dictionary<string, int> { ["AF4006"] = 1, ["AF4005"] = 1, ["AF4009"] = 1, ["AF4007"] = 1, ["AF4004"] = 2, ["AF4002"] = 1, ["AF4001"] = 1, ["AF2001"] = 2 });
        player.Tap("装修");
        player.Wait(0.5f);
        player.Picture("reform-1");
        player.Tap("活动");
        player.Wait(0.5f);
        player.Picture("reform-2");
        player.Tap("立式旧钢琴");
        player.Wait(1);
        player.Picture("reform-3");
        player.NoErrors();
    }
}
