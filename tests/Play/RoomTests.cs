using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class RoomTests
{
    [Fact]
    public void The_lift_leads_to_the_doors_and_a_door_into_the_room()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowStorey(0);
        player.Wait(0.5f);
        player.Picture("rooms-floor");
        player.Tap("明细");
        player.Wait(0.5f);
        player.Picture("rooms-rent");
        player.Tap("close");
        player.Wait(0.3f);
        player.Tap("door");
        player.Wait(0.5f);
        player.Picture("rooms-room");
        player.NoErrors();
    }
}
