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

    [Fact]
    public void The_list_knows_everybody()
    {
        using var player = new Player();
        UIManager.Show(UIType.LodgerManage, CanvasLayer.Top);
        player.Wait(1);
        player.Picture("lodgers");
        player.NoErrors();
    }

    [Fact]
    public void A_touch_opens_what_can_be_done_with_somebody()
    {
        using var player = new Player();
        var cook = GameManager.game.Apartment.LodgerGet("L004")!;
        Assert.True(cook.Locate());
        player.Wait(0.5f);
        player.TapAt(App.Current.World.Camera.ToScreen(People.Find(cook)!.TopViewPosition - new System.Numerics.Vector2(0, 1)));
        player.Wait(0.5f);
        player.Picture("lodger-menu");
        foreach (var word in new[] { "衣服", "送礼", "聊天", "档案" }) player.See(word);
        player.Tap("聊天");
        player.Wait(0.5f);
        player.Picture("lodger-talks");
        player.NoErrors();
    }
}
