using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class GuideTests
{
    [Fact]
    public void The_book_is_read_from_its_contents_and_back()
    {
        using var player = new Player();
        player.Tap("攻略");
        player.See("第 1/32 页");
        player.Picture("guide");
        player.Tap("会叮当的罐子");
        player.Picture("guide-page");
        player.Tap("目录");
        player.See("第 1/32 页");
        player.NoErrors();
    }
}
