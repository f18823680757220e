using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class ReformTests
{
    static ApartmentData House => GameManager.game.Apartment;
    static int Owned(string id) => GameManager.game._bag.GetPropAmount(id);

    [Fact]
    public void A_piece_comes_out_of_the_bag_onto_the_floor_and_goes_back()
    {
        using var player = new Player();
        int owned = Owned("AF4001"), standing = House.GetFacilities(EnumArea.Hall).Count;
        player.Tap("装修");
        player.Tap("活动");
        player.Picture("reform-list");
        player.Tap("手摇留声机");
        player.Wait(1);
        player.Picture("reform-hand");
        player.Tap("放好");
        player.Wait(0.5f);
        Assert.Equal((owned - 1, standing + 1), (Owned("AF4001"), House.GetFacilities(EnumArea.Hall).Count));
        player.Picture("reform-placed");

        // A touch picks it up again, a drag carries it two cells to the left.
        var gramophone = House.GetFacilities(EnumArea.Hall)[^1];
        var at = MiddleOf(player, gramophone);
        player.TapAt(at);
        player.Wait(1);
        at = new(540, 1100);
        player.Drag(at, at + new Vector2(-120, 0));
        player.Tap("翻面");
        player.Picture("reform-moved");
        player.Tap("放好");
        player.Wait(0.5f);
        var moved = House.GetFacilities(EnumArea.Hall)[^1];
        Assert.Equal((gramophone.posX, gramophone.posY - 2, -1), (moved.posX, moved.posY, moved.flip));

        player.Tap("撤销");
        player.Wait(0.5f);
        Assert.Equal(gramophone.pos, House.GetFacilities(EnumArea.Hall)[^1].pos);
        player.TapAt(MiddleOf(player, gramophone));
        player.Wait(0.5f);
        player.Tap("收回");
        player.Wait(0.5f);
        Assert.Equal((owned, standing), (Owned("AF4001"), House.GetFacilities(EnumArea.Hall).Count));
        player.Tap("完成");
        player.Wait(0.3f);
        player.See("背包");
        player.NoErrors();
    }

    static Vector2 MiddleOf(Player player, ApartmentDataFacilityData facility) =>
        player.App.World.Camera.ToScreen(GameManager.map.GetMap(facility.area)!.GetPositionByMapTile((facility.posX, facility.posY)) + new Vector2(0, 1));
}
