using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class SceneWalkTests
{
    static GameRenderManager Scene => GameRenderManager.Instance;

    static void Go(Player player, float x, string what, EnumArea to)
    {
        Scene.ResetCamera(x);
        player.Tap(what);
        player.Wait(0.6f);
        Assert.Equal(to, Scene.CurrentAreaType);
        player.Picture("scene-" + to);
    }

    [Fact]
    public void Doors_lead_through_the_house_and_back()
    {
        using var player = new Player();
        Go(player, 22, "dining", EnumArea.ServeRoom);
        Go(player, 0, "大厅", EnumArea.Hall);
        Go(player, 47, "garden", EnumArea.Garden);
        Go(player, 0, "大厅", EnumArea.Hall);
        Go(player, 30, "出门", EnumArea.WorldMap);
        Go(player, 5, "house", EnumArea.Hall);
        Go(player, 26, "lift", EnumArea.Floor);
        Go(player, 4, "door", EnumArea.Room2);
        player.NoErrors();
    }
}
