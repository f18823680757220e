using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class BoardGameTests
{
    static readonly Vector2 corner = new(10, 435);

    /// <summary>Plays well, with the flag first, until the game is over.</summary>
    internal static void PlayToTheEnd(Player player, GomokuBoard board, ChessColor own)
    {
        for (int i = 0; i < 110; i++)
        {
            player.Until(() => board.Open || FiveSon.RowAt(board.Points, board.Last.X, board.Last.Y).Count > 0, 8, "the player's turn");
            if (!board.Open) return;
            var at = Best(board.Points, own);
            player.TapAt(corner + GomokuBoard.At(at.x, at.y));
            if (i == 4) { player.Wait(0.4f); player.Picture("gomoku"); }
            player.TapAt(corner + GomokuBoard.At(at.x, at.y));
        }
    }

    /// <summary>Of the ten points that promise most the one that wins soonest, against somebody who overlooks rows with a gap.</summary>
    static SGFiveSonAI.Point Best(ChessColor[,] board, ChessColor own)
    {
        var free = from x in Enumerable.Range(0, FiveSon.Size) from y in Enumerable.Range(0, FiveSon.Size) where board[x, y] == ChessColor.None select new SGFiveSonAI.Point(x, y);
        return free.OrderByDescending(p => Worth(p, own) + Worth(p, own.Other())).Take(10).Prepend(Next(board, own)).MaxBy(Outlook);

        int Worth(SGFiveSonAI.Point p, ChessColor color) => SGFiveSonAI.GetScoreAtPoint(board, color, p.x, p.y, true);
        SGFiveSonAI.Point Next(ChessColor[,] on, ChessColor color) => SGFiveSonAI.GetPoint(on, color, color.Other(), color == own, new(1)) ?? default;

        int Outlook(SGFiveSonAI.Point at)
        {
            var (then, color) = ((ChessColor[,])board.Clone(), own);
            for (int left = 14; left > 0; left--)
            {
                then[at.x, at.y] = color;
                if (FiveSon.RowAt(then, at.x, at.y).Count > 0) return color == own ? left : -left;
                color = color.Other();
                at = Next(then, color);
            }
            return 0;
        }
    }

    [Fact]
    public void A_lodger_plays_five_in_a_row()
    {
        using var player = new Player();
        var game = player.Game<SGFiveSonWithLease>("LY03");
        player.Wait(0.5f);
        player.Picture("gomoku-first");
        var board = game.First<GomokuBoard>()!;
        PlayToTheEnd(player, board, game._selfPlayer);
        player.Wait(0.7f);
        player.Picture("gomoku-end");
        bool won = board.Points[board.Last.X, board.Last.Y] == game._selfPlayer;
        player.Until(() => player.Texts().Contains(won ? "游戏胜利" : "游戏失败"), 3, "the result");
        player.Wait(1.2f);
        player.Picture("gomoku-result");
        player.Tap("回去");
        Assert.False(game.Exists);
        player.NoErrors();
    }

    [Fact]
    public void Aeroplane_chess_is_played_against_three()
    {
        using var player = new Player();
        var game = player.Game<SGFlightChess>();
        // Blue and red have nearly won.
        foreach (int home in (int[])[0, 1, 2, 9]) game.Board.Put(home, game.Board.Home);
        foreach (var (plane, cell) in ((int, string)[])[(3, "FL54"), (5, "FL20"), (6, "FL20"), (10, "FL33"), (13, "FL58")]) game.Board.Put(plane, cell);
        game.ShowBoard();
        player.Wait(0.5f);
        player.Picture("flightchess-first");
        for (int i = 0; i < 60 && !player.Texts().Contains("离开"); i++)
        {
            if (i == 0) player.TapAt(new(413, 1623));
            else player.Hold(Key.Space, 0.1f);
            player.Wait(0.3f);
            if (i == 0) player.Picture("flightchess");
            player.Tap("plane-3");
            player.Wait(3);
            if (i == 0) player.Picture("flightchess-others");
        }
        player.Wait(1);
        player.Picture("flightchess-result");
        player.Tap("离开");
        Assert.False(game.Exists);
        player.NoErrors();
    }

    [Fact]
    public void A_plane_is_touched_also_where_others_reach_over_it()
    {
        using var player = new Player();
        var game = player.Game<SGFlightChess>();
        foreach (var (plane, cell) in ((int, string)[])[(0, "FL20"), (1, "FL30"), (4, "FL19"), (5, "FL19"), (6, "FL19")]) game.Board.Put(plane, cell);
        game.ShowBoard();
        player.TapAt(new(413, 1623));
        player.Wait(0.3f);
        player.TapAt(player.Middle("plane-0") + new Vector2(0, 22));
        player.Wait(1);
        Assert.NotEqual("FL20", game.Board.PlaceOf(0));
        player.NoErrors();
    }

    /// <summary>The server puts the player and three neighbours, or one, to a game.</summary>
    static void Match(Player player, Func<ServerCore, List<InfoFriend>, Match> match, int others, bool first = true) => player.Own(me =>
    {
        List<InfoFriend> seats = [.. Enumerable.Range(1, others).Select(i => new InfoFriend { fid = $"N000{i}", nm = $"邻居{i}", ava = $"HP00{i + 1}" })];
        seats.Insert(first ? 0 : 1, new() { fid = me.Uid, nm = "我" });
        player.Server.Matches.Begin(match(player.Server, seats), [me.Uid]);
    });

    [Fact]
    public void A_match_of_five_in_a_row_survives_a_broken_line()
    {
        using var player = new Player();
        Match(player, (server, seats) => new FiveMatch(server, seats, friends: true), 1, first: false);
        var game = Assert.IsType<SGFiveSon>(GameManager.Instance._smallGame);
        var board = game.First<GomokuBoard>()!;
        player.Until(() => board.Open, 6, "the player's turn");
        player.Picture("gomoku-match");
        player.CutLine();
        player.Until(() => GameManager.network.LoginDone && board.Open, 20, "the match");
        Assert.Equal(1, board.Count);

        // He begins the whole game anew.
        GameManager.Instance.EndGame();
        player.Wait(0.5f);
        player.Tap("door");
        player.Until(() => GameManager.Instance._smallGame is SGFiveSon && GameManager.Instance.IsPlaying, 10, "the match");
        player.Wait(2);
        player.Picture("gomoku-again");
        game = (SGFiveSon)GameManager.Instance._smallGame!;
        board = game.First<GomokuBoard>()!;
        PlayToTheEnd(player, board, ChessColor.White);
        player.Until(() => player.Texts().Contains("收好，回去"), 5, "the result");
        player.Wait(1.2f);
        player.Picture("gomoku-match-result");
        // That these are friends he hears from the server only.
        player.See("再来一局");
        player.Tap("收好，回去");
        Assert.False(game.Exists);
        player.NoErrors();
    }

    /// <summary>Nobody has been found yet, or somebody while nothing went through the line.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(8)]
    public void Who_looks_for_others_still_does_after_a_broken_line(int mute)
    {
        using var player = new Player();
        FairTests.Meet(player, CfgSmallGameMulti.FiveInARow);
        player.CutLine(() => { for (int i = 0; i < mute; i++) player.Server.Tick(player.Server.Now + 1000); });
        Assert.Equal(mute > 0, player.Server.Matches.Of(GameSaveLoad.UUID) != null);
        player.Until(() => GameManager.Instance._smallGame is SGFiveSon, 12, "the match");
        player.SeeNot("没有办成");
        player.Wait(1);
        Assert.Null(UISgWaiting.Shown);
        player.NoErrors();
    }

    /// <summary>He did not know that somebody had been found when his line broke.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_has_begun_something_else_comes_to_his_match(bool visits)
    {
        using var player = new Player();
        if (visits) VisitTests.Go(player, "不急的老梁");
        else GameManager.PlaySmallGame("Banana");
        player.Until(() => GameManager.Instance._visitMode || !visits, 10, "the visit");
        player.CutLine();
        Match(player, (server, seats) => new FiveMatch(server, seats), 1);
        player.Until(() => GameManager.network.LoginDone, 20, "a new line");
        player.Wait(2);
        player.Picture($"match-elsewhere-{visits}");
        Assert.IsType<SGFiveSon>(GameManager.Instance._smallGame);
        Assert.True(GameManager.SelfSave);
        player.NoErrors();
    }

    [Fact]
    public void Behind_the_rules_of_a_match_no_key_throws_the_dice()
    {
        using var player = new Player();
        Match(player, (server, seats) => new FlightMatch(server, seats), 3);
        player.Wait(1);
        player.Tap("help");
        Assert.False(Throws());
        player.Press(Key.Escape);
        player.Wait(0.5f);
        Assert.True(Throws());
        player.NoErrors();

        bool Throws()
        {
            player.Hold(Key.Space, 0.1f);
            player.Wait(0.5f);
            return player.Texts().Any(text => text is "选一架飞机" or "起飞失败");
        }
    }

    [Fact]
    public void Who_throws_the_dice_twice_over_a_broken_line_has_thrown_them_once()
    {
        using var player = new Player();
        Match(player, (server, seats) => new FlightMatch(server, seats), 3);
        player.Wait(1);
        player.CutLine(() =>
        {
            player.Hold(Key.Space, 0.1f);
            player.Hold(Key.Space, 0.1f);
        });
        for (int frames = 0; frames < 60; frames++)
        {
            player.Step();
            player.SeeNot("没有办成");
        }
        player.NoErrors();
    }

    /// <summary>He has lost meanwhile, the other one has left, or the server has been started again and knows of no match.</summary>
    [Theory]
    [InlineData("收好，回去", -1)]
    [InlineData("对手离开，您获胜了", 1)]
    [InlineData("这一局已经散了", 0)]
    public void Who_comes_back_to_a_match_that_is_over_is_told_so(string told, int leaves)
    {
        using var player = new Player();
        Match(player, (server, seats) => leaves < 0 ? new FootballMatch(server, seats) : new FiveMatch(server, seats), 1);
        var match = player.Server.Matches.Of(GameSaveLoad.UUID)!;
        player.Wait(4);
        player.CutLine(() => GameManager.network.PlayFiveRound(7, 7, () => { }));
        if (leaves < 0) while (!match.IsOver) player.Server.Tick(player.Server.Now + 1000);
        else player.Server.Work("the end", () => match.Leave(leaves));
        player.Until(() =>
        {
            player.SeeNot("没有办成");
            return GameManager.network.LoginDone && player.Texts().Any(t => t.Contains(told));
        }, 20, told);
        player.Wait(1);
        player.Picture($"match-back-{leaves}");
        player.NoErrors();
    }

    /// <summary>The server still tells how it stands when he goes.</summary>
    [Fact]
    public void A_match_that_somebody_has_left_does_not_come_back()
    {
        using var player = new Player { IsFar = true };
        Match(player, (server, seats) => new FiveMatch(server, seats), 1);
        player.CutLine();
        player.Until(() => GameManager.network.LoginDone, 20, "a new line");
        player.Wait(1);
        player.Tap("exit");
        var yes = player.Middle("确定");
        player.App.SetFocus(false);
        player.App.SetFocus(true);
        player.Fingers.Down(yes);
        player.Fingers.Slip(yes);
        // For the line no time passes.
        player.App.Step(1 / 30f);
        player.Wait(1);
        Assert.False(GameManager.Instance.smallGaming);
        Assert.Null(player.Server.Matches.Of(GameSaveLoad.UUID));
        player.NoErrors();
    }

    /// <summary>His line is broken, he has closed the game, or he looks at another window.</summary>
    [Theory]
    [InlineData("line")]
    [InlineData("anew")]
    [InlineData("window")]
    public void Who_misses_the_end_of_aeroplane_chess_sees_it_when_he_is_back(string way)
    {
        using var player = new Player();
        Match(player, (server, seats) => new FlightMatch(server, seats, friends: true), 3);
        var match = (FlightMatch)player.Server.Matches.Of(GameSaveLoad.UUID)!;
        player.Wait(20);
        foreach (int home in (int[])[0, 4, 5, 6]) match.Board.Put(home, match.Board.Home);
        match.Board.Put(7, "FL63");
        if (way == "line") player.CutLine();
        else if (way == "window") player.App.SetFocus(false);
        else { GameManager.Instance.EndGame(); player.Wait(0.5f); }
        while (!match.IsOver) player.Server.Tick(player.Server.Now + 1000);
        if (way == "anew") player.Tap("door");
        player.App.SetFocus(true);
        player.Until(() => player.Texts().Contains("离开"), 20, "the result");
        player.Wait(1);
        player.Picture($"flightchess-missed-{way}");
        player.See("第 2 名");
        Assert.Equal(25, GameManager.selfGame.GetCurrency(Coins.FairCoins));
        // What he got, and what he has.
        Assert.Equal(2, player.Texts().Count(t => t == "25"));
        player.Tap("离开");
        player.Wait(1);
        player.SeeNot("散了");
        player.NoErrors();
    }

    [Theory]
    [InlineData(CfgSmallGameMulti.FiveInARow, "下回合再错过就输了", "你错过了回合，这局归对手")]
    [InlineData(CfgSmallGameMulti.Football, "下回合再错过就输了", "你错过了回合，这局归对手")]
    [InlineData(CfgSmallGameMulti.AeroplaneChess, "飞机先自己飞", "点骰子接着玩")]
    public void Who_misses_his_turns_is_told_what_comes_of_it(string id, string warning, string end)
    {
        using var player = new Player();
        Match(player, (server, seats) => id switch { CfgSmallGameMulti.FiveInARow => new FiveMatch(server, seats), CfgSmallGameMulti.Football => new FootballMatch(server, seats), _ => new FlightMatch(server, seats) },
            id == CfgSmallGameMulti.AeroplaneChess ? 3 : 1);
        player.Until(() => player.Texts().Any(t => t.Contains(warning)), 90, "the warning");
        player.Wait(0.5f);
        player.Picture($"{id}-warned");
        player.Until(() => player.Texts().Contains(end), 90, "the end");
        player.Wait(1);
        player.Picture($"{id}-slept");
        player.NoErrors();
    }

    /// <summary>He has closed the game, and opens it before or after the end.</summary>
    [Fact]
    public void Who_begins_anew_finds_a_match_of_football_as_late_as_it_is_or_hears_how_it_has_ended()
    {
        using var player = new Player();
        Match(player, (server, seats) => new FootballMatch(server, seats), 1);
        player.Wait(15);
        GameManager.Instance.EndGame();
        player.Wait(0.5f);
        player.Tap("door");
        player.Until(() => GameManager.Instance.IsPlaying && GameManager.Instance._smallGame is SGFootballManager { IsOwnTurn: true }, 12, "the match");
        player.Wait(1.5f);
        player.Picture("football-late");
        Assert.Contains(player.Texts(), t => t.StartsWith("02:"));

        GameManager.Instance.EndGame();
        player.Wait(0.5f);
        while (player.Server.Matches.Of(GameSaveLoad.UUID) != null) player.Server.Tick(player.Server.Now + 1000);
        player.Tap("door");
        player.Until(() => player.Texts().Contains("收好，回去"), 12, "the result");
        player.Wait(1);
        player.Picture("football-missed");
        player.NoErrors();
    }

    [Fact]
    public void A_match_of_aeroplane_chess_goes_on_without_the_player_and_ends_with_him()
    {
        using var player = new Player();
        Match(player, (server, seats) => new FlightMatch(server, seats), 3);
        var game = Assert.IsType<SGFlightChess>(GameManager.Instance._smallGame);
        var board = ((FlightMatch)player.Server.Matches.Of(GameSaveLoad.UUID)!).Board;
        // Shown anew, no plane goes on to where it was flying, and the dice take no touch before the others have seen that.
        player.Until(Flies, 600, "a flight");
        GameManager.network.PlayReconnect();
        player.Wait(0.1f);
        Assert.False(Flies());
        player.TapAt(new(413, 1623));
        player.NoErrors();

        player.Until(() => !FlightBoard.PlanesOf(0).All(board.IsInHangar) && player.Texts().Contains("点骰子接着玩"), 600, "a plane");
        player.Wait(2);
        player.Picture("flightchess-match");
        Assert.Equal(Places(board), Places(game.Board));

        foreach (int home in (int[])[1, 2, 3, 8, 9]) board.Put(home, board.Home);
        board.Put(0, "FL57");
        board.NoteCaptures(3, 1, 2);
        player.CutLine();
        player.Until(() => GameManager.network.LoginDone && game.Board.HomeOf(2) == 2, 20, "the match");
        Assert.Equal((Places(board), 2), (Places(game.Board), game.Board.Captures(3, 1)));
        for (int i = 0; i < 100 && !player.Texts().Contains("离开"); i++)
        {
            player.TapAt(new(413, 1623));
            player.Wait(0.5f);
            if (game.Find("plane-0") is { IsActive: true }) player.Tap("plane-0");
            player.Wait(0.5f);
        }
        player.Wait(1);
        player.Picture("flightchess-match-end");
        player.See("第 1 名");
        Assert.Equal(8, GameManager.selfGame.CoinGold);
        player.Tap("离开");
        player.NoErrors();

        bool Flies() => game.All<SGFlightChessAgent>().Any(p => p.Flies && p.Number < FlightBoard.PlanesEach);
        static string Places(FlightBoard board) => string.Join(' ', Enumerable.Range(0, FlightBoard.Planes).Select(board.PlaceOf));
    }
}
