using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class FootballTests
{
    [Fact]
    public void Figures_are_drawn_back_and_let_go_until_the_time_is_over()
    {
        using var player = new Player();
        var game = player.Game<SGFootballManager>();
        // He thinks longer than a turn of a match would last.
        player.Wait(Football.TurnSeconds + 5);
        player.Picture("football");
        // Escape lets the figure stand, and asks nothing.
        Vector2 drawn = new(540 + game.Field.Disc(0, 0).At.X, 960 - game.Field.Disc(0, 0).At.Y), away = drawn + new Vector2(0, 200);
        player.Fingers.Down(drawn);
        player.Fingers.Move(away);
        player.Press(Key.Escape);
        player.Fingers.Up(away);
        player.Step();
        player.SeeNot("继续玩");
        // So does a touch that the system takes back.
        player.Fingers.Down(drawn);
        player.Fingers.Move(away);
        player.Fingers.Lose();
        player.Step();
        Assert.True(game.IsOwnTurn);
        for (int second = 0; second < 185 && UISmallGameResult.Shown == null; second++)
        {
            if (game.IsOwnTurn)
            {
                bool first = game.Scores.Sum() == 0;
                if (first) Open(game.Field);
                var (disc, flick) = first ? (0, new(0, 230)) : Football.Think(game.Field, 0, 0, GameManager.random);
                var from = game.Field.Disc(0, disc).At;
                Vector2 at = new(540 + from.X, 960 - from.Y), back = at + new Vector2(-flick.X, flick.Y);
                if (second < 5)
                {
                    player.Fingers.Down(at);
                    player.Step();
                    player.Fingers.Move((at + back) / 2);
                    player.Step();
                    player.Fingers.Move(back);
                    player.Step();
                    player.Picture("football-aim");
                    player.Fingers.Up(back);
                }
                else player.Drag(at, back);
            }
            player.Wait(1);
            if (second == 60) player.Picture("football-later");
        }
        player.Wait(1);
        player.Picture("football-over");
        Assert.True(game.Scores[0] > 0);
        player.NoErrors();
    }

    [Fact]
    public void Whoever_is_found_while_his_window_is_put_away_plays_on_where_the_match_is()
    {
        using var player = new Player();
        FairTests.Meet(player, CfgSmallGameMulti.Football);
        player.App.SetFocus(false);
        for (int i = 0; i < 200; i++) player.Server.Tick(player.Server.Now + 100);
        player.App.SetFocus(true);
        player.Wait(0.5f);
        Assert.Null(Assert.IsType<SGFootballManager>(GameManager.Instance._smallGame).First<SGPanelCountdown>());
        player.Picture("football-late");
        player.NoErrors();
    }

    [Fact]
    public void A_figure_that_is_still_held_at_the_next_kick_off_stays_where_it_is()
    {
        using var player = new Player();
        var game = player.Game<SGFootballManager>();
        player.Wait(4);
        // While he draws a figure back, the ball rolls into his own goal.
        Vector2 drawn = new(540 + game.Field.Disc(0, 0).At.X, 960 - game.Field.Disc(0, 0).At.Y), away = drawn + new Vector2(0, 200);
        player.Fingers.Down(drawn);
        player.Fingers.Move((drawn + away) / 2);
        player.Fingers.Move(away);
        player.Step();
        // Another finger lets nothing go.
        player.Fingers.Down(new(900, 400), 1);
        player.Fingers.Up(new(900, 400), 1);
        player.Step();
        Assert.True(game.IsOwnTurn);
        (game.Field.Ball.At, game.Field.Ball.Speed) = (new(0, -740), new(0, -400));
        player.Until(() => game.Scores[1] == 1, 2, "the goal");
        player.Until(() => game.IsOwnTurn, 5, "the kick-off");
        player.Fingers.Up(away);
        player.Step();
        Assert.True(game.IsOwnTurn);
        player.NoErrors();
    }

    /// <summary>Between the first disc of the lower team, the ball and the goal stands nobody.</summary>
    static void Open(Pitch pitch)
    {
        pitch.Disc(0, 0).At = new(0, -300);
        pitch.Ball.At = new(0, 100);
        foreach (int side in new[] { 0, 1 }) pitch.Disc(side, 4).At.X = 300;
        for (int i = 1; i < Pitch.Team; i++) pitch.Disc(0, i).At.X = -380;
    }

    /// <summary>Both ends play the same flicks out for themselves, and agree on the score.</summary>
    [Fact]
    public void A_match_against_a_neighbour_goes_on_after_a_broken_line()
    {
        using var player = new Player();
        FairTests.Meet(player, CfgSmallGameMulti.Football);
        player.Until(() => GameManager.Instance._smallGame is SGFootballManager, 10, "a match");
        var game = (SGFootballManager)GameManager.Instance._smallGame!;
        for (int second = 0; second < 260 && UISmallGameResult.Shown == null; second++)
        {
            if (game.IsOwnTurn)
            {
                var (disc, flick) = Football.Think(game.Field, game._selfIndex, 0, GameManager.random);
                var from = game.Field.Disc(game._selfIndex, disc).At;
                Vector2 at = new(540 + from.X, 960 - from.Y);
                player.Drag(at, at + new Vector2(-flick.X, flick.Y));
            }
            player.Wait(1);
            if (second == 40) player.Picture("football-match");
            if (second != 60) continue;
            player.NoErrors();
            player.CutLine();
        }
        player.Wait(1);
        player.Picture("football-match-over");
        player.See("游戏结束");
        player.NoErrors();
    }

    /// <summary>An own goal is followed by an empty turn, and whoever has seen it sooner flicks at once.</summary>
    [Fact]
    public void A_goal_counts_once_when_the_next_flick_comes_while_it_is_cheered()
    {
        using var player = new Player();
        FairTests.Meet(player, CfgSmallGameMulti.Football);
        player.Until(() => GameManager.Instance._smallGame is SGFootballManager, 10, "a match");
        var game = (SGFootballManager)GameManager.Instance._smallGame!;
        while (!game.IsOwnTurn) player.App.Step(1 / 30f);
        var flick = Json.Write(new FootballFlick { player = 1, x = 60, left = 170 });
        EventController.Invoke(EnumEvent.OnSgMultiRoundData, flick);
        player.App.Step(1 / 30f);
        (game.Field.Ball.At, game.Field.Ball.Speed) = (new(0, -740), new(0, -400));
        while (game.Scores[1] == 0) player.App.Step(1 / 30f);
        EventController.Invoke(EnumEvent.OnSgMultiRoundData, "");
        EventController.Invoke(EnumEvent.OnSgMultiRoundData, flick);
        player.App.Step(1 / 30f);
        Assert.Equal([0, 1], game.Scores);
        player.NoErrors();
    }

    [Fact]
    public void Who_has_let_go_too_soon_may_flick_again()
    {
        using var player = new Player();
        FairTests.Meet(player, CfgSmallGameMulti.Football);
        player.Until(() => GameManager.Instance._smallGame is SGFootballManager, 10, "a match");
        var game = (SGFootballManager)GameManager.Instance._smallGame!;
        // For the server no time passes.
        while (!game.IsOwnTurn) player.App.Step(1 / 30f);
        Flick();
        Assert.True(game.IsOwnTurn);
        player.Wait(4);
        Flick();
        Assert.False(game.IsOwnTurn);

        void Flick()
        {
            var from = game.Field.Disc(game._selfIndex, 0).At;
            Vector2 at = new(540 + from.X, 960 - from.Y);
            player.Fingers.Down(at);
            player.App.Step(1 / 30f);
            player.Fingers.Move(at + new Vector2(0, 200));
            player.App.Step(1 / 30f);
            player.Fingers.Up(at + new Vector2(0, 200));
            player.App.Step(1 / 30f);
            player.App.Step(1 / 30f);
        }
    }

    [Theory]
    [InlineData(0, 0, 1, 0)]
    [InlineData(1, 0, -1, 1)]
    public void Whoever_gets_the_ball_over_the_line_scores(int team, int disc, int way, int scores)
    {
        var pitch = new Pitch();
        pitch.Disc(team, disc).At = new(0, -way * 300);
        pitch.Ball.At = new(0, way * 100);
        foreach (int side in new[] { 0, 1 }) pitch.Disc(side, 4).At.X = 300;
        for (int i = 0; i < Pitch.Team; i++) if (i != disc) pitch.Disc(team, i).At.X = -380;
        pitch.Flick(team, disc, new(0, way * 230));
        Assert.Equal(scores, Football.PlayOut(pitch).Scored);
    }

    /// <summary>It rolls slowly along the line, from one post to the other.</summary>
    [Fact]
    public void The_ball_does_not_leap_out_of_the_goal_beside_a_post()
    {
        var pitch = new Pitch();
        pitch.Ball.At = new(100, 810);
        pitch.Ball.Speed = new(300, 10);
        for (var before = pitch.Ball.At; !pitch.IsAtRest; before = pitch.Ball.At)
        {
            pitch.Advance();
            Assert.True(Vector2.Distance(before, pitch.Ball.At) < 6, $"from {before} to {pitch.Ball.At}");
        }
    }

    /// <summary>However fast it is, only a ball that comes between the posts is in the goal.</summary>
    [Theory]
    [InlineData(155, 0, false)]
    [InlineData(165, 0, false)]
    [InlineData(185, -300, false)]
    [InlineData(145, 0, true)]
    [InlineData(120, 600, true)]
    public void A_quick_ball_beside_the_goal_does_not_get_into_it(float x, float aside, bool scores)
    {
        for (int speed = 700; speed <= 1500; speed += 100)
        {
            var pitch = new Pitch();
            foreach (var disc in pitch.Bodies.Where(b => b != pitch.Ball)) disc.At = new(-300, 0);
            (pitch.Ball.At, pitch.Ball.Speed) = (new(x, 740), new(aside, speed));
            int scored = -1;
            for (int step = 0; step < 20 && scored < 0; step++) scored = pitch.Advance();
            Assert.True(scored >= 0 == scores, $"{speed}: {scored}, {pitch.Ball.At}");
        }
    }

    [Fact]
    public void Nobody_stands_on_another_one_at_the_kick_off()
    {
        var pitch = new Pitch();
        foreach (var formation in Football.Formations)
        {
            pitch.KickOff(formation, formation);
            foreach (var one in pitch.Bodies)
                foreach (var other in pitch.Bodies.Where(b => b != one)) Assert.True(Vector2.Distance(one.At, other.At) > one.Radius + other.Radius - 1);
            Assert.True(pitch.IsAtRest && pitch.Ball.At == default);
        }
    }
}
