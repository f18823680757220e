using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

// The house lives: three steps and one second of its clock in every second. And it ends.
partial class GameManager
{
    /// <summary>Seconds from step to step.</summary>
    const double Pace = 1.0 / StaticData.STATE_TICK_PER_SECOND;
    /// <summary>Until the next step is due. Where frames take too long nobody walks more slowly; while the game stands still nobody walks.</summary>
    static readonly Wait _stateWait = Wait.Until(() => App.Current.Clock is { Scale: > 0 } clock && clock.Real + clock.RealDelta / 2 >= Instance._stepped + Pace);
    /// <summary>More seconds at once than a slow computer needs for a frame.</summary>
    const int Hitch = 10;

    Routine? _gameRunCO;
    double _stepped;
    DateTime _focusOutStamp;

    /// <param name="waitTime">Seconds until the first second of the house; 0 begins with a whole one.</param>
    void StartGameRun(float waitTime)
    {
        _gameRunCO?.Stop();
        _gameRunCO = Run(GameRun(waitTime), _ => StartGameRun(0));
    }

    IEnumerator<Wait?> GameRun(float waitTime)
    {
        var clock = App.Current.Clock;
        double counted = clock.Real;
        if (waitTime > 0)
        {
            yield return Wait.Seconds(waitTime);
            counted += waitTime;
            game.Continue(1);
        }
        _stepped = counted;
        while (true)
        {
            yield return _stateWait;
            Step();
            yield return _stateWait;
            Step();
            yield return _stateWait;
            // Frames that take too long count less than they last. The house makes up for it as soon as a second is missing.
            int seconds = Math.Max(1, (int)Math.Round(clock.Real - counted));
            counted += seconds;
            // Where the computer has slept the server tells how late it is, as when the player has been away.
            if (seconds > Hitch)
            {
                _network.GetGameTime();
                seconds = 1;
            }
            game.Continue(seconds);
            Step();
        }

        void Step()
        {
            // After a hitch or a pause nobody hurries.
            _stepped = Math.Max(_stepped + Pace, clock.Real - Pace / 2);
            game.ContinueState();
        }
    }

    /// <summary>Nothing happens in the house while nobody can see it; what has happened there meanwhile, the server knows.</summary>
    void OnAppFocus(bool focus)
    {
        var now = App.Current.Clock.UtcNow;
        if (!focus)
        {
            _focusOutStamp = now;
            _gameRunCO?.Stop();
            _smallGame?.OnAway();
            App.Current.Settings.Save();
        }
        else if (IsPlaying && _network.LoginDone)
        {
            _network.GetGameTime();
            StartGameRun(1 - (float)((now - _focusOutStamp).TotalSeconds % 1));
            _smallGame?.OnReturn();
            // The others may have come meanwhile, and play already.
            if (UISgWaiting.Shown != null) LookForMatch(null);
        }
    }

    /// <summary>Logs out and begins anew at the start screen. Of the player nothing stays but his own files.</summary>
    public void EndGame()
    {
        if (UIUpdate.Shown != null)
        {
            Log.Info("Cannot end game while resource updating or game loading...");
            return;
        }
        _network.Reset();
        StopRoutines();
        IsPlaying = false;
        LoadProgress = 0;
        (_visitGame, _visitNext) = (null, null);
        (_smallGame, smallGameRoom) = (null, false);
        App.Current.Clock.StopRoutines();
        App.Current.Clock.CancelAll();
        EventController.ResetAll();
        Toast.DropNews();
        // The panel whose button led here is still in the midst of its work.
        App.Current.Post(Restart);
    }

    void Restart()
    {
        var app = App.Current;
        // A panel that goes may call back what it had covered.
        while (All() is { Length: > 0 } nodes) foreach (var node in nodes) node.DestroyNow();
        app.Forget<UIManager>();
        app.World.Night = default;
        FinalLoad();

        Node[] All() => [.. app.World.Children, .. Enum.GetValues<CanvasLayer>().SelectMany(layer => app.Canvas(layer).Children)];
    }
}
