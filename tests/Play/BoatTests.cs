using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class BoatTests
{
    [Fact]
    public void The_boat_is_waited_for_boarded_and_stroked()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.WorldMap);
        player.Wait(1);
        player.Picture("boat-town");
        player.Tap("harbour");
        player.Wait(0.6f);
        player.Picture("boat-wait");
        player.Until(() => GameManager.selfGame.catBoat.IsAppear, 150, "the boat");
        player.Wait(1.5f);
        player.Picture("boat-ticket");
        player.Tap("上船");
        player.Wait(1);
        for (int i = 0; i < 3; i++) { player.Tap("boat"); player.Wait(0.3f); }
        player.Picture("boat-stroked");
        player.Wait(3);
        Assert.Equal(17, GameManager.selfGame.catBoat._collectTimes);
        player.Press(Key.Escape);
        player.Wait(0.5f);
        player.Picture("boat-town-again");
        player.NoErrors();
    }
}
