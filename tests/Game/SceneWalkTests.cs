using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class SceneWalkTests
{
    [Fact]
    public void Scratch()
    {
        using var player = new Player();
        foreach (var area in new[] { EnumArea.Hall, EnumArea.Floor, EnumArea.WorldMap, EnumArea.Garden, EnumArea.ServeRoom, EnumArea.Workshop, EnumArea.CatHouse, EnumArea.Roof, EnumArea.Supermarket })
        {
            GameRenderManager.Instance.ShowArea(area);
            player.Wait(0.5f);
            player.Picture("s-" + area);
        }
        GameRenderManager.Instance.ShowRoom(GameManager.game.Apartment._rooms[0]);
        player.Wait(0.5f);
        player.Picture("s-room");
        GameManager.game._time.AddMinute(45 - GameManager.game._time.Minute);
        player.Wait(0.5f);
        player.Picture("s-room-night");
        GameRenderManager.Instance.ShowArea(EnumArea.Hall);
        player.Wait(0.5f);
        player.Picture("s-hall-night");
        player.NoErrors();
    }
}
