using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Counts down over a game and starts it.</summary>
public sealed class SGPanelCountdown : Element
{
    /// <summary>A finger may wait on a game's buttons already.</summary>
    readonly Veil _countBg = new() { TakesTouch = false };
    readonly Picture _countText = new Picture().Pin(Place.Centre);
    readonly Action start;
    readonly int time;

    /// <param name="time">Seconds, at most 3.</param>
    public SGPanelCountdown(Action start, int time)
    {
        (this.start, this.time) = (start, time);
        this.Fill();
        Add(_countBg);
        Add(_countText);
    }

    protected override void OnStarted() => Run(Count());

    IEnumerator<Wait?> Count()
    {
        for (int i = time; i >= 1; i--)
        {
            AudioManager.PlayAudioEffect(AudioNameEnum.Game_Start);
            Show($"games/common/count-{i}");
            if (i == 1) _countBg.FadeTo(0, 1);
            yield return Wait.Seconds(1);
        }
        start();
        // The last word is no longer in the way.
        _countBg.Active = false;
        Show("games/common/count-go");
        _countText.FadeTo(0, 0.3f).After(0.35f).Then(Destroy);
    }

    void Show(string picture)
    {
        _countText.Source = picture;
        _countText.KillTweens();
        if (Motion.Less) { _countText.Scale = new(1.3f); return; }
        _countText.Scale = new(0.6f);
        _countText.ScaleTo(1.3f, 0.3f, Ease.OutBack);
    }
}
