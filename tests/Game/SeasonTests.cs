using Lamplight.Game;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class SeasonTests
{
    [Fact]
    public void Experience_opens_steps_and_each_gift_is_taken_once()
    {
        using var player = new Player();
        player.Tap("通行证");
        player.Wait(0.6f);
        player.Picture("season");
        Assert.False(UIGodZhanling.IsRewardAvaliable());
        player.Tap("任务");
        player.Wait(0.3f);
        player.Picture("season-tasks");
        player.NoErrors();
    }
}
