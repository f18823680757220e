using Lamplight.Engine;
using Lamplight.Game;

namespace Lamplight.Tests.Play;

public sealed class RhythmTests
{
    [Fact]
    public void Notes_are_met_on_the_line_until_the_song_ends()
    {
        using var player = new Player();
        var game = player.Game<SGMusicGameManager>("LY01");
        player.Wait(1);
        player.Picture("rhythm-begins");
        player.Resize(1600, 900);
        Play(player, game);
        player.Wait(1);
        player.Picture("rhythm-over");
        player.See("游戏胜利");
        player.NoErrors();
    }

    /// <summary>Somebody with good hands. The left one lies at the edge, in a wide window on the desk beside the stage, and holds the long notes; the right one is on the keys and lets go of them too soon.</summary>
    internal static void Play(Player player, SGMusicGameManager game)
    {
        var edge = new System.Numerics.Vector2(View.Rect.Left + 100, 900);
        bool touches = false;
        for (int frame = 0; UISmallGameResult.Shown == null && frame < 30 * 130; frame++)
        {
            bool left = IsDue(0) || IsDue(1) || game.Tracks.Take(2).Any(track => track.All<SGMusicGameNote>().Any(note => note.Holding));
            if (left != touches)
            {
                if (touches = left) player.Fingers.Down(edge);
                else player.Fingers.Up(edge);
            }
            if (IsDue(2) || IsDue(3)) player.App.Input.KeyDown(Key.J);
            else player.App.Input.KeyUp(Key.J);
            if (frame is 600 or 1500) player.Picture($"rhythm-{frame}-{View.Rect.Width:0}");
            player.Step();
        }

        bool IsDue(int lane) => game.Tracks[lane].GetEarlyTime() - game.SongPosition < 0.04f;
    }

    /// <summary>Sounds have a thread of their own: they play on while somebody pulls the window, and where it is out of sight.</summary>
    [Theory]
    [InlineData(true, 10)]
    [InlineData(false, 15)]
    public void The_notes_come_to_the_song_again_when_the_window_has_stood_still(bool minimised, float position)
    {
        using var player = new Player();
        var game = player.Game<SGMusicGameManager>();
        player.Until(() => game.SongPosition >= 9, 30, "the song");
        if (minimised) player.App.SetFocus(false);
        player.App.Sounds.Mix(new float[2 * 48_000 * 5]);
        if (minimised) player.App.SetFocus(true);
        player.Wait(1);
        Assert.Equal(position, game.SongPosition, 0.3f);
        Assert.Equal(player.App.Sounds.Music("bgm-rhythm")!.Played, game.SongPosition, 0.1f);
        player.NoErrors();
    }

    [Theory]
    [InlineData(60)]
    [InlineData(5)]
    public void Notes_come_with_the_song_however_many_pictures_are_drawn(int pace)
    {
        using var player = new Player();
        var game = player.Game<SGMusicGameManager>();
        while (game.SongPosition < 12) player.Step(1f / pace);
        Assert.Equal(player.App.Sounds.Music("bgm-rhythm")!.Played, game.SongPosition, 0.03f);
    }

    [Fact]
    public void Charts_can_be_typed()
    {
        var chart = Chart.SimugToChart("120 4 1 4\n1,2/[3/]3@4");
        Assert.Equal([1, 1.125f, 1.5f, 2.25f], chart.tracks.Select(t => t.Single().time));
        Assert.Equal((true, 2), (chart.tracks[2][0].hold, chart.tracks[2][0].timeEnd));
    }

    [Theory]
    [InlineData(-0.25f, JudgeType.SPerfect)]
    [InlineData(0.06f, JudgeType.SPerfect)]
    [InlineData(0.1f, JudgeType.Perfect)]
    [InlineData(0.3f, JudgeType.Good)]
    [InlineData(0.31f, JudgeType.Miss)]
    public void Early_hands_are_judged_by_how_early(float early, JudgeType judge) => Assert.Equal(judge, SGMusicGameTrack.TimeToJudge(early));
}
