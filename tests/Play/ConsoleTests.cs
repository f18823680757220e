using Lamplight.Engine;
using Lamplight.Game;

namespace Lamplight.Tests.Play;

public sealed class ConsoleTests
{
    [Fact]
    public void Snake_and_tower_are_played_on_a_console_and_the_best_round_is_paid()
    {
        using var player = new Player();
        var game = player.Game<SGSwitchManager>();
        player.Wait(0.5f);
        player.Picture("console");
        player.Tap("menu-snake");
        player.Wait(2);
        Assert.IsType<SGSwitchSnake>(game.Hosted);
        System.Numerics.Vector2 Place(string part) => game.Hosted!.All<Picture>().First(p => p.Source.EndsWith(part)).Position;
        var before = Place("snake-head");
        player.Drag(new(860, 1635), new(860, 1530));
        Assert.True(Place("snake-head").Y < before.Y);
        before = Place("snake-head");
        for (int i = 0; i < 100 && game.Hosted.Score == 0; i++)
        {
            var head = Place("snake-head");
            System.Numerics.Vector2 way = Place("snake-fruit") - head, runs = head - before;
            if (runs != default) before = head;
            // It cannot turn round on the spot.
            bool upright = runs.X * way.X < 0 || MathF.Abs(way.Y) > 30 && runs.Y * way.Y >= 0;
            player.Hold(upright ? way.Y < 0 ? Key.Up : Key.Down : way.X < 0 ? Key.Left : Key.Right, 0.1f);
        }
        player.Picture("console-snake");
        player.Until(() => game.Hosted.IsOver, 10, "the edge");
        player.Wait(0.5f);
        player.Picture("console-snake-over");
        player.Tap("换一个");
        player.Wait(1.5f);

        JumpRecord.Save(31);
        player.Tap("menu-jump");
        player.Wait(2);
        player.See("Highscore: 31");
        player.Picture("console-jump");
        var jump = Assert.IsType<SGSwitchJump>(game.Hosted);
        for (int i = 0; i < 40 && !jump.IsOver; i++)
        {
            player.Press(Key.Up);
            if (i is 0 or 3) player.Picture($"console-jump-{i}");
            player.Hold(i % 4 < 2 ? Key.Left : Key.Right, 0.12f);
        }
        player.Until(() => jump.IsOver, 120, "the fog");
        player.See(" · Highscore: 31");
        player.Wait(0.3f);
        player.Picture("console-jump-over");
        using (var seen = player.App.Picture(108, 192)) Assert.True(Enumerable.Range(110, 80).Select(y => seen.PeekPixels().GetPixelColor(20, y)).Distinct().Count() > 1, "the tower has gone");
        player.Tap("领奖回去");
        player.Wait(1);
        player.Picture("console-over");
        player.See("得分");
        player.NoErrors();
    }

    [Fact]
    public void Only_a_higher_jump_is_written_down()
    {
        using var player = new Player(enter: false);
        Assert.Equal([0, 31, 31, 40], [JumpRecord.Load(), JumpRecord.Save(31), JumpRecord.Save(25), JumpRecord.Save(40)]);
        File.WriteAllText(Path.Combine(player.App.Options.Data, "leveldata.dat"), "something else");
        Assert.Equal(0, JumpRecord.Load());
    }

    [Fact]
    public void Who_meets_the_edge_at_once_has_not_played()
    {
        using var player = new Player();
        var game = player.Game<SGSwitchManager>();
        player.Wait(0.5f);
        player.Tap("menu-snake");
        player.Until(() => game.Hosted != null, 3, "the snake");
        // No fruit lies on its way.
        float[] rows = [.. game.Hosted!.All<Picture>().Where(p => p.Source.EndsWith("head") || p.Source.EndsWith("fruit")).Select(p => p.Position.Y)];
        if (rows[0] == rows[1]) player.Press(Key.Up);
        player.Until(() => game.Hosted.IsOver, 5, "the edge");
        player.Tap("领奖回去");
        player.See("这局太短");
        player.NoErrors();
    }
}
