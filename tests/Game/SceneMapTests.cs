using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class SceneMapTests
{
    [Fact]
    public void The_map_leads_to_every_open_place()
    {
        using var player = new Player();
        player.Tap("地图");
        player.Wait(0.5f);
        player.Picture("map");
        player.Tap("开放新地方");
        player.Wait(0.5f);
        player.Picture("map-places");
        player.Tap("五六楼");
        player.See("12/20");
        player.Press(Key.Escape);
        player.Tap("close");
        player.Wait(0.5f);
        player.Tap("神像山");
        player.Wait(0.3f);
        Assert.Equal(EnumArea.Hall, GameRenderManager.Instance.CurrentAreaType);
        player.Tap("花园");
        player.Wait(0.6f);
        Assert.Equal(EnumArea.Garden, GameRenderManager.Instance.CurrentAreaType);
        player.SeeNot("小镇上");
        player.Tap("地图");
        player.Wait(0.5f);
        player.Picture("map-garden");
        // Where he is already the map stays open.
        player.Tap("花园");
        player.Wait(0.4f);
        player.See("小镇上");
        player.Tap("客房");
        player.Wait(0.6f);
        Assert.Equal(EnumArea.Floor, GameRenderManager.Instance.CurrentAreaType);
        player.NoErrors();
    }
}
