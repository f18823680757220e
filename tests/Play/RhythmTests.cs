using Lamplight.Engine;
using Lamplight.Game;

namespace Lamplight.Tests.Play;

public sealed class RhythmTests
{
    /// <summary>Somebody with good hands, who lets go of every note too soon. The left one lies on the desk beside the stage, the right one on the keys.</summary>
    [Fact]
    public void Notes_are_met_on_the_line_until_the_song_ends()
    {
        using var player = new Player();
        var game = player.Game<SGMusicGameManager>("LY01");
        player.Wait(1);
        player.Picture("rhythm-begins");
        player.Resize(1600, 900);
        var beside = new System.Numerics.Vector2(-300, 900);
        bool touches = false;
        for (int frame = 0; GameManager.Instance._smallGame != null && UISmallGameResult.Shown == null && frame < 30 * 130; frame++)
        {
            for (int side = 0; side < 2; side++)
            {
                float due = Math.Min(game.Tracks[side * 2].GetEarlyTime(), game.Tracks[side * 2 + 1].GetEarlyTime());
                bool down = due - game.SongPosition < 0.04f;
                if (side == 1) { if (down) player.App.Input.KeyDown(Key.J); else player.App.Input.KeyUp(Key.J); }
                else if (down != touches)
                {
                    if (touches = down) player.Fingers.Down(beside);
                    else player.Fingers.Up(beside);
                }
            }
            if (frame is 600 or 1500) player.Picture($"rhythm-{frame}");
            player.Step();
        }
        player.Wait(1);
        player.Picture("rhythm-over");
        player.See("游戏胜利");
        player.NoErrors();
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
