using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Night falls, or the morning comes: the place changes while it lies in the dark for a moment, and a small sign tells it where nobody's face is. All that the player can touch stays bright, for nobody has to wait.</summary>
public sealed class UIDayNightChange : Panel<UIDayNightChange>
{
    const float Fade = 0.25f, Stay = 1.5f;

    readonly Veil _dark = new() { TakesTouch = false };
    readonly Element _sky = new Element().Fill();
    Toast? _sign;
    bool _isDue;

    /// <summary>Between purses and clock, where the window has room there; otherwise between the sign of the house and its notices.</summary>
    static float Below => Engine.View.Seen.Width > 1.5f * Engine.View.Width ? 24 : 336;

    /// <summary>Whoever reads, plays or learns is not disturbed: for him only light and music change.</summary>
    public static void Begins()
    {
        if (!UIManager.IsBusy && UIManager.GetActiveUINum(CanvasLayer.Network) == 0) Show(CanvasLayer.Normal);
        else Finish();
    }

    static void Finish()
    {
        EventController.Invoke(EnumEvent.OnDayNightChangeFinish);
        AudioManager.FollowClock();
    }

    protected override Element View() => new Element { _dark, _sky }.Fill();

    protected override void Begin()
    {
        ToBack();
        StopRoutines();
        _isDue = true;
        Run(Change());
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        // Whoever puts it away at once has his evening, too.
        if (_isDue && GameManager.Instance.IsPlaying) Finish();
        _isDue = false;
    }

    IEnumerator<Wait?> Change()
    {
        AudioManager.PlayAudioEffect(AudioNameEnum.Shizhong);
        _sign?.Destroy();
        _dark.Alpha = 0;
        yield return Wait.For(_dark.FadeTo(1, Fade));
        _isDue = false;
        Finish();
        _sign = GameManager.game._time.IsNight ? new Toast("天黑了", "signs/moon") : new Toast("天亮了，新的一天", "signs/sun");
        _sky.Add(_sign.Pin(Place.Top, 0, Below));
        Motion.FadeIn(_sign, Fade);
        var light = _sign.First<Picture>()!;
        light.Turn = -180;
        light.TurnTo(0, Stay - Fade, Ease.OutCubic);
        yield return Wait.Seconds(Stay);
        Motion.FadeOut(_sign, Fade);
        yield return Wait.For(_dark.FadeTo(0, Fade));
        Hide();
    }
}
