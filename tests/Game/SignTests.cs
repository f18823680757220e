using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class SignTests
{
    [Fact]
    public void Every_day_brings_one_gift()
    {
        using var player = new Player();
        player.Tap("签到");
        player.Picture("sign");
        Assert.True(UISign.IsSignAvaliable());
        player.Press(Key.Enter);
        player.Picture("sign-taken");
        Assert.False(UISign.IsSignAvaliable());
        player.Step(24 * 60 * 60);
        player.Wait(1);
        Assert.True(UISign.IsSignAvaliable());
    }
}
