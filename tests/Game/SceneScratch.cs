using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Play;
namespace Lamplight.Tests.Game;

public sealed class SceneScratch
{
    [Fact]
    public void A()
    {
        using var player = new Player();
        var scene = GameRenderManager.Instance;
        scene.ShowArea(EnumArea.Garden); player.Wait(2); player.Picture("w-petals");
        GameManager.game.ChangeWeather("3"); player.Wait(2); player.Picture("w-rain");
        GameManager.game.ChangeWeather("5"); player.Wait(2); player.Picture("w-snow");
        GameManager.game._time.AddMinute(50 - GameManager.game._time.Minute);
        scene.ShowStorey(0);
        player.WaitHours(0.01f);
        player.Picture("w-floor");
        foreach (var r in GameManager.game.Apartment._rooms.Take(3)) { scene.ShowRoom(r); player.Wait(0.7f); player.Picture("w-room" + r.id); }
        scene.ShowArea(EnumArea.Hall); scene.ResetCamera(22);
        foreach (var v in scene.CurrentArea!.Facilities) { v.Data.hp = 20; v.Data.drop = 60; EventController.Invoke(EnumEvent.OnFacilityChange, v.Pos); }
        player.Wait(0.25f); player.Picture("w-broken"); player.Wait(0.7f); player.Picture("w-broken2");
        player.NoErrors();
    }
}
