using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

/// <summary>Four at their own computers play aeroplane chess to its end.</summary>
public sealed class FlightEndTests : IDisposable
{
    readonly Player one = new();
    readonly Meanwhile[] others;
    readonly FlightMatch match;

    public FlightEndTests()
    {
        others = [.. Enumerable.Range(0, 3).Select(_ => new Meanwhile(one.Server))];
        Everybody(p =>
        {
            p.CloseAll();
            FairTests.Meet(p, CfgSmallGameMulti.AeroplaneChess);
        });
        Pass(1);
        match = (FlightMatch)one.Server.Matches.Of(GameSaveLoad.UUID)!;
        // The first one wins with his next move, and the others come in behind him in their order.
        foreach (int plane in (int[])[1, 2, 3, 5, 6, 9]) match.Board.Put(plane, match.Board.Home);
        match.Board.Put(0, "FL57");
        Everybody(_ => GameManager.network.PlayReconnect());
        // A match that is over at once pays nothing.
        Pass(20);
        for (int i = 0; i < 200 && !one.Texts().Contains("选一架飞机"); i++)
        {
            one.Hold(Key.Space, 0.04f);
            Pass(0.4f);
        }
        one.See("选一架飞机");
    }

    public void Dispose()
    {
        foreach (var other in others) other.Dispose();
        one.Dispose();
    }

    void Everybody(Action<Player> does)
    {
        does(one);
        foreach (var other in others) other.Does(does);
    }

    void Pass(float seconds)
    {
        for (float t = 0; t < seconds; t += 1 / 30f) Everybody(p => p.Step());
    }

    List<T> All<T>(Func<Player, T> what)
    {
        List<T> all = [];
        Everybody(p => all.Add(what(p)));
        return all;
    }

    void Win() => one.Tap("plane-0");

    [Theory]
    [InlineData("he watches")]
    [InlineData("his last move is lost")]
    [InlineData("its answer is lost")]
    [InlineData("he closes the game")]
    [InlineData("a friend leaves")]
    public void Each_sees_his_place_once_and_is_paid_once(string what)
    {
        bool leaves = what == "a friend leaves";
        if (leaves) others[1].Does(_ => GameManager.EndSmallGame());
        if (what == "his last move is lost") one.CutLine(Win);
        else if (what == "its answer is lost") one.LoseAnswer(Win);
        else if (what == "he closes the game")
        {
            one.LoseAnswer(Win);
            GameManager.Instance.EndGame();
            one.Wait(0.5f);
            one.Tap("door");
        }
        else Win();
        Pass(8);
        Assert.Equal(["第 1 名", "第 2 名", leaves ? "" : "第 3 名", "第 4 名"], All(p => p.Texts().Find(t => t.StartsWith("第 ")) ?? ""));
        one.Picture($"flightchess-four-{what.Replace(' ', '-')}");
        // Beside his place stands what he got for it, and on the right what he has.
        Assert.Equal(2, GameManager.Instance._smallGame!.All<Element>().Count(e => e.Says == "8"));
        one.Tap("离开");
        one.Again();
        Assert.False(GameManager.Instance.smallGaming);
        Assert.Equal([8, 5, leaves ? 0 : 3, 1], All(_ => GameManager.selfGame.CoinGold));
        one.NoErrors();
    }

    /// <summary>He has seen the result, or gives up before it. The server hears of it only later.</summary>
    [Theory]
    [InlineData(true, 8)]
    [InlineData(false, 0)]
    public void Who_leaves_while_the_line_is_broken_has_left(bool wins, int coins)
    {
        if (wins) Win(); else one.Tap("exit");
        one.CutLine(() =>
        {
            if (wins) one.Until(() => one.Texts().Contains("离开"), 5, "the result");
            one.TapAt(one.Middle(wins ? "离开" : "确定"));
        });
        for (int i = 0; i < 20; i++)
        {
            Pass(0.1f);
            Assert.False(GameManager.Instance.smallGaming);
            one.SeeNot("散了");
        }
        Pass(10);
        Assert.Equal([coins, 5, 3, 1], All(_ => GameManager.selfGame.CoinGold));
        one.NoErrors();
    }
}
