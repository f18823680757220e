using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

/// <summary>What stands between the player and his house, seen as he sees it.</summary>
public sealed class LoginWalkTests
{
    [Fact]
    public void Settings()
    {
        using var player = new Player(enter: false);
        player.Wait(0.5f);
        player.Picture("login-start");
        player.Tap("settings");
        player.Wait(0.5f);
        player.Picture("login-settings");
        player.NoErrors();
    }
}
