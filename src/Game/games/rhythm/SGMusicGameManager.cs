using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Notes fall down four lanes to a song and want to be met on the line, with the left hand or the right.</summary>
[Plays("MusicGame")]
public sealed partial class SGMusicGameManager : SGGame
{
    const string Song = "bgm-rhythm";
    const float SongTime = 108, LongestWait = 5;
    const int Sides = 2;
    static readonly Key[][] keys = [[Key.D, Key.F], [Key.J, Key.K]];
    static readonly int[] taps = [12, 10, 5, 0], holds = [22, 20, 10, 0];

    /// <summary>Touches since the last step, and who still holds on, for the left and the right side.</summary>
    readonly int[] _taps = new int[Sides], _fingers = new int[Sides];
    readonly SGMusicGameTrack[] _tracks;
    SoundSource? _music;
    float _t, _waited;
    int _combo, _score;

    public SGMusicGameManager()
    {
        var chart = Chart.RGToChart(ConfigManager.Instance._rgChart);
        _tracks = [.. chart.tracks.Select((notes, lane) => new SGMusicGameTrack(notes, (hold, judge) => Judge(hold, judge, lane)) { Glimmer = () => ShowEffect(lane, JudgeType.Perfect) })];
    }

    protected override int Score => _score;
    protected override int Plenty => 1000;
    protected internal override string Title => "合奏";
    protected internal override string Ornament => "games/rhythm/result";
    protected override string Music => "";
    protected override string Help => "音符落到线上时点一下：左边两个乐器点左半边，右边两个点右半边，也可以按 D、F 和 J、K。长的音符要按住，到尾巴再松开。";
    public IReadOnlyList<SGMusicGameTrack> Tracks => _tracks;
    public float SongPosition => _t;

    public override void Open()
    {
        _left.Text = Ui.Numbers.Left(SongTime);
        App.Current.Sounds.Prepare(Song);
        SlideIn(() =>
        {
            AudioManager.PlayCustomBGM(Song);
            _music = App.Current.Sounds.Music(Song);
            OnStartGame();
        });
    }

    protected override void Step()
    {
        // The song may still be on its way; without it nobody hears the beat.
        if (_music is { IsPlaying: true, Length: 0 } && _waited < LongestWait) { _waited += StepTime; return; }
        _t += StepTime;
        // Where the window stood still the song has gone on; only when it begins anew nobody follows it.
        if (_music is { IsPlaying: true, Played: > 0 } song && song.Played + App.Current.Clock.Delta - Ahead - _t is var late and (> 0.02f or < -0.02f and > -1)) _t += late * 0.1f;
        foreach (var track in _tracks) track.Fresh(_t);
        for (int side = 0; side < Sides; side++)
        {
            for (; _taps[side] > 0; _taps[side]--) Tap(_tracks[side * 2], _tracks[side * 2 + 1]);
            bool held = _fingers[side] > 0;
            foreach (var key in keys[side]) held |= App.Current.Input.Holds(key);
            for (int lane = side * 2; lane < side * 2 + 2; lane++) _tracks[lane].FreshEnd(_t, held);
        }
        _left.Text = Ui.Numbers.Left(Math.Max(0, SongTime - _t));
        if (_t >= SongTime) End();
    }

    /// <summary>The note that is due first, on either lane of a side.</summary>
    void Tap(SGMusicGameTrack one, SGMusicGameTrack other)
    {
        var first = other.GetEarlyTime() < one.GetEarlyTime() ? other : one;
        // It came at some time of the frame whose first step this is.
        float touched = _t + (App.Current.Clock.Delta - StepTime) / 2;
        if (SGMusicGameTrack.TimeToJudge(first.GetEarlyTime() - touched) != JudgeType.Miss) first.TapNote(touched);
    }

    void Judge(bool hold, JudgeType judge, int lane)
    {
        if (judge != JudgeType.Miss) ShowEffect(lane, judge);
        _combo = judge == JudgeType.Miss ? 0 : _combo + 1;
        _score += (hold ? holds : taps)[(int)judge];
        ShowJudge(judge);
    }

    /// <summary>Sounds would play on unheard.</summary>
    protected internal override void OnAway() => _music?.Pause();

    protected override void Tick()
    {
        for (int side = 0; side < Sides; side++)
            foreach (var key in keys[side])
                if (Playing && GameKeys.Pressed(key)) _taps[side]++;
        // The song waits with the game.
        if (_music == null || _music.Paused == Waits) return;
        if (Waits) _music.Pause();
        else _music.Resume();
    }
}
