using System.Numerics;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

/// <summary>Two players meet in small games.</summary>
public sealed class TwoPlayersTests
{
    static bool IsOver => UISmallGameResult.Shown != null;

    static void Pass(Player one, Meanwhile other, float seconds)
    {
        for (float t = 0; t < seconds; t += 1 / 30f)
        {
            one.Step();
            other.Does(p => p.Step());
        }
    }

    static SGFootballManager Game() => Assert.IsType<SGFootballManager>(GameManager.Instance._smallGame);
    static (bool Still, string Bodies) Field() => (Game().Field.IsAtRest, $"{string.Join(' ', Game().Field.Bodies.Select(b => b.At))} {string.Join(':', Game().Scores)}");

    static void Flick(Player player)
    {
        if (IsOver || Game() is not { IsOwnTurn: true } game) return;
        var (disc, flick) = Football.Think(game.Field, game._selfIndex, 0, GameManager.random);
        var from = game.Field.Disc(game._selfIndex, disc).At;
        Vector2 at = new(540 + from.X, 960 - from.Y);
        player.Fingers.Down(at);
        player.Step();
        player.Fingers.Move(at + new Vector2(-flick.X, flick.Y));
        player.Step();
        player.Fingers.Up(at + new Vector2(-flick.X, flick.Y));
        player.Step();
    }

    /// <summary>An invitation, a room, a start and a flick later one of them runs away.</summary>
    [Fact]
    public void Friends_meet_in_a_room_and_who_leaves_has_lost()
    {
        using var one = new Player();
        using var other = new Meanwhile(one.Server);
        string me = GameSaveLoad.UUID, friend = other.Tells(() => GameSaveLoad.UUID);
        GameManager.network.InfoInviteFriend(friend);
        Pass(one, other, 0.5f);
        other.Does(_ => GameManager.network.InfoAddFriend(me));
        Pass(one, other, 0.5f);
        Assert.Contains(one.Texts(), t => t.Contains("成了你的好友"));
        // He looks for a game himself, and hears of it there.
        other.Does(p => FairTests.Open(p, "GAME301"));
        FairTests.Invite(one, "GAME301", friend);
        Pass(one, other, 1);
        one.Picture("room-owner");
        other.Does(p => p.Picture("room-asked"));
        other.Does(p => { p.Tap("invitations"); p.Tap("接受"); });
        Pass(one, other, 1);
        other.Does(p => p.Tap("准备"));
        Pass(one, other, 1);
        one.Picture("room-ready");
        one.Tap("开始");
        Pass(one, other, 6);
        var before = Field();
        Flick(one);
        other.Does(Flick);
        Pass(one, other, 8);
        Assert.Equal(Field(), other.Tells(() => Field()));
        Assert.NotEqual(before, Field());
        other.Does(p => { p.Tap("exit"); p.Tap("确定"); });
        Pass(one, other, 1.5f);
        one.Picture("room-left");
        Assert.True(IsOver);
        one.See("不到20秒的局");
        Assert.False(other.Tells(() => GameManager.Instance.smallGaming));
        // Who only looks at how it has ended plays no more.
        other.Does(p => FairTests.Invite(p, "GAME301", me));
        Pass(one, other, 0.5f);
        one.See("约你玩");
        one.SeeNot("这局玩完就能答应");
        one.Tap("回去");
        Assert.False(GameManager.Instance.smallGaming);
        one.NoErrors();
        other.Does(p => p.NoErrors());
    }

    [Theory]
    [InlineData("GAME301")]
    [InlineData("GAME302")]
    public void Who_runs_away_at_once_has_lost(string game)
    {
        using var one = new Player();
        using var other = new Meanwhile(one.Server);
        FairTests.Meet(one, game);
        other.Does(p => FairTests.Meet(p, game));
        Pass(one, other, 1);
        other.Does(p =>
        {
            if (game == "GAME302")
            {
                p.Tap("exit");
                p.Tap("确定");
                return;
            }
            // Football ends when its window is put away.
            p.App.SetFocus(false);
            p.App.SetFocus(true);
            p.Wait(0.5f);
            p.See("这局算你离开了");
        });
        Pass(one, other, 5);
        Assert.True(IsOver);
        one.App.SetFocus(false);
        one.App.SetFocus(true);
        one.See("券也退给你");
        one.Tap("回去");
        Assert.False(GameManager.Instance.smallGaming);
        one.NoErrors();
    }

