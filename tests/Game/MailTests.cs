using Lamplight.Game;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class MailTests
{
    [Fact]
    public void Letters_are_read_emptied_and_thrown_away()
    {
        using var player = new Player();
        Assert.Equal(3, GameManager.selfGame._unreadMail.Count);
        player.Picture("mail-way");
        player.Tap("信箱");
        player.Wait(1);
        player.Picture("mail");
        player.Tap("有个罐头在翻身");
        player.Wait(1);
        player.Picture("mail-letter");
        player.Tap("收下");
        player.Wait(1);
        player.Picture("mail-taken");
    }
}
