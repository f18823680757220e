using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class LodgerTests
{
    static void Tell(string name, object data) => GameManager.network.CustomMessageHandle($"{{\"event\":\"{name}\",\"data\":{Json.Write(data)}}}");

    [Fact]
    public void Somebody_asks_for_a_room_and_becomes_a_lodger()
    {
        using var player = new Player();
        Tell("LEASE_ALL_INFO", new LEASE_ALL_INFO_Data { generalLodgersInfo = ["L013", "L015"], specialLodgersInfo = ["L047"] });
        UIManager.Show(UIType.LeaseInformation, CanvasLayer.Top);
        player.Wait(1);
        player.Picture("lease");
        player.Tap("next");
        player.Wait(0.1f);
        player.Picture("lease-moves");
        player.Wait(1);
        Tell("LEASE_PENDING_ADD_LODGER", new LeaseLodgerData { lodgerId = "L007" });
        player.Wait(1);
        player.Picture("lease-waiting");
        UIManager.Show(UIType.NewLodger, CanvasLayer.Top, AgentType.Lodger, 4, "");
        player.Wait(1);
        player.Picture("new-lodger");
        player.Tap("收下见面礼");
        player.Wait(0.5f);
        player.Picture("new-lodger-2");
        player.NoErrors();
    }
}
