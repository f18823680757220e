using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class OutingTests
{
    [Fact]
    public void Neighbours_go_out_together_and_come_back_closer()
    {
        using var player = new Player();
        var me = player.Server.Find(GameSaveLoad.UUID)!;
        player.Server.Work("the post", () => { foreach (var (id, amount) in new[] { ("M1", 9000) }) me.Get<Purse>().Add(id, amount); });
        if (GameManager.selfGame._work.GetWorkLevel(WorkType.scheme) == 0) GameManager.network.Request("WORK_UPGRADE", new WORK_UPGRADE_Data { work = "scheme" });
        player.Wait(0.5f);
        UIManager.Show(UIType.ActivitySelect, CanvasLayer.Top, "ST1");
        player.Wait(0.8f);
        player.Picture("outing-choose");
        player.Tap("出发");
        player.Wait(1.2f);
        player.Picture("outing-car");
        Assert.True(GameManager.selfGame.Apartment.IsOutingOn);
        player.Wait(3);
        player.Picture("outing-hall");
        UIManager.Show(UIType.ActivityTime, CanvasLayer.Top);
        player.Wait(0.6f);
        player.Picture("outing-time");
        player.Tap("去看看");
        player.Wait(2);
        player.Picture("outing-meadow");
        for (int i = 0; i < 25 * 60 && UIManager.GetActiveUI(UIType.ActivityResult) == null; i++) player.Step(1);
        player.Wait(0.6f);
        player.Picture("outing-result");
        player.See("大家走得比去的时候近一点");
        player.NoErrors();
    }
}
