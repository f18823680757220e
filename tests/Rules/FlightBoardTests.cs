using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Rules;

public sealed class FlightBoardTests
{
    static readonly ConfigManager tables = ConfigManager.Init(Folders.Content);
    readonly FlightBoard board = new(tables);

    static string Told(List<ActionData> steps) => string.Join(", ", steps.Select(s => $"{s.action} {s.index} {s.slot}".TrimEnd()));

    // Planes 0 to 3 are blue, 4 to 7 green, 8 to 11 red, 12 to 15 yellow.
    [Theory]
    [InlineData("", 0, 6, "TakeOff 0 FL74")]
    [InlineData("0 FL74", 0, 3, "Walk 0 FL03")]
    [InlineData("0 FL74", 0, 2, "Walk 0 FL02, Jump 0 FL06")]
    [InlineData("0 FL11", 0, 3, "Walk 0 FL14, Jump 0 FL18, Jump 0 FL30")]
    [InlineData("0 FL16", 0, 2, "Walk 0 FL18, Jump 0 FL30, Jump 0 FL34")]
    [InlineData("4 FL51", 4, 3, "Walk 4 FL02")]
    [InlineData("4 FL10", 4, 3, "Walk 4 FL59")]
    [InlineData("0 FL49", 0, 6, "Walk 0 FL57")]
    [InlineData("0 FL56", 0, 6, "Walk 0 FL73, Home 0")]
    [InlineData("0 FL01 5 FL03", 0, 2, "Walk 0 FL03, Captured 5")]
    [InlineData("0 FL01 5 FL03 6 FL03", 0, 2, "Walk 0 FL03, Captured 5, Captured 6, Captured 0")]
    [InlineData("0 FL01 1 FL03", 0, 2, "Walk 0 FL03")]
    [InlineData("0 FL08 5 FL10 6 FL14", 0, 2, "Walk 0 FL10, Jump 0 FL14, Captured 6")]
    [InlineData("0 FL16 8 FL65 9 FL65", 0, 2, "Walk 0 FL18, Jump 0 FL30, Captured 8, Captured 9, Jump 0 FL34")]
    public void A_plane_moves(string planes, int plane, int dice, string steps)
    {
        var put = planes.Split(' ', StringSplitOptions.RemoveEmptyEntries).Chunk(2);
        foreach (var pair in put) board.Put(int.Parse(pair[0]), pair[1]);
        Assert.Equal(steps, Told(board.Move(plane, dice)));
    }

    [Fact]
    public void Partners_leave_each_other_alone()
    {
        var team = new FlightBoard(tables) { TeamMode = true };
        team.Put(0, "FL01");
        team.Put(8, "FL04");
        Assert.Equal("Walk 0 FL04", Told(team.Move(0, 3)));
        team.Put(4, "FL01");
        Assert.Equal("Walk 4 FL04, Captured 0, Captured 8, Captured 4", Told(team.Move(4, 3)));
    }

    [Fact]
    public void Only_an_even_number_opens_the_hangar()
    {
        Assert.Empty(board.Movable(1, 5));
        Assert.Equal(-1, board.Choose(1, 3, new(1)));
        board.Put(5, "FL20");
        Assert.Equal([5], board.Movable(1, 1));
        Assert.Equal([4, 5, 6, 7], board.Movable(1, 2));
        Assert.NotEqual(5, board.Choose(1, 2, new(1)));
    }

    [Fact]
    public void Planes_at_home_count_first_then_captures()
    {
        foreach (int home in (int[])[0, 1, 2, 3, 4, 5, 8, 9]) board.Put(home, "FL73");
        Assert.Equal([0, 1, 2, 3], board.Ranking());
        board.Put(10, "FL01");
        board.Put(15, "FL03");
        board.Move(10, 2);
        Assert.Equal([0, 2, 1, 3], board.Ranking());
        Assert.True(board.HasWon(0));
    }

    [Fact]
    public void Every_game_comes_to_an_end()
    {
        for (int seed = 0; seed < 20; seed++)
        {
            var (game, random, turns) = (new FlightBoard(tables), new Random(seed), 0);
            for (int seat = 0; !game.HasWon(seat); turns++)
            {
                seat = turns % 4;
                int dice = random.Next(1, 7), plane = game.Choose(seat, dice, random);
                if (plane >= 0) game.Move(plane, dice);
                Assert.InRange(turns, 0, 3000);
            }
        }
    }
}
