using System.Numerics;
using Lamplight.Game;

namespace Lamplight.Tests.Play;

public sealed class IcecreamTests
{
    [Fact]
    public void The_claw_fetches_what_it_points_at()
    {
        using var player = new Player();
        var game = player.Game<SGIcecreamManager>();
        player.Wait(3.5f);
        player.Picture("icecream");
        for (int frame = 0; frame < 60 * 30; frame++)
        {
            Aim(player, game);
            if (frame == 200) player.Picture("icecream-out");
        }
        player.Wait(60);
        player.Picture("icecream-over");
        player.See("游戏胜利");
        player.NoErrors();
    }

    /// <summary>Throws the claw when it points at an ice cream, otherwise waits.</summary>
    internal static void Aim(Player player, SGIcecreamManager game)
    {
        if (game.Props.FirstOrDefault(p => p is { Active: true, Kind: SGIcecreamProp.What.Cream }) is { } goal)
        {
            var way = goal.Position - new Vector2(540, 470);
            if (Math.Abs(MathF.Atan2(way.X, way.Y) * 180 / MathF.PI - game.Angle) < 3) player.TapAt(new(540, 900));
        }
        player.Step();
    }
}
