using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Night falls, or the morning comes: a small sign tells it where nobody's face is, and the place changes below. Nobody has to wait for it.</summary>
public sealed class UIDayNightChange : Panel<UIDayNightChange>
{
    const float Fade = 0.25f, Stay = 1.5f;

    readonly Element _sky = new Element().Fill();
    Toast? _sign;

    /// <summary>Between purses and clock, where the window has room there; otherwise between the sign of the house and its notices.</summary>
    static float Below => Engine.View.Seen.Width > 1.5f * Engine.View.Width ? 24 : 336;

    /// <summary>Whoever reads, plays or learns is not disturbed: for him only light and music change.</summary>
    public static void Begins()
    {
        if (!UIManager.InTutorial && !GameManager.Instance.smallGaming && UIManager.GetActiveUINum(CanvasLayer.Top, CanvasLayer.Message, CanvasLayer.Network) == 0) Show();
        else Finish();
    }

    static void Finish()
    {
        EventController.Invoke(EnumEvent.OnDayNightChangeFinish);
        AudioManager.FollowClock();
    }

    protected override Element View() => _sky;

    protected override void Begin()
    {
        StopRoutines();
        Run(Change());
    }

    IEnumerator<Wait?> Change()
    {
        AudioManager.PlayAudioEffect(AudioNameEnum.Shizhong);
        _sign?.Destroy();
        _sign = GameManager.game._time.IsNight ? new Toast("天黑了", "signs/moon") : new Toast("天亮了，新的一天", "signs/sun");
        _sky.Add(_sign.Pin(Place.Top, 0, Below));
        Finish();
        Motion.FadeIn(_sign, Fade);
        var light = _sign.First<Picture>()!;
        light.Turn = -180;
        light.TurnTo(0, Stay - Fade, Ease.OutCubic);
        yield return Wait.Seconds(Stay);
        yield return Wait.For(Motion.FadeOut(_sign, Fade));
        Hide();
    }
}
