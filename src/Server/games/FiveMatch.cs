using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Five in a row for two; the first seat has black and begins.</summary>
[Judges(CfgSmallGameMulti.FiveInARow)]
public sealed class FiveMatch : Duel
{
    readonly ChessColor[,] board = new ChessColor[FiveSon.Size, FiveSon.Size];
    readonly List<SGFiveChessData> stones = [];
    readonly int difficulty;
    int round;
    long until, thinks;

    public FiveMatch(ServerCore server, IEnumerable<InfoFriend> players, bool friends = false) : base(server, CfgSmallGameMulti.FiveInARow, players, friends)
    {
        difficulty = server.Random.Next(3, 8);
        NextTurn();
    }

    int Turn => round % 2;
    static ChessColor ColorOf(int seat) => seat == 0 ? ChessColor.Black : ChessColor.White;

    void NextTurn()
    {
        until = Now + Game.limitTm * 1000;
        thinks = Now + Server.Random.Next(1000, 4000);
    }

    protected override void ShowBoard(Player player) => player.Send("PLAY_FIVE_START", new PLAY_FIVE_START_Data
    {
        infos = [.. Enumerable.Range(0, 2).Select(seat => new PLAY_FIVE_START_Data.PlayerData { info = Who(seat), color = ColorOf(seat) })],
        chs = stones,
        round = round,
        roundMs = until,
        friends = IsOfFriends,
    });

    public void Put(int seat, int x, int y)
    {
        // The server may have slept over the turn of a neighbour.
        Topic.Demand(seat == Turn && (Now < until + OnTheWay || IsServed(seat)), "it is the other's turn");
        Topic.Demand(FiveSon.IsOn(x, y) && board[x, y] == ChessColor.None, $"{x}, {y} is not free");
        board[x, y] = ColorOf(seat);
        stones.Add(new() { color = ColorOf(seat), x = x, y = y });
        HasMoved(seat);
        Pass(stones[^1]);
        if (FiveSon.WinnerAt(board, x, y) != ChessColor.None) EndWith(seat);
        else if (stones.Count == FiveSon.Cells) EndWith(Nobody);
    }

    protected override void Pass() => Pass(null);

    void Pass(SGFiveChessData? stone)
    {
        round++;
        NextTurn();
        Tell("PLAY_FIVE_ROUND", new FiveRoundData { ch = stone, round = round, roundMs = until });
    }

    public override void Tick()
    {
        int seat = Turn;
        if (IsServed(seat) && Now >= thinks)
        {
            if (SGFiveSonAI.RequestMove(board, ColorOf(seat), difficulty, Server.Random) is { } at) Put(seat, at.x, at.y);
        }
        else if (Now >= until + OnTheWay) Miss(seat);
    }
}
