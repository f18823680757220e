using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.ExceptionServices;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

/// <summary>Two whole games on one server meet in a match.</summary>
public sealed class TwoPlayersTests
{
    /// <summary>A game belongs to its thread. The two take turns, so that all happens in the same order every time.</summary>
    sealed class Friend : IDisposable
    {
        readonly BlockingCollection<Action> wishes = [];
        readonly BlockingCollection<Exception?> done = [];
        Player player = null!;

        public Friend(Player host)
        {
            new Thread(() => { foreach (var wish in wishes.GetConsumingEnumerable()) done.Add(Record.Exception(wish)); }) { IsBackground = true }.Start();
            Do(() => player = new Player(host: host));
        }

        void Do(Action wish)
        {
            wishes.Add(wish);
            if (done.Take() is { } failed) ExceptionDispatchInfo.Throw(failed);
        }

        public void Do(Action<Player> wish) => Do(() => wish(player));
        public T Ask<T>(Func<Player, T> question)
        {
            T answer = default!;
            Do(() => answer = question(player));
            return answer;
        }

        public void Dispose()
        {
            Do(player.Dispose);
            wishes.CompleteAdding();
        }
    }

    static void Meet(Player player, string game)
    {
        player.Own(me => me.Get<Fair>().Bring(game));
        GameManager.network.Request("PLAY_ONLINE_ENQUEUE", new PlayGameData { gameId = game });
    }

    static bool IsOver => UIManager.GetActiveUI(UIType.SmallGameResult) != null;

    static void Pass(Player one, Friend other, float seconds)
    {
        for (float t = 0; t < seconds; t += 1 / 30f)
        {
            one.Step();
            other.Do(p => p.Step());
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
        player.App.Input.Down(at);
        player.Step();
        player.App.Input.Move(at + new Vector2(-flick.X, flick.Y));
        player.Step();
        player.App.Input.Up(at + new Vector2(-flick.X, flick.Y));
        player.Step();
    }

    /// <summary>An invitation, a room, a start and a flick later one of them runs away.</summary>
    [Fact]
    public void Friends_meet_in_a_room_and_who_leaves_has_lost()
    {
        using var one = new Player();
        using var other = new Friend(one);
        string me = GameSaveLoad.UUID, friend = other.Ask(_ => GameSaveLoad.UUID);
        one.Own(me => me.Get<Fair>().Bring("GAME301"));
        other.Do(p => p.Own(me => me.Get<Fair>().Bring("GAME301")));
        GameManager.network.InfoInviteFriend(friend);
        Pass(one, other, 0.5f);
        other.Do(_ => GameManager.network.InfoAddFriend(me));
        Pass(one, other, 0.5f);
        GameManager.network.PlayInvite("GAME301", [friend]);
        Pass(one, other, 1);
        one.Picture("room-owner");
        other.Do(p => p.Picture("room-asked"));
        other.Do(p => p.Tap("一起玩"));
        Pass(one, other, 1);
        other.Do(p => p.Tap("准备"));
        Pass(one, other, 1);
        one.Picture("room-ready");
        one.Tap("开始");
        Pass(one, other, 6);
        Flick(one);
        other.Do(Flick);
        Pass(one, other, 8);
        Assert.Equal(Field(), other.Ask(_ => Field()));
        Assert.NotEqual(0, Game().Field.Ball.At.Length());
        other.Do(p => { p.Tap("exit"); p.Tap("确定"); });
        Pass(one, other, 1.5f);
        one.Picture("room-left");
        Assert.True(IsOver);
        one.Tap("收好，回去");
        Assert.False(GameManager.Instance.smallGaming || other.Ask(_ => GameManager.Instance.smallGaming));
        one.NoErrors();
        other.Do(p => p.NoErrors());
    }

    [Fact]
    public void Both_see_the_same_football()
    {
        using var one = new Player();
        using var other = new Friend(one);
        Meet(one, "GAME301");
        other.Do(p => Meet(p, "GAME301"));
        Pass(one, other, 5);
        one.Picture("football-one");
        other.Do(p => p.Picture("football-other"));
        int compared = 0;
        for (int second = 0; second < 220 && !IsOver; second++)
        {
            Flick(one);
            other.Do(Flick);
            Pass(one, other, 1);
            if (IsOver || !Field().Still || !other.Ask(_ => Field().Still)) continue;
            Assert.Equal(Field(), other.Ask(_ => Field()));
            compared++;
        }
        Pass(one, other, 1.5f);
        one.Picture("football-one-over");
        other.Do(p => p.Picture("football-other-over"));
        Assert.True(compared > 20 && IsOver && other.Ask(_ => IsOver));
        one.NoErrors();
        other.Do(p => p.NoErrors());
    }

    [Fact]
    public void One_wins_five_in_a_row_and_the_other_loses()
    {
        using var one = new Player();
        using var other = new Friend(one);
        int had = GameManager.selfGame.CoinGold;
        Meet(one, "GAME302");
        other.Do(p => Meet(p, "GAME302"));
        Pass(one, other, 1);
        // Each puts his stones into a row of his own; whoever begins is first to have five.
        for (int stone = 0; stone < 5; stone++)
        {
            Put(one, 2, stone);
            other.Do(p => Put(p, 9, stone));
            Pass(one, other, 0.5f);
            Put(one, 2, stone);
            Pass(one, other, 0.5f);
        }
        Pass(one, other, 3.5f);
        one.Picture("gomoku-one-over");
        other.Do(p => p.Picture("gomoku-other-over"));
        Assert.True(IsOver && other.Ask(_ => IsOver));
        Assert.Equal([had + 1, had + 5], new[] { GameManager.selfGame.CoinGold, other.Ask(_ => GameManager.selfGame.CoinGold) }.Order());
        one.NoErrors();
        other.Do(p => p.NoErrors());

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
        using var other = new Friend(one);
        Meet(one, "GAME601");
        other.Do(p => Meet(p, "GAME601"));
        Pass(one, other, 8);
        for (int turns = 0; turns < 60; turns++)
        {
            Move(one);
            other.Do(Move);
            Pass(one, other, 1);
        }
        one.Picture("flight-one");
        other.Do(p => p.Picture("flight-other"));
        for (int i = 0; i < 40 && Planes() != other.Ask(_ => Planes()); i++) Pass(one, other, 0.25f);
        Assert.Equal(Planes(), other.Ask(_ => Planes()));
        Assert.Contains("FL", Planes());
        one.NoErrors();
        other.Do(p => p.NoErrors());

        static SGFlightChess Game() => Assert.IsType<SGFlightChess>(GameManager.Instance._smallGame);
        static string Planes() => string.Join(' ', Enumerable.Range(0, FlightBoard.Planes).Select(Game().Board.PlaceOf));

        static void Move(Player player)
        {
            player.TapAt(new(413, 1623));
            for (int plane = 0; plane < FlightBoard.Planes; plane++)
                if (Game().Find($"plane-{plane}") is { IsActive: true }) player.Tap($"plane-{plane}");
        }
    }
}