    [Fact]
    public void Both_see_the_same_football()
    {
        using var one = new Player();
        using var other = new Meanwhile(one.Server);
        FairTests.Meet(one, "GAME301");
        other.Does(p => FairTests.Meet(p, "GAME301"));
        Pass(one, other, 5);
        one.Picture("football-one");
        other.Does(p => p.Picture("football-other"));
        int compared = 0;
        for (int second = 0; second < 220 && !IsOver; second++)
        {
            Flick(one);
            other.Does(Flick);
            Pass(one, other, 1);
            if (IsOver || !Field().Still || !other.Tells(() => Field().Still)) continue;
            Assert.Equal(Field(), other.Tells(() => Field()));
            compared++;
        }
        Pass(one, other, 1.5f);
        one.Picture("football-one-over");
        other.Does(p => p.Picture("football-other-over"));
        Assert.True(compared > 20 && IsOver && other.Tells(() => IsOver));
        Assert.Equal(Game().Scores, other.Tells(() => Game().Scores));
        one.NoErrors();
        other.Does(p => p.NoErrors());
    }

    [Fact]
    public void Who_closes_football_before_its_end_sees_the_same_score_when_he_is_back()
    {
        using var one = new Player();
        using var other = new Meanwhile(one.Server);
        FairTests.Meet(one, "GAME301");
        other.Does(p => FairTests.Meet(p, "GAME301"));
        Pass(one, other, 5);
        for (int second = 0; second < 170 && !IsOver; second++)
        {
            Flick(one);
            other.Does(Flick);
            Pass(one, other, 1);
        }
        other.Does(p => { GameManager.Instance.EndGame(); p.Wait(0.5f); });
        for (int second = 0; second < 90 && !IsOver; second++)
        {
            Flick(one);
            one.Wait(1);
        }
        other.Does(p => { p.Tap("door"); p.Until(() => IsOver, 10, "the end"); p.Wait(4); p.Picture("football-other-late"); p.NoErrors(); });
        one.Wait(1);
        one.Picture("football-one-late");
        Assert.Equal(Game().Scores, other.Tells(() => Game().Scores));
        one.NoErrors();
    }

    [Fact]
    public void One_wins_five_in_a_row_and_the_other_loses()
    {
        using var one = new Player();
        using var other = new Meanwhile(one.Server);
        int had = GameManager.selfGame.CoinGold;
        FairTests.Meet(one, "GAME302");
        other.Does(p => FairTests.Meet(p, "GAME302"));
        // A game that is over at once pays nothing.
        Pass(one, other, 18);
        // Each puts his stones into a row of his own; whoever begins is first to have five.
        for (int stone = 0; stone < 5; stone++)
        {
            Put(one, 2, stone);
            other.Does(p => Put(p, 9, stone));
            Pass(one, other, 0.5f);
            Put(one, 2, stone);
            Pass(one, other, 0.5f);
        }
        Pass(one, other, 3.5f);
        one.Picture("gomoku-one-over");
        other.Does(p => p.Picture("gomoku-other-over"));
        Assert.True(IsOver && other.Tells(() => IsOver));
        Assert.Equal([had + 1, had + 5], new[] { GameManager.selfGame.CoinGold, other.Tells(() => GameManager.selfGame.CoinGold) }.Order());
        one.NoErrors();
        other.Does(p => p.NoErrors());

        static void Put(Player player, int row, int column)
        {
            var board = GameManager.Instance._smallGame!.First<GomokuBoard>()!;
            if (!board.Open || board.Points[column, row] != ChessColor.None) return;
            var rect = board.ScreenRect;
            var at = new Vector2(rect.Left, rect.Top) + GomokuBoard.At(column, row);
            player.TapAt(at);
            player.TapAt(at);
        }
    }

    /// <summary>Neighbours take the other two seats.</summary>
    [Fact]
    public void Both_see_the_same_planes()
    {
        using var one = new Player();
        using var other = new Meanwhile(one.Server);
        FairTests.Meet(one, "GAME601");
        other.Does(p => FairTests.Meet(p, "GAME601"));
        Pass(one, other, 8);
        for (int turns = 0; turns < 60; turns++)
        {
            Move(one);
            other.Does(Move);
            Pass(one, other, 1);
        }
        one.Picture("flight-one");
        other.Does(p => p.Picture("flight-other"));
        for (int i = 0; i < 40 && Planes() != other.Tells(() => Planes()); i++) Pass(one, other, 0.25f);
        Assert.Equal(Planes(), other.Tells(() => Planes()));
        Assert.Contains("FL", Planes());
        other.Does(p => { p.Tap("exit"); p.Tap("确定"); });
        Pass(one, other, 1);
        one.Picture("flight-left");
        Assert.Contains(one.Texts(), t => t.Contains("走开了"));
        one.NoErrors();
        other.Does(p => p.NoErrors());

        static SGFlightChess Game() => Assert.IsType<SGFlightChess>(GameManager.Instance._smallGame);
        static string Planes() => string.Join(' ', Enumerable.Range(0, FlightBoard.Planes).Select(Game().Board.PlaceOf));

        static void Move(Player player)
        {
            // While one of them looks, time stands still for the other.
            player.Step();
            player.TapAt(new(413, 1623));
            for (int plane = 0; plane < FlightBoard.Planes; plane++)
                if (Game().Find($"plane-{plane}") is { IsActive: true }) { player.Tap($"plane-{plane}"); break; }
        }
    }
}
